#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Server::GildedBough {

namespace {

constexpr double BoughChanceOfAnotherReel = 0.15;

const JsonValue& BoughRows(const Spin& spin) { return spin.machine.plan.tables["GildedBoughWildsValues"]; }
int BoughApples(const Spin& spin) { return spin.round.memory.IsNull() ? 0 : spin.round.memory.AsInt(); }
int BoughLevel(const Spin& spin, int apples) { return apples / spin.Number("Apples"); }
int BoughWildReels(const Spin& spin, int apples) { return std::min(1 + BoughLevel(spin, apples), spin.Number("WildReels")); }

// With a wild reel in place, the strips may have no face that loses.
void DrawBoughWilds(Spin& spin) {
    if (spin.mode.name.empty()) return;
    int reels = 1;
    while (reels < BoughWildReels(spin, BoughApples(spin)) && spin.random.Chance(BoughChanceOfAnotherReel)) ++reels;
    const auto rows =
        BoughRows(spin).Members().Where([&](const JsonValue::Member& row) { return row.value["NumberOfReels"].AsInt() == reels; });
    spin.fields.Set("WildVoId", spin.random.Pick(rows).key);
    spin.step.win = {};
}

void ShowBoughWilds(const Spin& spin, Face& face) {
    if (spin.mode.name.empty()) return;
    const JsonValue& row = BoughRows(spin)[spin.fields["WildVoId"].AsText()];
    const SymbolNumber wild = spin.Symbol(Format("GIB_W{0}X", row["Multiplier"].AsInt()));
    for (const char* key : {"Reel1Index", "Reel2Index", "Reel3Index"})
        if (const int col = row[key].AsInt() - 1; col >= 0)
            for (int at = 0; at < face.Rows(col); ++at) face[{col, at}] = wild;
}

// Wild reels multiply a win once, however many it runs over. Each third apple adds spins, and the chance of one more wild reel.
void SettleBoughSpin(Spin& spin) {
    if (spin.mode.name.empty()) return;
    const int factor = BoughRows(spin)[spin.fields["WildVoId"].AsText()]["Multiplier"].AsInt();
    const Face& face = spin.Main().face;
    spin.MultiplyWins([&](const Rules::Win& win) {
        return win.cells.Any([&](Cell cell) { return spin.evaluator.Symbol(face[cell]).isWild; }) ? factor : 1;
    });
    const int before = BoughApples(spin), apples = before + face.Count(spin.Symbol("GIB_Apple"));
    spin.round.memory = apples;
    spin.step.extraFree += (BoughLevel(spin, apples) - BoughLevel(spin, before)) * spin.Number("AppleSpins");
    spin.fields.Set("AccumulatedScatters", apples);
    spin.fields.Set("WildReels", BoughWildReels(spin, apples));
}

const MachineHooks gildedBoughHooks("GildedBough", {.prepare = DrawBoughWilds, .show = ShowBoughWilds, .settle = SettleBoughSpin});

}

}
