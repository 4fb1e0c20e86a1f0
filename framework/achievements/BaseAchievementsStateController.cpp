#include "framework/achievements/BaseAchievementsStateController.h"

#include "framework/achievements/BaseAchievementEntity.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/time/ServerTime.h"

namespace Com::Velquor::Pelmont {

Ptr<BaseAchievementTO> BaseAchievementsStateController::GetAchievementTo(std::string_view achievementId) const {
    return Cast<BaseAchievementTO>(GetTO(recordKey, achievementId));
}

List<Ptr<BaseAchievementTO>> BaseAchievementsStateController::GetTOsInState(AchievementStateEnum state) const {
    return GetAllTOs(recordKey)
        .Select([](const Ptr<ITransferObject>& record) { return Cast<BaseAchievementTO>(record); })
        .Where([state](const Ptr<BaseAchievementTO>& record) { return record->Is(state); });
}

int BaseAchievementsStateController::GetTotalNumberOfTimesCollected(std::string_view achievementId) const {
    const Ptr<BaseAchievementTO> record = GetAchievementTo(achievementId);
    return record && record->Is(AchievementStateEnum::Collected);
}

Ptr<BaseAchievementTO> BaseAchievementsStateController::UpdateAchievement(const BaseAchievementEntity& entity) {
    return Write(entity, entity.Trigger()->IsSatisfied() ? AchievementStateEnum::Completed : AchievementStateEnum::InProgress);
}

Ptr<BaseAchievementTO> BaseAchievementsStateController::Write(const BaseAchievementEntity& entity, AchievementStateEnum state) {
    const Ptr<BaseAchievementTO> record = CreateNewAchievementTO();
    record->AchievementId = entity.AchievementVO()->VOId();
    record->AchievementState = state;
    record->Progress = entity.Progress();
    record->ProgressData = entity.ProgressData();
    if (entity.AchievementTO()) record->StartTime = entity.AchievementTO()->StartTime;
    if (record->StartTime.empty()) record->SetStartDateTime(ServerTime::UtcNow());
    UpdateData(record);
    ExecuteBackendUpdateService(record);
    return record;
}

bool BaseAchievementsStateController::CollectAchievement(const Ptr<IAchievementVO>& achievementVO) {
    const Ptr<BaseAchievementTO> record = GetAchievementTo(achievementVO->VOId());
    if (!record || !record->Is(AchievementStateEnum::Completed)) return false;
    for (const Ptr<StorageItemSTO>& reward : achievementVO->Rewards())
        GameEngine::GetService<IStorageManager>()->Store(BaseStorageItem::FromStorageItemSTO(*reward));
    record->AchievementState = AchievementStateEnum::Collected;
    ExecuteBackendCollectService(achievementVO);
    return true;
}

}
