#pragma once
#include "engine/core/Routine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BottomBarView;
class HangWatch;

// Lets the player speed up a machine's long animations with a tap anywhere. Each animation that follows is a little faster than the one
// before. The usual speed returns when there is something to press or to read. If he only watches for a while, a hint appears on the grey
// spin button. During auto spins one tap counts for all spins that follow.
class Haste : public Object {
public:
    // Call this when the machine begins an animation. The player can speed it up with a tap, but not in the first `secondsToRead`.
    void NoteStep(Ref<HangWatch> watch, Ref<BottomBarView> bar, bool isAutoSpin, double secondsToRead);
    void End();

private:
    Routine WaitForTap(Ref<HangWatch> watch, bool isAutoSpin, double secondsToRead);

    Ref<BottomBarView> bottomBar;
    Running waiting;
    bool isWanted = false;
};

}
