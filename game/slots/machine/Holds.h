#pragma once
#include "engine/core/Routine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// What a hold waits for. Only the player may take his time, and only while there is something to press.
enum class Waits { ForAnimation, ForPlayer };

// The steps of a spin that a machine has put off until a show of its own is over. None is lost: when the last copy of an answer goes
// uncalled, its step runs in the next frame, with an error in the log.
class Holds : public Object {
public:
    static constexpr double PatienceSeconds = 30;

    // Gives the answer, which closes the hold and then runs the step.
    Delegate<void()> Open(const char* reason, Delegate<void()> step, Waits waits);
    bool IsOpen() const { return !open.IsEmpty(); }
    bool WaitsForPlayer() const;
    // The patience starts anew: for all, or for those that wait for the player.
    void NoteProgress();
    void NotePlayersTurn();
    // What the oldest hold waits for.
    const char* Reason() const { return open.First()->reason; }
    // From now on no answer does anything.
    void Abandon();

    // Called when the last hold closes, before its step.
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
