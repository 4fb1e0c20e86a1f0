#include "backend/slots/Spin.h"
#include "game/machines/wilds/StoneSeeker/StoneSeekerSlotDataSTO.h"

namespace Com::Velquor::Server::StoneSeeker {

namespace {

constexpr double StoneChanceToAReel = 0.16;

// Decides where new stones land in a respin: at most one on each reel, and no other symbols. If the step's `own` is a number, exactly so
// many land.
void PrepareRespin(Spin& spin) {
    if (!spin.round.again) return;
    Step& step = spin.step;
    List<Cell> stones = Rules::CellText::Read(spin.round.stuck);
    const int stuck = stones.Count();
    const List<Cell> grid = Face(spin.mode.rows).Cells();
    for (int col = 0; col < spin.mode.rows.Count(); ++col) {
        const List<Cell> open = grid.Where([&](Cell cell) { return cell.col == col && !stones.Contains(cell); });
        const bool lands = step.own.IsNumber() ? stones.Count() - stuck < step.own.AsInt() : spin.random.Chance(StoneChanceToAReel);
        if (lands && !open.IsEmpty()) stones.Add(spin.random.Pick(open));
    }
    const std::string& stone = spin.Setting("StickySymbol");
    step.show.Set(stone, spin.round.stuck);
    step.see.Set(stone, Rules::CellText::Write(stones));
    step.again = stones.Count() > stuck && stones.Count() < grid.Count();
}

// Pays for all stones after the last respin: the first one without a new stone, or the one that fills the grid. If the grid is full, the
// record still lists the stones, so that the player sees them while they pay.
void SettleRespin(Spin& spin) {
    const bool isRespin = spin.round.again, goesOn = spin.step.again;
    if (!isRespin && !goesOn) return;
    const Face& face = spin.Main().face;
    const List<Cell> stones = face.CellsOf(spin.Symbol(spin.Setting("StickySymbol")));
    const std::string cells = Rules::CellText::Write(stones, Rules::CellText::HeldCells);
    spin.round.stuck = goesOn ? cells : "";
    auto& record = spin.Record<Corvane::Backend::StoneSeekerSlotDataSTO>();
    (isRespin ? record.IsRespin : record.RespinTriggered) = true;
    record.StickyMap = goesOn || stones.Count() == face.Cells().Count() ? cells : "";
    record.StickySymbolCount = stones.Count();
    record.HasNewStickySymbols = goesOn;
    if (goesOn) return;
    record.RespinWins = spin.TimesBet(spin.Number("StonePays") * stones.Count());
    spin.Pay(record.RespinWins);
    for (const auto& [jackpot, count] : spin.Number<Dictionary<std::string, int>>("Stones"))
        if (stones.Count() == count) spin.step.jackpot = jackpot;
}

const MachineHooks hooks("StoneSeeker", {.prepare = PrepareRespin, .settle = SettleRespin});

}

}
