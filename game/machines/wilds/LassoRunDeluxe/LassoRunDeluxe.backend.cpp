#include "backend/slots/Prizes.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server::LassoRunDeluxe {

namespace {

// The round's memory has the "held" cells, the "respins" to come, the "kind" of the wild feature and what it has "won".
constexpr const char *LassoHeldWild = "LRD_W3", *LassoGoldOrb = "LRD_Orb", *LassoScatter = "LRD_Bonus";

std::string HeldIn(const JsonValue& memory) { return memory.Contains("held") ? memory["held"].AsText() : ""; }
std::string HeldCellsText(const List<Cell>& cells) { return Rules::CellText::Write(cells, Rules::CellText::HeldCells); }

// Each reel's cells are in the hat as often as its weight says.
List<Cell> AimGoldOrbs(Spin& spin, int count) {
    const char* table = spin.round.isBought ? "LassoRunDeluxeHBWildsReelsWeights" : "LassoRunDeluxeWildReelsWeights";
    const JsonValue& weights = spin.machine.plan.tables[table].Members()[0].value;
    List<Cell> hat, aims;
    for (const Cell cell : Face(spin.mode.rows).Cells())
        hat.AddRange(List<Cell>::Filled(weights[Format("Reel{0}", cell.col)].AsInt(), cell));
    while (aims.Count() < count)
        if (const Cell cell = spin.random.Pick(hat); !aims.Contains(cell)) aims.Add(cell);
    return aims;
}

void PrepareLassoSpin(Spin& spin) {
    Prizes::SellMultiplier(spin);
    JsonValue& memory = spin.round.memory;
    Step& step = spin.step;
    if (!step.own.IsNull()) {
        memory = step.own;
        spin.Resolve(memory);
        memory.Set("won", 0);
        memory.Set("held", HeldCellsText(AimGoldOrbs(spin, memory["wilds"].AsInt())));
    } else if (spin.round.again) {
        memory.Set("respins", memory["respins"].AsInt() - 1);
    }
    if (HeldIn(memory).empty()) return;
    step.show.Set(LassoHeldWild, HeldIn(memory));
    step.win = JsonValue(); // with wilds in place, the strips may have no face that loses
    if (!spin.mode.name.empty()) return;
    step.scatters.reset();
    step.reelSet = step.own.IsNull() ? "LassoRunDeluxeOrbsSet" : "LassoRunDeluxeFirstSpinSet";
    step.again = memory["respins"].AsInt() > 0;
}

void SettleLassoWildSpin(Spin& spin) {
    JsonValue &memory = spin.round.memory, &fields = spin.fields;
    const std::string orbs = HeldCellsText(spin.Main().face.CellsOf(spin.Symbol(LassoGoldOrb)));
    memory.Set("won", Saturate::Add(memory["won"].AsInt64(), spin.record.AllWinnings()));
    fields.Set("IsWildFeature" + memory["kind"].AsText(), true);
    fields.Set("IsWildInitialSpin", !spin.step.own.IsNull());
    fields.Set("IsHyperBonusWildFeature", spin.round.isBought && spin.step.again);
    fields.Set("NumberOfWildRespins", memory["respins"].AsInt());
    fields.Set("HeldWildsLocations", HeldIn(memory));
    fields.Set("GoldOrbsLocations", orbs);
    fields.Set("WildFeatureWin", memory["won"].AsInt64());
    memory.Set("held", HeldIn(memory) + orbs);
    spin.round.won = 0; // each of these spins is counted up by itself
}

// Scatters that win spins stay as wilds. Every free spin lists them all, for a resume.
void SettleLassoSpin(Spin& spin) {
    JsonValue& memory = spin.round.memory;
    Prizes::MultiplyBoughtWins(spin);
    if (memory.Contains("kind")) return SettleLassoWildSpin(spin);
    if (spin.step.free + spin.step.extraFree > 0)
        memory.Set("held", HeldIn(memory) + HeldCellsText(spin.Main().face.CellsOf(spin.Symbol(LassoScatter))));
    spin.fields.Set("ScatterLocations", HeldIn(memory));
    if (!spin.mode.name.empty()) spin.fields.Set("HeldWildsLocations", HeldIn(memory));
}

const MachineHooks lassoRunDeluxeHooks("LassoRunDeluxe", {.prepare = PrepareLassoSpin, .settle = SettleLassoSpin});

}

}
