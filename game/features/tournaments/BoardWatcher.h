#pragma once
#include "engine/core/Routine.h"
#include "framework/core/time/TimeWindow.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Calls delegates when a tournament starts, closes and ends. Each start and end is reported only once, even if `WatchStart` or `WatchEnd`
// is called for it again. Otherwise, a leaderboard that loads anew at the end, but still gets the same tournament, would do so again and
// again.
class BoardWatcher : public Object {
public:
    // `onClosing` is called when between `ClosingUntil` and `ClosingFrom` milliseconds are left until the end. The backend then knows the
    // final ranks.
    static constexpr std::int64_t ClosingFrom = 9999, ClosingUntil = 5001;

    struct Calls {
        // Called in each frame from the start until `onClosing`.
        Delegate<void()> onRunning;
        Delegate<void()> onClosing;
        Delegate<void()> onEnded;
    };

    // Start to watch the end or the start of a tournament. A second call of the same function replaces the first.
    void WatchEnd(const TimeWindow& time, Calls calls);
    void WatchStart(const TimeWindow& time, Delegate<void()> onStarted);
    void Stop();

private:
    Routine Watching(TimeWindow time, Calls calls);

    Running ending, starting;
    std::optional<DateTime> toldEnd, toldStart;
};

}
