#include "backend/slots/Prizes.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"
#include "game/machines/meters/ReefCaptain/ReefCaptainSlotDataSTO.h"

// A voyage is a series of spins at one bet. In its last spin, all cells are wild where a wheel has landed during the voyage. In a free
// game, wheels are wild at once.
namespace Com::Velquor::Server::ReefCaptain {

namespace {

namespace CellText = Rules::CellText;

using Voyage = Corvane::Backend::ReefCaptainWildsStateEntry;

constexpr const char *Wild = "RC_WR_X", *WildOfLevel = "RC_WR_{0}X";

SymbolNumber Wheel(const Spin& spin) { return spin.Symbol(spin.Setting("AccSymbolId")); }
bool IsWildSpin(Spin& spin) { return spin.State<Voyage>().BGSpin == spin.NumbersIn("BaseGameNumberOfSpins").First(); }

int CollectionSpins(const Spin& spin) {
    const List<std::string> levels = Text::Split(spin.Setting("FreeSpinsInfoStr"), '&');
    return Parse::Int(Text::Split(levels[spin.round.sideBet], '~').First()).value();
}

// Puts wilds into these cells. Then the reels may be unable to bring what the step asks for. So this drops its win, line and jackpot, and
// its scatters if too few reels have room for them.
void LayWilds(Spin& spin, const List<Cell>& wilds) {
    Step& step = spin.step;
    if (wilds.IsEmpty()) return;
    step.show.Set(Wild, CellText::Write(wilds));
    step.win = step.line = {};
    step.jackpot.clear();
    int open = 0;
    for (int col = 0; col < spin.mode.rows.Count(); ++col)
        open += wilds.Count([&](Cell cell) { return cell.col == col; }) < spin.mode.rows[col];
    if (step.scatters.value_or(0) <= open) return;
    step.scatters.reset();
    step.free = 0;
}

void Prepare(Spin& spin) {
    Prizes::SellSideBet(spin);
    if (spin.kind == Spin::Kind::Purchase) return;
    if (spin.IsInFreeGame()) {
        if (spin.round.spinsPlayed >= CollectionSpins(spin)) {
            spin.step.reelSet = "ReefCaptainWildSpinsSet";
            spin.step.stick.reset(); // these reels have no wheels
        }
        return;
    }
    Voyage& voyage = spin.State<Voyage>();
    if (IsWildSpin(spin)) {
        voyage.BGSpin = 0;
        voyage.BGStucks.clear();
    }
    ++voyage.BGSpin;
    if (!IsWildSpin(spin)) return;
    spin.round.owed = spin.Bet(); // the player has waited for a voyage's last spin, so it wins at least the bet
    spin.step.see.Set(spin.IdOf(Wheel(spin)), 0);
    LayWilds(spin, CellText::Read(voyage.BGStucks));
}

void TurnWheels(const Spin& spin, Face& face) {
    if (spin.IsInBaseGame()) return;
    for (const Cell cell : face.CellsOf(Wheel(spin))) face[cell] = spin.Symbol(Wild);
}

void Settle(Spin& spin) {
    MultiplyWinsOfLevelWild(spin, Wild);
    if (spin.IsInFreeGame() || spin.kind == Spin::Kind::Purchase || IsWildSpin(spin)) return;
    std::string& stuck = spin.State<Voyage>().BGStucks;
    List<Cell> cells = CellText::Read(stuck);
    for (const Cell cell : spin.Main().face.CellsOf(Wheel(spin)))
        if (!cells.Contains(cell)) cells.Add(cell);
    stuck = CellText::Write(cells, {'@', ','});
}

std::int64_t Worth(const Spin& spin, const Face& face) { return WorthWithLevelWild(spin, face, Wild); }

void NameWilds(Spin& spin) { NameLevelWild(spin, Wild, WildOfLevel); }

const MachineHooks hooks("ReefCaptain", {.prepare = Prepare, .show = TurnWheels, .settle = Settle, .worth = Worth, .describe = NameWilds});

}

}
