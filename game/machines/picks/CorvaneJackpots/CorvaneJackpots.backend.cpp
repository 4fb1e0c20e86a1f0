#include "backend/slots/Spin.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/machines/picks/CorvaneJackpots/CorvaneJackpotsSlotDataSTO.h"

namespace Com::Velquor::Server::CorvaneJackpots {

namespace {

const std::string& CrownOf(const Spin& spin) { return spin.Setting("JackpotSymbolId"); }
int CrownsThatReset(const Spin& spin) { return Parse::Int(spin.Setting("ResetReelsJackpotCount")).value(); }

// Plans how many crowns a free spin shows: those that have landed before and stay, and as many new ones as the step's `own` says. If a new
// one lands, the number of all crowns decides which jackpot the player wins.
void PrepareCrowns(Spin& spin) {
    if (!spin.IsInFreeGame()) return;
    Step& step = spin.step;
    const int stuck = Rules::CellText::Read(spin.round.stuck).Count();
    const int crowns = std::min(stuck + (step.own.IsNumber() ? step.own.AsInt() : 0), CrownsThatReset(spin));
    step.show.Set(CrownOf(spin), spin.round.stuck);
    step.see.Set(CrownOf(spin), crowns);
    if (const std::string won = Format("CJP{0}", crowns); crowns > stuck && spin.machine.plan.jackpots.Contains(won)) step.jackpot = won;
}

void StickCrowns(Spin& spin) {
    if (!spin.IsInFreeGame()) return;
    const List<Cell> cells = spin.Main().face.CellsOf(spin.Symbol(CrownOf(spin)));
    auto& record = spin.Record<Corvane::Backend::CorvaneJackpotsSlotDataSTO>();
    record.StickyMap = Rules::CellText::Write(cells, {'@', ','});
    record.ResetStickyMap = cells.Count() >= CrownsThatReset(spin);
    spin.round.stuck = record.ResetStickyMap ? "" : record.StickyMap;
}

const MachineHooks hooks("CorvaneJackpots", {.prepare = PrepareCrowns, .settle = StickCrowns});

}

}
