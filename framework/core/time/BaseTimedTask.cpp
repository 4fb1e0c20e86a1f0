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

    // All listeners must be called, even if one of them ends the task or drops the last Ptr to it. So they are taken out of the task first,
    // and `self` keeps it alive.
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
