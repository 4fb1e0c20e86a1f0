#include "game/machines/kit/walking/WalkingWilds.backend.h"

#include "game/machines/kit/sidebet/LevelWilds.backend.h"
#include "game/machines/kit/walking/WalkingWildRecords.h"

namespace Com::Velquor::Server {

namespace {

using Corvane::WalkingBarVO;
using Corvane::WalkingWildStateEntry;

// How many random results `LeastWin` tries, to estimate what the wilds of the bars win by themselves.
constexpr int TrialFaces = 3;

}

void WalkingBars::Prepare(Spin& spin) const {
    if (!spin.IsInBaseGame()) return LimitStuckWilds(spin);
    Walk(spin);
    Lay(spin);
}

// Moves each bar of wilds one row down, or off the reels. A new bar may enter at the top.
void WalkingBars::Walk(Spin& spin) const {
    auto& state = spin.State<WalkingWildStateEntry>();
    List<std::string>& kinds = state.WalkingWildVosIdsList;
    List<int>& rows = state.WalkingWildsIndexList;
    for (int i = rows.Count() - 1; i >= 0; --i)
        if (++rows[i] >= spin.mode.rows[0]) {
            kinds.RemoveAt(i);
            rows.RemoveAt(i);
        }

    std::string fresh;
    if (spin.step.own.IsText()) fresh = spin.step.own.AsText();
    else if (spin.random.Chance(chance)) fresh = spin.random.Pick(spin.Rows<WalkingBarVO>().Keys());
    if (fresh.empty()) return;
    kinds.Add(fresh);
    rows.Add(0);
}

List<Cell> WalkingBars::Cells(Spin& spin) const {
    const auto& state = spin.State<WalkingWildStateEntry>();
    List<Cell> cells;
    for (int i = 0; i < state.WalkingWildsIndexList.Count(); ++i) {
        const Ptr<WalkingBarVO>& kind = spin.Rows<WalkingBarVO>()[state.WalkingWildVosIdsList[i]];
        for (int col = 0; col < spin.mode.rows.Count(); ++col)
            if (kind->IsWalkingWildReel(col)) cells.Add({col, state.WalkingWildsIndexList[i]});
    }
    return cells;
}

// Estimates what the wilds in these cells win in any case: the least that they win in a few random results. Returns that as a multiple of
// the bet, before wins are multiplied for the level of the side bet.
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

// Puts the wilds of all bars on the reels. As they win something by themselves, the spin may win that much more than its step says.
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

// In the free game, wilds stay where they land, and the step says how many new ones come. Allows at most one for each reel that still has
// room, as the reels may be unable to show more.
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
    const SymbolNumber alsoCounted = counted.empty() ? SymbolNumber(-1) : spin.Symbol(spin.Setting(counted));
    for (const Cell cell : face.CellsOf(spin.Symbol(wild))) {
        const SymbolNumber under = (*window.strips)[cell.col][window.IndexAt(cell)];
        if (under == alsoCounted || spin.evaluator.Symbol(under).isScatter) face[cell] = spin.Symbol(hidden);
    }
}

}
