#include "backend/ServiceMethod.h"
#include "backend/slots/Spin.h"
#include "engine/core/Json.h"
#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"
#include "game/machines/meters/VeldTrekDice/VeldTrekDiceSlotDataSTO.h"

namespace Com::Velquor::Server::VeldTrekDice {

namespace {

using namespace Corvane::Backend;

struct VeldDiceRules {
    explicit VeldDiceRules(const Machine& machine) : settings(machine.plan.settings) {}

    VeldTrekDiceCashpotMeterInfo::Rules Cashpots() const {
        return {Number("CashpotLevelIncrementSpinPerLevel"), Parse::Float(settings["CashpotLevelIncreaseRate"]).value(),
                Number("CashpotMinLevel"), Number("CashpotMaxLevel")};
    }
    int Number(std::string_view setting) const { return Parse::Int(settings[setting]).value(); }

    const Dictionary<std::string, std::string>& settings;
};

VeldTrekDiceMeterStateMap VeldDiceMeters(const BetStates& states) {
    VeldTrekDiceMeterStateMap meters;
    if (!states.shared.IsNull()) ReadContent(states.shared, meters);
    return meters;
}

// Made when it is missing.
template <class Meter> Meter& VeldDiceMeterOf(List<Ptr<Meter>>& meters, std::int64_t multiplier, Meter fresh) {
    for (const Ptr<Meter>& meter : meters)
        if (meter->BetMultiplier == multiplier) return *meter;
    fresh.BetMultiplier = multiplier;
    return *meters.Add(Create<Meter>(fresh));
}

VeldTrekDiceCashpotMeterInfo& VeldDiceCashpots(VeldTrekDiceMeterStateMap& meters, const VeldDiceRules& rules, std::int64_t multiplier) {
    return VeldDiceMeterOf(meters.CashpotState, multiplier, {.MeterLevel = float(rules.Number("CashpotMinLevel"))});
}
VeldTrekDiceFSMeterInfo& VeldDiceFreeSpins(VeldTrekDiceMeterStateMap& meters, const VeldDiceRules& rules, std::int64_t multiplier) {
    return VeldDiceMeterOf(meters.FSState, multiplier, {.FreeSpinsCount = rules.Number("FSMinLevel")});
}

// The free spins grow until a free game takes them.
void CountFreeSpinsMeter(VeldTrekDiceFSMeterInfo& meter, const VeldDiceRules& rules) {
    if (++meter.SpinCount <= rules.Number("FSLevelIncrementSpinPerLevel")) return;
    meter.SpinCount = 0;
    meter.FreeSpinsCount = std::min(meter.FreeSpinsCount + rules.Number("FSLevelIncreaseRate"), rules.Number("FSMaxLevel"));
}

void PrepareVeldDice(Spin& spin) {
    if (spin.kind != Spin::Kind::Purchase) return;
    spin.round.kept.Set("IsHyperBonus", true);
    spin.round.kept.Set("HyperBonusMultiplier", spin.mode.fields["FreeGameMultiplier"]);
}

void SettleVeldDice(Spin& spin) {
    if (!spin.mode.name.empty()) {
        const std::int64_t multiplier = spin.fields["FreeGameMultiplier"].AsInt64();
        return spin.MultiplyWins([=](const Rules::Win&) { return multiplier; });
    }
    if (spin.kind == Spin::Kind::Purchase) return;

    const VeldDiceRules rules(spin.machine);
    VeldTrekDiceMeterStateMap meters = VeldDiceMeters(spin.states);
    VeldTrekDiceCashpotMeterInfo& cashpots = VeldDiceCashpots(meters, rules, spin.round.multiplier);
    cashpots.CountSpin(rules.Cashpots());
    const List<int> multipliers = spin.NumbersIn("CashpotMultipliers");
    for (int i = 0; i < multipliers.Count(); ++i)
        if (spin.Main().face.Count(spin.Symbol(Format("VTD_D{0}", i + 1))) >= VeldTrekDiceCashpotMeterInfo::WinningDice)
            spin.Pay(cashpots.Prize(spin.Bet(), multipliers[i]));

    VeldTrekDiceFSMeterInfo& freeSpins = VeldDiceFreeSpins(meters, rules, spin.round.multiplier);
    if (spin.step.own == "meter") {
        spin.step.free = freeSpins.FreeSpinsCount;
        freeSpins = {.BetMultiplier = freeSpins.BetMultiplier, .FreeSpinsCount = rules.Number("FSMinLevel")};
    } else {
        CountFreeSpinsMeter(freeSpins, rules);
    }
    spin.states.shared = JsonValueOf(meters);
}

void DescribeVeldDice(Spin& spin) { spin.fields.Set("MeterStateMap", JsonValueOf(VeldDiceMeters(spin.states))); }

const MachineHooks veldTrekDiceHooks("VeldTrekDice", {.prepare = PrepareVeldDice, .settle = SettleVeldDice, .describe = DescribeVeldDice});

struct VeldDiceMeterRequest {
    std::string slotConfigId;
    std::int64_t betMultiplier = 0;

    FIELDS(VeldDiceMeterRequest, void, slotConfigId, betMultiplier)
};

VeldTrekDiceBGMeterInfoServiceResponse TellVeldDiceMeters(Call& call, const VeldDiceMeterRequest& request) {
    const Machine& machine = Machine::OfRow(call.Core().Options().cookedFolder, request.slotConfigId);
    if (machine.plan.title != "VeldTrekDice") Throw(Format("{0} has no such meters", request.slotConfigId));
    const VeldDiceRules rules(machine);
    VeldTrekDiceMeterStateMap meters = VeldDiceMeters(*call.Player().Get<BetStates>(machine.plan.title));
    VeldTrekDiceBGMeterInfoServiceResponse reply;
    reply.CashpotMeterInfo = VeldDiceCashpots(meters, rules, request.betMultiplier);
    reply.FreeSpinsMeterInfo = VeldDiceFreeSpins(meters, rules, request.betMultiplier);
    return reply;
}

const ServiceMethod veldDiceMeterInfo("slotsService/veldTrekDiceBGMeterInfo", TellVeldDiceMeters);

}

}
