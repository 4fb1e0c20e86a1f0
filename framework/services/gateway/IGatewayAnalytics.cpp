#include "framework/services/gateway/IGatewayAnalytics.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

std::optional<std::string> IGatewayAnalytics::AdvertisingId() {
    if (!GameEngine::HasService<IGatewayAnalytics>()) return std::nullopt;
    return GameEngine::GetService<IGatewayAnalytics>()->GetAdvertisingId();
}

}
