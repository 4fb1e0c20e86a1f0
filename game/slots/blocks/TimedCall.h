#pragma once

#include "framework/core/GameEngine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Calls a function after a while. Start cancels the call that still waits.
class TimedCall {
public:
    void Start(int milliseconds, const TimedTaskListener& onDone) {
        Cancel();
        task = GameEngine::TimeManager()->NewTask(milliseconds, onDone);
    }

    void Cancel() {
        if (ITimeManager* time = GameEngine::FindService<ITimeManager>(); time && task) time->RemoveTask(task);
        task = nullptr;
    }

    // True from Start to Cancel, whether or not it has fired.
    explicit operator bool() const { return bool(task); }

private:
    Ptr<ITimedTask> task;
};

}
