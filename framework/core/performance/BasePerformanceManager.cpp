/*
 * Creates the frame rate tracker and the call counter on request, at most one of each at a time,
 * and destroys them together.
 */
#include "framework/core/performance/BasePerformanceManager.h"

#include "framework/core/GameEngine.h"
#include "framework/core/performance/BaseFPSTracker.h"

namespace Com::Velquor::Pelmont {

void BasePerformanceManager::Destroy() {
    // The member is emptied before the tracker is destroyed, so the getter no longer returns it,
    // and TrackFPS can start a new one later.
    if (fpsTracker) std::exchange(fpsTracker, nullptr)->Destroy();
    if (callCounter) std::exchange(callCounter, nullptr)->Destroy();
}

void BasePerformanceManager::TrackFPS(List<int> avgIntervals, int targetFPS, float trackingInterval, float lowFraction,
                                      float acceptableFraction) {
    // The running tracker keeps its settings: those of a second call are ignored.
    if (fpsTracker) return GameEngine::LogWarning("FPS tracking is already running.");
    fpsTracker = Create<BaseFPSTracker>(std::move(avgIntervals), targetFPS, trackingInterval, lowFraction, acceptableFraction);
}

void BasePerformanceManager::CountRemoteServiceCalls() {
    if (callCounter) return GameEngine::LogWarning("Remote Service Call Counter already running");
    callCounter = Create<BaseRemoteServiceCallCounter>();
}

}
