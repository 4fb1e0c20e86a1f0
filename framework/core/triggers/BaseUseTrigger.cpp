/*
 * Narrows an event trigger to rows of type `Use` with a target of at least 1, and to events that
 * carry a count.
 */
#include "framework/core/triggers/BaseUseTrigger.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

BaseUseTrigger::BaseUseTrigger(Ptr<ITriggerVO> row, std::string_view useEventName, bool isIncrementalCount, std::int64_t progress,
                               std::string_view progressData)
    : BaseEventTrigger(row, useEventName, isIncrementalCount, progress, progressData) {
    // `IsOfType` is false for a null row, so the second branch can read `row`. A target of 0 is
    // refused here too.
    if (!IsOfType(TriggerTypesEnum::Use) || TargetAmount() < 1) Invalidate("Invalid trigger data");
    else if (useEventName.empty()) Invalidate(Format("Invalid use event name for trigger [{0}] ", row->VOId()));
}

void BaseUseTrigger::OnTargetEventDispatched(const Ptr<IGameEvent>& event) {
    if (Cast<ICountEvent>(event)) return BaseEventTrigger::OnTargetEventDispatched(event);
    GameEngine::LogError("Invalid event, please validate the trigger target event implements ICountEvent. {0}",
                         TriggerVO()->TriggerString());
}

}
