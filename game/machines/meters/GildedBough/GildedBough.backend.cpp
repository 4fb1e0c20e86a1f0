#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"
#include "engine/core/values/NonZero.h"
#include "game/machines/meters/GildedBough/GildedBoughSlotDataSTO.h"

namespace Com::Velquor::Server::GildedBough {

namespace {

using Corvane::GildedBoughWildValueVO;
using Corvane::Backend::GildedBoughSlotDataSTO;

constexpr double ChanceOfAnotherReel = 0.15;

const GildedBoughWildValueVO& WildsOf(const Spin& spin) {
    return *spin.Rows<GildedBoughWildValueVO>()[spin.Record<GildedBoughSlotDataSTO>().WildVoId];
}
int LevelOf(const Spin& spin, int apples) { return apples / NonZero(spin.Number("Apples")); }
int WildReels(const Spin& spin, int apples) { return std::min(1 + LevelOf(spin, apples), spin.Number("WildReels")); }

// Picks at random which reels are wild in a free spin. Also clears the step's `win`, as a spin with wild reels can't always win as little
// as the step may ask for.
void DrawWilds(Spin& spin) {
    if (spin.IsInBaseGame()) return;
    int reels = 1;
    while (reels < WildReels(spin, spin.Memory<int>()) && spin.random.Chance(ChanceOfAnotherReel)) ++reels;
    const auto rows = spin.Rows<GildedBoughWildValueVO>().Values().Where([&](const auto& row) { return row->NumberOfReels == reels; });
    spin.Record<GildedBoughSlotDataSTO>().WildVoId = spin.random.Pick(rows)->Id;
    spin.step.win = {};
}

void ShowWilds(const Spin& spin, Face& face) {
    if (spin.IsInBaseGame()) return;
    const GildedBoughWildValueVO& wilds = WildsOf(spin);
    const SymbolNumber wild = spin.Symbol(Format("GIB_W{0}X", wilds.Multiplier));
    for (int col = 0; col < face.Reels(); ++col)
        for (int row = 0; wilds.IsWild(col) && row < face.Rows(col); ++row) face[{col, row}] = wild;
}

// In the free game, multiplies each win that contains a wild. Several wilds in a win don't multiply it further. Then counts the apples:
// whenever enough have landed, the player gets extra free spins, and from then on more reels can be wild.
void Settle(Spin& spin) {
    if (spin.IsInBaseGame()) return;
    const std::int64_t factor = WildsOf(spin).Multiplier;
    const Face& face = spin.Main().face;
    spin.MultiplyWins([&](const Rules::Win& win) {
        return win.cells.Any([&](Cell cell) { return spin.evaluator.Symbol(face[cell]).isWild; }) ? factor : 1;
    });
    int& apples = spin.Memory<int>();
    const int before = apples;
    apples += face.Count(spin.Symbol("GIB_Apple"));
    spin.step.extraFree += (LevelOf(spin, apples) - LevelOf(spin, before)) * spin.Number("AppleSpins");
    auto& record = spin.Record<GildedBoughSlotDataSTO>();
    record.AccumulatedScatters = apples;
    record.WildReels = WildReels(spin, apples);
}

const MachineHooks hooks("GildedBough", {.prepare = DrawWilds, .show = ShowWilds, .settle = Settle});

}

}
