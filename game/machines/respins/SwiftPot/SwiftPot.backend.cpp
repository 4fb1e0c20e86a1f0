#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server::SwiftPot {

namespace {

constexpr const char* FreeSpinsMultiplier = "FreeSpinsMultiplier";

void SellSwiftPotMultiplier(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) spin.round.kept.Set(FreeSpinsMultiplier, spin.NumbersIn("HyperSpinMultipliersStr")[spin.option]);
}

// The last respin wins the jackpot that is named after the number of pots.
void SettleSwiftPot(Spin& spin) {
    if (spin.kind == Spin::Kind::Respin && spin.round.respinsLeft == 0) spin.WinJackpot(Format("JP{0}", spin.round.held.Count()));
    if (spin.kind == Spin::Kind::Ordinary && spin.mode.name == "Free")
        spin.MultiplyWins([&](const Rules::Win&) { return spin.round.kept[FreeSpinsMultiplier].AsInt64(); });
}

const MachineHooks swiftPotHooks("SwiftPot", {.prepare = SellSwiftPotMultiplier, .settle = SettleSwiftPot});

}

}
