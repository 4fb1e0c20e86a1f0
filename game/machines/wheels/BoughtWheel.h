#pragma once
#include "game/casino/jackpots/ProgressivesManager.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Pays a bought record, as no reels stop on it. Call it once, under the hold that StartBought has opened. From then on the logic knows the
// wins, jackpots too, as after a spin.
inline void PayBoughtWheel(BaseSlotsMachineView& machine) {
    machine.SetCurrentPayResultsList(machine.BaseGameLogicController()->ProcessResult());
    if (machine.IsFreeGameTriggered()) return;
    // Sends another call between two purchases. They have no token, so the backend would take a second one like the first for its repeat.
    GetPlayerProgressivesDataService.Send(GameEngine::GameVersion());
}

// An analytics parameter. After a purchase, `format` adds what that has multiplied by.
template <class Record> std::string WithHyperBonus(const std::string& parameter, const Record& data, const std::string& format) {
    if (!data.IsHyperBonus) return parameter;
    const std::string bought = Format(format, Format("{0}x", data.HyperBonusMultiplier));
    return parameter.empty() ? bought : parameter + "; " + bought;
}

}
