#include "backend/slots/Prizes.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"
#include "game/machines/kit/walking/WalkingWilds.backend.h"

namespace Com::Velquor::Server::IslandMyth {

namespace {

constexpr const char* Wild = "IM_WR_X";
constexpr WalkingBars bars{.wild = Wild, .hidden = "IM_Hidden", .chance = 0.12};

// In the last free spin, puts further wilds onto the middle reels. They go first to the rows that are nearest to being full of wilds.
void Erupt(Spin& spin) {
    const auto thrown = spin.Number<List<int>>("Eruption");
    const List<Cell> stuck = Rules::CellText::Read(spin.round.stuck);
    List<Cell> open = Face(spin.mode.rows).Cells().Where([&](Cell cell) {
        return spin.machine.plan.reelSets[spin.mode.reelSet][cell.col].Contains(spin.Symbol(Wild)) && !stuck.Contains(cell);
    });
    List<int> missing;
    missing.Resize(spin.mode.rows[0]);
    for (const Cell cell : open) ++missing[cell.row];
    open.Sort([&](Cell a, Cell b) { return std::pair(missing[a.row], a.row) < std::pair(missing[b.row], b.row); });
    open.Resize(std::min(spin.random.Range(thrown.First(), thrown.Last()), open.Count()));
    spin.step.show.Set(Wild, Rules::CellText::Write(open));
    spin.step.stick = open.Count();
}

void Prepare(Spin& spin) {
    Prizes::SellSideBet(spin);
    if (spin.kind == Spin::Kind::Ordinary) bars.Prepare(spin);
    if (spin.IsLast()) Erupt(spin);
}

void MarkHiddenScatters(const Spin& spin, Face& face) { bars.MarkHidden(spin, face); }
void MultiplyWins(Spin& spin) { MultiplyWinsOfLevelWild(spin, Wild); }
void NameWilds(Spin& spin) { NameLevelWild(spin, Wild, "IM_Wild{0}X"); }

const MachineHooks hooks("IslandMyth", {.prepare = Prepare, .show = MarkHiddenScatters, .settle = MultiplyWins, .describe = NameWilds});

}

}
