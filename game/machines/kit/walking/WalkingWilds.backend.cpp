#include "game/machines/kit/walking/WalkingWilds.backend.h"

#include "engine/core/text/Text.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"

namespace Com::Velquor::Server {

namespace {

constexpr const char *BarKinds = "WalkingWildVosIdsList", *BarRows = "WalkingWildsIndexList";
// What the bars win by themselves is taken from the poorest of so many faces.
constexpr int TrialFaces = 3;

}

void WalkingBars::Prepare(Spin& spin) const {
    if (!spin.mode.name.empty()) return LimitStuckWilds(spin);
    Walk(spin);
    Lay(spin);
}

// Each moves one row down, or leaves, and another one may enter at the top.
void WalkingBars::Walk(Spin& spin) const {
    const JsonValue before = spin.State();
    JsonValue kinds = JsonValue::Array(), rows = JsonValue::Array();
    const auto add = [&](const JsonValue& kind, int row) {
        kinds.Add(kind);
        rows.Add(row);
    };
    for (int i = 0; i < before[BarRows].Count(); ++i)
        if (const int row = before[BarRows][i].AsInt() + 1; row < spin.mode.rows[0]) add(before[BarKinds][i], row);

    const JsonValue& wished = spin.step.own.IsObject() ? spin.step.own["bar"] : spin.step.own;
    if (wished.IsNull() && spin.random.Chance(chance)) add(spin.random.Pick(spin.machine.plan.tables[table].Members()).key, 0);
    else if (wished.IsText() && wished != "") add(wished, 0);
    spin.State().Set(BarKinds, std::move(kinds));
    spin.State().Set(BarRows, std::move(rows));
}

List<Cell> WalkingBars::Cells(Spin& spin) const {
    const JsonValue& state = spin.State();
    List<Cell> cells;
    for (int i = 0; i < state[BarRows].Count(); ++i) {
        const JsonValue& kind = spin.machine.plan.tables[table][state[BarKinds][i].AsText()];
        for (int col = 0; col < spin.mode.rows.Count(); ++col)
            if (kind[Format("Reel{0}", col)] == true) cells.Add({col, state[BarRows][i].AsInt()});
    }
    return cells;
}

// Before the multiplier, in bets.
double WalkingBars::LeastWin(Spin& spin, const List<Cell>& wilds) const {
    const Machine::Strips& strips = spin.machine.plan.reelSets[spin.mode.reelSet];
    Window trial{.strips = &strips, .face = Face(spin.mode.rows)};
    double least = HUGE_VAL;
    for (int i = 0; i < TrialFaces; ++i) {
        trial.stops = strips.Select([&](const auto& strip) { return spin.random.Index(strip.Count()); });
        for (const Cell cell : trial.face.Cells()) trial.face[cell] = strips[cell.col][trial.IndexAt(cell)];
        for (const Cell cell : wilds) trial.face[cell] = spin.Symbol(wild);
        least = std::min(least, double(spin.evaluator.Total(trial.face)));
    }
    return (least + 1) / double(spin.machine.plan.minBets[spin.round.sideBet]);
}

// Bars may make a loss impossible, so their win comes on top of the step's.
void WalkingBars::Lay(Spin& spin) const {
    const List<Cell> wilds = Cells(spin);
    if (wilds.IsEmpty()) return;

    Step& step = spin.step;
    step.show.Set(std::string(wild), Rules::CellText::Write(wilds));
    const JsonValue wished = std::exchange(step.win, {});
    if (step.scatters || (wished != false && !wished.IsArray())) return;
    const auto share = [&](int end) { return wished.IsArray() ? wished[end].AsDouble() / LevelMultiplier(spin) : 0.0; };
    step.win = JsonValue::Array({share(0), share(1) + LeastWin(spin, wilds)});
}

// One new wild for each reel that has room, at most.
void WalkingBars::LimitStuckWilds(Spin& spin) const {
    const Machine::Strips& strips = spin.machine.plan.reelSets[spin.mode.reelSet];
    const List<Cell> stuck = Rules::CellText::Read(spin.round.stuck);
    int room = 0;
    for (int col = 0; col < strips.Count(); ++col)
        room += strips[col].Contains(spin.Symbol(wild)) && stuck.Count([&](Cell cell) { return cell.col == col; }) < spin.mode.rows[col];
    if (spin.step.stick > room) spin.step.stick = room;
}

void WalkingBars::MarkHidden(const Spin& spin, Face& face) const {
    const Window& window = spin.Main();
    const SymbolNumber alsoCounted = counted.empty() ? SymbolNumber(-1) : spin.Symbol(spin.machine.plan.settings[counted]);
    for (const Cell cell : face.CellsOf(spin.Symbol(wild))) {
        const SymbolNumber under = (*window.strips)[cell.col][window.IndexAt(cell)];
        if (under == alsoCounted || spin.evaluator.Symbol(under).isScatter) face[cell] = spin.Symbol(hidden);
    }
}

}
