#include "backend/slots/Spin.h"
#include "game/machines/respins/SwiftPot/SwiftPotSlotDataSTO.h"

namespace Com::Velquor::Server::SwiftPot {

namespace {

using Corvane::Backend::SwiftPotSlotDataSTO;

void SellMultiplier(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase)
        spin.Kept<SwiftPotSlotDataSTO>().FreeSpinsMultiplier = spin.NumbersIn("HyperSpinMultipliersStr")[spin.option];
}

// Wins the jackpot for the number of pots that are held after the last respin, if there is one for it.
void WinPots(Spin& spin) {
    for (const auto& [jackpot, pots] : spin.Number<Dictionary<std::string, int>>("Pots"))
        if (pots == spin.round.held.Count()) spin.WinJackpot(jackpot);
}

void Settle(Spin& spin) {
    if (spin.kind == Spin::Kind::Respin && spin.round.respinsLeft == 0) WinPots(spin);
    if (spin.kind != Spin::Kind::Ordinary || !spin.IsInFreeGame()) return;
    const int multiplier = spin.Kept<SwiftPotSlotDataSTO>().FreeSpinsMultiplier;
    spin.MultiplyWins([=](const Rules::Win&) { return multiplier; });
}

const MachineHooks hooks("SwiftPot", {.prepare = SellMultiplier, .settle = Settle});

}

}
