// Decides what the reels' inner symbols show, counts purple orbs on the way along the map, and plays the features that its steps bring.
#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server::NileSpell {

namespace {

constexpr const char* NileWild = "NIS_WW";
constexpr const char* NileRedOrb = "NIS_RedOrb";
constexpr const char* NilePurpleOrb = "NIS_PurpleOrb";
constexpr int NileMiddleReel = 2;
// A plain spin shows no more purple orbs. Near a full meter, this is the chance that they fill it.
constexpr int MostPurpleOrbs = 3;
constexpr double StepChance = 0.3;

constexpr const char* OrbsInStep = "AccumulatedPurpleOrbsInCurrentStep";
constexpr const char* OrbsForStep = "RequiredPurpleOrbsInCurrentStep";
constexpr const char* IsStepReached = "NewMapStepReached";

// The entry of a setting such as "0~50&1~60", with its one or two numbers.
List<int> EntryOf(const Spin& spin, const char* setting, int index) {
    return Text::Split(Text::Split(spin.machine.plan.settings[setting], '&')[index], '~').Select([](const std::string& number) {
        return Parse::Int(number).value();
    });
}

// The round of a feature that the map has brought remembers the kind of its step.
bool IsOfMap(const Spin& spin) { return !spin.round.memory.IsNull(); }
int KindOfStep(const Spin& spin) { return spin.round.memory.AsInt(); }

// What the strips show

void ShowSpells(const Spin& spin, Face& face) {
    const JsonValue& fields = spin.fields;
    const List<std::string> upgraded = Text::Split(fields["UpgradedReels"].AsText(), '&');
    const List<std::string> isMain = Text::Split(fields["ReelConfig"].AsText(), '&');
    for (const Cell cell : face.CellsOf(spin.Symbol("NIS_Inner"))) {
        const bool showsMain = spin.mode.name.empty() && isMain.At(cell.col) == "1";
        const std::string& inner = fields[showsMain ? "InnerMainSymbolId" : "InnerAltSymbolId"].AsText();
        face[cell] = spin.Symbol(upgraded.Contains(ToText(cell.col)) ? NileWild : inner);
    }
    if (fields["IsProgUpgraded"] == true)
        for (const Cell cell : face.CellsOf(spin.Symbol(NileRedOrb))) face[cell] = spin.Symbol(NilePurpleOrb);
}

// The meter and the map

// An outcome's `own` may say on which step its spin is, and how many orbs it finds missing.
void PrepareMeter(Spin& spin) {
    JsonValue& state = spin.State();
    Step& step = spin.step;
    if (step.own["step"].IsNumber()) {
        state.Set("MapSteps", step.own["step"]);
        state.Set(OrbsForStep, EntryOf(spin, "MapBonusIndices", step.own["step"].AsInt())[1]);
    }
    if (step.own["lacks"].IsNumber()) state.Set(OrbsInStep, state[OrbsForStep].AsInt() - step.own["lacks"].AsInt());

    // The map covers the wins of the spin that brings it, so that spin has none.
    const int missing = state[OrbsForStep].AsInt() - state[OrbsInStep].AsInt();
    if (missing > MostPurpleOrbs || step.StartsFeature() || step.see.Contains(NilePurpleOrb)) return;
    const bool isFilling = spin.random.Chance(StepChance);
    if (isFilling) step = {};
    if (isFilling) step.win = false;
    step.see.Set(NilePurpleOrb, isFilling ? JsonValue::Array({missing, MostPurpleOrbs}) : JsonValue::Array({0, missing - 1}));
}

void CountPurpleOrbs(Spin& spin, int orbs) {
    JsonValue& state = spin.State();
    const int inStep = state[OrbsInStep].AsInt() + orbs, required = state[OrbsForStep].AsInt();
    state.Set("AccumulatedPurpleOrbs", state["AccumulatedPurpleOrbs"].AsInt() + orbs);
    state.Set(OrbsInStep, inStep);
    if (inStep < required) return;

    const int step = state["MapSteps"].AsInt();
    const int next = (step + 1) % Text::Split(spin.machine.plan.settings["MapBonusIndices"], '&').Count();
    state.Set(IsStepReached, true);
    state.Set("MapSteps", next);
    state.Set(OrbsInStep, inStep - required);
    state.Set(OrbsForStep, EntryOf(spin, "MapBonusIndices", next)[1]);
    if (next == 0) spin.fields.Set("IsMapRespin", true); // tells the whole map from an untouched one
    spin.round.memory = EntryOf(spin, "MapBonusIndices", step)[0];
    spin.step.free = spin.Number("Spins");
}

// The respins that the player may choose in place of these free spins. His next request tells which it is.
void OfferRespins(Spin& spin) {
    if (spin.kind == Spin::Kind::NewGame || !spin.mode.name.empty() || spin.State()[IsStepReached] != true) return;
    Round& round = spin.round;
    round.respinsLeft = round.respinsAwarded = spin.NumbersIn("RespinCount").First();
    round.held.Clear();
    spin.fields.Set("NumberOfRespins", round.respinsLeft);
}

// The map's features

void PrepareFreeSpin(Spin& spin) {
    const List<int> range = EntryOf(spin, "FreeGameWildMultiplierRanges", KindOfStep(spin));
    List<int> multipliers;
    for (const auto& [id, row] : spin.machine.plan.tables["NileSpellMapFGBonusWeights"].Members())
        if (const int times = row["Multiplier"].AsInt(); times >= range.First() && times <= range.Last()) multipliers.Add(times);
    spin.fields.Set("RewardMultiplier", spin.random.Pick(multipliers));
}

// What an orb of the map's respins is worth, times the bet.
double DrawOrb(const Spin& spin) {
    const std::string weight = Format("ProgNonWinBonus{0}", KindOfStep(spin));
    double sum = 0, drawn = 0;
    for (const auto& [id, row] : spin.machine.plan.tables["NileSpellProgPrizeWeight"].Members())
        if (row.Contains(weight) && spin.random.Chance(row[weight].AsDouble() / (sum += row[weight].AsDouble())))
            drawn = row["Value"].AsDouble();
    return drawn;
}

void PrepareNileRespin(Spin& spin) {
    Step& step = spin.step;
    if (IsOfMap(spin)) spin.fields.Set("IsProgUpgraded", true);
    if (!IsOfMap(spin) && spin.round.kept["IsProgUpgraded"] != true) return;
    for (int cell = 0; cell < 15; ++cell) {
        step.kinds.Add(NilePurpleOrb);
        if (IsOfMap(spin)) step.values.Add(DrawOrb(spin));
    }
    // They begin on an empty grid, and never end on one.
    if (spin.round.held.IsEmpty() && step.hold.IsNull()) step.hold = spin.random.Range(3, 5);
}

// Together

void PrepareNileSpin(Spin& spin) {
    Round& round = spin.round;
    const bool isRespin = spin.kind == Spin::Kind::Respin;
    // Each feature counts what it wins from nothing.
    if (spin.State()[IsStepReached] == true || (isRespin && round.lastRecord["IsRespin"] != true)) round.won = 0;
    spin.State().Set(IsStepReached, false);
    if (IsOfMap(spin)) spin.fields.Set("IsMapRespin", true);
    if (isRespin) PrepareNileRespin(spin);
    else if (spin.mode.name.empty()) PrepareMeter(spin);
    else PrepareFreeSpin(spin);
}

void SettleNileSpin(Spin& spin) {
    const Face& face = spin.Main().face;
    const auto isSpell = [&](Cell cell) { return cell.col == NileMiddleReel && face[cell] == spin.Symbol(NileWild); };
    const std::int64_t multiplier = std::max<std::int64_t>(1, spin.fields["RewardMultiplier"].AsInt64());
    if (spin.kind != Spin::Kind::Respin) spin.MultiplyWins([&](const Rules::Win& win) { return win.cells.Any(isSpell) ? multiplier : 1; });
    if (!spin.mode.name.empty() || spin.step.respins > 0) return;

    // Those that respins hold are counted at their end.
    if (spin.kind == Spin::Kind::Ordinary) {
        const List<Cell> orbs = face.CellsOf(spin.Symbol(NilePurpleOrb));
        spin.fields.Set("PurpleOrbsInRegularSpin", Rules::CellText::Write(orbs, Rules::CellText::HeldCells));
        CountPurpleOrbs(spin, orbs.Count());
    } else if (spin.round.respinsLeft == 0) {
        spin.fields.Set("IsEndOfRespin", true);
        spin.round.memory = {};
        CountPurpleOrbs(spin, spin.round.held.Count([](const HeldSymbol& held) { return held.symbol == NilePurpleOrb; }));
    }
}

const MachineHooks nileSpellHooks("NileSpell",
                                  {.prepare = PrepareNileSpin, .show = ShowSpells, .settle = SettleNileSpin, .describe = OfferRespins});

}

}
