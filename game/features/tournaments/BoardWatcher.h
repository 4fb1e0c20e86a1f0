#pragma once
#include "engine/core/Routine.h"
#include "framework/core/time/TimeWindow.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Calls delegates when a tournament starts, closes and ends. It reports each start and each end only once, even if it is told to watch them
// again. Otherwise, a leaderboard that reloads at the end and gets the same tournament would reload without end.
class BoardWatcher : public Object {
public:
    // `onClosing` is called between so many milliseconds before the end. The backend knows the final ranks then.
    static constexpr std::int64_t ClosingFrom = 9999, ClosingUntil = 5001;

    struct Calls {
        // Called in each frame from the start until `onClosing`.
        Delegate<void()> onRunning;
        Delegate<void()> onClosing;
        Delegate<void()> onEnded;
    };

    // Each of these replaces its own earlier call.
    void WatchEnd(const TimeWindow& time, Calls calls);
    void WatchStart(const TimeWindow& time, Delegate<void()> onStarted);
    void Stop();

private:
    Routine Watching(TimeWindow time, Calls calls);

    Running ending, starting;
    std::optional<DateTime> toldEnd, toldStart;
};

}
