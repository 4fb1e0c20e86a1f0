#include "backend/slots/Prizes.h"

namespace Com::Velquor::Server::EmberHawk {
namespace {

constexpr const char* Wedges = "WedgeInfoVOIdList";

List<const WedgePlan*> WonWedges(const Spin& spin) {
    const List<WedgePlan>& all = spin.machine.plan.wedges;
    return spin.fields[Wedges].Items().Select(
        [&](const JsonValue& id) { return &all[all.FindIndex([&](const WedgePlan& wedge) { return id == wedge.id; })]; });
}

// A record names one jackpot, so spins that would win two are drawn again.
void AllowOneJackpot(Spin& spin) {
    while (WonWedges(spin).Count([](const WedgePlan* wedge) { return !wedge->prize.jackpot.empty(); }) > 1) {
        spin.fields.Set(Wedges, JsonValue::Array());
        spin.step.pay = 0;
        spin.step.jackpot.clear();
        Prizes::TurnWheels(spin, spin.step.wheel);
    }
}

// Only now is it known what the jackpot's pool has added.
void ListWheelWins(Spin& spin) {
    for (const WedgePlan* wedge : WonWedges(spin)) {
        spin.fields.Ensure("WheelWinsList")
            .Add(wedge->prize.jackpot.empty() ? spin.TimesBet(wedge->prize.pay) : spin.record.ProgressivesWins);
        spin.fields.Set("FreeGameTier", wedge->names.First());
    }
    spin.fields.Set("TotalEarningExcludingJP", spin.record.TotalAdditionalPay);
}

const MachineHooks emberHawkHooks("EmberHawk", {.prepare = AllowOneJackpot, .describe = ListWheelWins});

}
}
