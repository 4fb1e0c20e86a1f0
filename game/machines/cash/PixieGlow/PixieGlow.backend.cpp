#include "game/machines/cash/PixieGlow/PixieGlowSlotDataSTO.h"
#include "game/machines/cash/queues/Queues.backend.h"

namespace Com::Velquor::Server::PixieGlow {

namespace {

using Corvane::PixieGlowAddedWildsWeightVO;
using Corvane::Backend::PixieGlowSlotDataSTO;

std::string DrawDragonWilds(const Spin& spin) {
    const auto counts = spin.random.Pick(spin.Rows<PixieGlowAddedWildsWeightVO>().Values());
    List<Cell> cells;
    for (const auto& [col, count] : {std::pair{1, counts->Reel2}, {2, counts->Reel3}, {3, counts->Reel4}}) {
        List<Cell> places;
        for (int row = 0; row < spin.mode.rows[col]; ++row) places.Add({col, row});
        spin.random.Shuffle(places);
        places.Resize(count);
        cells.AddRange(places);
    }
    return Rules::CellText::Write(cells, {'@', ','});
}

// The step's `own` says what the dragon does: "wilds" puts wilds on the reels, and "orb" pays the first of the prizes that queue up over a
// random reel.
void Prepare(Spin& spin) {
    auto& record = spin.Record<PixieGlowSlotDataSTO>();
    PrizeQueues::Prepare(spin, record);
    if (spin.step.own == "wilds") record.AddedWildsPositions = DrawDragonWilds(spin);
    if (spin.step.own == "orb") spin.step.see.Set(record.Words().caller, 0);
}

// Pays the prizes that the spin has won from the queues over the reels. If the player has bought the game with a multiplier, it applies
// only to the wins on the reels: the queues' prizes pay what they show.
void Settle(Spin& spin) {
    auto& record = spin.Record<PixieGlowSlotDataSTO>();
    if (spin.step.own == "orb") {
        const int queue = Corvane::Backend::FirstQueue + spin.random.Index(Corvane::Backend::Queues);
        PrizeQueues::Award(spin, queue);
        record.InstantOrb = queue - 1;
    }
    PrizeQueues::Settle(spin, record);
}

void Describe(Spin& spin) { PrizeQueues::Describe(spin, spin.Record<PixieGlowSlotDataSTO>()); }

const MachineHooks hooks("PixieGlow", {.prepare = Prepare, .settle = Settle, .describe = Describe});

}

}
