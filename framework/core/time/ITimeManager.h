#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

class ITimedTask;

ENUM(TimeManagerListenersPriority, HIGH, Noraml)

// Called once a frame with the frame time in seconds.
using TimeManagerListener = Delegate<void(float)>;
// Called with the task that has ended.
using TimedTaskListener = Delegate<void(const Ptr<ITimedTask>&)>;

// A countdown that ends once. It counts game time, which runs faster or slower with the `TimeScale`.
class ITimedTask {
public:
    virtual ~ITimedTask() = default;

    virtual int TaskId() const = 0;
    virtual int RemainingTimeMS() const = 0;
    virtual void OnTimeUpdate(int timePassedMS) = 0;
    virtual void AddOnDoneListener(const TimedTaskListener& listener) = 0;
    virtual void RemoveOnDoneListener(const TimedTaskListener& listener) = 0;
};

// The client's clock: in each frame, calls the listeners and then advances the timed tasks. If a listener removes itself meanwhile, or a
// task ends, the next one in the same list has to wait for the next frame.
class ITimeManager : public virtual IGameService {
public:
    virtual bool IsPaused() const = 0;
    virtual bool AreTasksPaused() const = 0;
    virtual float TimeScale() const = 0;
    virtual void SetTimeScale(float scale) = 0;

    virtual void AddOnFrameUpdateListener(const TimeManagerListener& listener,
                                          TimeManagerListenersPriority priority = TimeManagerListenersPriority::Noraml) = 0;
    virtual void RemoveOnFrameUpdateListener(const TimeManagerListener& listener) = 0;
    virtual void AddOnLateFrameUpdateListener(const TimeManagerListener& listener,
                                              TimeManagerListenersPriority priority = TimeManagerListenersPriority::Noraml) = 0;
    virtual void RemoveLateFrameUpdateListener(const TimeManagerListener& listener) = 0;
    virtual void RemoveAllListeners() = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;

    virtual int GenerateTaskId() = 0;
    virtual void AddTask(const Ptr<ITimedTask>& task) = 0;
    virtual Ptr<ITimedTask> NewTask(int remainingTimeMS, const TimedTaskListener& onDone) = 0;
    virtual void ResumeTasks() = 0;
    virtual void PauseTasks() = 0;
    // An empty, finished or removed task is ignored.
    virtual void RemoveTask(const Ptr<ITimedTask>& task) = 0;
};

}
