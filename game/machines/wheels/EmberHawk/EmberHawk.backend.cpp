#include "backend/slots/Prizes.h"
#include "game/machines/wheels/EmberHawk/EmberHawkSlotDataSTO.h"

namespace Com::Velquor::Server::EmberHawk {
namespace {

using Corvane::Backend::EmberHawkSlotDataSTO;

List<const WedgePlan*> WonWedges(const Spin& spin) {
    const List<WedgePlan>& all = spin.machine.plan.wedges;
    return spin.Record<EmberHawkSlotDataSTO>().WedgeInfoVOIdList.Select(
        [&](const std::string& id) { return &all[all.FindIndex([&](const WedgePlan& wedge) { return id == wedge.id; })]; });
}

// Turns the wheels again if they would win two jackpots, as a record can name only one.
void AllowOneJackpot(Spin& spin) {
    while (WonWedges(spin).Count([](const WedgePlan* wedge) { return !wedge->prize.jackpot.empty(); }) > 1) {
        spin.Record<EmberHawkSlotDataSTO>().WedgeInfoVOIdList.Clear();
        spin.step.pay = 0;
        spin.step.jackpot.clear();
        Prizes::TurnWheels(spin, spin.step.wheel);
    }
}

// Writes the wheels' wins into the record. This is done at the end, as only then is it known what the jackpot's pool has added.
void ListWheelWins(Spin& spin) {
    auto& record = spin.Record<EmberHawkSlotDataSTO>();
    for (const WedgePlan* wedge : WonWedges(spin)) {
        record.WheelWinsList.Add(wedge->prize.jackpot.empty() ? spin.TimesBet(wedge->prize.pay) : spin.record.ProgressivesWins);
        record.FreeGameTier = wedge->names.First();
    }
    record.TotalEarningExcludingJP = spin.record.TotalAdditionalPay;
}

const MachineHooks hooks("EmberHawk", {.prepare = AllowOneJackpot, .describe = ListWheelWins});

}
}
