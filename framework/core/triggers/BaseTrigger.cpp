/*
 * Keeps the progress and state of a trigger and passes changes on to its listeners. The same call
 * reports progress and success, so listeners must ask the trigger which of the two it is.
 */
#include "framework/core/triggers/BaseTrigger.h"
#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

BaseTrigger::BaseTrigger(Ptr<ITriggerVO> row, std::int64_t progress, std::string_view progressData) : triggerVO(std::move(row)) {
    if (!triggerVO || IsOfType(TriggerTypesEnum::None)) {
        Invalidate("Invalid trigger params.");
        return;
    }
    targetItemId = triggerVO->TriggerTargetItemId();
    targetAmount = triggerVO->TriggerAmount();
    currentProgress = progress;
    currentProgressData = progressData;
}

void BaseTrigger::Destroy() {
    RemoveAllTriggerListeners();
    triggerVO = nullptr;
    isValid = false;
}

void BaseTrigger::OnTriggerSatisfied() {
    // Must be set before the dispatch, because listeners check it to tell success from progress.
    isSatisfied = true;
    DispatchTriggerProgress();
    // Comes after the dispatch, or nobody would hear of the success.
    if (!keepListeners) RemoveAllTriggerListeners();
}

void BaseTrigger::DispatchTriggerProgress() { triggerListeners(Ref<BaseTrigger>(this)); }

bool BaseTrigger::MatchingTargetItem(const std::string& itemId) { return TargetsAnyItem() || targetItemId.Contains(itemId); }

// Only the first id is compared with `ANY`; further back in the list it is an ordinary id.
bool BaseTrigger::TargetsAnyItem() const { return targetItemId.IsEmpty() || Text::EqualsIgnoreCase(targetItemId.First(), ANY); }

void BaseTrigger::Invalidate(std::string_view error) {
    GameEngine::LogError(error);
    isValid = false;
}

}
