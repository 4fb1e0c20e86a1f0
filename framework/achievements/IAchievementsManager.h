#pragma once
#include "framework/achievements/AchievementRecords.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

class BaseAchievementEntity;

// Runs a game's achievements. Before `Start`, only `IsStarted` may be called.
class IAchievementsManager : public virtual IGameService {
public:
    static constexpr int NoTimeLimit = -1;

    virtual void Start() = 0;
    virtual bool IsStarted() const = 0;
    // The achievements that the player may see, in the order in which they were unlocked.
    virtual const List<Ptr<IAchievementVO>>& UnlockedAchievements() const = 0;

    // These three return the achievement's row of the configuration, the record of the player's progress, and the object that counts his
    // progress. What doesn't exist is an empty Ptr. For a collected achievement, for instance, nothing is counted any more.
    virtual Ptr<IAchievementVO> GetAchievementVO(std::string_view achievementId) const = 0;
    virtual Ptr<BaseAchievementTO> GetAchievementTo(std::string_view achievementId) const = 0;
    virtual Ptr<BaseAchievementEntity> GetAchievementEntity(std::string_view achievementId) const = 0;

    // Marks the achievement as collected and stores its rewards. Returns false if the player hasn't completed it.
    virtual bool CollectAchievement(const Ptr<IAchievementVO>& achievementVO) = 0;
    virtual bool IsExpired(std::string_view achievementId) const = 0;
    // The time that is left to complete the achievement, or `NoTimeLimit`. It is at most about 25 days, as an int can't hold more
    // milliseconds.
    virtual int GetAchievementRemainingTimeMS(std::string_view achievementId) const = 0;
};

}
