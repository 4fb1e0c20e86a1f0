#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Pays what a bought turn of the wheel has won. (Spins are paid when their reels stop, but a purchase turns no reels.) Call it once for
// each purchase, before the machine's `Hold` ends. Afterwards the logic has the wins and jackpots, as after a spin.
inline void PayBoughtWheel(BaseSlotsMachineView& machine) {
    machine.SetCurrentPayResultsList(machine.BaseGameLogicController()->ProcessResult());
}

// For analytics: adds the multiplier that was bought to `parameter`, written with `format`. Without a purchase, returns `parameter`
// unchanged.
template <class Record> std::string WithHyperBonus(const std::string& parameter, const Record& data, const std::string& format) {
    if (!data.IsHyperBonus) return parameter;
    const std::string bought = Format(format, Format("{0}x", data.HyperBonusMultiplier));
    return parameter.empty() ? bought : parameter + "; " + bought;
}

}
