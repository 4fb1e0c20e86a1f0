#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerServiceResponse.h"

namespace Com::Velquor::Corvane::Backend {

// Both return all data about a player. Check the reply of `FetchPlayerService` with `PlayerStatsStateController::IsAbout`, as another
// player may have signed in since the call.
ServiceCall<FetchPlayerServiceResponse> FetchPlayerService(const CallOptions& options = {});
ServiceCall<FetchPlayerServiceResponse> CreateNewPlayerService(const CallOptions& options = {});
// Fetches the player's data for the `PlayerStateManager`, which compares the client's balances with them or takes them over.
ServiceCall<FetchPlayerServiceResponse> SyncPlayerStateService(bool syncStats, const std::string& competetiveGameId,
                                                               const CallOptions& options = {});

// The arguments are the player's id in the social network, if the picture is from there, and the picture's id.
inline constexpr BackendService<SavePlayerProfileServiceResponse, FieldOrNull, FieldOrNull> SavePlayerProfileService{"playerService",
                                                                                                                     "saveProfile"};

// Loads any player's profile. The argument is the player's id.
inline constexpr BackendService<LoadPlayerProfileServiceResponse, std::string> LoadPlayerProfileService{"leaderBoardService",
                                                                                                        "loadPlayerProfileV2"};

// The arguments are the account's user id, name and e-mail address, and the token and code of the sign-in.
inline constexpr BackendService<LinkAccountServiceResponse, FieldOrNull, FieldOrNull, FieldOrNull, SecretField, SecretField>
    LinkAppleAccountService{"playerService", "linkAppleAccount"};
inline constexpr BackendService<GetAppleAccountServiceResponse, FieldOrNull> GetAppleAccountService{"playerService", "getAppleAccountInfo",
                                                                                                    ServiceFields::WithConfig};

// Stores whether the player accepts the terms. The arguments are the version of the terms, and his answer.
inline constexpr BackendService<BaseServiceResponse, FieldOrNull, bool> AcceptTerms{"playerService", "acceptTC"};
inline constexpr BackendService<BaseServiceResponse, std::string> RecordOneTimePopupService{"playerService", "recordOneTimePopup"};

}
