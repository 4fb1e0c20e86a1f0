#pragma once
#include "game/slots/SlotMachine.h"
#include "game/slots/machine/CollectWin.h"

// Steps that the shows of most wheels have.
namespace Com::Velquor::Corvane {

// Logs a wedge that the wheel lacks. Its prize is paid by then, and is counted like any win.
inline void LogMissingWedge(const BaseSlotsMachineView& machine, std::string_view wedgeId) {
    GameEngine::LogError("The wheel of [{0}] has no wedge [{1}]", machine.Title(), wedgeId);
}

// The wheel has told this sum, so the meter takes it over, and nothing celebrates it again.
inline void CountToldPrize(const BaseSlotsMachineView& machine, std::int64_t sum, double seconds) {
    if (sum < 1) return;
    CollectWin(machine, sum);
    machine.ResultsRenderer()->KeepWinsTextAt(sum, int(seconds * 1000));
    machine.ResultsRenderer()->NoteCelebrated(sum);
}

// For a prize with which the results end: the next auto spin waits for its coins.
inline void FlyLastPrize(BaseSlotsMachineView& machine, std::int64_t amount) {
    const float seconds = CollectWin(machine, amount);
    if (machine.IsAutoSpin()) CallAfter(seconds, machine.Hold("the prize's coins", {}));
}

}
