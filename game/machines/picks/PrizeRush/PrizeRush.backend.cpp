#include "backend/slots/Spin.h"
#include "game/machines/picks/PrizeRush/PrizeRushSlotDataSTO.h"

namespace Com::Velquor::Server::PrizeRush {

namespace {

// Puts as many cups on the reels as the step's `own` says. Cups are the machine's jackpot symbols. They hide no win, no scatter and no
// other cup.
void PlaceCups(Spin& spin) {
    Face& face = spin.Main().face;
    const SymbolNumber cup = spin.Symbol(spin.Setting("JackpotSymbolId"));
    List<Cell> cells = face.Cells().Where([&](Cell cell) { return face[cell] != cup && !spin.evaluator.Symbol(face[cell]).isScatter; });
    for (const Rules::Win& win : spin.evaluator.Wins(face)) cells.RemoveAll([&](Cell cell) { return win.cells.Contains(cell); });
    spin.random.Shuffle(cells);
    cells.Resize(std::min(cells.Count(), spin.step.own.IsNumber() ? spin.step.own.AsInt() : 0));
    for (const Cell cell : cells) face[cell] = cup;
    spin.Record<Corvane::Backend::PrizeRushSlotDataSTO>().JackpotPlacementMap = Rules::CellText::Write(cells, Rules::CellText::HeldCells);
}

void SettleRace(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) return;
    PlaceCups(spin);
}

const MachineHooks hooks("PrizeRush", {.settle = SettleRace});

}

}
