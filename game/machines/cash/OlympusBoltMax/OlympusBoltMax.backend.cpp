#include "backend/slots/Prizes.h"
#include "engine/core/Json.h"
#include "game/machines/cash/OlympusBoltMax/OlympusBoltMaxSlotDataSTO.h"
#include "game/machines/cash/coinTrail/CoinTrail.backend.h"

namespace Com::Velquor::Server::OlympusBoltMax {

namespace {

using StormRecord = Corvane::Backend::OlympusBoltMaxSlotDataSTO;

constexpr const char* StormEye = "OBM_Eye";
// From here on a grid has strips of its own, with taller stacks.
constexpr int TallStormGrid = 5;

std::string StormCoinSymbol(std::string_view prize) { return "OBM_" + std::string(prize.empty() ? "Cash" : prize); }

// The free game's grid stays as high as the eyes have raised it. They keep away when that is of no more use.
void PrepareStormSpin(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) spin.round.kept.Set("HyperBonusMultiplier", spin.NumbersIn("HBSpinMultipliersStr")[spin.option]);
    if (spin.mode.name == "Free") {
        const int rows = spin.round.memory.IsNull() ? StormRecord::FewestRows : spin.round.memory.AsInt();
        spin.step.rows = List<int>::Filled(StormRecord::NumberOfReels, rows);
        if (rows >= TallStormGrid) spin.step.reelSet = "OlympusBoltMaxTallSet";
        if (rows == StormRecord::MostRows || spin.round.spinsLeft == 1 || spin.step.extraFree > 0) spin.step.see.Set(StormEye, 0);
    }
    CoinTrail::Wish(spin);
}

void SettleStormSpin(Spin& spin) {
    Prizes::MultiplyBoughtWins(spin);
    const bool isFreeSpin = spin.mode.name == "Free";
    const Face& face = spin.Main().face;
    const bool isRaised = isFreeSpin ? face.Count(spin.Symbol(StormEye)) > 0 : face.Rows(0) > StormRecord::FewestRows;
    const int rows = face.Rows(0) + (isFreeSpin && isRaised);
    if (isFreeSpin) spin.round.memory = rows;

    const int payingReels = CoinTrail::Land(spin, StormCoinSymbol);
    List<bool> pays;
    for (int reel = 0; reel < StormRecord::NumberOfReels; ++reel) pays.Add(reel < payingReels);
    spin.fields.Set("CoinPayMap", JsonValueOf(pays));
    spin.fields.Set("CurrentNumRows", rows);
    spin.fields.Set("IsExtendedSpinTriggered", isRaised);
    spin.fields.Set("IsFreeGameTriggered", isFreeSpin && spin.step.extraFree > 0);
}

const MachineHooks olympusBoltMaxHooks("OlympusBoltMax", {.prepare = PrepareStormSpin, .settle = SettleStormSpin});

}

}
