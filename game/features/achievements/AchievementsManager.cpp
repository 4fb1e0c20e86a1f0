/*
 * Links the achievements framework to the backend and to the config. The state controller starts a
 * routine for each progress update or collection, which sends the record as JSON and waits for the
 * reply. A successful collection is compared with the local config row and then reported to
 * analytics. The manager looks up rows for the framework, and a trigger subtype lets other content
 * count collected achievements.
 */
#include "game/features/achievements/AchievementsManager.h"

#include "engine/core/Json.h"
#include "framework/achievements/BaseAchievementEvent.h"
#include "framework/core/triggers/BaseAcquireTrigger.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/triggers/TriggersManager.h"
#include "game/data/gateway/BackendService.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

// The service and method names here must match those in the backend's list of achievement methods,
// or the calls won't find them.
constexpr BackendService<UpdateAchievementServiceResponse, std::string> UpdateAchievementService{"achievementsService",
                                                                                                 "setAchievementProgress"};
constexpr BackendService<CollectAchievementServiceResponse, std::string> CollectAchievementService{"achievementsService",
                                                                                                   "collectAchievement"};
constexpr CallOptions InBackground{.hasSpinner = false, .isRecoverable = true};
constexpr const char* ServiceFailed = "Failed to execute achievement service";

// Builds a trigger that advances on the event of a collected achievement. It gets two ways of
// counting: the total over all achievements, and the number of times that one id was collected.
// Without a state controller there is nothing to count, and the result is null.
Ptr<ITrigger> CountCollected(const Ptr<ITriggerVO>& row, std::int64_t progress, std::string_view progressData) {
    AchievementsStateController* state = GameEngine::GetStateController<AchievementsStateController>().Get();
    if (!state) return nullptr;
    const InventoryCountDelegate total{state, [state] { return std::int64_t(state->GetTotalNumberOfCollectedAchievements()); }};
    const ItemCountDelegate ofOne{state,
                                  [state](const std::string& id) { return std::int64_t(state->GetTotalNumberOfTimesCollected(id)); }};
    return Create<BaseAcquireTrigger>(row, BaseAchievementEvent::OnCollected, total, ofOne, false, progress, progressData);
}

const TriggerSubtypeFeature achieved("Achieved", CountCollected);

}

// The record is passed by value so that the routine keeps it alive while it waits. It becomes JSON
// before the wait, so later changes to it aren't part of this request.
Routine AchievementsStateController::Updating(Ptr<BaseAchievementTO> record) {
    auto update = UpdateAchievementService(ToJson(*record), InBackground);
    co_await update;
    if (!update) GameEngine::LogError(ServiceFailed);
}

Routine AchievementsStateController::Collecting(Ptr<BaseAchievementTO> record) {
    auto collect = CollectAchievementService(ToJson(*record), InBackground);
    co_await collect;
    if (collect) OnCollectServiceSuccess(*collect.Reply());
    else GameEngine::LogError(ServiceFailed);
}

// Reports to analytics what the player has claimed, with one event for each reward. Each event has the amounts of all rewards so far, so
// only the last one is complete.
void AchievementsStateController::OnCollectServiceSuccess(const CollectAchievementServiceResponse& reply) {
    const Ptr<AchievementVO> row = reply.AchievementTO ? reply.AchievementTO->AchievementVO() : nullptr;
    // The row is null if the reply has no record or if the client's config doesn't know the
    // achievement.
    if (!row) return GameEngine::LogError("Invalid CollectAchievementServiceResponse");
    Dictionary<std::string, std::int64_t> confirmed;
    for (const Ptr<StorageItemSTO>& reward : row->Rewards()) {
        const auto paid = reply.Rewards.Find([&](const Ptr<StorageItemSTO>& one) { return one->StorageItemId == reward->StorageItemId; });
        // Each reward in the client's row must be in the reply with the same amount. If the two
        // configs disagree, the loop ends here and sends no further events.
        if (!paid || paid->AmountToStore != reward->AmountToStore)
            return GameEngine::LogError("CollectAchievementServiceResponse rewards are out of sync.");
        // For rewards of 500 coins and 10 gems, the first event has 500 coins only and the second
        // has 500 coins and 10 gems.
        confirmed.Set(paid->StorageItemId, paid->AmountToStore);
        if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
            analytics->RecordAchievementClaim(row->Id, confirmed.Get(GameSettings().RegularCurrencyId()),
                                              confirmed.Get(GameSettings().PremiumCurrencyId()), confirmed.Get(GameSettings().XPId()));
    }
}

AchievementsManager::AchievementsManager() : BaseAchievementsManager(GameEngine::GetStateController<AchievementsStateController>()) {}

Ptr<IAchievementVO> AchievementsManager::GetAchievementVO(std::string_view achievementId) const {
    return GameEngine::GetVO<AchievementVO>(achievementId);
}

List<Ptr<IAchievementVO>> AchievementsManager::GetAchievementVOs() const {
    // A list of AchievementVO pointers isn't a list of interface pointers, so each pointer is
    // converted. The rows themselves are shared, not copied.
    return GameEngine::GetVOList<AchievementVO>().Select([](const Ptr<AchievementVO>& row) -> Ptr<IAchievementVO> { return row; });
}

}
