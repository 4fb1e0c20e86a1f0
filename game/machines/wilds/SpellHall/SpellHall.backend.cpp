#include "backend/slots/Spin.h"

namespace Com::Velquor::Server::SpellHall {

namespace {

// Settles which reels show which symbol, and builds from that the strips that the client will.
void ReplicateReels(Spin& spin) {
    Step& step = spin.step;
    if (step.reelSet.empty()) return;
    spin.Resolve(step.set);
    const JsonValue& fields = step.set;
    const auto strips = std::make_shared<Machine::Strips>(spin.machine.plan.reelSets[step.reelSet]);
    for (const JsonValue& reel : fields["ReplicatingReelsList"].Items())
        std::ranges::fill((*strips)[reel.AsInt()], spin.Symbol(fields["ReplicatingSymbolId"].AsText()));
    spin.ownStrips = strips;
    spin.fields.Set("ReplicatingSetId", step.reelSet);
    spin.fields.Set("JackpotType", step.jackpot.empty() ? "None" : step.jackpot);
}

const MachineHooks spellHallHooks("SpellHall", {.prepare = ReplicateReels});

}

}
