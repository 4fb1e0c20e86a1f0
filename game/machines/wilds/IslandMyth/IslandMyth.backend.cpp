#include "backend/slots/Prizes.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"
#include "game/machines/kit/walking/WalkingWilds.backend.h"

namespace Com::Velquor::Server {

namespace {

constexpr const char *IslandWild = "IM_WR_X", *IslandBars = "IslandMythWalkingWilds";
constexpr double IslandBarChance = 0.14;
// What the bars win by themselves is taken from the poorest of so many faces.
constexpr int IslandTrialFaces = 3;

// A step's `own` names the bar that enters, or with "" none.
void WalkIslandBars(Spin& spin) {
    WalkingBars::Walk(spin);
    const JsonValue& wished = spin.step.own;
    if (wished.IsNull() && spin.random.Chance(IslandBarChance))
        WalkingBars::Add(spin, spin.random.Pick(spin.machine.plan.tables[IslandBars].Members()).key);
    else if (wished.IsText() && wished != "") WalkingBars::Add(spin, wished.AsText());
}

// Before the multiplier, in bets.
double IslandBarsWin(Spin& spin, const List<Cell>& wilds) {
    const Machine::Strips& strips = spin.machine.plan.reelSets[spin.mode.reelSet];
    Window trial{.strips = &strips, .face = Face(spin.mode.rows)};
    double least = HUGE_VAL;
    for (int i = 0; i < IslandTrialFaces; ++i) {
        trial.stops = strips.Select([&](const auto& strip) { return spin.random.Index(strip.Count()); });
        for (const Cell cell : trial.face.Cells()) trial.face[cell] = strips[cell.col][trial.IndexAt(cell)];
        for (const Cell cell : wilds) trial.face[cell] = spin.Symbol(IslandWild);
        least = std::min(least, double(spin.evaluator.Total(trial.face)));
    }
    return (least + 1) / double(spin.machine.plan.minBets[spin.round.sideBet]);
}

// Bars may make a loss impossible, so their win comes on top of the step's.
void LayIslandBars(Spin& spin) {
    const List<Cell> wilds = WalkingBars::Cells(spin, IslandBars);
    if (wilds.IsEmpty()) return;

    Step& step = spin.step;
    step.show.Set(IslandWild, Rules::CellText::Write(wilds));
    const JsonValue wished = std::exchange(step.win, {});
    if (step.scatters || (wished != false && !wished.IsArray())) return;
    const auto share = [&](int end) { return wished.IsArray() ? wished[end].AsDouble() / LevelMultiplier(spin) : 0.0; };
    step.win = JsonValue::Array({share(0), share(1) + IslandBarsWin(spin, wilds)});
}

// One new wild for each reel that has room, at most.
void LimitIslandStuckWilds(Spin& spin) {
    const List<Cell> stuck = Rules::CellText::Read(spin.round.stuck);
    int room = 0;
    for (int col = 1; col < spin.mode.rows.Count() - 1; ++col)
        room += stuck.Count([&](Cell cell) { return cell.col == col; }) < spin.mode.rows[col];
    if (spin.step.stick > room) spin.step.stick = room;
}

void PrepareIslandSpin(Spin& spin) {
    Prizes::SellSideBet(spin);
    if (spin.kind != Spin::Kind::Ordinary) return;
    if (!spin.mode.name.empty()) return LimitIslandStuckWilds(spin);
    WalkIslandBars(spin);
    LayIslandBars(spin);
}

// The client counts a scatter under a wild, which a face cannot tell. So that is marked with a symbol that no spin may show.
void MarkHiddenIslandScatters(const Spin& spin, Face& face) {
    const Window& window = spin.Main();
    for (const Cell cell : face.CellsOf(spin.Symbol(IslandWild)))
        if (spin.evaluator.Symbol((*window.strips)[cell.col][window.IndexAt(cell)]).isScatter) face[cell] = spin.Symbol("IM_Hidden");
}

void MultiplyIslandWins(Spin& spin) { MultiplyWinsOfLevelWild(spin, IslandWild); }
void NameIslandWilds(Spin& spin) { NameLevelWild(spin, IslandWild, "IM_Wild{0}X"); }

const MachineHooks islandMythHooks("IslandMyth", {.prepare = PrepareIslandSpin,
                                                  .show = MarkHiddenIslandScatters,
                                                  .settle = MultiplyIslandWins,
                                                  .describe = NameIslandWilds});

}

}
