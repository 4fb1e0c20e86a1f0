#include "backend/slots/Spin.h"
#include "game/machines/wilds/KittyCrown/KittyCrownSlotDataSTO.h"

namespace Com::Velquor::Server::KittyCrown {

namespace {

void Prepare(Spin& spin) {
    const bool isPaid = spin.cost > 0 && spin.kind == Spin::Kind::Ordinary;
    if (isPaid && !spin.step.StartsFeature() && spin.State<Corvane::Backend::KittyCrownStateEntry>().NoWinSpins >= spin.Number("LostSpins"))
        spin.step = spin.machine.OutcomeNamed("respins").steps.First();

    // Fish, which win extra spins, need a free cell on the last reel. If there is none, the step asks for no fish.
    const List<Cell> stuck = Rules::CellText::Read(spin.round.stuck);
    const int lastReel = spin.mode.rows.Count() - 1;
    const bool isLastReelFull = stuck.Count([&](Cell cell) { return cell.col == lastReel; }) == spin.mode.rows[lastReel];
    if (!isLastReelFull) return;
    spin.step.see.Clear();
    spin.step.scatters.reset();
    spin.step.extraFree = 0;
}

// Lets the respins go on for as long as each one brings a new cat.
void SettleBaseGame(Spin& spin) {
    if (spin.IsInFreeGame() || spin.kind == Spin::Kind::Purchase) return;
    const int stuck = Rules::CellText::Read(spin.round.stuck).Count();
    Step& step = spin.step;
    if (stuck > 0) step.again = spin.Main().face.Count(spin.Symbol(spin.mode.sticky.symbol)) > stuck;
    auto& record = spin.Record<Corvane::Backend::KittyCrownSlotDataSTO>();
    record.IsRespinTriggered = stuck == 0 && step.again;
    record.IsLastRespin = stuck > 0 && !step.again;

    int& lostSpins = spin.State<Corvane::Backend::KittyCrownStateEntry>().NoWinSpins;
    const bool isLost = stuck == 0 && spin.record.MatchesWins == 0 && !step.StartsFeature();
    lostSpins = isLost ? lostSpins + 1 : 0;
}

const MachineHooks hooks("KittyCrown", {.prepare = Prepare, .settle = SettleBaseGame});

}

}
