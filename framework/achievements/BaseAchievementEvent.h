#pragma once
#include "framework/core/events/GameEvents.h"

namespace Com::Velquor::Pelmont {

// An achievement has made progress, or was completed, collected or has expired. Triggers can count these events; the event's item is the
// achievement's id.
class BaseAchievementEvent : public BaseCountEvent {
public:
    static constexpr const char* OnUpdated = "BaseAchievementEvent.OnUpdated";
    static constexpr const char* OnCompleted = "BaseAchievementEvent.OnCompleted";
    static constexpr const char* OnCollected = "BaseAchievementEvent.OnCollected";
    static constexpr const char* OnExpired = "BaseAchievementEvent.OnExpired";

    BaseAchievementEvent(std::string_view eventType, std::string_view achievementId) : BaseCountEvent(eventType, achievementId, 1) {}

    std::string AchievementId() const { return ItemId(); }
};

struct BaseAchievementsManagerEvent {
    static constexpr const char* OnAchievementsListUpdate = "BaseAchievementsManagerEvent.OnEntitiesListUpdate";
};

}
