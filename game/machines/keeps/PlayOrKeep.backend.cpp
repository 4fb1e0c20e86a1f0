#include "game/machines/keeps/PlayOrKeep.backend.h"

#include "backend/slots/Prizes.h"
#include "engine/core/Json.h"
#include "engine/core/text/Parse.h"

namespace Com::Velquor::Server::PlayOrKeep {

using Corvane::Backend::BonusTier;
using Corvane::Backend::TierTargets;

namespace {

// How many symbols a spin of the bonus game shows, when an outcome has asked for that.
struct BonusWish {
    int collect = 0, extra = 0;

    FIELDS(BonusWish, void, collect, extra)
};

// A player has one for all his bets.
struct Meter {
    int count = 0, target = 0;
    // The bets at which its symbols have landed, each in units of the smallest. A bonus game pays for their average.
    std::int64_t bets = 0;
    List<BonusWish> wishes;

    int Multiplier() const { return count < 1 ? 1 : std::max(Saturate::RoundToInt(double(bets) / count), 1); }

    FIELDS(Meter, void, count, target, bets, wishes)
};

struct BonusGame {
    std::string tier;
    int spinsLeft = 0, spinsWon = 0, collected = 0, multiplier = 1;
    List<BonusWish> wishes;

    FIELDS(BonusGame, void, tier, spinsLeft, spinsWon, collected, multiplier, wishes)
};

template <class T> T Read(const JsonValue& json) {
    T value;
    if (!json.IsNull()) ReadContent(json, value);
    return value;
}

TierTargets TargetsOf(const Machine& machine) {
    return TierTargets([&](const std::string& setting) { return Parse::Int(machine.plan.settings[setting]).value(); });
}

int TargetAbove(const Machine& machine, int count) {
    const TierTargets targets = TargetsOf(machine);
    return targets.Of(targets.Next(count));
}

Meter MeterOf(const Machine& machine, const BetStates& states) {
    Meter meter = Read<Meter>(states.shared);
    if (meter.target == 0) meter.target = TargetAbove(machine, meter.count);
    return meter;
}

bool IsInBaseGame(const Spin& spin) { return spin.kind == Spin::Kind::Ordinary && spin.mode.name.empty(); }

// The meter, not the client, knows its price and its prizes.
BonusGame Buy(Spin& spin, Meter& meter) {
    BonusGame bonus{.tier = spin.parameter,
                    .spinsLeft = spin.Number("BonusSpins"),
                    .multiplier = meter.Multiplier(),
                    .wishes = std::exchange(meter.wishes, {})};
    const int price = TargetsOf(spin.machine).Of(ValueOf<BonusTier>(bonus.tier));
    meter.count -= price;
    meter.bets = std::max<std::int64_t>(meter.bets - std::int64_t(price) * bonus.multiplier, 0);
    meter.target = TargetAbove(spin.machine, meter.count);
    return bonus;
}

std::int64_t RewardOf(const Spin& spin, const BonusGame& bonus) {
    std::int64_t pay = 0;
    int count = 0;
    for (const auto& [id, row] : spin.machine.plan.tables[spin.machine.plan.title + "BonusGamePays"].Members()) {
        const int needed = row["SymbolCount"].AsInt();
        if (needed <= bonus.collected && needed > count) count = needed, pay = row[bonus.tier + "Pay"].AsInt64();
    }
    return Saturate::Multiply(pay, bonus.multiplier);
}

}

bool IsBonusSpin(const Spin& spin) { return IsInBaseGame(spin) && spin.round.memory.IsObject(); }

std::string Collected(const Machine& machine, const BetStates& states) {
    const Meter meter = MeterOf(machine, states);
    return meter.count < meter.target ? "" : std::string(NameOf(TargetsOf(machine).Reached(meter.count)));
}

void Prepare(Spin& spin, const CollectWords& words) {
    Prizes::SellSideBet(spin);
    if (!IsInBaseGame(spin) && spin.kind != Spin::Kind::Purchase) return;
    Meter meter = MeterOf(spin.machine, spin.states);
    JsonValue& memory = spin.round.memory;
    const bool isBonusSpin = spin.round.again;
    if (isBonusSpin && memory.IsNull()) memory = JsonValueOf(Buy(spin, meter));

    // Only a client that has resumed the bonus game no longer says which one it is.
    const bool isNamed = ValuesOf<BonusTier>().Any([&](BonusTier tier) { return NameOf(tier) == spin.parameter; });
    if (isNamed && (!isBonusSpin || memory["tier"] != spin.parameter))
        Throw(Format("{0} has no {1} bonus game to play", spin.machine.plan.title, spin.parameter));

    if (isBonusSpin) {
        const ModePlan& mode = *spin.machine.FindMode("Tier");
        spin.record.SlotConfigId = mode.id;
        spin.step = {};
        spin.step.rows = mode.rows;
        spin.step.reelSet = mode.reelSet;
        if (BonusGame bonus = Read<BonusGame>(memory); !bonus.wishes.IsEmpty()) {
            const BonusWish wish = bonus.wishes.TakeAt(0);
            spin.step.see = {{spin.machine.plan.settings[words.bonusSymbol], wish.collect}, {words.extraSpinSymbol, wish.extra}};
            memory = JsonValueOf(bonus);
        }
    } else if (meter.count >= meter.target) { // he keeps on collecting, also when he buys free games first
        meter.target = TargetAbove(spin.machine, meter.count);
        meter.wishes.Clear();
    }
    spin.states.shared = JsonValueOf(meter);
}

void Settle(Spin& spin, const CollectWords& words) {
    const auto landed = [&](const std::string& symbol) { return spin.Main().face.Count(spin.Symbol(symbol)); };
    if (IsBonusSpin(spin)) {
        BonusGame bonus = Read<BonusGame>(spin.round.memory);
        bonus.collected += landed(spin.machine.plan.settings[words.bonusSymbol]);
        bonus.spinsWon = landed(words.extraSpinSymbol);
        bonus.spinsLeft += bonus.spinsWon - 1;
        spin.step.again = bonus.spinsLeft > 0;
        if (!spin.step.again) spin.Pay(RewardOf(spin, bonus));
        spin.round.memory = JsonValueOf(bonus);
    } else if (IsInBaseGame(spin)) {
        Meter meter = MeterOf(spin.machine, spin.states);
        const int count = landed(spin.machine.plan.settings[words.symbol]);
        const std::int64_t bet = spin.Bet() / spin.machine.plan.minBets[0];
        meter.count += count;
        meter.bets += count * bet;
        // An outcome may fill the meter up to a tier.
        if (const JsonValue& tier = spin.step.own["reach"]; !tier.IsNull()) {
            meter.count = meter.target = TargetsOf(spin.machine).Of(ValueOf<BonusTier>(tier.AsText()));
            meter.bets = meter.count * bet;
            ReadContent(spin.step.own["bonus"], meter.wishes);
        }
        spin.states.shared = JsonValueOf(meter);
    }
}

void Describe(Spin& spin, const CollectWords& words) {
    const Meter meter = MeterOf(spin.machine, spin.states);
    spin.fields.Set(words.count, meter.count);
    spin.fields.Set(words.target, meter.target);
    spin.fields.Set("BonusGameMultiplier", meter.Multiplier());
    if (!IsBonusSpin(spin)) return;

    const BonusGame bonus = Read<BonusGame>(spin.round.memory);
    spin.fields.Set(words.bonusCount, bonus.collected);
    spin.fields.Set("IsBonusSpin", true);
    spin.fields.Set("BonusGameType", bonus.tier);
    spin.fields.Set("BonusGameMultiplier", bonus.multiplier);
    spin.fields.Set("RemainingBonusGameSpins", bonus.spinsLeft);
    spin.fields.Set("AwardedExtraBonusSpins", bonus.spinsWon);
    // The client pays a bonus spin by this field alone, and has no win of it to count up.
    spin.fields.Set("BonusGameReward", spin.record.TotalAdditionalPay);
    spin.fields.Set("TotalAdditionalPay", 0);
    spin.fields.Set("AccumulatedWinnings", 0);
}

}
