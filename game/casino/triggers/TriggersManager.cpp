/*
 * Turns configuration rows into running triggers. `CreateTrigger` checks the row, and `Build` then
 * looks for its subtype, first among the features that registered themselves and then among the
 * fixed recipes, which name the trigger class and the game event. A new trigger joins the ongoing
 * list and reports to `OnTriggerUpdate`, which drops it once it is satisfied. `Pause`, `Resume`
 * and `Destroy` reach only the triggers still in that list.
 */
#include "game/casino/triggers/TriggersManager.h"
#include "framework/core/economy/BaseStorageEvent.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/triggers/BaseAcquireTrigger.h"
#include "framework/core/triggers/BaseUseTrigger.h"
#include "game/CorvaneEngine.h"
#include "game/casino/logic/MachineEvents.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/dailybonus/DailyBonusContract.h"

namespace Com::Velquor::Corvane {

namespace {

// Selects the trigger class in `Build`. Of the three, only Acquire passes on the functions that
// tell how much the player owns already.
enum class Kind { Event, Acquire, Use };

// Says how the player's progress is counted in tasks with the TriggerSubtype `subtype`, such as playing a number of spins.
struct Recipe {
    std::string_view subtype;
    Kind kind;
    const char* event;
    bool adds = true; // whether the number in an event, such as coins won, is added to the progress; if false, it replaces it
    // How much the player owns already, for rows of type `Have`. `ofItem` is used if the row names an item, and `total` if it names none.
    std::int64_t (*total)() = nullptr;
    std::int64_t (*ofItem)(const std::string&) = nullptr;
};

// The recipes hold pointers to these functions because the table is constexpr, while the services
// can only be asked at run time. The amounts are therefore read at the moment of each call.
std::int64_t StoredAmount(const std::string& itemId) { return GameEngine::GetService<IStorageManager>()->GetStoredAmount(itemId); }
std::int64_t Level() { return CorvaneEngine::PlayerStats()->GetPlayerLevel(); }
std::int64_t Logins() { return CorvaneEngine::PlayerStats()->GetDailyLoginCount(); }

// `RecipeOf` takes the first match, so a second entry with the same subtype would have no effect.
// The nullptr in "StorageItem" skips `total`: a stored amount exists only for a named item.
// "PlayerLevel" is kept out of the table because its recipe also depends on the row's type.
constexpr Recipe Recipes[] = {{"SpinWin", Kind::Event, SlotsControllerEvent::OnLastSpinWinsPaid, false},
                              {"StorageItem", Kind::Acquire, BaseStorageEvent::OnItemStored, true, nullptr, StoredAmount},
                              {"TriggerFreeGame", Kind::Acquire, SlotsViewEvent::OnViewSwitchedToFreeGame},
                              {"KCRSpinShield", Kind::Event, MachineEvents::OnShieldSpinStarted},
                              {"SHLReplicatingReels", Kind::Event, MachineEvents::OnReplicatingReelsTriggered},
                              {"CollectDailyBonus", Kind::Event, DailyBonusEvents::OnBonusClaimed},
                              {"DailyLogin", Kind::Acquire, BasePlayerStateEvent::OnDailyLoginCountUpdate, false, Logins},
                              {"CVTGoldenCrystalBall", Kind::Event, MachineEvents::OnGoldCrystalWinChanged},
                              {"JackpotHit", Kind::Acquire, SlotsViewEvent::OnJackpotHit},
                              {"Bet", Kind::Use, SlotsControllerEvent::OnBetDeducted},
                              {"NumberOfSpins", Kind::Acquire, SlotsViewEvent::OnSpinStarted},
                              {"SUSCollectSymbol", Kind::Event, MachineEvents::OnGoldenSymbolCollectionStarted}};
// The level reached is itself the progress, so a new number replaces the old one.
constexpr Recipe LevelHeld{"PlayerLevel", Kind::Acquire, PlayerStatsEvent::OnLevelUp, false, Level};
// Listens to the same event as `LevelHeld`, but adds to the progress and has no `total`, so the
// level already held is not brought in.
constexpr Recipe LevelsGained{"PlayerLevel", Kind::Event, PlayerStatsEvent::OnLevelUp};

// Returns null if no recipe fits, which includes a "PlayerLevel" row of type Use. `CreateTrigger`
// then logs the failure.
const Recipe* RecipeOf(const ITriggerVO& row) {
    if (row.TriggerSubtype() == LevelHeld.subtype) {
        const TriggerTypesEnum type = row.TriggerTypeEnum();
        return type == TriggerTypesEnum::Use ? nullptr : type == TriggerTypesEnum::Event ? &LevelsGained : &LevelHeld;
    }
    for (const Recipe& recipe : Recipes)
        if (recipe.subtype == row.TriggerSubtype()) return &recipe;
    return nullptr;
}

// Features come before the recipes, so a feature that registers a subtype from the table takes it
// over. Its result is final: if `create` returns null, the recipes are not tried.
Ptr<ITrigger> Build(Object& owner, const Ptr<ITriggerVO>& row, std::int64_t progress, std::string_view data) {
    for (const TriggerSubtypeFeature* feature : TriggerSubtypeFeature::All())
        if (feature->subtype == row->TriggerSubtype()) return feature->create(row, progress, data);

    const Recipe* known = RecipeOf(*row);
    if (!known) return nullptr;
    const Recipe& recipe = *known;
    if (recipe.kind == Kind::Event) return Create<BaseEventTrigger>(row, recipe.event, recipe.adds, progress, data);
    // Here the row's own `IsIncrementCount` decides how to count, and `adds` of the recipe is
    // ignored.
    if (recipe.kind == Kind::Use) return Create<BaseUseTrigger>(row, recipe.event, row->IsIncrementCount(), progress, data);

    InventoryCountDelegate total;
    ItemCountDelegate ofItem;
    // The lambdas outlive this call but hold the recipe by reference. This works because
    // `RecipeOf` returns only addresses of namespace constants; a recipe made locally would leave
    // them dangling. A delegate stays empty if the recipe has no such function: "DailyLogin" sets
    // only `total`, and "JackpotHit" neither.
    if (recipe.total) total = {&owner, [&recipe] { return recipe.total(); }};
    if (recipe.ofItem) ofItem = {&owner, [&recipe](const std::string& itemId) { return recipe.ofItem(itemId); }};
    return Create<BaseAcquireTrigger>(row, recipe.event, total, ofItem, recipe.adds, progress, data);
}

}

// Returns null, after logging the reason, if the row is missing, has the type None or fits no
// feature or recipe. Callers have to check for that.
Ptr<ITrigger> TriggersManager::CreateTrigger(const Ptr<ITriggerVO>& triggerVO, std::int64_t currentProgress,
                                             std::string_view currentProgressData) {
    if (!triggerVO) {
        GameEngine::LogMissingArgument("triggerVO");
    } else if (triggerVO->TriggerTypeEnum() == TriggerTypesEnum::None) {
        GameEngine::LogError("Invalid trigger type for ITriggerVO [{0}]", triggerVO->VOId());
    } else if (const Ptr<ITrigger> trigger = Build(*this, triggerVO, currentProgress, currentProgressData)) {
        // The trigger is listed before the listener is attached, so that `OnTriggerUpdate` can
        // find and drop it however early the first update comes.
        ongoingTriggersList.Add(trigger);
        trigger->AddTriggerListener({this, &TriggersManager::OnTriggerUpdate});
        return trigger;
    } else {
        GameEngine::LogError("Failed to create a trigger for ITriggerVO [{0}]", triggerVO->VOId());
    }
    return nullptr;
}

// Compares the objects themselves and not their rows, so a second trigger made from the same row
// stays in the list.
void TriggersManager::OnTriggerUpdate(Ref<ITrigger> trigger) {
    if (trigger->IsSatisfied()) ongoingTriggersList.RemoveAll([&](const Ptr<ITrigger>& ongoing) { return ongoing.Get() == trigger.Get(); });
}

void TriggersManager::Pause() {
    // Walks a copy, because a trigger that becomes satisfied during the call would make
    // `OnTriggerUpdate` remove it from the very list being walked.
    for (const auto& trigger : List(ongoingTriggersList)) trigger->Pause();
}

void TriggersManager::Resume() {
    for (const auto& trigger : List(ongoingTriggersList)) trigger->Resume();
}

void TriggersManager::Destroy() {
    // The member list is emptied before the first trigger is destroyed. Updates that arrive
    // meanwhile find nothing to remove, and a second `Destroy` does nothing.
    for (const auto& trigger : std::exchange(ongoingTriggersList, {})) trigger->Destroy();
}

DailyLoginTrigger::DailyLoginTrigger(Ptr<ITriggerVO> row, std::int64_t progress, std::string_view progressData)
    : BaseEventTrigger(std::move(row), BasePlayerStateEvent::OnDailyLoginCountUpdate, false, progress, progressData) {}

// Reports the event's count as it is, and the `false` given to the base makes it replace the
// progress. After counts of 3, 4 and 1 the progress is 1, not 8.
void DailyLoginTrigger::OnTargetEventDispatched(const Ptr<IGameEvent>& event) { ReportProgress(Cast<ICountEvent>(event)->Count()); }

}
