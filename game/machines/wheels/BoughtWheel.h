#pragma once
#include "game/casino/jackpots/ProgressivesManager.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Pays a bought record, as no reels stop that would do so. Call it once, under the hold that `StartBought` has opened. Afterwards the logic
// has the wins and jackpots, as after a spin.
inline void PayBoughtWheel(BaseSlotsMachineView& machine) {
    machine.SetCurrentPayResultsList(machine.BaseGameLogicController()->ProcessResult());
    if (machine.IsFreeGameTriggered()) return;
    // Sends another request, so that the backend doesn't take the next purchase for a repeat of this one: purchases have no token.
    GetPlayerProgressivesDataService.Send(GameEngine::GameVersion());
}

// Returns `parameter`, for analytics. After a purchase, adds the multiplier that was bought, written with `format`.
template <class Record> std::string WithHyperBonus(const std::string& parameter, const Record& data, const std::string& format) {
    if (!data.IsHyperBonus) return parameter;
    const std::string bought = Format(format, Format("{0}x", data.HyperBonusMultiplier));
    return parameter.empty() ? bought : parameter + "; " + bought;
}

}
