#pragma once
#include "framework/achievements/AchievementRecords.h"
#include "framework/core/state/BasePlayerStateController.h"

namespace Com::Velquor::Pelmont {

class BaseAchievementEntity;

// Keeps one record for each achievement that has begun. The game's subclass creates the records and sends them to its backend.
class BaseAchievementsStateController : public BasePlayerStateController {
public:
    explicit BaseAchievementsStateController(RecordType recordType) : BasePlayerStateController({recordType}), recordKey(recordType.key) {}

    Ptr<BaseAchievementTO> GetAchievementTo(std::string_view achievementId) const;
    List<Ptr<BaseAchievementTO>> GetTOsInState(AchievementStateEnum state) const;
    int GetTotalNumberOfCollectedAchievements() const { return GetTOsInState(AchievementStateEnum::Collected).Count(); }
    int GetTotalNumberOfTimesCollected(std::string_view achievementId) const;

    // UpdateAchievement and OnAchievementExpired store a new record for the entity's achievement, and return it.
    Ptr<BaseAchievementTO> UpdateAchievement(const BaseAchievementEntity& entity);
    Ptr<BaseAchievementTO> OnAchievementExpired(const BaseAchievementEntity& entity) {
        return Write(entity, AchievementStateEnum::Expired);
    }
    // Gives the player the achievement's rewards, and tells the backend. Returns false, and does nothing, if it isn't completed.
    bool CollectAchievement(const Ptr<IAchievementVO>& achievementVO);

protected:
    virtual Ptr<BaseAchievementTO> CreateNewAchievementTO() const = 0;
    virtual void ExecuteBackendUpdateService(const Ptr<BaseAchievementTO>& /*achievementTO*/) {}
    virtual void ExecuteBackendCollectService(const Ptr<IAchievementVO>& /*achievementVO*/) {}

private:
    Ptr<BaseAchievementTO> Write(const BaseAchievementEntity& entity, AchievementStateEnum state);

    TypeKey recordKey;
};

}
