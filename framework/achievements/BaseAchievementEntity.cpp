#include "framework/achievements/BaseAchievementEntity.h"

#include "framework/achievements/BaseAchievementEvent.h"
#include "framework/achievements/BaseAchievementsStateController.h"
#include "framework/achievements/IAchievementsManager.h"
#include "framework/core/GameEngine.h"
#include "framework/core/triggers/ITriggersManager.h"

namespace Com::Velquor::Pelmont {

BaseAchievementEntity::BaseAchievementEntity(const IAchievementsManager& manager, Ref<BaseAchievementsStateController> state,
                                             Ptr<IAchievementVO> row)
    : manager(manager), state(state), row(row), record(state->GetAchievementTo(row->VOId())) {}

bool BaseAchievementEntity::Start() {
    if (record && !Is(AchievementStateEnum::InProgress) && !Is(AchievementStateEnum::NotStarted)) return true;
    trigger =
        GameEngine::GetService<ITriggersManager>()->CreateTrigger(row, record ? record->Progress : 0, record ? record->ProgressData : "");
    if (!trigger) {
        GameEngine::LogError("Failed to create trigger for IAchievementVO [{0}]", row->VOId());
        return false;
    }
    if (!trigger->IsSatisfied()) {
        trigger->AddTriggerListener({this, &BaseAchievementEntity::OnTriggerUpdate});
        if (!trigger->Start()) {
            GameEngine::LogError("Failed to start trigger for IAchievementVO [{0}]", row->VOId());
            return false;
        }
    }
    if (row->TimeLimitMinutes() < 1) return true;
    if (!record) record = state->UpdateAchievement(*this); // the time limit counts from the first record
    GameEngine::AddOnUpdateListener({this, &BaseAchievementEntity::CheckExpiryTime});
    return true;
}

void BaseAchievementEntity::Destroy() {
    StopCounting();
    record = nullptr;
    row = nullptr;
}

void BaseAchievementEntity::StopCounting() {
    GameEngine::RemoveOnUpdateListener({this, &BaseAchievementEntity::CheckExpiryTime});
    if (const Ptr<ITrigger> counting = std::exchange(trigger, nullptr)) counting->Destroy();
}

std::int64_t BaseAchievementEntity::Progress() const {
    if (HasExpired()) return record ? record->Progress : 0;
    return !trigger || trigger->IsSatisfied() ? row->TriggerAmount() : trigger->CurrentProgress();
}

std::string BaseAchievementEntity::ProgressData() const {
    if (HasExpired()) return record ? record->ProgressData : "";
    return trigger ? trigger->CurrentProgressData() : "";
}

void BaseAchievementEntity::OnTriggerUpdate() {
    record = state->UpdateAchievement(*this);
    GameEngine::Dispatch<BaseAchievementEvent>(trigger->IsSatisfied() ? BaseAchievementEvent::OnCompleted : BaseAchievementEvent::OnUpdated,
                                               row->VOId());
}

// If the time for the achievement is over, marks it as expired. That holds for a completed one, too, if its reward wasn't collected in
// time.
void BaseAchievementEntity::CheckExpiryTime() {
    if (!manager.IsExpired(row->VOId())) return;
    isExpired = true;
    StopCounting();
    record = state->OnAchievementExpired(*this);
    GameEngine::Dispatch<BaseAchievementEvent>(BaseAchievementEvent::OnExpired, row->VOId());
}

}
