#pragma once
#include "engine/core/Clock.h"
#include "engine/core/List.h"

namespace Com::Velquor {

// The steps of one frame, in their order.
enum class FramePhase {
    Platform,   // events of the app and its window, pointer and key state
    Pointer,    // clicks, drags, text input
    Arrivals,   // finished loads, HTTP replies, socket frames
    Start,      // OnStart of components
    Update,     // OnUpdate of components
    Routines,   // routines that are due
    Animation,  // tweens, animators, skeletons, particles, audio
    LateUpdate, // OnLateUpdate of components
    Layout,
    Draw,
    EndOfFrame, // routines that waited for the end of the frame
    Cleanup,    // destructions, then a requested scene load
};

// A part of the engine that the frame loop steps. Defining one static object of a subclass is enough to add it.
class FrameSystem {
public:
    // Within a phase, lower orders come first.
    explicit FrameSystem(FramePhase phase, int order = 0);
    FrameSystem(const FrameSystem&) = delete;
    virtual ~FrameSystem();

    virtual void Step() { isStepped = false; }
    // Called after the scene is destroyed: must drop everything that is still running or waiting, without calling anybody back.
    virtual void Reset() {}
    // Called after `Reset` between two tests: must also drop the state that is kept when the game reloads, as if the process were new.
    virtual void Restore() {}
    // Adds one line for each thing that is still running or awaited.
    virtual void Report(List<std::string>&) const {}

private:
    friend class FrameLoop;
    FramePhase phase;
    int order;
    bool isStepped = true; // set to false once the system turns out not to override Step
};

class FrameLoop {
public:
    // Runs one whole frame, as if `realSeconds` had passed since the frame before. Needs no window.
    static void Step(double realSeconds = Clock::FrameSeconds);
    // Runs one phase outside its turn, for example to lay out the scene at once.
    static void Run(FramePhase phase);

    // Destroys the scene and ends everything that is running. Must not be called inside a callback: use `Scene::Load` there.
    static void Reset();
    // Calls Reset and then restores the state of a new process.
    static void Restore();

    // One line for each thing that is still running or awaited, for the log of a game that hangs.
    static List<std::string> Report();

    // Makes a division by zero throw an exception, which ends only the callback in which it happens.
    static void TrapArithmeticFaults();
};

}
