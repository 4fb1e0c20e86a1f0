/*
 * Holds events until the server's clock has passed their time, and dispatches them from the update
 * listener.
 */
#include "game/features/raids/ScheduledEventDispatcher.h"

#include "framework/core/time/ServerTime.h"

namespace Com::Velquor::Corvane {

bool ScheduledEventDispatcher::Schedule(DateTime dispatchAt, const Ptr<IGameEvent>& evt) {
    if (!evt) Throw("evt cannot be null");
    if (dispatchAt < ServerTime::UtcNow() || waiting.Contains({dispatchAt, evt})) return false;
    waiting.Add({dispatchAt, evt});
    return true;
}

void ScheduledEventDispatcher::DispatchDue() {
    const auto isDue = [now = ServerTime::UtcNow()](const ScheduledEvent& entry) { return entry.ScheduledAt < now; };
    const List<ScheduledEvent> due = waiting.Where(isDue);
    // Due events leave the list before they are dispatched, so a listener that schedules another
    // one can't disturb the loop.
    waiting.RemoveAll(isDue);
    for (const ScheduledEvent& entry : due) GameEngine::DispatchEvent(entry.Evt);
}

}
