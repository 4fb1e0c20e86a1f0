#include "backend/slots/Spin.h"
#include "game/machines/picks/QuetzalStone/QuetzalStoneSlotDataSTO.h"

namespace Com::Velquor::Server::QuetzalStone {

namespace {

// Writes the coins or the wilds that the wheel has won into the record. The wilds land on the middle reels only: on the last one, a wild
// could cover the sun stone that has started the wheel.
void FollowWedge(Spin& spin) {
    using enum Corvane::QuetzalStoneWheelPrizesEnum;
    auto& record = spin.Record<Corvane::Backend::QuetzalStoneSlotDataSTO>();
    if (record.WheelWedgeVoId.empty()) return;
    const auto& wedge = spin.Rows<Corvane::QuetzalStoneWheelWedgeVO>()[record.WheelWedgeVoId];
    if (wedge->PrizeTypeEnum() == CreditPrize) record.CreditPrize = spin.TimesBet(spin.step.pay);
    if (wedge->PrizeTypeEnum() != ExtraWilds) return;
    List<Cell> cells = Face(spin.mode.rows).Cells().Where([&](Cell cell) { return cell.col > 0 && cell.col < spin.mode.rows.Count() - 1; });
    spin.random.Shuffle(cells);
    cells.Resize(int(wedge->Amount));
    record.WildIndices = Rules::CellText::Write(cells, Rules::CellText::HeldCells);
}

const MachineHooks hooks("QuetzalStone", {.prepare = FollowWedge});

}

}
