/*
 * Follows a tournament's clock with a routine for its end and a timed call for its start, and
 * remembers which times it has told, so that watching them again stays silent.
 */
#include "game/features/tournaments/BoardWatcher.h"

#include "framework/core/time/CallAt.h"

namespace Com::Velquor::Corvane {

void BoardWatcher::WatchEnd(const TimeWindow& time, Calls calls) {
    ending.Stop();
    if (toldEnd != time.end) ending = Start(Watching(time, std::move(calls)));
}

void BoardWatcher::WatchStart(const TimeWindow& time, Delegate<void()> onStarted) {
    starting.Stop();
    if (toldStart == time.start) return;
    starting = CallAt(time.start, {this, [this, time, onStarted] {
                                       toldStart = time.start;
                                       onStarted();
                                   }});
}

void BoardWatcher::Stop() {
    ending.Stop();
    starting.Stop();
}

Routine BoardWatcher::Watching(TimeWindow time, Calls calls) {
    const auto left = [time] { return time.TimeLeft().WholeMilliseconds(); };
    do co_await NextFrame{};
    while (!time.HasStarted());
    for (; left() > ClosingFrom; co_await NextFrame{}) calls.onRunning();
    // A watcher that begins with 3,000 milliseconds left skips this call and only tells the end.
    if (left() >= ClosingUntil) calls.onClosing();
    while (left() > 0) co_await NextFrame{};
    // Set before the call, so that `onEnded` can already watch the same tournament again without a
    // second report.
    toldEnd = time.end;
    calls.onEnded();
}

}
