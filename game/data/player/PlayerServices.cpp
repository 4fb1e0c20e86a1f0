/*
 * Builds the three calls to the backend's player service that need more than the caller's
 * arguments. Each function only puts together the service's name, the method, the fields and the
 * options; the returned call is for the caller to await. The small helpers read the manifest
 * version, platform and call sign from the engine each time a call is built.
 */
#include "game/data/player/PlayerServices.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/gateway/IGatewayAnalytics.h"
#include "game/data/localization/LocalizationManager.h"

namespace Com::Velquor::Corvane::Backend {

namespace {

constexpr const char* Service = "playerService";

FieldOrNull ManifestVersion() { return GameEngine::AssetsManager()->ManifestVersion(); }
ServiceField Platform() { return GameEngine::AssetsManager()->PlatformFolderName(); }
FieldOrNull RandomCallSign() { return GameEngine::GetService<LocalizationManager>()->GetRandomizedCallSign(); }

}

ServiceCall<FetchPlayerServiceResponse> FetchPlayerService(const CallOptions& options) {
    return {Service, "fetchPlayer",
            ServiceFields::WithPlayer({GameEngine::GameVersion(), ManifestVersion(), Platform(), IGatewayAnalytics::AdvertisingId()}),
            options};
}

ServiceCall<FetchPlayerServiceResponse> CreateNewPlayerService(const CallOptions& options) {
    // Unlike the other two calls, this one sends no manifest version, but a random call sign and
    // the device id.
    return {Service, "requestCreateNewPlayer",
            ServiceFields::WithConfig(
                {GameEngine::GameVersion(), Platform(), RandomCallSign(), GameEngine::DeviceId(), IGatewayAnalytics::AdvertisingId()}),
            options};
}

ServiceCall<FetchPlayerServiceResponse> SyncPlayerStateService(bool syncStats, const std::string& competetiveGameId,
                                                               const CallOptions& options) {
    return {
        Service, "fetchPlayerState",
        ServiceFields::WithPlayer({GameEngine::GameVersion(), ManifestVersion(), Platform(), syncStats, FieldOrNull(competetiveGameId)}),
        options};
}

}
