/*
 * Listens for one named event and turns each matching one into a step of progress. The steps pass
 * through `Count` to `ReportProgress`, which either tells the listeners the new progress or ends
 * the trigger. Derived classes can replace how an event is read and still use these two.
 */
#include "framework/core/triggers/BaseEventTrigger.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/GameEngine.h"
#include <algorithm>

namespace Com::Velquor::Pelmont {

BaseEventTrigger::BaseEventTrigger(Ptr<ITriggerVO> row, std::string_view eventName, bool isIncrementCount, std::int64_t progress,
                                   std::string_view progressData)
    : BaseTrigger(std::move(row), progress, progressData), targetEventName(eventName), isIncrementCount(isIncrementCount) {}

bool BaseEventTrigger::Start() {
    if (!IsValidTrigger()) {
        GameEngine::LogError("This trigger is invalid and could not be started.");
        return false;
    }
    AddEventsListeners();
    isListening = true;
    return true;
}

void BaseEventTrigger::Pause() {
    // The progress is left alone, so `Resume` goes on from the same count.
    isListening = false;
    RemoveEventsListeners();
}

void BaseEventTrigger::Resume() {
    // The `isListening` check keeps a second `Resume` from registering the same event listener
    // again.
    if (IsSatisfied() || isListening || !IsValidTrigger()) return;
    AddEventsListeners();
    isListening = true;
}

void BaseEventTrigger::Destroy() {
    RemoveEventsListeners();
    BaseTrigger::Destroy();
}

void BaseEventTrigger::AddEventsListeners() { GameEngine::AddEventListener(targetEventName, {this, &BaseEventTrigger::OnEvent}); }

void BaseEventTrigger::RemoveEventsListeners() { GameEngine::RemoveEventListener(targetEventName, {this, &BaseEventTrigger::OnEvent}); }

// Ignores the event if an earlier listener of the same event has just satisfied or destroyed this trigger.
void BaseEventTrigger::OnEvent(const Ptr<IGameEvent>& event) {
    if (IsValidTrigger() && (!IsSatisfied() || KeepListenersOnTriggerSatisfied())) OnTargetEventDispatched(event);
}

void BaseEventTrigger::OnTargetEventDispatched(const Ptr<IGameEvent>& event) {
    const Ptr<ICountEvent> counted = Cast<ICountEvent>(event);
    // Events that carry no count also carry no item id, so the row's target item isn't checked for
    // them.
    if (!counted) Count(1);
    else if (MatchingTargetItem(counted->ItemId()) && counted->Count() >= 1) Count(counted->Count());
}

// With a progress of 3, a step of 2 gives 5, or just 2 if nothing is added up. The saturating sum
// can't overflow into a negative progress.
void BaseEventTrigger::Count(std::int64_t step) { ReportProgress(isIncrementCount ? Saturate::Add(currentProgress, step) : step); }

void BaseEventTrigger::ReportProgress(std::int64_t progress) {
    // The stored progress stops at the target: 8 plus 5 with a target of 10 is stored as 10.
    currentProgress = std::min(progress, TargetAmount());
    if (progress < TargetAmount()) return DispatchTriggerProgress();
    // Done before the listeners are told, so that an event they send in response isn't counted by
    // a trigger that has finished.
    if (!KeepListenersOnTriggerSatisfied()) RemoveEventsListeners();
    OnTriggerSatisfied();
}

}
