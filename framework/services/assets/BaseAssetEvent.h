#pragma once
#include "framework/core/events/GameEvents.h"

namespace Com::Velquor::Pelmont {

// Tells that an asset is gone; it may come more than once for one id.
class BaseAssetEvent : public BaseGameEvent {
public:
    static constexpr const char* OnAssetDestroyed = "BaseAssetEvent.OnAssetDestroyed";

    BaseAssetEvent(std::string_view eventType, std::string assetId) : BaseGameEvent(eventType), AssetId(std::move(assetId)) {}

    std::string AssetId;
};

}
