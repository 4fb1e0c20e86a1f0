/*
 * Passes on the advertising id of the registered analytics service, or nothing if no such service
 * is found.
 */
#include "framework/services/gateway/IGatewayAnalytics.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

std::optional<std::string> IGatewayAnalytics::AdvertisingId() {
    const auto* analytics = GameEngine::FindService<IGatewayAnalytics>();
    return analytics ? analytics->GetAdvertisingId() : std::nullopt;
}

}
