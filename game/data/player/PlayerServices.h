#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerServiceResponse.h"

// The calls about the player himself.
namespace Com::Velquor::Corvane::Backend {

// Both bring the whole player. A connection may mix up replies, so ask `PlayerStatsStateController::IsAbout` before you take one.
ServiceCall<FetchPlayerServiceResponse> FetchPlayerService(const CallOptions& options = {});
ServiceCall<FetchPlayerServiceResponse> CreateNewPlayerService(const CallOptions& options = {});
// For the validation after a game and for the full sync.
ServiceCall<FetchPlayerServiceResponse> SyncPlayerStateService(bool syncStats, const std::string& competetiveGameId,
                                                               const CallOptions& options = {});

// Sends his id in the social network, if the picture is from there, and the picture's id.
inline constexpr BackendService<SavePlayerProfileServiceResponse, FieldOrNull, FieldOrNull> SavePlayerProfileService{"playerService",
                                                                                                                     "saveProfile"};

// Any player's profile, by his id.
inline constexpr BackendService<LoadPlayerProfileServiceResponse, std::string> LoadPlayerProfileService{"leaderBoardService",
                                                                                                        "loadPlayerProfileV2"};

// The user, his call sign and e-mail address, the token and the code of his sign-in.
inline constexpr BackendService<LinkAccountServiceResponse, FieldOrNull, FieldOrNull, FieldOrNull, SecretField, SecretField>
    LinkAppleAccountService{"playerService", "linkAppleAccount"};
inline constexpr BackendService<GetAppleAccountServiceResponse, FieldOrNull> GetAppleAccountService{"playerService", "getAppleAccountInfo",
                                                                                                    ServiceFields::WithConfig};

// The terms' version, and whether he agrees.
inline constexpr BackendService<BaseServiceResponse, FieldOrNull, bool> AcceptTerms{"playerService", "acceptTC"};
inline constexpr BackendService<BaseServiceResponse, std::string> RecordOneTimePopupService{"playerService", "recordOneTimePopup"};

}
