#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Server::SleuthSpin {

namespace {

constexpr int SleuthWaitingCol = 5;
constexpr double SleuthGlassChance = 0.22, SleuthFreeGlassChance = 0.6;
// So many clues in view multiply what the glasses find for the first time.
constexpr int SleuthFirstMultipliedClues = 2;

std::string SleuthKindOf(const Spin& spin) { return spin.fields["HFS"].AsBool() ? "FS1" : "FS2"; }

void ShowSleuthKind(const Spin& spin, Face& face) {
    if (spin.fields["HFS"].AsBool()) return;
    for (const Cell cell : face.CellsOf(spin.Symbol("SQ_T1"))) face[cell] = spin.Symbol("SQ_T2");
}

int DrawSleuthValue(const Spin& spin, bool isFree) {
    double sum = 0;
    int drawn = 0;
    for (const auto& [id, row] : spin.machine.plan.tables["SleuthCORValuesWeights"].Members())
        if (const double weight = row["Weight"].AsDouble();
            row["IsBaseGame"].AsBool() != isFree && spin.random.Chance(weight / (sum += weight)))
            drawn = row["Value"].AsInt();
    return drawn;
}

// They walk one reel to the left, and leave after a win or behind the first reel. A step's `own` is the row in which a new one enters.
JsonValue WalkSleuthGlasses(Spin& spin, const JsonValue& before, bool isFree) {
    JsonValue glasses = JsonValue::Array();
    for (const JsonValue& glass : before.Items()) {
        if (glass["IsWin"].AsBool() || glass["Col"].AsInt() == 0) continue;
        glasses.Add(glass).Set("Col", glass["Col"].AsInt() - 1);
    }
    const JsonValue& wished = spin.step.own;
    if (wished.IsNull() ? spin.random.Chance(isFree ? SleuthFreeGlassChance : SleuthGlassChance) : wished.IsNumber())
        glasses.Add(JsonValue::Object({{"Id", Format("{0}", spin.random.Range(1, 1'000'000'000))},
                                       {"Value", DrawSleuthValue(spin, isFree)},
                                       {"Col", SleuthWaitingCol},
                                       {"Row", wished.IsNull() ? spin.random.Index(spin.mode.rows[0]) : wished.AsInt()},
                                       {"IsWin", false}}));
    return glasses;
}

// A glass over a clue pays.
void PaySleuthGlasses(Spin& spin, JsonValue& glasses, bool isFree) {
    const Face& face = spin.Main().face;
    const SymbolNumber clue = spin.Symbol("SQ_Clue");
    const List<int> byCol = isFree ? spin.NumbersIn(SleuthKindOf(spin) + "CorMultipliers") : List<int>();
    std::int64_t found = 0;
    for (JsonValue& glass : glasses.Items()) {
        const Cell cell{glass["Col"].AsInt(), glass["Row"].AsInt()};
        if (cell.col == SleuthWaitingCol || face[cell] != clue) continue;
        glass.Set("IsWin", true);
        found += glass["Value"].AsInt64() * byCol.At(cell.col, 1);
    }
    if (found == 0) return;
    const List<int> multipliers = spin.NumbersIn("MultipliersStr");
    const int extra = std::min(face.Count(clue) - SleuthFirstMultipliedClues, multipliers.Count() - 1);
    const int multiplier = isFree || extra < 0 ? 1 : multipliers[extra];
    spin.fields.Set("CorMultiplier", multiplier);
    spin.Pay(Saturate::Multiply(found * multiplier, spin.round.multiplier));
}

// Each trigger symbol in view brings its kind a step nearer to the next spin.
void GatherSleuthSpins(Spin& spin) {
    const std::string kind = SleuthKindOf(spin);
    JsonValue& state = spin.State();
    const int most = spin.machine.plan.state.start[kind + "Spins"].AsInt() + spin.Number("MostMoreSpins");
    const int gathered = state[kind + "Increment"].AsInt() + spin.Main().face.Count(spin.Symbol(kind == "FS1" ? "SQ_T1" : "SQ_T2"));
    const int steps = spin.Number("Steps"), spins = std::min(state[kind + "Spins"].AsInt() + gathered / steps, most);
    state.Set(kind + "Spins", spins);
    state.Set(kind + "Increment", spins == most ? 0 : gathered % steps);
}

// The won kind keeps its spins until the first free spin, so that the player sees what he has won.
void SettleSleuthSpin(Spin& spin) {
    Round& round = spin.round;
    if (spin.kind == Spin::Kind::Purchase) {
        round.kept.Set("IsHyperBonus", true);
        round.kept.Set("HFS", true);
        spin.fields.Set("IsHyperBonus", true);
        spin.fields.Set("HFS", true);
        return;
    }
    const bool isFree = !spin.mode.name.empty();
    const std::string kind = SleuthKindOf(spin);
    if (isFree) {
        if (round.memory.IsNull() && !round.isBought)
            for (const char* part : {"Spins", "Increment"}) spin.State().Set(kind + part, spin.machine.plan.state.start[kind + part]);
        JsonValue glasses = WalkSleuthGlasses(spin, round.memory.IsNull() ? JsonValue::Array() : round.memory, true);
        PaySleuthGlasses(spin, glasses, true);
        spin.fields.Set("FreeGameCor", round.memory = std::move(glasses));
        return;
    }
    JsonValue glasses = WalkSleuthGlasses(spin, spin.State()["CORPosition"], false);
    PaySleuthGlasses(spin, glasses, false);
    spin.State().Set("CORPosition", std::move(glasses));
    if (spin.step.free == 0) return GatherSleuthSpins(spin);
    spin.step.free = spin.State()[kind + "Spins"].AsInt();
    round.kept.Set("HFS", spin.fields["HFS"]);
}

const MachineHooks sleuthSpinHooks("SleuthSpin", {.show = ShowSleuthKind, .settle = SettleSleuthSpin});

}

}
