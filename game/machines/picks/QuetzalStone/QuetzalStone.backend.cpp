#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::QuetzalStone {

namespace {

// The last reel has the sun stone, which no wild may hide.
void FollowWedge(Spin& spin) {
    const JsonValue& id = std::as_const(spin.fields)["WheelWedgeVoId"];
    if (id.IsNull()) return;
    const JsonValue& wedge = spin.machine.plan.tables["QuetzalStoneWheelWedges"][id.AsText()];
    if (wedge["PrizeType"] == "CreditPrize") spin.fields.Set("CreditPrize", spin.TimesBet(spin.step.pay));
    if (wedge["PrizeType"] != "ExtraWilds") return;
    List<Cell> cells = Face(spin.mode.rows).Cells().Where([&](Cell cell) { return cell.col > 0 && cell.col < spin.mode.rows.Count() - 1; });
    spin.random.Shuffle(cells);
    cells.Resize(wedge["Amount"].AsInt());
    spin.fields.Set("WildIndices", Rules::CellText::Write(cells, Rules::CellText::HeldCells));
}

const MachineHooks quetzalStoneHooks("QuetzalStone", {.prepare = FollowWedge});

}

}
