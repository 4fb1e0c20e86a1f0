#include "backend/slots/Prizes.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"

// A voyage lasts some spins. The wheels that land in it leave their cells wild for its last one; in a free game they are wild at once.
namespace Com::Velquor::Server::ReefCaptain {

namespace {

namespace CellText = Rules::CellText;

constexpr const char *ReefWild = "RC_WR_X", *ReefWildOfLevel = "RC_WR_{0}X";
constexpr CellText::Form ReefCells{'@', ','};

SymbolNumber ReefWheel(const Spin& spin) { return spin.Symbol(spin.machine.plan.settings["AccSymbolId"]); }
bool IsReefWildSpin(Spin& spin) { return spin.State()["BGSpin"].AsInt() == spin.NumbersIn("BaseGameNumberOfSpins").First(); }

int ReefCollectionSpins(const Spin& spin) {
    const List<std::string> levels = Text::Split(spin.machine.plan.settings["FreeSpinsInfoStr"], '&');
    return Parse::Int(Text::Split(levels[spin.round.sideBet], '~').First()).value();
}

// Wilds in place may leave too few reels for the scatters, and no face that wins as much as is wished.
void LayReefWilds(Spin& spin, const List<Cell>& wilds) {
    Step& step = spin.step;
    if (wilds.IsEmpty()) return;
    step.show.Set(ReefWild, CellText::Write(wilds));
    step.win = step.line = {};
    step.jackpot.clear();
    int open = 0;
    for (int col = 0; col < spin.mode.rows.Count(); ++col)
        open += wilds.Count([&](Cell cell) { return cell.col == col; }) < spin.mode.rows[col];
    if (step.scatters.value_or(0) <= open) return;
    step.scatters.reset();
    step.free = 0;
}

void PrepareReefSpin(Spin& spin) {
    Prizes::SellSideBet(spin);
    if (spin.kind == Spin::Kind::Purchase) return;
    if (!spin.mode.name.empty()) {
        if (spin.round.spinsPlayed >= ReefCollectionSpins(spin)) spin.step.reelSet = "ReefCaptainWildSpinsSet";
        return;
    }
    JsonValue& state = spin.State();
    if (IsReefWildSpin(spin)) state.Set("BGSpin", 0), state.Set("BGStucks", "");
    state.Set("BGSpin", state["BGSpin"].AsInt() + 1);
    if (!IsReefWildSpin(spin)) return;
    spin.step.see.Set(spin.IdOf(ReefWheel(spin)), 0);
    LayReefWilds(spin, CellText::Read(state["BGStucks"].AsText()));
}

void TurnReefWheels(const Spin& spin, Face& face) {
    if (spin.mode.name.empty()) return;
    for (const Cell cell : face.CellsOf(ReefWheel(spin))) face[cell] = spin.Symbol(ReefWild);
}

void SettleReefSpin(Spin& spin) {
    MultiplyWinsOfLevelWild(spin, ReefWild);
    if (!spin.mode.name.empty() || spin.kind == Spin::Kind::Purchase || IsReefWildSpin(spin)) return;
    JsonValue& stuck = spin.State().Ensure("BGStucks");
    List<Cell> cells = CellText::Read(stuck.AsText());
    for (const Cell cell : spin.Main().face.CellsOf(ReefWheel(spin)))
        if (!cells.Contains(cell)) cells.Add(cell);
    stuck = CellText::Write(cells, ReefCells);
}

void NameReefWilds(Spin& spin) { NameLevelWild(spin, ReefWild, ReefWildOfLevel); }

const MachineHooks
    reefCaptainHooks("ReefCaptain",
                     {.prepare = PrepareReefSpin, .show = TurnReefWheels, .settle = SettleReefSpin, .describe = NameReefWilds});

}

}
