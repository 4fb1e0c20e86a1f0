#pragma once
#include "framework/core/time/ITimeManager.h"

namespace Com::Velquor::Pelmont {

// The countdown that `ITimeManager::NewTask` makes.
class BaseTimedTask : public Object, public virtual ITimedTask {
public:
    BaseTimedTask(int remainingTimeMS, const TimedTaskListener& onDoneListener);

    int TaskId() const override { return taskId; }
    int RemainingTimeMS() const override { return remainingTimeMS; }
    void OnTimeUpdate(int timePassedMS) override;
    void AddOnDoneListener(const TimedTaskListener& listener) override;
    void RemoveOnDoneListener(const TimedTaskListener& listener) override { onDoneListeners.Remove(listener); }
    void Destroy();
    // The task's line in the report on a game that hangs.
    std::string Describe() const;

private:
    List<TimedTaskListener> onDoneListeners;
    int taskId;
    int remainingTimeMS;
    bool isDestroyed = false;
};

}
