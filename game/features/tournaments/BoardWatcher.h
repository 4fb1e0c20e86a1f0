#pragma once
#include "engine/core/Routine.h"
#include "framework/core/time/TimeWindow.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Tells a leaderboard when its tournament starts, is about to end, and ends. It tells each start and end only once, even if the leaderboard
// then loads again and watches the same tournament anew.
class BoardWatcher : public Object {
public:
    // `onClosing` is called when the tournament has between `ClosingUntil` and `ClosingFrom` milliseconds left. The ranks are final by
    // then, as the backend counts no scores in the last eleven seconds.
    static constexpr std::int64_t ClosingFrom = 9999, ClosingUntil = 5001;

    struct Calls {
        // Called in each frame while the tournament runs, until it is about to end (`ClosingFrom`).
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
