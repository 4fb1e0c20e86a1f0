/*
 * Holds the state behind the frame update: the tasks, two lists of listeners and two separate
 * pause flags. The derived class calls `Init`, and the component's update callbacks then do the
 * work. `isPaused` stops listeners and tasks alike, while `areTasksPaused` stops just the tasks.
 */
#pragma once
#include "engine/scene/Component.h"
#include "framework/core/time/ITimeManager.h"

namespace Com::Velquor::Pelmont {

// Calls the frame listeners and advances the timed tasks. `GameEngine`, the game's root component, derives from it.
class BaseTimeManager : public Component, public virtual ITimeManager {
public:
    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Manual; }
    void Destroy() override;

    bool IsPaused() const override { return isPaused; }
    bool AreTasksPaused() const override { return areTasksPaused; }
    float TimeScale() const override;
    void SetTimeScale(float scale) override;

    void AddOnFrameUpdateListener(const TimeManagerListener& listener,
                                  TimeManagerListenersPriority priority = TimeManagerListenersPriority::Noraml) override;
    void RemoveOnFrameUpdateListener(const TimeManagerListener& listener) override { OnUpdateListeners.Remove(listener); }
    void AddOnLateFrameUpdateListener(const TimeManagerListener& listener,
                                      TimeManagerListenersPriority priority = TimeManagerListenersPriority::Noraml) override;
    void RemoveLateFrameUpdateListener(const TimeManagerListener& listener) override { OnLateUpdateListeners.Remove(listener); }
    void RemoveAllListeners() override;
    // Only sets the flag, so tasks and listeners stay in their lists. Frames that pass meanwhile
    // are not made up for later.
    void Pause() override { isPaused = true; }
    void Resume() override { isPaused = false; }

    int GenerateTaskId() override;
    void AddTask(const Ptr<ITimedTask>& task) override;
    Ptr<ITimedTask> NewTask(int remainingTimeMS, const TimedTaskListener& onDone) override;
    // Has no visible effect while `isPaused` is set, as the update then returns before it looks at
    // this flag.
    void ResumeTasks() override { areTasksPaused = false; }
    void PauseTasks() override { areTasksPaused = true; }
    void RemoveTask(const Ptr<ITimedTask>& task) override;

protected:
    virtual void Init();
    // An override must still remove the task, or the ended task stays in `tasksList`.
    virtual void OnTaskDone(const Ptr<ITimedTask>& task) { RemoveTask(task); }
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    // Keeps the tasks alive, so a caller of `NewTask` needn't store the result.
    List<Ptr<ITimedTask>> tasksList;
    List<TimeManagerListener> OnUpdateListeners;
    List<TimeManagerListener> OnLateUpdateListeners;
    bool isPaused = false;
    bool areTasksPaused = false;

    FIELDS(BaseTimeManager, Component)
};

}
