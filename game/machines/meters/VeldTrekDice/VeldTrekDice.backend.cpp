#include "backend/ServiceMethod.h"
#include "backend/slots/Spin.h"
#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"
#include "game/machines/meters/VeldTrekDice/VeldTrekDiceSlotDataSTO.h"

namespace Com::Velquor::Server::VeldTrekDice {

namespace {

using namespace Corvane::Backend;

struct MeterRules {
    explicit MeterRules(const Machine& machine) : settings(machine.plan.settings) {}

    VeldTrekDiceCashpotMeterInfo::Rules Cashpots() const {
        return {Number("CashpotLevelIncrementSpinPerLevel"), Parse::Float(settings["CashpotLevelIncreaseRate"]).value(),
                Number("CashpotMinLevel"), Number("CashpotMaxLevel")};
    }
    int Number(std::string_view setting) const { return Parse::Int(settings[setting]).value(); }

    const Dictionary<std::string, std::string>& settings;
};

// The meter of the bet with this multiplier, created if it is missing.
template <class Meter> Meter& MeterOf(List<Ptr<Meter>>& meters, std::int64_t multiplier, Meter fresh) {
    for (const Ptr<Meter>& meter : meters)
        if (meter->BetMultiplier == multiplier) return *meter;
    fresh.BetMultiplier = multiplier;
    return *meters.Add(Create<Meter>(fresh));
}

VeldTrekDiceCashpotMeterInfo& CashpotsOf(VeldTrekDiceMeterStateMap& meters, const MeterRules& rules, std::int64_t multiplier) {
    return MeterOf(meters.CashpotState, multiplier, {.MeterLevel = float(rules.Number("CashpotMinLevel"))});
}
VeldTrekDiceFSMeterInfo& FreeSpinsOf(VeldTrekDiceMeterStateMap& meters, const MeterRules& rules, std::int64_t multiplier) {
    return MeterOf(meters.FSState, multiplier, {.FreeSpinsCount = rules.Number("FSMinLevel")});
}

// Every few spins add a free spin to the meter, up to a limit.
void CountFreeSpinsMeter(VeldTrekDiceFSMeterInfo& meter, const MeterRules& rules) {
    if (++meter.SpinCount <= rules.Number("FSLevelIncrementSpinPerLevel")) return;
    meter.SpinCount = 0;
    meter.FreeSpinsCount = std::min(meter.FreeSpinsCount + rules.Number("FSLevelIncreaseRate"), rules.Number("FSMaxLevel"));
}

void Prepare(Spin& spin) {
    if (spin.kind != Spin::Kind::Purchase) return;
    auto& kept = spin.Kept<VeldTrekDiceSlotDataSTO>();
    kept.IsHyperBonus = true;
    kept.HyperBonusMultiplier = FromJsonValue<VeldTrekDiceSlotDataSTO>(spin.mode.fields)->FreeGameMultiplier;
}

std::int64_t MultiplierOf(const Spin& spin) { return spin.IsInFreeGame() ? spin.Record<VeldTrekDiceSlotDataSTO>().FreeGameMultiplier : 1; }

std::int64_t Worth(const Spin& spin, const Rules::Face& face) { return spin.Payer().Total(face) * MultiplierOf(spin); }

void Settle(Spin& spin) {
    if (spin.IsInFreeGame()) return spin.MultiplyWins([&](const Rules::Win&) { return MultiplierOf(spin); });
    if (spin.kind == Spin::Kind::Purchase) return;

    const MeterRules rules(spin.machine);
    auto& meters = spin.Shared<VeldTrekDiceMeterStateMap>();
    VeldTrekDiceCashpotMeterInfo& cashpots = CashpotsOf(meters, rules, spin.round.multiplier);
    cashpots.CountSpin(rules.Cashpots());
    const List<int> multipliers = spin.NumbersIn("CashpotMultipliers");
    for (int i = 0; i < multipliers.Count(); ++i)
        if (spin.Main().face.Count(spin.Symbol(Format("VTD_D{0}", i + 1))) >= VeldTrekDiceCashpotMeterInfo::WinningDice)
            spin.Pay(cashpots.Prize(spin.Bet(), multipliers[i]));

    VeldTrekDiceFSMeterInfo& freeSpins = FreeSpinsOf(meters, rules, spin.round.multiplier);
    if (spin.step.own == "meter") {
        spin.step.free = freeSpins.FreeSpinsCount;
        freeSpins = {.BetMultiplier = freeSpins.BetMultiplier, .FreeSpinsCount = rules.Number("FSMinLevel")};
    } else {
        CountFreeSpinsMeter(freeSpins, rules);
    }
}

void Describe(Spin& spin) { spin.Record<VeldTrekDiceSlotDataSTO>().MeterStateMap = spin.Shared<VeldTrekDiceMeterStateMap>(); }

const MachineHooks hooks("VeldTrekDice", {.prepare = Prepare, .settle = Settle, .worth = Worth, .describe = Describe});

VeldTrekDiceBGMeterInfoServiceResponse TellMeters(Call& call, const std::string& slotConfigId, std::int64_t betMultiplier) {
    const Machine& machine = Machine::OfRow(call.Core().Options().cookedFolder, slotConfigId);
    if (machine.plan.title != "VeldTrekDice") Throw(Format("{0} has no such meters", slotConfigId));
    const MeterRules rules(machine);
    VeldTrekDiceMeterStateMap meters = *FromJsonValue<VeldTrekDiceMeterStateMap>(call.Player().Get<BetStates>(machine.plan.title)->shared);
    VeldTrekDiceBGMeterInfoServiceResponse reply;
    reply.CashpotMeterInfo = CashpotsOf(meters, rules, betMultiplier);
    reply.FreeSpinsMeterInfo = FreeSpinsOf(meters, rules, betMultiplier);
    return reply;
}

const ServiceMethod meterInfo("slotsService/veldTrekDiceBGMeterInfo", TellMeters);

}

}
