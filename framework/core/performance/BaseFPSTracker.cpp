/*
 * Measures the frame rate and warns when its average leaves given bounds. The engine calls
 * CalculateFPS on each update; once the tracking interval has passed, the reading goes to each
 * window and is then raised as an event. When a window completes a result, the registered
 * listeners check its average and may raise a low or high event. The constructor hooks the tracker
 * into the engine's updates, and Destroy has to unhook it.
 */
#include "framework/core/performance/BaseFPSTracker.h"

#include "engine/core/Clock.h"
#include "framework/core/GameEngine.h"

#include <algorithm>
#include <numeric>

namespace Com::Velquor::Pelmont {

namespace {

// Cuts the fraction off. Adds 0.001 first, as rounding errors would otherwise turn a steady 30 into 29.
int Whole(float fps) { return static_cast<int>(fps + 0.001f); }

// The caller's event object is used again for each reading, so a handler that needs the number
// later should copy it rather than keep the event.
void Raise(const Ptr<BasePerformanceEvent>& event, int fps) {
    event->SetFPS(fps);
    GameEngine::DispatchEvent(event);
}

}

BaseFPSLogEntry::BaseFPSLogEntry(int avgIntervalSecond) : avgIntervalSecond(avgIntervalSecond) { fpsList.Reserve(MaxResults); }

bool BaseFPSLogEntry::OnFPSUpdate(float elapsedTime, int frameCount) {
    fpsElapsedTime += elapsedTime;
    fpsFrameCount += static_cast<float>(frameCount);
    // The comparison is strict: a window of 15 seconds isn't full at exactly 15, but with the next
    // reading.
    if (fpsElapsedTime <= static_cast<float>(avgIntervalSecond)) return false;

    // Drops the oldest result to make room, so a window of 15 seconds looks back over about 75
    // seconds at most.
    if (fpsList.Count() == MaxResults) fpsList.RemoveAt(0);
    fpsList.Add(fpsFrameCount / fpsElapsedTime);
    fpsFrameCount = 0;
    fpsElapsedTime -= static_cast<float>(avgIntervalSecond);
    return true;
}

// `seconds` only says which window is meant; the mean covers all results it still holds. Results
// of 30, 28 and 29 give 87 / 3 = 29.
int BaseFPSLogEntry::GetAvgFPSOverTime(int seconds) const {
    if (fpsList.IsEmpty() || seconds != avgIntervalSecond) return -1;
    return Whole(std::accumulate(fpsList.begin(), fpsList.end(), 0.f) / static_cast<float>(fpsList.Count()));
}

BaseAvgFpsListener::BaseAvgFpsListener(int triggerWhenAvgBelow, int triggerWhenAvgAbove, int triggerWhenAvgTimeOverSeconds)
    : TriggerWhenAvgBelow(triggerWhenAvgBelow), TriggerWhenAvgAbove(triggerWhenAvgAbove),
      TriggerWhenAvgTimeOverSeconds(triggerWhenAvgTimeOverSeconds),
      lowFpsEvent(Create<BasePerformanceEvent>(BasePerformanceEvent::OnLowAvgFpsEvent)),
      highFpsEvent(Create<BasePerformanceEvent>(BasePerformanceEvent::OnHighAvgFpsEvent)) {}

void BaseAvgFpsListener::OnFpsEntryUpdate(const BaseFPSLogEntry& window) const {
    const int average = window.GetAvgFPSOverTime(TriggerWhenAvgTimeOverSeconds);
    // The listener is told of each window that fills, and -1 sorts out those with another length
    // than its own.
    if (average < 0) return;
    // With bounds of 20 and 40, an average of 20 raises the low event, 21 to 40 raise nothing, and
    // 41 raises the high one. Fractions are already cut off, so 20.9 counts as 20.
    if (average <= TriggerWhenAvgBelow) Raise(lowFpsEvent, average);
    else if (average > TriggerWhenAvgAbove) Raise(highFpsEvent, average);
}

BaseFPSTracker::BaseFPSTracker(List<int> avgIntervals, int targetFPS, float trackingInterval, float lowFraction, float acceptableFraction)
    : cachedCurrentFPSEvent(Create<BasePerformanceEvent>(BasePerformanceEvent::OnCurrentFPSUpdate)), currentFPSInterval(trackingInterval),
      targetFPS(targetFPS), lowFPSThreshold(Whole(static_cast<float>(targetFPS) * lowFraction)),
      acceptableFPSThreshold(Whole(static_cast<float>(targetFPS) * acceptableFraction)) {
    if (avgIntervals.IsEmpty()) avgIntervals = {15, 30};
    std::sort(avgIntervals.begin(), avgIntervals.end());
    for (const int seconds : avgIntervals) windows.Add(BaseFPSLogEntry(seconds));
    GameEngine::LogEntry("BaseFPSTracker starting tracking with target {0} FPS.", targetFPS);
    GameEngine::AddOnUpdateListener({this, &BaseFPSTracker::CalculateFPS});
}

void BaseFPSTracker::Destroy() {
    GameEngine::RemoveOnUpdateListener({this, &BaseFPSTracker::CalculateFPS});
    // With the listeners and windows gone, RegisterAvgFpsListener refuses new listeners.
    UnregisterAllAvgFpsListener();
    windows.Clear();
}

// Counts the frames in each second of real time, as turbo mode speeds up the game's clock, but not the frames.
void BaseFPSTracker::CalculateFPS(float) {
    ++fpsFrameCount;
    fpsElapsedTime += static_cast<float>(Clock::RealDeltaTime());
    if (fpsElapsedTime <= currentFPSInterval + 1e-6f) return; // the small addition allows for rounding errors

    // Divides by the time that really passed, not by the interval. At a steady 30 with an interval
    // of 0.2, six frames only just reach it, so the seventh ends the reading: 7 / 0.2333 = 30.
    currentFPS = static_cast<float>(fpsFrameCount) / fpsElapsedTime;
    for (BaseFPSLogEntry& window : windows)
        if (window.OnFPSUpdate(fpsElapsedTime, fpsFrameCount)) OnFpsLogEntryUpdate(window);
    fpsFrameCount = 0;
    fpsElapsedTime = 0;
    Raise(cachedCurrentFPSEvent, Whole(currentFPS));
}

void BaseFPSTracker::OnFpsLogEntryUpdate(const BaseFPSLogEntry& window) {
    // Goes by index and holds a copy of the pointer, because a handler of the raised event may
    // unregister listeners while this loop runs.
    for (int i = 0; i < avgFpsListenersList.Count(); ++i) Ptr(avgFpsListenersList[i])->OnFpsEntryUpdate(window);
}

void BaseFPSTracker::RegisterAvgFpsListener(const Ptr<BaseAvgFpsListener>& listener) {
    if (windows.IsEmpty()) return GameEngine::LogWarning("Could not find any Avg intervals, failed to RegisterAvgFpsListener");
    const int seconds = listener->TriggerWhenAvgTimeOverSeconds;
    // A listener whose time matches no window would never get an average, so it is refused here.
    // With windows of 15 and 30 seconds, 20 is turned down.
    if (std::none_of(windows.begin(), windows.end(), [&](const BaseFPSLogEntry& window) { return window.AvgIntervalSecond() == seconds; }))
        return GameEngine::LogWarning("Could not find any corresponding avg intervals for [{0}] seconds, failed to RegisterAvgFpsListener",
                                      seconds);

    // A listener registered twice is kept once, so that it doesn't raise its event twice for one
    // result.
    if (!avgFpsListenersList.Contains(listener)) avgFpsListenersList.Add(listener);
    GameEngine::LogEntry("Registered avg fps listener at [{0} seconds ] and [{1} Low FPS] and [{2} High FPS]", seconds,
                         listener->TriggerWhenAvgBelow, listener->TriggerWhenAvgAbove);
}

// 0 stands for no reading yet and gets a neutral colour. With thresholds of 22 and 27, 21 is low,
// 22 to 26 are acceptable, and 27 is optimum.
const char* BaseFPSTracker::GetFPSColor(int fps) const {
    if (fps == 0) return "#ffffff";
    return fps < lowFPSThreshold ? FPSColorLow : fps < acceptableFPSThreshold ? FPSColorAcceptable : FPSColorOptimum;
}

std::string BaseFPSTracker::ForamttedCurrentFPS() const {
    return Format("<color=\"{0}\">CUR:{1}</color>", GetFPSColor(Whole(currentFPS)), Whole(currentFPS));
}

List<std::string> BaseFPSTracker::FormattedFPSReading() const {
    List<std::string> lines{ForamttedCurrentFPS()};
    for (const BaseFPSLogEntry& window : windows) {
        // Shows the window's latest result, not the mean of its results that the listeners get.
        // Until the first one is complete, the line reads "N/A".
        const int fps = window.FPSList().IsEmpty() ? 0 : Whole(window.FPSList().Last());
        lines.Add(Format("<color=\"{2}\">{0}s:{1}</color>", window.AvgIntervalSecond(), fps < 1 ? "N/A" : ToText(fps), GetFPSColor(fps)));
    }
    return lines;
}

}
