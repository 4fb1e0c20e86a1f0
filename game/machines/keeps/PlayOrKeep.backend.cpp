#include "game/machines/keeps/PlayOrKeep.backend.h"

#include "backend/slots/Prizes.h"
#include "engine/core/text/Parse.h"
#include "engine/core/values/NonZero.h"

namespace Com::Velquor::Server::PlayOrKeep {

using Corvane::Backend::BonusTier;
using Corvane::Backend::CollectWords;
using Corvane::Backend::TierTargets;

namespace {

// What an outcome may ask of a spin of the bonus game: how many symbols land that are collected, and how many that bring an extra spin.
struct BonusWish {
    int collect = 0, extra = 0;

    FIELDS(BonusWish, void, collect, extra)
};

// The symbols that the player has collected. Once he has enough, he can pay with them for a bonus game, or keep them for a better one. All
// his bets fill the same meter.
struct Meter {
    int count = 0, target = 0;
    // The sum of the bets at which the meter's symbols have landed, in units of the smallest bet. A bonus game is played at the average of
    // these bets.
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

// What the `own` of an outcome's step may ask for.
struct MeterWish {
    std::string reach; // the tier up to which the meter is filled
    List<BonusWish> bonus;

    FIELDS(MeterWish, void, reach, bonus)
};

TierTargets TargetsOf(const Machine& machine) {
    return TierTargets([&](const std::string& setting) { return Parse::Int(machine.plan.settings[setting]).value(); });
}

void AimAbove(Meter& meter, const Machine& machine) {
    const TierTargets targets = TargetsOf(machine);
    meter.target = targets.Of(targets.Next(meter.count));
}

Meter& MeterOf(Spin& spin) {
    Meter& meter = spin.Shared<Meter>();
    if (meter.target == 0) AimAbove(meter, spin.machine);
    return meter;
}

bool IsBaseSpin(const Spin& spin) { return spin.kind == Spin::Kind::Ordinary && spin.IsInBaseGame(); }

// Starts the bonus game of a full meter, and takes the symbols that it costs out of the meter. The game is played at the average bet at
// which these symbols have landed, whatever bet the client names.
BonusGame Buy(const Spin& spin, Meter& meter) {
    BonusGame bonus{.tier = spin.parameter,
                    .spinsLeft = spin.Number("BonusSpins"),
                    .multiplier = meter.Multiplier(),
                    .wishes = std::exchange(meter.wishes, {})};
    const int price = TargetsOf(spin.machine).Of(ValueOf<BonusTier>(bonus.tier));
    meter.count -= price;
    meter.bets = std::max<std::int64_t>(meter.bets - std::int64_t(price) * bonus.multiplier, 0);
    AimAbove(meter, spin.machine);
    return bonus;
}

std::int64_t RewardOf(const Spin& spin, const BonusGame& bonus) {
    std::int64_t pay = 0;
    int count = 0;
    for (const auto& [id, row] : spin.Rows<Corvane::BonusGamePayVO>())
        if (row->SymbolCount <= bonus.collected && row->SymbolCount > count) {
            count = row->SymbolCount;
            pay = row->PayOf(ValueOf<BonusTier>(bonus.tier));
        }
    return Saturate::Multiply(pay, bonus.multiplier);
}

}

bool IsBonusSpin(const Spin& spin) { return IsBaseSpin(spin) && !spin.Memory<BonusGame>().tier.empty(); }

std::string Collected(const Machine& machine, const BetStates& states) {
    Meter meter = *FromJsonValue<Meter>(states.shared);
    if (meter.target == 0) AimAbove(meter, machine);
    return meter.count < meter.target ? "" : std::string(NameOf(TargetsOf(machine).Reached(meter.count)));
}

void Prepare(Spin& spin, const PlayOrKeepSlotDataSTO& record) {
    Prizes::SellSideBet(spin);
    if (!IsBaseSpin(spin) && spin.kind != Spin::Kind::Purchase) return;
    Meter& meter = MeterOf(spin);
    BonusGame& bonus = spin.Memory<BonusGame>();
    const bool isBonusSpin = spin.round.again;
    if (isBonusSpin && bonus.tier.empty()) bonus = Buy(spin, meter);

    // If the request names a tier, it must be the one that is played. After a resume, the client names none.
    const bool isNamed = ValuesOf<BonusTier>().Any([&](BonusTier tier) { return NameOf(tier) == spin.parameter; });
    if (isNamed && (!isBonusSpin || bonus.tier != spin.parameter))
        Throw(Format("{0} has no {1} bonus game to play", spin.machine.plan.title, spin.parameter));

    if (isBonusSpin) {
        const ModePlan& mode = *spin.machine.FindMode("Tier");
        spin.record.SlotConfigId = mode.id;
        spin.step.rows = mode.rows;
        spin.step.reelSet = mode.reelSet;
        if (bonus.wishes.IsEmpty()) return;
        const BonusWish wish = bonus.wishes.TakeAt(0);
        const CollectWords words = record.Words();
        spin.step.see = {{spin.Setting(words.bonusSymbol), wish.collect}, {words.extraSpinSymbol, wish.extra}};
    } else if (meter.count >= meter.target) { // he has chosen to collect for the next tier
        AimAbove(meter, spin.machine);
        meter.wishes.Clear();
    }
}

void Settle(Spin& spin, const PlayOrKeepSlotDataSTO& record) {
    const CollectWords words = record.Words();
    const auto landed = [&](const std::string& symbol) { return spin.Main().face.Count(spin.Symbol(symbol)); };
    if (IsBonusSpin(spin)) {
        BonusGame& bonus = spin.Memory<BonusGame>();
        bonus.collected += landed(spin.Setting(words.bonusSymbol));
        bonus.spinsWon = landed(words.extraSpinSymbol);
        bonus.spinsLeft += bonus.spinsWon - 1;
        spin.step.again = bonus.spinsLeft > 0;
        if (!spin.step.again) spin.Pay(RewardOf(spin, bonus));
    } else if (IsBaseSpin(spin)) {
        Meter& meter = MeterOf(spin);
        const int count = landed(spin.Setting(words.symbol));
        const std::int64_t bet = spin.Bet() / NonZero(spin.machine.plan.minBets[0]);
        meter.count += count;
        meter.bets += count * bet;
        const MeterWish wish = spin.Own<MeterWish>();
        if (wish.reach.empty()) return;
        meter.count = meter.target = TargetsOf(spin.machine).Of(ValueOf<BonusTier>(wish.reach));
        meter.bets = meter.count * bet;
        meter.wishes = wish.bonus;
    }
}

void Describe(Spin& spin, PlayOrKeepSlotDataSTO& record) {
    const Meter& meter = MeterOf(spin);
    record.SetCollected({meter.count, meter.target, IsBonusSpin(spin) ? spin.Memory<BonusGame>().collected : 0});
    record.BonusGameMultiplier = meter.Multiplier();
    if (!IsBonusSpin(spin)) return;

    const BonusGame& bonus = spin.Memory<BonusGame>();
    record.IsBonusSpin = true;
    record.BonusGameType = bonus.tier;
    record.BonusGameMultiplier = bonus.multiplier;
    record.RemainingBonusGameSpins = bonus.spinsLeft;
    record.AwardedExtraBonusSpins = bonus.spinsWon;
    // For a bonus spin the client adds only `BonusGameReward` to the balance, so the other sums must be 0.
    record.BonusGameReward = spin.record.TotalAdditionalPay;
    for (std::int64_t* coins : {&record.TotalAdditionalPay, &record.AccumulatedWinnings}) spin.Insist<std::int64_t>(*coins, 0);
}

}
