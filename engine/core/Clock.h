#pragma once
#include <cstdint>

namespace Com::Velquor {

// The time of the frame loop, in seconds.
class Clock {
public:
    static constexpr int FramesPerSecond = 30;
    static constexpr double FrameSeconds = 1.0 / FramesPerSecond;

    static std::int64_t Frame() { return frame; }
    // The length of this frame, and of all frames so far, both multiplied by the time scale.
    static double DeltaTime() { return deltaTime; }
    static double Time() { return time; }
    // The length of this frame and of all frames so far, without the time scale.
    static double RealDeltaTime() { return realDeltaTime; }
    static double RealTime() { return realTime; }

    static double TimeScale() { return timeScale; }
    static void SetTimeScale(double scale) { timeScale = scale > 0 ? scale : 0; }

private:
    friend class FrameLoop;
    static inline std::int64_t frame = 0;
    static inline double deltaTime = 0, time = 0, realDeltaTime = 0, realTime = 0, timeScale = 1;
};

}
