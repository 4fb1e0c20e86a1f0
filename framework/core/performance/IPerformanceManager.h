#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

class BaseAvgFpsListener;
class BaseFPSLogEntry;

class IPerformanceEvent : public virtual IGameEvent {
public:
    virtual int FPS() const = 0;
    virtual void SetFPS(int fps) = 0;
};

// A new reading of the frame rate, or an average that is out of bounds.
class BasePerformanceEvent : public BaseGameEvent, public virtual IPerformanceEvent {
public:
    static constexpr const char* OnCurrentFPSUpdate = "BasePerformanceEvent.OnCurrentFPSUpdate";
    static constexpr const char* OnLowAvgFpsEvent = "BasePerformanceEvent.OnLowAvgFpsEvent";
    static constexpr const char* OnHighAvgFpsEvent = "BasePerformanceEvent.OnHighAvgFpsEvent";

    explicit BasePerformanceEvent(std::string_view eventType, int fps = 0) : BaseGameEvent(eventType), fps(fps) {}

    int FPS() const override { return fps; }
    void SetFPS(int value) override { fps = value; }

private:
    int fps;
};

// Measures the frame rate, and its averages over windows of some seconds.
class IFPSTracker {
public:
    virtual ~IFPSTracker() = default;

    virtual int TargetFPS() const = 0;
    virtual float CurrentFPS() const = 0;
    // The next two functions return the frame rate as coloured text for a developer's display, the second one with its averages, line by
    // line.
    virtual std::string ForamttedCurrentFPS() const = 0;
    virtual List<std::string> FormattedFPSReading() const = 0;
    virtual const char* GetFPSColor(int fps) const = 0;
    virtual void RegisterAvgFpsListener(const Ptr<BaseAvgFpsListener>& listener) = 0;
    virtual void UnregisterAvgFpsListener(const Ptr<BaseAvgFpsListener>& listener) = 0;
    virtual void UnregisterAllAvgFpsListener() = 0;
    virtual void Destroy() = 0;
    virtual void OnFpsLogEntryUpdate(const BaseFPSLogEntry& window) = 0;
};

// Counts the remote calls that were answered.
class IRemoteServiceCallCounter {
public:
    virtual ~IRemoteServiceCallCounter() = default;

    virtual std::int64_t RemoteServiceCallCount() const = 0;
    virtual std::string FormattedRemoteServiceCallCount() const = 0;
    virtual void IncrementCallCount() = 0;
    virtual void Destroy() = 0;
};

// Measures the frame rate and counts the calls to the backend.
class IPerformanceManager : public virtual IGameService {
public:
    // These two return null until TrackFPS or CountRemoteServiceCalls is called.
    virtual Ptr<IFPSTracker> FPSTracker() const = 0;
    virtual Ptr<IRemoteServiceCallCounter> RemoteServiceCallCounter() const = 0;
    // Starts to measure the frame rate, and to average it over `avgIntervals` in seconds. If that list is empty, over 15 and 30 seconds.
    virtual void TrackFPS(List<int> avgIntervals = {}, int targetFPS = 30, float trackingInterval = 0.2f, float lowFraction = 0.75f,
                          float acceptableFraction = 0.9f) = 0;
    virtual void CountRemoteServiceCalls() = 0;
};

}
