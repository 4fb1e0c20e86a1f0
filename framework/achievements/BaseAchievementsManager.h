#pragma once
#include "engine/core/Dictionary.h"
#include "framework/achievements/BaseAchievementEntity.h"
#include "framework/achievements/BaseAchievementsStateController.h"
#include "framework/achievements/IAchievementsManager.h"

namespace Com::Velquor::Pelmont {

// Follows the player's progress in each achievement that is unlocked and neither collected nor expired, with a `BaseAchievementEntity`. A
// locked achievement is unlocked as soon as its requirement is met.
class BaseAchievementsManager : public Object, public virtual IAchievementsManager {
public:
    explicit BaseAchievementsManager(Ref<BaseAchievementsStateController> state) : state(std::move(state)) {}

    void Start() override;
    bool IsStarted() const override { return isStarted; }
    const List<Ptr<IAchievementVO>>& UnlockedAchievements() const override { return unlockedAchievements; }

    Ptr<BaseAchievementTO> GetAchievementTo(std::string_view id) const override { return state->GetAchievementTo(id); }
    Ptr<BaseAchievementEntity> GetAchievementEntity(std::string_view id) const override { return currentEntitiesDic.Get(id); }

    bool CollectAchievement(const Ptr<IAchievementVO>& achievementVO) override;
    bool IsExpired(std::string_view achievementId) const override;
    int GetAchievementRemainingTimeMS(std::string_view achievementId) const override;
    void Destroy() override;

protected:
    // The rows of the game's own achievements table, in its order.
    virtual List<Ptr<IAchievementVO>> GetAchievementVOs() const = 0;

private:
    void PopulateAchievement(const Ptr<IAchievementVO>& row);
    void OnAchivementRequirementMet(Ptr<IRequirementVO> requirement);
    void RemoveEntity(const std::string& achievementId);
    // The time that is left to complete the achievement. Negative once it is over; nothing if the achievement has no time limit.
    std::optional<TimeSpan> TimeLeft(std::string_view achievementId) const;

    Ref<BaseAchievementsStateController> state;
    Dictionary<std::string, Ptr<BaseAchievementEntity>> currentEntitiesDic;
    // The achievements that the player can't work on yet, by the id of the requirement that he must meet first.
    Dictionary<std::string, List<Ptr<IAchievementVO>>> lockedAchievementsDic;
    List<Ptr<IAchievementVO>> unlockedAchievements;
    bool isStarted = false;
};

}
