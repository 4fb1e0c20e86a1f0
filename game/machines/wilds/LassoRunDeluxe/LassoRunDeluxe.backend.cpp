#include "backend/slots/Spin.h"
#include "game/machines/wilds/LassoRunDeluxe/LassoRunDeluxeSlotDataSTO.h"

namespace Com::Velquor::Server::LassoRunDeluxe {

namespace {

using namespace Corvane;
using Corvane::Backend::LassoRunDeluxeSlotDataSTO;

constexpr const char *HeldWild = "LRD_W3", *GoldOrb = "LRD_Orb", *Scatter = "LRD_Bonus";

// The wilds that stay on the reels (`held`). In the base game they belong to a feature with respins, which an outcome's `own` starts. In
// the free game, where `kind` is empty, they are the scatters that have won free spins.
struct WildFeature {
    std::string kind;
    int wilds = 0, respins = 0; // how many wilds the feature starts with, and how many respins are left
    std::string held;
    std::int64_t won = 0;

    FIELDS(WildFeature, void, kind, wilds, respins, held, won)
};

std::string HeldCellsText(const List<Cell>& cells) { return Rules::CellText::Write(cells, Rules::CellText::HeldCells); }

// Picks the random cells that turn wild as the feature begins: the player sees gold orbs hit them. The table has a weight for each reel, by
// which its cells are more or less likely.
List<Cell> AimGoldOrbs(Spin& spin, int count) {
    const LassoRunDeluxeWildReelsWeightsVO& weights = spin.round.isBought
                                                          ? *spin.Rows<LassoRunDeluxeHBWildReelsWeightsVO>().Entries().First().value
                                                          : *spin.Rows<LassoRunDeluxeWildReelsWeightsVO>().Entries().First().value;
    List<Cell> hat, aims;
    for (const Cell cell : Face(spin.mode.rows).Cells()) hat.AddRange(List<Cell>::Filled(weights.WeightOf(cell.col), cell));
    while (aims.Count() < count)
        if (const Cell cell = spin.random.Pick(hat); !aims.Contains(cell)) aims.Add(cell);
    return aims;
}

void Prepare(Spin& spin) {
    auto& feature = spin.Memory<WildFeature>();
    Step& step = spin.step;
    if (!step.own.IsNull()) {
        spin.Resolve(step.own);
        feature = spin.Own<WildFeature>();
        feature.held = HeldCellsText(AimGoldOrbs(spin, feature.wilds));
    } else if (spin.round.again) {
        --feature.respins;
    }
    if (feature.held.empty()) return;
    step.show.Set(HeldWild, feature.held);
    if (spin.IsInFreeGame()) return;
    step.reelSet = step.own.IsNull() ? "LassoRunDeluxeOrbsSet" : "LassoRunDeluxeFirstSpinSet";
    step.again = feature.respins > 0;
}

void SettleWildSpin(Spin& spin, WildFeature& feature) {
    const std::string orbs = HeldCellsText(spin.Main().face.CellsOf(spin.Symbol(GoldOrb)));
    feature.won = Saturate::Add(feature.won, spin.record.AllWinnings());
    auto& record = spin.Record<LassoRunDeluxeSlotDataSTO>();
    (feature.kind == "A" ? record.IsWildFeatureA : record.IsWildFeatureB) = true;
    record.IsWildInitialSpin = !spin.step.own.IsNull();
    record.IsHyperBonusWildFeature = spin.round.isBought && spin.step.again;
    record.NumberOfWildRespins = feature.respins;
    record.HeldWildsLocations = feature.held;
    record.GoldOrbsLocations = orbs;
    record.WildFeatureWin = feature.won;
    feature.held += orbs;
}

// Writes the held symbols into the record: scatters that have won free spins stay on the reels as wilds.
void Settle(Spin& spin) {
    auto& feature = spin.Memory<WildFeature>();
    if (!feature.kind.empty()) return SettleWildSpin(spin, feature);
    if (spin.step.free + spin.step.extraFree > 0) feature.held += HeldCellsText(spin.Main().face.CellsOf(spin.Symbol(Scatter)));
    auto& record = spin.Record<LassoRunDeluxeSlotDataSTO>();
    record.ScatterLocations = feature.held;
    if (spin.IsInFreeGame()) record.HeldWildsLocations = feature.held;
}

const MachineHooks hooks("LassoRunDeluxe", {.prepare = Prepare, .settle = Settle});

}

}
