#pragma once
#include "game/slots/SlotMachine.h"
#include "game/slots/machine/CollectWin.h"

// Steps that the shows of most wheels have.
namespace Com::Velquor::Corvane {

// Logs that the wheel lacks the won wedge. The player loses nothing, as the prize is already paid and is counted like any win.
inline void LogMissingWedge(const BaseSlotsMachineView& machine, std::string_view wedgeId) {
    GameEngine::LogError("The wheel of [{0}] has no wedge [{1}]", machine.Title(), wedgeId);
}

// Adds a prize that the wheel has already told to the win meter. Nothing celebrates it again.
inline void CountToldPrize(const BaseSlotsMachineView& machine, std::int64_t sum, double seconds) {
    if (sum < 1) return;
    CollectWin(machine, sum);
    machine.ResultsRenderer()->KeepWinsTextAt(sum, int(seconds * 1000));
    machine.ResultsRenderer()->NoteCelebrated(sum);
}

// Lets the coins of a spin's last prize fly to the top bar. The next auto spin waits for them.
inline void FlyLastPrize(BaseSlotsMachineView& machine, std::int64_t amount) {
    const float seconds = CollectWin(machine, amount);
    if (machine.IsAutoSpin()) CallAfter(seconds, machine.Hold("the prize's coins", {}));
}

}
