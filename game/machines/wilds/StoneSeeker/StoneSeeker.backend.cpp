#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::StoneSeeker {

namespace {

constexpr double StoneChanceToAReel = 0.16;

// A respin brings a new stone on each reel by chance, or on as many as an outcome's `own` says, and nothing else.
void PrepareStoneRespin(Spin& spin) {
    if (!spin.round.again) return;
    const JsonValue wished = spin.step.own;
    List<Cell> stones = Rules::CellText::Read(spin.round.stuck);
    const int stuck = stones.Count();
    for (int col = 0; col < spin.mode.rows.Count(); ++col) {
        const List<Cell> open = Face(spin.mode.rows).Cells().Where([&](Cell cell) { return cell.col == col && !stones.Contains(cell); });
        const bool lands = wished.IsNumber() ? stones.Count() - stuck < wished.AsInt() : spin.random.Chance(StoneChanceToAReel);
        if (lands && !open.IsEmpty()) stones.Add(spin.random.Pick(open));
    }
    const std::string& stone = spin.machine.plan.settings["StickySymbol"];
    Step& step = spin.step = {};
    step.win = false;
    step.show.Set(stone, spin.round.stuck);
    step.see.Set(stone, Rules::CellText::Write(stones));
    step.again = stones.Count() > stuck;
}

// The first respin without a new stone ends them, and pays.
void SettleStoneRespin(Spin& spin) {
    const bool isRespin = spin.round.again, goesOn = spin.step.again;
    if (!isRespin && !goesOn) return;
    const Face& face = spin.Main().face;
    const List<Cell> stones = face.CellsOf(spin.Symbol(spin.machine.plan.settings["StickySymbol"]));
    spin.round.stuck = goesOn ? Rules::CellText::Write(stones, Rules::CellText::HeldCells) : "";
    spin.fields.Set(isRespin ? "IsRespin" : "RespinTriggered", true);
    spin.fields.Set("StickyMap", spin.round.stuck);
    spin.fields.Set("StickySymbolCount", stones.Count());
    spin.fields.Set("HasNewStickySymbols", goesOn);
    if (goesOn) return;
    const std::int64_t total = spin.TimesBet(spin.Number("StonePays") * stones.Count());
    spin.Pay(total);
    spin.fields.Set("RespinWins", total);
    if (stones.Count() == face.Cells().Count()) spin.step.jackpot = "Jackpot";
}

const MachineHooks stoneSeekerHooks("StoneSeeker", {.prepare = PrepareStoneRespin, .settle = SettleStoneRespin});

}

}
