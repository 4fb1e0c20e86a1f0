/*
 * Sends the metadata request through the gateway and reports the latest reply as JSON, or "null"
 * before there is one.
 */
#include "framework/services/metadata/MetadataManager.h"
#include "framework/core/GameEngine.h"
#include "framework/services/gateway/IGateway.h"
#include "framework/services/gateway/IGatewayAnalytics.h"

namespace Com::Velquor::Pelmont {

// The order here is the order in the address, after the configuration's version. Without an
// advertising id, "null" fills the last place.
RequestMetadata::RequestMetadata(RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
    : BaseRemoteService("metadataService", "requestMetadata",
                        ServiceFields::WithConfig({GameEngine::GameVersion(), GameEngine::CurrentPlatform(), GameEngine::DeviceId(),
                                                   IGatewayAnalytics::AdvertisingId()}),
                        std::move(onSuccess), std::move(onFail)) {}

std::string MetadataManager::ServiceReport() const {
    return latestMetadataResponse ? ToJson(*latestMetadataResponse->TypedResponse()) : "null";
}

void MetadataManager::RefreshMetadata() {
    // The failure callback is empty, so a failed refresh leaves the earlier reply in force.
    GameEngine::Gateway()->InvokeService(
        Create<RequestMetadata>(RemoteServiceCallback(this, &MetadataManager::OnMetadata), RemoteServiceCallback()));
}

}
