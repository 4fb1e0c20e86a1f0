#include "game/features/tournaments/BoardWatcher.h"

#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

void BoardWatcher::WatchEnd(const TimeWindow& time, Calls newCalls) {
    GameEngine::RemoveOnUpdateListener({this, &BoardWatcher::CheckState});
    GameEngine::RemoveOnUpdateListener({this, &BoardWatcher::CheckEnd});
    if (toldEnd == time.end) return;
    ending = time;
    calls = std::move(newCalls);
    GameEngine::AddOnUpdateListener({this, &BoardWatcher::CheckState});
}

void BoardWatcher::WatchStart(const TimeWindow& time, Delegate<void()> call) {
    GameEngine::RemoveOnUpdateListener({this, &BoardWatcher::CheckStart});
    if (toldStart == time.start) return;
    starting = time;
    onStarted = std::move(call);
    GameEngine::AddOnUpdateListener({this, &BoardWatcher::CheckStart});
}

void BoardWatcher::Stop() {
    for (const auto check : {&BoardWatcher::CheckState, &BoardWatcher::CheckEnd, &BoardWatcher::CheckStart})
        GameEngine::RemoveOnUpdateListener({this, check});
}

void BoardWatcher::CheckState() {
    if (!ending.HasStarted()) return;
    calls.onRunning();
    const std::int64_t left = ending.TimeLeft().WholeMilliseconds();
    const bool isClosing = left >= ClosingUntil && left <= ClosingFrom;
    if (left > 0 && !isClosing) return;
    GameEngine::RemoveOnUpdateListener({this, &BoardWatcher::CheckState});
    GameEngine::AddOnUpdateListener({this, &BoardWatcher::CheckEnd});
    if (isClosing) calls.onClosing();
}

void BoardWatcher::CheckEnd() {
    if (ending.TimeLeft().WholeMilliseconds() > 0) return;
    GameEngine::RemoveOnUpdateListener({this, &BoardWatcher::CheckEnd});
    toldEnd = ending.end;
    std::exchange(calls, {}).onEnded();
}

void BoardWatcher::CheckStart() {
    if (starting.TimeUntilStart().WholeMilliseconds() > 0) return;
    GameEngine::RemoveOnUpdateListener({this, &BoardWatcher::CheckStart});
    toldStart = starting.start;
    std::exchange(onStarted, {})();
}

}
