#pragma once
#include "engine/core/Routine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BottomBarView;
class HangWatch;

// While a machine shows one thing after another, a tap anywhere lets the rest go by faster, and with each step faster still. It ends when
// there is something to press or to read. The grey spin button says so to a player who has only watched for a while. One tap counts for all
// auto spins that follow.
class Haste : public Object {
public:
    void NoteStep(Ref<HangWatch> watch, Ref<BottomBarView> bar, bool isAutoSpin);
    void End();

private:
    Routine WaitForTap(Ref<HangWatch> watch);

    Ref<BottomBarView> bottomBar;
    Running waiting;
    bool isWanted = false;
};

}
