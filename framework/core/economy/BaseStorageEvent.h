#pragma once
#include "framework/core/events/GameEvents.h"

namespace Com::Velquor::Pelmont {

// An item was stored; the count is what its storage really took.
class BaseStorageEvent : public BaseCountEvent {
public:
    static constexpr const char* OnItemStored = "BaseStorageEvent.OnItemStored";

    BaseStorageEvent(std::string_view eventType, std::string_view itemId, std::int64_t count = 1)
        : BaseCountEvent(eventType, itemId, count) {}
};

}
