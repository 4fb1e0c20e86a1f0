#pragma once
#include "game/slots/SlotMachine.h"
#include "game/slots/machine/CollectWin.h"

namespace Com::Velquor::Corvane {

// Logs that the wheel lacks the wedge that the reply names. The player still gets the prize, but doesn't see the wheel turn to it.
inline void LogMissingWedge(const BaseSlotsMachineView& machine, std::string_view wedgeId) {
    GameEngine::LogError("The wheel of [{0}] has no wedge [{1}]", machine.Title(), wedgeId);
}

// Adds the prize, which the wheel has already shown, to the balance and the win meter. It isn't celebrated again.
inline void CountToldPrize(BaseSlotsMachineView& machine, std::int64_t sum, double seconds) {
    if (sum < 1) return;
    CollectWin(machine, sum);
    machine.ResultsRenderer()->SetWinsTextTo(sum, int(seconds * 1000));
    machine.ResultsRenderer()->NoteCelebrated(sum);
}

}
