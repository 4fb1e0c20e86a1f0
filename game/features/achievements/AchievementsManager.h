#pragma once
#include "engine/core/Routine.h"
#include "framework/achievements/BaseAchievementsManager.h"
#include "framework/core/config/BaseGameConfigController.h"
#include "game/features/achievements/AchievementsRecords.h"

// These three controllers aren't in use yet: the game has no table of achievements. `AchievementsTest` shows how to register them.
namespace Com::Velquor::Corvane {

using AchievementsConfigController = BaseGameConfigController<AchievementVO>;

// Sends the player's progress to the backend, and asks it to pay the reward when he collects an achievement.
class AchievementsStateController : public BaseAchievementsStateController {
public:
    AchievementsStateController() : BaseAchievementsStateController(RecordType::Of<AchievementTO>()) {}

protected:
    Ptr<BaseAchievementTO> CreateNewAchievementTO() const override { return Create<AchievementTO>(); }
    void ExecuteBackendUpdateService(const Ptr<BaseAchievementTO>& record) override { Start(Updating(record)); }
    void ExecuteBackendCollectService(const Ptr<IAchievementVO>& row) override { Start(Collecting(GetAchievementTo(row->VOId()))); }

private:
    Routine Updating(Ptr<BaseAchievementTO> record);
    Routine Collecting(Ptr<BaseAchievementTO> record);
    static void OnCollectServiceSuccess(const CollectAchievementServiceResponse& reply);
};

class AchievementsManager : public BaseAchievementsManager {
public:
    AchievementsManager();

    Ptr<IAchievementVO> GetAchievementVO(std::string_view achievementId) const override;

protected:
    List<Ptr<IAchievementVO>> GetAchievementVOs() const override;
};

}
