/*
 * Turns the engine's frame callbacks into calls to the frame listeners and into milliseconds taken
 * off the timed tasks. A task that ends calls back into the manager, which then drops it from its
 * list. `Init` connects the manager to the frame report, and `Destroy` stops the frame work and
 * empties the lists. Listeners and tasks may change these lists while they are being walked, so
 * the loops go by index and read the count anew on each turn.
 */
#include "framework/core/time/BaseTimeManager.h"

#include "engine/core/Clock.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/TypeName.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/time/BaseTimedTask.h"

namespace Com::Velquor::Pelmont {

namespace {

// Adds the time manager's tasks and listeners to `FrameLoop::Report`.
struct Reporter : FrameSystem {
    Reporter() : FrameSystem(FramePhase::Cleanup) {}
    void Restore() override { tell = {}; }
    void Report(List<std::string>& lines) const override { lines.AddRange(tell()); }
    Delegate<List<std::string>()> tell;
} reporter;

void AddListener(List<TimeManagerListener>& listeners, const TimeManagerListener& listener, TimeManagerListenersPriority priority) {
    // A listener that is already in the list keeps its place, even if it comes with another
    // priority.
    if (!listener || listeners.Contains(listener)) return;
    // The latest `HIGH` listener goes to the very front: after A and then B are added as `HIGH`, B
    // is called before A.
    if (priority == TimeManagerListenersPriority::HIGH) listeners.Insert(0, listener);
    else if (priority == TimeManagerListenersPriority::Noraml) listeners.Add(listener);
}

void CallAll(List<TimeManagerListener>& listeners) {
    listeners.RemoveAll([](const TimeManagerListener& listener) { return !listener; });
    const auto frameTime = static_cast<float>(Clock::DeltaTime());
    for (int i = 0; i < listeners.Count(); ++i) listeners[i](frameTime);
}

}

void BaseTimeManager::Init() {
    RemoveAllListeners();
    Resume();
    reporter.tell = {this, [this] {
                         List<std::string> lines;
                         for (const Ptr<ITimedTask>& task : tasksList) {
                             const Ptr<BaseTimedTask> known = Cast<BaseTimedTask>(task);
                             lines.Add(known ? known->Describe() : "timed task");
                         }
                         for (const auto* listeners : {&OnUpdateListeners, &OnLateUpdateListeners})
                             for (const TimeManagerListener& listener : *listeners)
                                 if (listener) lines.Add("time listener of " + std::string(TypeName(typeid(*listener.OwnerObject()))));
                         return lines;
                     }};
}

void BaseTimeManager::Destroy() {
    // Without this, an update after `Destroy` would still call listeners that were added since.
    Pause();
    RemoveAllListeners();
    tasksList.Clear();
}

float BaseTimeManager::TimeScale() const { return static_cast<float>(Clock::TimeScale()); }
void BaseTimeManager::SetTimeScale(float scale) { Clock::SetTimeScale(scale); }

void BaseTimeManager::AddOnFrameUpdateListener(const TimeManagerListener& listener, TimeManagerListenersPriority priority) {
    AddListener(OnUpdateListeners, listener, priority);
}

void BaseTimeManager::AddOnLateFrameUpdateListener(const TimeManagerListener& listener, TimeManagerListenersPriority priority) {
    AddListener(OnLateUpdateListeners, listener, priority);
}

void BaseTimeManager::RemoveAllListeners() {
    OnUpdateListeners.Clear();
    OnLateUpdateListeners.Clear();
}

int BaseTimeManager::GenerateTaskId() {
    // The counter is static, so all managers share it, and neither `Init` nor `Destroy` starts it
    // again at 0.
    static int taskId = 0;
    return taskId++;
}

void BaseTimeManager::AddTask(const Ptr<ITimedTask>& task) {
    task->AddOnDoneListener({this, &BaseTimeManager::OnTaskDone});
    tasksList.Add(task);
}

Ptr<ITimedTask> BaseTimeManager::NewTask(int remainingTimeMS, const TimedTaskListener& onDone) {
    // The task gets `onDone` in its constructor, before `AddTask` adds the manager's own listener.
    // So when `onDone` is called, the ended task is still in `tasksList`.
    const Ptr<ITimedTask> task = Create<BaseTimedTask>(remainingTimeMS, onDone);
    AddTask(task);
    return task;
}

void BaseTimeManager::RemoveTask(const Ptr<ITimedTask>& task) {
    const int at = tasksList.IndexOf(task);
    if (at < 0) return;
    // Removing a task cancels it: its countdown stops here without a call to its other listeners.
    // If someone else keeps the task and advances it, its end no longer reaches this manager.
    task->RemoveOnDoneListener({this, &BaseTimeManager::OnTaskDone});
    tasksList.RemoveAt(at);
}

void BaseTimeManager::OnUpdate() {
    if (isPaused) return;
    // A listener that calls `PauseTasks` stops the tasks in this same frame, but after a `Pause`
    // they still advance once more.
    CallAll(OnUpdateListeners);
    if (areTasksPaused) return;

    // without the 1e-6, rounding errors would turn 0.029 s into 28 ms
    const int frameTimeMS = Saturate::ToInt(Clock::DeltaTime() * 1000 + 1e-6);
    // The copied `Ptr` keeps the task alive while its end removes it from the list. A task added
    // during this frame's update is advanced too: 50 ms become 34 ms in a frame of 16 ms.
    for (int i = 0; i < tasksList.Count(); ++i) Ptr(tasksList[i])->OnTimeUpdate(frameTimeMS);
}

void BaseTimeManager::OnLateUpdate() {
    if (!isPaused) CallAll(OnLateUpdateListeners);
}

}
