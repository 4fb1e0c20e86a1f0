#include "framework/achievements/BaseAchievementsManager.h"

#include "framework/achievements/BaseAchievementEvent.h"
#include "framework/core/GameEngine.h"
#include "framework/core/time/ServerTime.h"
#include "framework/core/triggers/IRequirementsManager.h"

namespace Com::Velquor::Pelmont {

void BaseAchievementsManager::Start() {
    if (std::exchange(isStarted, true)) return GameEngine::LogError("AchievementsManager is already started.");
    for (const Ptr<IAchievementVO>& row : GetAchievementVOs()) {
        const Ptr<IRequirementVO> requirement = row->RequirementVO();
        if (!requirement || GameEngine::GetService<IRequirementsManager>()->MeetsRequirement(
                                requirement, {this, &BaseAchievementsManager::OnAchivementRequirementMet}))
            PopulateAchievement(row);
        else lockedAchievementsDic.Ensure(requirement->VOId()).Add(row);
    }
}

void BaseAchievementsManager::PopulateAchievement(const Ptr<IAchievementVO>& row) {
    const Ptr<BaseAchievementTO> record = GetAchievementTo(row->VOId());
    if (unlockedAchievements.Contains(row) || (record && record->Is(AchievementStateEnum::Expired))) return;
    unlockedAchievements.Add(row);
    if (record && record->Is(AchievementStateEnum::Collected)) return;
    const auto entity = Create<BaseAchievementEntity>(*this, state, row);
    currentEntitiesDic.Set(row->VOId(), entity);
    if (!entity->Start()) RemoveEntity(row->VOId());
}

void BaseAchievementsManager::OnAchivementRequirementMet(Ptr<IRequirementVO> requirement) {
    if (!lockedAchievementsDic.Contains(requirement->VOId())) return;
    const List<Ptr<IAchievementVO>> rows = lockedAchievementsDic.Get(requirement->VOId());
    lockedAchievementsDic.Remove(requirement->VOId());
    for (const Ptr<IAchievementVO>& row : rows) PopulateAchievement(row);
    GameEngine::DispatchEvent(BaseAchievementsManagerEvent::OnAchievementsListUpdate);
}

void BaseAchievementsManager::RemoveEntity(const std::string& achievementId) {
    if (const Ptr<BaseAchievementEntity> entity = GetAchievementEntity(achievementId)) entity->Destroy();
    currentEntitiesDic.Remove(achievementId);
}

bool BaseAchievementsManager::CollectAchievement(const Ptr<IAchievementVO>& achievementVO) {
    if (!state->CollectAchievement(achievementVO)) return false;
    RemoveEntity(achievementVO->VOId());
    GameEngine::Dispatch<BaseAchievementEvent>(BaseAchievementEvent::OnCollected, achievementVO->VOId());
    return true;
}

std::optional<TimeSpan> BaseAchievementsManager::TimeLeft(std::string_view achievementId) const {
    const Ptr<IAchievementVO> row = GetAchievementVO(achievementId);
    if (!row || row->TimeLimitMinutes() < 1) return {};
    const TimeSpan limit = TimeSpan::FromMinutes(row->TimeLimitMinutes());
    const Ptr<BaseAchievementTO> record = GetAchievementTo(achievementId);
    return record ? record->StartDateTime() + limit - ServerTime::UtcNow() : limit;
}

bool BaseAchievementsManager::IsExpired(std::string_view achievementId) const {
    const std::optional<TimeSpan> left = TimeLeft(achievementId);
    const Ptr<BaseAchievementTO> record = GetAchievementTo(achievementId);
    return left && record && (record->Is(AchievementStateEnum::Expired) || *left < TimeSpan());
}

int BaseAchievementsManager::GetAchievementRemainingTimeMS(std::string_view achievementId) const {
    const std::optional<TimeSpan> left = TimeLeft(achievementId);
    return left ? int(std::clamp<std::int64_t>(left->WholeMilliseconds(), 0, std::numeric_limits<int>::max())) : NoTimeLimit;
}

void BaseAchievementsManager::Destroy() {
    for (const std::string& id : currentEntitiesDic.Keys()) RemoveEntity(id);
    lockedAchievementsDic.Clear();
    unlockedAchievements.Clear();
    isStarted = false;
}

}
