#include "game/data/player/PlayerServices.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/gateway/IGatewayAnalytics.h"
#include "game/CorvaneEngine.h"
#include "game/data/localization/LocalizationManager.h"

namespace Com::Velquor::Corvane::Backend {

namespace {

constexpr const char* Service = "playerService";

ServiceField OrNull(const std::string& text) { return text.empty() ? ServiceField(std::nullopt) : ServiceField(text); }
ServiceField ManifestVersion() { return OrNull(GameEngine::AssetsManager()->ManifestVersion()); }
ServiceField Platform() { return GameEngine::AssetsManager()->PlatformFolderName(); }
void RequirePlayer(const std::string& id, const FetchPlayerServiceResponse& reply) {
    if (reply.PlayerTO && reply.PlayerTO->PlayerId != id) Throw(Format("It is about player [{0}]", reply.PlayerTO->PlayerId));
}

ServiceField RandomCallSign() { return OrNull(GameEngine::GetService<LocalizationManager>()->GetRandomizedCallSign()); }

}

FetchPlayerService::FetchPlayerService(RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
    : BaseRemoteService(
          Service, "fetchPlayer",
          ServiceFields::WithPlayer({GameEngine::GameVersion(), ManifestVersion(), Platform(), IGatewayAnalytics::AdvertisingId()}),
          onSuccess, onFail),
      playerId(CorvaneEngine::PlayerId()) {}

void FetchPlayerService::PostProcessResponse() { RequirePlayer(playerId, *TypedResponse()); }

CreateNewPlayerService::CreateNewPlayerService(RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
    : BaseRemoteService(Service, "requestCreateNewPlayer",
                        ServiceFields::WithConfig({GameEngine::GameVersion(), Platform(), RandomCallSign(), GameEngine::DeviceId(),
                                                   IGatewayAnalytics::AdvertisingId()}),
                        onSuccess, onFail) {}

void CreateNewPlayerService::PostProcessResponse() {
    for (const char* key : {"CompetitiveInfo", "RedeemedBattleFee", "WonTournaments", "WonMiniTournaments"})
        TypedResponse()->Shares.members.Remove(key);
}

SyncPlayerStateService::SyncPlayerStateService(bool syncStats, const std::string& competetiveGameId, CasinoGamesEnum casinoGame,
                                               RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
    : BaseRemoteService(
          Service, "fetchPlayerState",
          ServiceFields::WithPlayer({GameEngine::GameVersion(), ManifestVersion(), Platform(), syncStats, OrNull(competetiveGameId)}),
          onSuccess, onFail),
      syncStats(syncStats), playerId(CorvaneEngine::PlayerId()), competetiveGameId(competetiveGameId), casinoGame(casinoGame) {}

void SyncPlayerStateService::PostProcessResponse() {
    RequirePlayer(playerId, *StateResponse());
    StateResponse()->PlayerStats = {StateResponse()->PlayerTO};
}

SavePlayerProfileService::SavePlayerProfileService(const std::string& facebookUserId, const std::string& profileImage,
                                                   RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
    : BaseRemoteService(Service, "saveProfile", ServiceFields::WithPlayer({OrNull(facebookUserId), OrNull(profileImage)}), onSuccess,
                        onFail) {}

LinkAppleAccountService::LinkAppleAccountService(const std::string& userId, const std::string& callSign, const std::string& email,
                                                 const std::string& jwt, const std::string& authCode, RemoteServiceCallback onSuccess,
                                                 RemoteServiceCallback onFail)
    : BaseRemoteService(Service, "linkAppleAccount",
                        ServiceFields::WithPlayer({OrNull(userId), OrNull(callSign), OrNull(email), ServiceField::Secret(OrNull(jwt)),
                                                   ServiceField::Secret(OrNull(authCode))}),
                        onSuccess, onFail) {}

GetAppleAccountService::GetAppleAccountService(const std::string& userId, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
    : BaseRemoteService(Service, "getAppleAccountInfo", ServiceFields::WithConfig({OrNull(userId)}), onSuccess, onFail) {}

AcceptTerms::AcceptTerms(const std::string& version, bool agree, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
    : BaseRemoteService(Service, "acceptTC", ServiceFields::WithPlayer({OrNull(version), agree}), onSuccess, onFail) {}

RecordOneTimePopupService::RecordOneTimePopupService(const std::string& popupId, RemoteServiceCallback onSuccess,
                                                     RemoteServiceCallback onFail)
    : BaseRemoteService(Service, "recordOneTimePopup", ServiceFields::WithPlayer({popupId}), onSuccess, onFail) {}

}
