#pragma once
#include "framework/core/performance/IPerformanceManager.h"

namespace Com::Velquor::Pelmont {

class BaseRemoteServiceCallCounter : public IRemoteServiceCallCounter {
public:
    std::int64_t RemoteServiceCallCount() const override { return count; }
    std::string FormattedRemoteServiceCallCount() const override { return "Calls:" + std::to_string(count); }
    void IncrementCallCount() override { ++count; }
    void Destroy() override { count = 0; }

private:
    std::int64_t count = 0;
};

// Tracks the frame rate after a call of `TrackFPS`, and counts the calls to the backend after one of `CountRemoteServiceCalls`. Until then,
// the getter of that tracker or counter returns null.
class BasePerformanceManager : public Object, public virtual IPerformanceManager {
public:
    void Destroy() override;

    Ptr<IFPSTracker> FPSTracker() const override { return fpsTracker; }
    Ptr<IRemoteServiceCallCounter> RemoteServiceCallCounter() const override { return callCounter; }
    void TrackFPS(List<int> avgIntervals = {}, int targetFPS = 30, float trackingInterval = 0.2f, float lowFraction = 0.75f,
                  float acceptableFraction = 0.9f) override;
    void CountRemoteServiceCalls() override;

private:
    Ptr<IFPSTracker> fpsTracker;
    Ptr<IRemoteServiceCallCounter> callCounter;
};

}
