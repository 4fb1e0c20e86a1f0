#pragma once
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane {

// How the reels of one spin raise hopes, by reel.
struct AnticipationPlan {
    int scatters = 0;
    List<int> extraMS;
    List<std::string> stopSounds;
};

// Walks along the result for as long as the machine says that a free game is possible, and marks the reels that play a drama.
AnticipationPlan PlanAnticipation(const BaseSlotsMachineView& machine);

// How much longer a reel turns while something great is up to it.
int SuspenseMS(const BaseSlotsMachineView& machine);

// The symbol that wins the machine's jackpot on a line, when all reels before the last one of this reel's window have it there in this
// spin's result; else empty.
std::string NearJackpotSymbol(const BaseReelView& reel);

}
