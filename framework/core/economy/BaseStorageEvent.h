#pragma once
#include "framework/core/events/GameEvents.h"

namespace Com::Velquor::Pelmont {

// Raised when an item was stored. `count` is the amount that the storage really took.
class BaseStorageEvent : public BaseCountEvent {
public:
    static constexpr const char* OnItemStored = "BaseStorageEvent.OnItemStored";

    BaseStorageEvent(std::string_view eventType, std::string_view itemId, std::int64_t count = 1)
        : BaseCountEvent(eventType, itemId, count) {}
};

}
