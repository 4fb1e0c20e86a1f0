#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/achievements/AchievementStateEnum.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/core/state/StateRecords.h"
#include "framework/core/triggers/ITriggerVO.h"

namespace Com::Velquor::Pelmont {

// A row of an achievements table: what is counted and up to which number (`ITriggerVO`), and the rewards.
class IAchievementVO : public virtual ITriggerVO {
public:
    virtual int DisplayOrder() const = 0;
    // The ids of localized texts.
    virtual const std::string& Title() const = 0;
    virtual const std::string& Description() const = 0;
    // What unlocks the achievement; empty if it is open from the start.
    virtual Ptr<IRequirementVO> RequirementVO() const = 0;
    virtual List<Ptr<StorageItemSTO>> Rewards() const = 0;
    virtual const std::string& ThumbSpriteId() const = 0;
    virtual const std::string& Color() const = 0;
    virtual bool ShowProgress() const = 0;
    // In how many minutes the achievement must be completed; below 1 for no limit.
    virtual int TimeLimitMinutes() const = 0;
};

// What a player has done towards one achievement.
struct BaseAchievementTO : ITransferObject {
    std::string TOId() const override { return AchievementId; }
    void SetTOId(std::string_view id) override { AchievementId = id; }

    bool Is(AchievementStateEnum state) const { return AchievementState == state; }
    bool IsAchieved() const { return Is(AchievementStateEnum::Completed) || Is(AchievementStateEnum::Collected); }
    // In UTC; the smallest date if the achievement has not begun.
    DateTime StartDateTime() const { return StartTime.empty() ? DateTime::MinValue() : DateTime::Parse(StartTime).ToUniversalTime(); }
    void SetStartDateTime(DateTime start) { StartTime = start.ToString("yyyy-MM-ddTHH:mm:ss.fffffffzzz"); }

    std::string AchievementId;
    AchievementStateEnum AchievementState{};
    std::int64_t Progress = 0;
    std::string StartTime;
    std::string ProgressData; // what the trigger, which counts the player's progress, must remember besides the count

    FIELDS(BaseAchievementTO, void, AchievementId, AchievementState, Progress, StartTime, ProgressData)
};

}
