#pragma once
#include "framework/core/performance/IPerformanceManager.h"

namespace Com::Velquor::Pelmont {

// A window of some seconds over which the frame rate is averaged; it remembers its last five results.
class BaseFPSLogEntry {
public:
    explicit BaseFPSLogEntry(int avgIntervalSecond);

    int AvgIntervalSecond() const { return avgIntervalSecond; }
    // The average frame rates of the latest intervals, the oldest first.
    const List<float>& FPSList() const { return fpsList; }
    // Counts `frameCount` frames, which took `elapsedTime` seconds. Returns true each time that AvgIntervalSecond seconds are full: their
    // average frame rate is then added to FPSList.
    bool OnFPSUpdate(float elapsedTime, int frameCount);
    // The mean of the averages in FPSList. Returns -1 if there are none yet, or if `seconds` isn't AvgIntervalSecond.
    int GetAvgFPSOverTime(int seconds) const;

private:
    static constexpr int MaxResults = 5;

    int avgIntervalSecond;
    float fpsElapsedTime = 0;
    float fpsFrameCount = 0;
    List<float> fpsList;
};

// Raises OnLowAvgFpsEvent or OnHighAvgFpsEvent when the frame rate, averaged over `TriggerWhenAvgTimeOverSeconds`, is too low or too high.
class BaseAvgFpsListener {
public:
    BaseAvgFpsListener(int triggerWhenAvgBelow, int triggerWhenAvgAbove, int triggerWhenAvgTimeOverSeconds);

    void OnFpsEntryUpdate(const BaseFPSLogEntry& window) const;

    const int TriggerWhenAvgBelow; // an average of exactly this is too low, too
    const int TriggerWhenAvgAbove;
    const int TriggerWhenAvgTimeOverSeconds;

private:
    Ptr<BasePerformanceEvent> lowFpsEvent;
    Ptr<BasePerformanceEvent> highFpsEvent;
};

// Measures the frame rate a few times a second. Also averages it over each of the times in `avgIntervals`, such as 15 and 30 seconds.
class BaseFPSTracker : public Object, public IFPSTracker {
public:
    static constexpr const char* FPSColorOptimum = "#64E310";
    static constexpr const char* FPSColorAcceptable = "#FFB300";
    static constexpr const char* FPSColorLow = "#FF0000";

    BaseFPSTracker(List<int> avgIntervals, int targetFPS, float trackingInterval, float lowFraction, float acceptableFraction);

    int TargetFPS() const override { return targetFPS; }
    float CurrentFPS() const override { return currentFPS; }
    std::string ForamttedCurrentFPS() const override;
    List<std::string> FormattedFPSReading() const override;
    const char* GetFPSColor(int fps) const override;
    void RegisterAvgFpsListener(const Ptr<BaseAvgFpsListener>& listener) override;
    void UnregisterAvgFpsListener(const Ptr<BaseAvgFpsListener>& listener) override { avgFpsListenersList.Remove(listener); }
    void UnregisterAllAvgFpsListener() override { avgFpsListenersList.Clear(); }
    void Destroy() override;
    void OnFpsLogEntryUpdate(const BaseFPSLogEntry& window) override;

protected:
    virtual void CalculateFPS(float frameTime);

private:
    Ptr<BasePerformanceEvent> cachedCurrentFPSEvent;
    float currentFPSInterval;
    int targetFPS;
    int lowFPSThreshold;
    int acceptableFPSThreshold;
    int fpsFrameCount = 0;
    float fpsElapsedTime = 0;
    float currentFPS = 0;
    List<BaseFPSLogEntry> windows; // one for each time over which the frame rate is averaged, the shortest first
    List<Ptr<BaseAvgFpsListener>> avgFpsListenersList;
};

}
