#pragma once
#include "framework/core/events/GameEvents.h"

namespace Com::Velquor::Pelmont {

// Raised when an asset was unloaded. It may be raised several times for one id.
class BaseAssetEvent : public BaseGameEvent {
public:
    static constexpr const char* OnAssetDestroyed = "BaseAssetEvent.OnAssetDestroyed";

    BaseAssetEvent(std::string_view eventType, std::string assetId) : BaseGameEvent(eventType), AssetId(std::move(assetId)) {}

    std::string AssetId;
};

}
