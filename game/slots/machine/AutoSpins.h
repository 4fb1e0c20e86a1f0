#pragma once
#include "framework/core/time/ITimeManager.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The spins that a machine plays by itself: how many are left, how many wait for the end of a feature, and the pause before the next.
class AutoSpins {
public:
    static constexpr int Endless = INT32_MAX;

    // Counts one spin of the standard game; false when none is left after it.
    bool CountSpin();

    void Schedule(bool isTurbo, const TimedTaskListener& onDue);
    void Unschedule();

    bool isOn = false;
    int left = 0, parked = 0;
    // A hold refused the request for one.
    bool isOverdue = false;

private:
    Ptr<ITimedTask> autoSpinTimedTask;
};

}
