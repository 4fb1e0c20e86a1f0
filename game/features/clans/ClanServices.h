/*
 * Describes the requests about clans that the client can send to the backend. Each constant joins
 * a service name and a method name with the type of the answer and the types of the request's
 * fields. The order of the field types is the order in which a caller gives the values. The
 * constants hold no state, so one constant serves many calls.
 */
#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/features/clans/ClansRecords.h"

namespace Com::Velquor::Corvane {

// Fixes the answer's type, so that only the request's fields remain to be listed:
// `BaseClanService<std::string, bool>` stands for `BackendService<ClanServiceResponse,
// std::string, bool>`.
template <class... Fields> using BaseClanService = BackendService<ClanServiceResponse, Fields...>;
// A service whose request has a clan's id and a player's id.
using ClanAdminService = BaseClanService<std::string, std::string>;

// Fields: the clan's name, its logo, and whether it accepts everybody
inline constexpr BaseClanService<std::string, std::string, bool> CreateClanService{"ClanService", "requestCreateNewClan"};
inline constexpr BaseClanService<std::string> RequestJoinClanService{"ClanService", "requestJoinClan"};
// The request has no fields, so it can't say which clan is meant.
inline constexpr BaseClanService<> LeaveCurrentClanService{"ClanService", "requestLeaveCurrentClan"};
inline constexpr ClanAdminService AcceptJoinClanRequestService{"ClanService", "acceptJoinRequest"};
inline constexpr ClanAdminService RejectJoinClanRequestService{"ClanService", "rejectJoinRequest"};
inline constexpr ClanAdminService KickPlayerFromClanService{"ClanService", "kickPlayerFromClan"};
// Unlike the requests of type `ClanAdminService`, this one and the next have a single text field.
inline constexpr BaseClanService<std::string> PromotePlayerInClanService{"ClanService", "promotePlayerToAdmin"};
inline constexpr BaseClanService<std::string> DemotePlayerInClanService{"ClanService", "demoteAdminToMember"};
inline constexpr BaseClanService<std::string, bool> RequestSetClanAutoAcceptService{"ClanService", "setAutoAccept"};
inline constexpr BaseClanService<std::string, std::string> RequestUpdateClanDescriptionService{"ClanService",
                                                                                               "requestUpdateClanDescription"};

// The requests from here on have answers of their own types, so they can't use `BaseClanService`.
inline constexpr BackendService<ClanInfoServiceResponse> RequestMyClanInfoService{"ClanService", "requestClanInfo"};
inline constexpr BackendService<RequestClanMembersServiceResponse, std::string> RequestClanMembersService{"ClanService",
                                                                                                          "requestClanMembers"};
// Fields: the number of the page, from 1
inline constexpr BackendService<ClanPageServiceResponse, int> RequestClansPageService{"ClanService", "requestClansPage"};
// Gives the same type of answer as `RequestClansPageService`, but takes a text instead of a page
// number.
inline constexpr BackendService<ClanPageServiceResponse, std::string> RequestSearchClansService{"ClanService", "requestSearchClans"};
// The request's only field is the transaction id of the purchase.
inline constexpr BackendService<RedeemClanPurchaseShareResponse, std::string> RedeemClanPurchaseShareService{"StoreService",
                                                                                                             "redeemClanPurchaseShare"};

}
