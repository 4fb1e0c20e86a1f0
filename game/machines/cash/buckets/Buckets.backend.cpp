// The rules of the machines on which each reel collects symbols with values. In the base game a reel keeps its values for a few spins,
// separately for each bet, and pays them when it is full. In the free game all reels keep their values, and pay them at its end.
#include "backend/slots/Prizes.h"
#include "game/machines/cash/buckets/BucketRecords.h"

namespace Com::Velquor::Server {

namespace {

using Corvane::Backend::BucketBet;
using Corvane::Backend::BucketReel;
using Corvane::Backend::BucketSlotDataSTO;
using Corvane::Backend::BucketValue;
using BucketReels = List<Ptr<BucketReel>>;

BucketReels& BucketsOf(Spin& spin) {
    BucketReels& reels = spin.IsInFreeGame() ? spin.Memory<BucketReels>() : spin.State<BucketBet>().ReelInfoList;
    for (int col = reels.Count(); col < spin.mode.rows.Count(); ++col) reels.Add(Create<BucketReel>(BucketReel{.ReelIndex = col}));
    return reels;
}

bool IsFull(const Spin& spin, const BucketReels& reels, int col) { return reels[col]->TransferSymbolsList.Count() == spin.mode.rows[col]; }

// The step's `see` says how many new symbols with values land, or in which cells. Adds to it the symbols that the reels hold from earlier
// spins (`held`), as the reels show both.
void WishForNewValues(Spin& spin, const List<Cell>& held) {
    const std::string& symbol = spin.machine.plan.cash.symbol;
    const JsonValue wanted = spin.step.see.Get(symbol);
    const int most = spin.kind == Spin::Kind::Purchase ? 0 : spin.mode.most.Get(symbol);
    if (wanted.IsText()) {
        List<Cell> cells = Rules::CellText::Read(wanted.AsText());
        for (const Cell cell : held)
            if (!cells.Contains(cell)) cells.Add(cell);
        spin.step.see.Set(symbol, Rules::CellText::Write(cells));
    } else {
        const int least = wanted.IsNull() ? 0 : wanted.IsArray() ? wanted[0].AsInt() : wanted.AsInt();
        const int last = wanted.IsNull() ? most : wanted.IsArray() ? wanted[1].AsInt() : least;
        spin.step.see.Set(symbol, JsonValue::Array({least + held.Count(), last + held.Count()}));
    }
}

void Prepare(Spin& spin) {
    const bool isBought = spin.kind == Spin::Kind::Purchase;
    List<Cell> held;
    for (const auto& reel : BucketsOf(spin)) {
        if (!spin.IsInFreeGame() && !isBought && reel->NumOfSpins == 0) reel->TransferSymbolsList.Clear();
        for (const auto& value : reel->TransferSymbolsList) held.Add({value->Col, value->Row});
    }
    if (!held.IsEmpty()) spin.step.show.Set(spin.machine.plan.cash.symbol, Rules::CellText::Write(held));
    WishForNewValues(spin, held);
}

// Draws a value for each symbol that has newly landed on the reel, and adds it to those that the reel collects. Returns how many are new.
int GatherValues(Spin& spin, BucketReel& reel, int col) {
    const CashRules& rules = spin.machine.plan.cash;
    const Window& window = spin.Main();
    List<Ptr<BucketValue>>& values = reel.TransferSymbolsList;
    const int before = values.Count();
    for (int row = 0; row < window.face.Rows(col); ++row) {
        if (window.face[{col, row}] != spin.Symbol(rules.symbol)) continue;
        if (values.Any([&](const auto& value) { return value->Row == row; })) continue;
        const Prizes::Cash cash = Prizes::DrawCash(spin, rules, spin.step.values.IsEmpty() ? JsonValue() : spin.step.values.TakeAt(0));
        values.Add(Create<BucketValue>(BucketValue{.SymbolId = rules.symbol,
                                                   .Col = col,
                                                   .Row = row,
                                                   .ResultIndex = window.IndexAt({col, row}),
                                                   .Value = Saturate::Multiply(cash.value, spin.boughtTimes),
                                                   .Jackpot = cash.prize}));
    }
    return values.Count() - before;
}

// Picks three random multipliers and takes the lowest, so that low ones come more often. The setting lists them from the lowest.
int DrawMultiplier(const Spin& spin) {
    const List<int> multipliers = spin.NumbersIn("ReelRewardMultipliersStr");
    const auto draw = [&] { return spin.random.Index(multipliers.Count()); };
    return multipliers[std::min({draw(), draw(), draw()})];
}

// Pays all values on the reel. A `ReelRewardMultiplier` of 2 pays them two more times, except for jackpots.
void PayReel(Spin& spin, const BucketReel& reel) {
    for (const auto& value : reel.TransferSymbolsList)
        spin.Pay(Saturate::Multiply(value->Value, value->Jackpot.empty() ? reel.ReelRewardMultiplier + 1 : 1), value->Jackpot);
    spin.Pay(reel.MysteryReward);
}

void SettleBaseGame(Spin& spin, BucketReels& reels) {
    for (int col = 0; col < reels.Count(); ++col) {
        BucketReel& reel = *reels[col];
        const bool hasNew = GatherValues(spin, reel, col) > 0, isFull = IsFull(spin, reels, col);
        reel.NumOfSpins = isFull ? 0 : hasNew ? spin.Number("SpinsToStay") : std::max(reel.NumOfSpins - 1, 0);
        if (isFull) PayReel(spin, reel);
    }
}

// In the free game, each reel collects the values that land on it. A reel that gets full wins a random multiplier for its values or, on
// machines without these multipliers, one more prize at the game's end. If all reels are full, the game ends.
void SettleFreeGame(Spin& spin, BucketReels& reels) {
    const bool multiplies = spin.machine.plan.settings.Contains("ReelRewardMultipliersStr");
    int full = 0;
    for (int col = 0; col < reels.Count(); ++col) {
        const bool hasNew = GatherValues(spin, *reels[col], col) > 0;
        if (!IsFull(spin, reels, col)) continue;
        ++full;
        if (hasNew && multiplies) reels[col]->ReelRewardMultiplier = DrawMultiplier(spin);
    }
    if (full == reels.Count()) spin.MakeLast();
    if (spin.IsLast()) {
        for (int col = 0; col < reels.Count(); ++col) {
            if (!multiplies && IsFull(spin, reels, col))
                reels[col]->MysteryReward =
                    Saturate::Multiply(spin.TimesBet(spin.random.Pick(spin.Number<List<double>>("FullReelPays"))), spin.boughtTimes);
            PayReel(spin, *reels[col]);
        }
    }
    spin.Record<BucketSlotDataSTO>().FGReelInfoList = reels;
}

void Settle(Spin& spin) {
    if (spin.kind == Spin::Kind::Purchase) return;
    if (spin.IsInFreeGame()) SettleFreeGame(spin, BucketsOf(spin));
    else SettleBaseGame(spin, BucketsOf(spin));
}

// When the player opens the machine, removes the values whose time on the reels is over. Otherwise he would see them until his next spin.
void ClearLeftovers(Spin& spin) {
    if (spin.kind != Spin::Kind::NewGame) return;
    for (const BucketBet* bet : spin.States<BucketBet>())
        for (const auto& reel : bet->ReelInfoList)
            if (reel->NumOfSpins == 0) reel->TransferSymbolsList.Clear();
    spin.TellStates();
}

const MachineHooks hooks("buckets", {.prepare = Prepare, .settle = Settle, .describe = ClearLeftovers});

}

}
