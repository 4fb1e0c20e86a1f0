#include "backend/slots/Prizes.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/machines/picks/CauldronCoins/CauldronCoinsSlotDataSTO.h"

namespace Com::Velquor::Server::CauldronCoins {

namespace {

using Corvane::Backend::CauldronCoinsSlotDataSTO;

// Replaces CAC_WRX, the only wild on the strips, by the wild of the side bet's level. The machine file must list the levels' wilds right
// after it.
void ShowLevelsWild(const Spin& spin, Face& face) {
    const SymbolNumber ofStrips = spin.Symbol("CAC_WRX");
    for (int col = 0; col < face.Reels(); ++col)
        for (int row = 0; row < face.Rows(col); ++row)
            if (face[{col, row}] == ofStrips) face[{col, row}] = SymbolNumber(ofStrips + 1 + spin.round.sideBet);
}

void PayCashpot(Spin& spin) {
    const int coins = spin.Main().face.Count(spin.Symbol(CauldronCoinsSlotDataSTO::CashpotSymbolId));
    std::int64_t cashpot = 0;
    for (const std::string& entry : Text::Split(spin.Setting("CashpotsValues"), '&'))
        if (const List<std::string> pair = Text::Split(entry, '~'); Parse::Int(pair[0]).value() <= coins)
            cashpot = std::max(cashpot, Parse::Long(pair[1]).value());
    spin.Pay(Saturate::Multiply(cashpot, spin.round.multiplier));
}

void CountStars(Spin& spin) {
    int& lit = spin.Kept<CauldronCoinsSlotDataSTO>().NumOfStars;
    const int stars = lit + spin.Main().face.Count(spin.Symbol(CauldronCoinsSlotDataSTO::StarSymbolId));
    spin.step.extraFree += stars / CauldronCoinsSlotDataSTO::Stars * spin.Number("StarSpins");
    spin.Record<CauldronCoinsSlotDataSTO>().NumOfStars = lit = stars % CauldronCoinsSlotDataSTO::Stars;
}

void SettleBrew(Spin& spin) {
    PayCashpot(spin);
    if (spin.IsInFreeGame()) CountStars(spin);
}

const MachineHooks hooks("CauldronCoins", {.prepare = Prizes::SellSideBet, .show = ShowLevelsWild, .settle = SettleBrew});

}

}
