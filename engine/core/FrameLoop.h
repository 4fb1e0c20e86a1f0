#pragma once
#include "engine/core/Clock.h"
#include "engine/core/List.h"

namespace Com::Velquor {

// The steps of one frame, in their order.
enum class FramePhase {
    Platform,   // pause, resume, focus, quit, size; pointer and key state
    Pointer,    // clicks, drags, text input
    Arrivals,   // finished loads, HTTP replies, socket frames
    Start,      // start hooks
    Update,     // per-frame hooks
    Routines,   // routines that are due
    Animation,  // tweens, animators, skeletons, particles, audio
    LateUpdate, // late-frame hooks
    Layout,
    Draw,
    EndOfFrame, // routines that waited for it
    Cleanup,    // destructions, then a requested scene load
};

// A part of the engine that the frame loop steps. One static object of a subclass joins by existing.
class FrameSystem {
public:
    // Within a phase, lower orders come first.
    explicit FrameSystem(FramePhase phase, int order = 0);
    FrameSystem(const FrameSystem&) = delete;
    virtual ~FrameSystem();

    virtual void Step() { isStepped = false; }
    // The scene is gone: let go of all that still runs, without calling anybody.
    virtual void Reset() {}
    // Comes after Reset between two tests: forget also what survives a reload, as a new process would.
    virtual void Restore() {}
    // One line for each thing that still runs or is awaited.
    virtual void Report(List<std::string>&) const {}

private:
    friend class FrameLoop;
    FramePhase phase;
    int order;
    bool isStepped = true; // until it turns out not to override Step
};

class FrameLoop {
public:
    // One whole frame that took so long in real time. Needs no window.
    static void Step(double realSeconds = Clock::FrameSeconds);
    // One phase out of turn, such as a forced layout.
    static void Run(FramePhase phase);

    // Destroys the scene and ends all that runs. Never from inside a callback: that is what Scene::Load is for.
    static void Reset();
    // Reset, and then the state of a new process.
    static void Restore();

    // What still runs or is awaited, for the log of a game that hangs.
    static List<std::string> Report();

    // Makes a division by zero throw, so that it costs one callback like any other fault.
    static void TrapArithmeticFaults();
};

}
