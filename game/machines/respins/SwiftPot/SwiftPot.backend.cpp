#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"
#include "game/machines/respins/SwiftPot/SwiftPotSlotDataSTO.h"

namespace Com::Velquor::Server::SwiftPot {

namespace {

using Corvane::Backend::SwiftPotSlotDataSTO;

void SellMultiplier(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase)
        spin.Kept<SwiftPotSlotDataSTO>().FreeSpinsMultiplier = spin.NumbersIn("HyperSpinMultipliersStr")[spin.option];
}

// The last respin wins the jackpot that is named after the number of pots.
void Settle(Spin& spin) {
    if (spin.kind == Spin::Kind::Respin && spin.round.respinsLeft == 0) spin.WinJackpot(Format("JP{0}", spin.round.held.Count()));
    if (spin.kind != Spin::Kind::Ordinary || spin.mode.name != "Free") return;
    const int multiplier = spin.Kept<SwiftPotSlotDataSTO>().FreeSpinsMultiplier;
    spin.MultiplyWins([=](const Rules::Win&) { return multiplier; });
}

const MachineHooks hooks("SwiftPot", {.prepare = SellMultiplier, .settle = Settle});

}

}
