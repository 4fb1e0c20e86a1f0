#include "backend/slots/Prizes.h"
#include "engine/core/text/Format.h"
#include "game/machines/cash/PixieGlow/PixieGlowSlotDataSTO.h"
#include "game/machines/cash/queues/Queues.backend.h"

namespace Com::Velquor::Server::PixieGlow {

namespace {

constexpr PrizeQueues::QueueWords pixieWords = Corvane::Backend::PixieGlowSlotDataSTO::OwnWords;

// As many on each reel as a row of their table says.
std::string DrawDragonWilds(const Spin& spin) {
    const JsonValue& counts = spin.random.Pick(spin.machine.plan.tables["PixieGlowAddedWildsWeights"].Members()).value;
    List<Cell> cells;
    for (int col = 1; col <= 3; ++col) {
        List<Cell> places;
        for (int row = 0; row < spin.mode.rows[col]; ++row) places.Add({col, row});
        spin.random.Shuffle(places);
        places.Resize(counts[Format("Reel{0}", col + 1)].AsInt());
        cells.AddRange(places);
    }
    return Rules::CellText::Write(cells, {'@', ','});
}

// An outcome's `own` says what the dragon does.
void PreparePixieSpin(Spin& spin) {
    Prizes::SellMultiplier(spin);
    PrizeQueues::Prepare(spin, pixieWords);
    if (spin.step.own == "wilds") spin.fields.Set("AddedWildsPositions", DrawDragonWilds(spin));
    if (spin.step.own == "orb") spin.step.see.Set(pixieWords.caller, 0);
}

// The orbs pay what they say, so a bought multiplier is for the lines alone.
void SettlePixieSpin(Spin& spin) {
    Prizes::MultiplyBoughtWins(spin);
    if (spin.step.own == "orb") {
        const int queue = Corvane::Backend::FirstQueue + spin.random.Index(Corvane::Backend::Queues);
        PrizeQueues::Award(spin, pixieWords, queue);
        spin.fields.Set("InstantOrb", queue - 1);
    }
    PrizeQueues::Settle(spin, pixieWords);
}

void DescribePixieSpin(Spin& spin) { PrizeQueues::Describe(spin, pixieWords); }

const MachineHooks pixieGlowHooks("PixieGlow", {.prepare = PreparePixieSpin, .settle = SettlePixieSpin, .describe = DescribePixieSpin});

}

}
