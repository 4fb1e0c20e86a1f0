#include "game/machines/cash/OlympusBoltMax/OlympusBoltMaxSlotDataSTO.h"
#include "game/machines/cash/coinTrail/CoinTrail.backend.h"

namespace Com::Velquor::Server::OlympusBoltMax {

namespace {

using Corvane::Backend::OlympusBoltMaxSlotDataSTO;

constexpr const char* Eye = "OBM_Eye";
// If the reels have at least this number of rows, they use other strips, with taller stacks of the same symbol.
constexpr int TallGrid = 5;

std::string CoinSymbol(std::string_view prize) { return "OBM_" + std::string(prize.empty() ? "Cash" : prize); }

// In the free game, each spin with an eye adds a row for all later spins. So no eye lands if there are `MostRows` already, or in the last
// spin.
void Prepare(Spin& spin) {
    if (spin.IsInFreeGame()) {
        const int rows = std::max(spin.Memory<int>(), OlympusBoltMaxSlotDataSTO::FewestRows);
        spin.step.rows = List<int>::Filled(OlympusBoltMaxSlotDataSTO::NumberOfReels, rows);
        if (rows >= TallGrid) spin.step.reelSet = "OlympusBoltMaxTallSet";
        if (rows == OlympusBoltMaxSlotDataSTO::MostRows || spin.round.spinsLeft == 1 || spin.step.extraFree > 0) spin.step.see.Set(Eye, 0);
    }
    CoinTrail::Wish(spin);
}

void Settle(Spin& spin) {
    const bool isFreeSpin = spin.IsInFreeGame();
    const Face& face = spin.Main().face;
    const bool isRaised = isFreeSpin ? face.Count(spin.Symbol(Eye)) > 0 : face.Rows(0) > OlympusBoltMaxSlotDataSTO::FewestRows;
    const int rows = face.Rows(0) + (isFreeSpin && isRaised);
    if (isFreeSpin) spin.Memory<int>() = rows;

    auto& record = spin.Record<OlympusBoltMaxSlotDataSTO>();
    const int payingReels = CoinTrail::Land(spin, record, CoinSymbol);
    for (int reel = 0; reel < OlympusBoltMaxSlotDataSTO::NumberOfReels; ++reel) record.CoinPayMap.Add(reel < payingReels);
    record.CurrentNumRows = rows;
    record.IsExtendedSpinTriggered = isRaised;
    record.IsFreeGameTriggered = isFreeSpin && spin.step.extraFree > 0;
}

const MachineHooks hooks("OlympusBoltMax", {.prepare = Prepare, .settle = Settle});

}

}
