#pragma once
#include "framework/achievements/AchievementRecords.h"
#include "framework/core/triggers/ITrigger.h"

namespace Com::Velquor::Pelmont {

class BaseAchievementsStateController;
class IAchievementsManager;

// The player's progress in one achievement. It owns the trigger that counts the progress, and saves it at every step.
class BaseAchievementEntity : public Object {
public:
    BaseAchievementEntity(const IAchievementsManager& manager, Ref<BaseAchievementsStateController> state, Ptr<IAchievementVO> row);

    // Starts to count the player's progress. Returns false and logs an error if the row's trigger can't be created or started.
    bool Start();
    void Destroy();

    const Ptr<IAchievementVO>& AchievementVO() const { return row; }
    // The record of the player's progress. Empty until he has made some. With a time limit, the record is made at the start, as the limit
    // counts from then.
    const Ptr<BaseAchievementTO>& AchievementTO() const { return record; }
    // What counts the player's progress. Empty if the achievement has expired, or was completed in an earlier run of the game.
    const Ptr<ITrigger>& Trigger() const { return trigger; }

    bool IsReadyToCollect() const { return Is(AchievementStateEnum::Completed); }
    bool IsCollected() const { return Is(AchievementStateEnum::Collected); }
    std::int64_t Progress() const;
    std::string ProgressData() const;

private:
    bool Is(AchievementStateEnum wanted) const { return record && record->Is(wanted); }
    bool HasExpired() const { return isExpired || Is(AchievementStateEnum::Expired); }
    void OnTriggerUpdate();
    void CheckExpiryTime();
    void StopCounting();

    const IAchievementsManager& manager;
    Ref<BaseAchievementsStateController> state;
    Ptr<IAchievementVO> row;
    Ptr<BaseAchievementTO> record;
    Ptr<ITrigger> trigger;
    bool isExpired = false;
};

}
