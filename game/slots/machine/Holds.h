#pragma once
#include "engine/core/Routine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// What a step that was put off waits for: an animation, or the player. Any wait of more than `Holds::PatienceSeconds` is logged as an
// error, except that the player may take his time while there is something for him to press.
enum class Waits { ForAnimation, ForPlayer };

// The steps of a spin that a machine has put off until an animation is over. A step is never lost: if all copies of the callback from
// `Open` are destroyed without a call, the step runs in the next frame, and an error is logged.
class Holds : public Object {
public:
    static constexpr double PatienceSeconds = 30;

    // Puts off `step` until the returned callback is called.
    Delegate<void()> Open(const char* reason, Delegate<void()> step, Waits waits);
    bool IsOpen() const { return !open.IsEmpty(); }
    bool WaitsForPlayer() const;
    // A step that still waits after PatienceSeconds is logged. These functions start that time anew: NoteProgress for all steps,
    // NotePlayersTurn for those that wait for the player.
    void NoteProgress();
    void NotePlayersTurn();
    // The `reason` that was given to `Open` for the step that has waited longest.
    const char* Reason() const { return open.First()->reason; }
    // From now on, the callbacks from `Open` do nothing.
    void Abandon();

    // Called when the last hold has ended, just before the step that it has put off runs.
    Delegate<void()> onFreed;

private:
    struct Entry {
        const char* reason;
        Delegate<void()> step;
        Waits waits;
        double age = 0;
    };

    void Close(Ptr<Entry> entry);
    Routine WatchOver();

    List<Ptr<Entry>> open;
    Running watching;
    bool isAbandoned = false;
};

}
