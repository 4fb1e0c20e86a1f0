#include "framework/core/time/BaseTimedTask.h"

#include "engine/core/TypeName.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

BaseTimedTask::BaseTimedTask(int remainingTimeMS, const TimedTaskListener& onDoneListener)
    : taskId(GameEngine::TimeManager()->GenerateTaskId()), remainingTimeMS(remainingTimeMS) {
    AddOnDoneListener(onDoneListener);
}

void BaseTimedTask::AddOnDoneListener(const TimedTaskListener& listener) {
    if (!isDestroyed && !onDoneListeners.Contains(listener)) onDoneListeners.Add(listener);
}

void BaseTimedTask::OnTimeUpdate(int timePassedMS) {
    remainingTimeMS = std::max(0, Saturate::ToInt(std::int64_t{remainingTimeMS} - timePassedMS));
    if (remainingTimeMS > 0) return;

    // Ends the task before its listeners are called: if one of them removes the task from the time manager, the manager's own listener must
    // still be called. `self` keeps the task alive, as a listener may drop the last Ptr to it.
    const Ptr<ITimedTask> self = PtrTo(this);
    const List<TimedTaskListener> listeners = std::move(onDoneListeners);
    Destroy();
    for (const auto& listener : listeners) listener(self);
}

void BaseTimedTask::Destroy() {
    isDestroyed = true;
    onDoneListeners.Clear();
}

std::string BaseTimedTask::Describe() const {
    // Leaves out the time manager, which listens to every task itself.
    const auto owners = onDoneListeners.Where(
        [](const TimedTaskListener& listener) { return listener && !dynamic_cast<const ITimeManager*>(&*listener.OwnerObject()); });
    const std::string owner = owners.IsEmpty() ? "nobody" : std::string(TypeName(typeid(*owners.First().OwnerObject())));
    return Format("timed task of {0}, {1} ms", owner, remainingTimeMS);
}

}
