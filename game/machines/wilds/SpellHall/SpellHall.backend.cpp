#include "backend/slots/Spin.h"
#include "game/machines/wilds/SpellHall/SpellHallSlotDataSTO.h"

namespace Com::Velquor::Server::SpellHall {

namespace {

using Corvane::Backend::SpellHallSlotDataSTO;

// Decides which reels show only one symbol, and composes the same strips as the client does.
void ReplicateReels(Spin& spin) {
    Step& step = spin.step;
    if (step.reelSet.empty()) return;
    spin.Resolve(step.set);
    const auto wished = FromJsonValue<SpellHallSlotDataSTO>(step.set);
    const auto strips = std::make_shared<Machine::Strips>(spin.machine.plan.reelSets[step.reelSet]);
    for (const int reel : wished->ReplicatingReelsList) std::ranges::fill((*strips)[reel], spin.Symbol(wished->ReplicatingSymbolId));
    spin.ownStrips = strips;
    auto& record = spin.Record<SpellHallSlotDataSTO>();
    record.ReplicatingSetId = step.reelSet;
    record.JackpotType = step.jackpot.empty() ? "None" : step.jackpot;
}

const MachineHooks hooks("SpellHall", {.prepare = ReplicateReels});

}

}
