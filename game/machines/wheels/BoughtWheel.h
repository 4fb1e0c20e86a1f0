#pragma once
#include "game/casino/jackpots/ProgressivesManager.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// No reels stop on a bought record, so nothing pays it unless its machine calls this: once, under the hold that its StartBought has
// opened. From then on the logic knows the wins, jackpots too, as after a spin.
inline void PayBoughtWheel(BaseSlotsMachineView& machine) {
    machine.SetCurrentPayResultsList(machine.BaseGameLogicController()->ProcessResult());
    if (machine.IsFreeGameTriggered()) return;
    // A purchase has no token. Without another call between them, the backend would take the same one again for this one's repeat.
    GetPlayerProgressivesDataService.Send(GameEngine::GameVersion());
}

// An analytics parameter, and behind it, in `format`, what a purchase has multiplied by.
template <class Record> std::string WithHyperBonus(const std::string& parameter, const Record& data, const std::string& format) {
    if (!data.IsHyperBonus) return parameter;
    const std::string bought = Format(format, Format("{0}x", data.HyperBonusMultiplier));
    return parameter.empty() ? bought : parameter + "; " + bought;
}

}
