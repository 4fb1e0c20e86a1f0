#pragma once
#include "game/CasinoGamesEnum.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerServiceResponse.h"

// The calls about the player himself. A callback reads its reply with `ResponseOf<Reply>(service)`.
namespace Com::Velquor::Corvane::Backend {

// A reply about somebody else is a failure.
class FetchPlayerService : public BaseRemoteService<FetchPlayerServiceResponse> {
public:
    FetchPlayerService(RemoteServiceCallback onSuccess, RemoteServiceCallback onFail);

protected:
    void PostProcessResponse() override;

private:
    std::string playerId;
};

// A new player has no battle to resume and nothing won, whatever the reply says.
class CreateNewPlayerService : public BaseRemoteService<FetchPlayerServiceResponse> {
public:
    CreateNewPlayerService(RemoteServiceCallback onSuccess, RemoteServiceCallback onFail);

protected:
    void PostProcessResponse() override;
};

// Serves the validation after a game and the full sync. A reply about somebody else is a failure. The game is not sent: it is for the
// report of a mismatch.
class SyncPlayerStateService : public BaseRemoteService<FetchPlayerServiceResponse> {
public:
    SyncPlayerStateService(bool syncStats, const std::string& competetiveGameId, CasinoGamesEnum casinoGame,
                           RemoteServiceCallback onSuccess, RemoteServiceCallback onFail);

    Ptr<FetchPlayerServiceResponse> StateResponse() const { return TypedResponse(); }
    bool SyncStats() const { return syncStats; }
    const std::string& CompetetiveGameId() const { return competetiveGameId; }
    CasinoGamesEnum CasinoGame() const { return casinoGame; }

protected:
    void PostProcessResponse() override;

private:
    bool syncStats;
    std::string playerId, competetiveGameId;
    CasinoGamesEnum casinoGame;
};

class SavePlayerProfileService : public BaseRemoteService<SavePlayerProfileServiceResponse> {
public:
    SavePlayerProfileService(const std::string& facebookUserId, const std::string& profileImage, RemoteServiceCallback onSuccess,
                             RemoteServiceCallback onFail);
};

// Any player's profile, by his id.
inline constexpr BackendService<LoadPlayerProfileServiceResponse, std::string> LoadPlayerProfileService{"leaderBoardService",
                                                                                                        "loadPlayerProfileV2"};

class LinkAppleAccountService : public BaseRemoteService<LinkAccountServiceResponse> {
public:
    LinkAppleAccountService(const std::string& userId, const std::string& callSign, const std::string& email, const std::string& jwt,
                            const std::string& authCode, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail);
};

class GetAppleAccountService : public BaseRemoteService<GetAppleAccountServiceResponse> {
public:
    GetAppleAccountService(const std::string& userId, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail);
};

class AcceptTerms : public BaseRemoteService<BaseServiceResponse> {
public:
    AcceptTerms(const std::string& version, bool agree, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail);
};

class RecordOneTimePopupService : public BaseRemoteService<BaseServiceResponse> {
public:
    RecordOneTimePopupService(const std::string& popupId, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail);
};

}
