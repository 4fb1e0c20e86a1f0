#pragma once
#include "engine/core/Routine.h"
#include "framework/core/time/TimeWindow.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Watches a tournament's clock. It tells of each start and of each end only once, however often it is set to watch them:
// a board that reloads at the end, and gets the same tournament again, does not ask in a loop.
class BoardWatcher : public Object {
public:
    // Between these many milliseconds before the end, the backend knows the final ranks.
    static constexpr std::int64_t ClosingFrom = 9999, ClosingUntil = 5001;

    struct Calls {
        // Called in each frame from the start to the closing.
        Delegate<void()> onRunning;
        Delegate<void()> onClosing;
        Delegate<void()> onEnded;
    };

    // Each replaces the watch of its kind.
    void WatchEnd(const TimeWindow& time, Calls calls);
    void WatchStart(const TimeWindow& time, Delegate<void()> onStarted);
    void Stop();

private:
    Routine Watching(TimeWindow time, Calls calls);

    Running ending, starting;
    std::optional<DateTime> toldEnd, toldStart;
};

}
