/*
 * Measures progress in two ways. A `Get` trigger adds up the amounts in the events, while a `Have`
 * trigger takes an event just as a sign to ask the inventory again. The constructor checks that
 * the delegate for the chosen way is there, and an invalid trigger refuses to start, so the
 * counting code can call the delegate unchecked.
 */
#include "framework/core/triggers/BaseAcquireTrigger.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

BaseAcquireTrigger::BaseAcquireTrigger(Ptr<ITriggerVO> row, std::string_view acquireEventName, InventoryCountDelegate inventoryCount,
                                       ItemCountDelegate itemCount, bool isIncrementalCount, std::int64_t progress,
                                       std::string_view progressData)
    : BaseEventTrigger(row, acquireEventName, isIncrementalCount, progress, progressData),
      inventoryCountDelegate(std::move(inventoryCount)), itemCountDelegate(std::move(itemCount)) {
    const bool isHave = IsOfType(TriggerTypesEnum::Have);
    if ((!isHave && !IsOfType(TriggerTypesEnum::Get)) || TargetAmount() < 1) {
        Invalidate("Invalid trigger data");
    } else if (acquireEventName.empty()) {
        // `row` can still be read here because the base class was given a copy.
        Invalidate(Format("acquireEventName should not be the null for trigger [{0}]", row->TriggerString()));
    } else if (isHave && !TargetsAnyItem() && !itemCountDelegate) {
        Invalidate(Format("Invalid itemCountDelegate for trigger [{0}]. ", row->TriggerString()));
    } else if (isHave && TargetsAnyItem() && !inventoryCountDelegate) {
        Invalidate(Format("Invalid inventoryCountDelegate for trigger [{0}]. ", row->TriggerString()));
    }
}

bool BaseAcquireTrigger::Start() {
    if (!IsValidTrigger()) {
        GameEngine::LogError("This trigger instance is invalid and could not be started.");
        return false;
    }
    // Kept to tell whether the inventory differs from the progress given to the constructor.
    // Listeners are told at the start only if it does; a `Get` trigger never differs here.
    const std::int64_t savedProgress = currentProgress;
    if (IsOfType(TriggerTypesEnum::Have)) currentProgress = GetInventoryCount();
    if (currentProgress >= TargetAmount()) {
        OnTriggerSatisfied();
    } else {
        AddEventsListeners();
        if (currentProgress != savedProgress) DispatchTriggerProgress();
    }
    return true;
}

void BaseAcquireTrigger::OnTargetEventDispatched(const Ptr<IGameEvent>& event) {
    const Ptr<ICountEvent> counted = Cast<ICountEvent>(event);
    if (!counted) {
        return GameEngine::LogError("Invalid event, please validate the trigger [{0}] event implements ICountEvent. ", TriggerVO()->VOId());
    }
    if (!MatchingTargetItem(counted->ItemId())) return;
    // The count replaces the progress, so it can also fall: with a target of 5, a player who had 4
    // items and now has 2 goes back to 2.
    if (IsOfType(TriggerTypesEnum::Have)) ReportProgress(GetInventoryCount());
    else if (const std::int64_t count = GetCountFromEvent(*counted); count >= 1) Count(count);
    else ReportProgress(currentProgress);
}

std::int64_t BaseAcquireTrigger::GetInventoryCount() {
    // `First` has an element to return, since an empty target list already counts as any item.
    return TargetsAnyItem() ? inventoryCountDelegate() : itemCountDelegate(TargetItemId().First());
}

}
