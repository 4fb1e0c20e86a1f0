#pragma once
#include "backend/Call.h"
#include "game/casino/config/SlotPayRecords.h"
#include "game/casino/jackpots/ProgressivesRecords.h"

#include <cmath>

namespace Com::Velquor::Server {

using Corvane::SlotsProgressivesDataVO;
using Corvane::Backend::MysteryProgressiveConfigTO;

// The coins that bets have added to a jackpot. The winner also gets the jackpot's seed, the coins that it starts with, which `Amount`
// doesn't include. A run lasts from the pool's start until the jackpot is won.
struct PoolState {
    double Amount = 0;
    std::int64_t Run = -1; // how many times the pool has started before
    std::int64_t StartedAt = 0;
    std::int64_t DueAt = 0; // for a mystery jackpot, the secret size or time from which a bot may win it
    bool IsOver = false;    // whether it was won, and the next run hasn't started yet

    FIELDS(PoolState, void, Amount, Run, StartedAt, DueAt, IsOver)
};

// The coins of one jackpot. They belong either to the calling player alone or to all players. A Pool must not outlive `call`.
class Pool {
public:
    static const Dictionary<std::string, Ptr<SlotsProgressivesDataVO>>& Rows(const Call& call);
    static bool IsOwn(const SlotsProgressivesDataVO& row) { return row.ProgressiveType == "Player"; }
    static bool IsMystery(const SlotsProgressivesDataVO& row) { return row.ProgressiveType == "Mystery"; }

    Pool(const Call& call, const SlotsProgressivesDataVO& row);

    std::int64_t Amount() const { return std::llround(state.Amount); }
    // What the pool holds, with the coins that the jackpot starts with (its seed). A seed that depends on the winner's bet isn't included.
    std::int64_t Size() const { return Saturate::Add(Amount(), FixedSeed()); }
    bool IsOpen() const { return !state.IsOver; }
    std::int64_t Run() const { return state.Run; }
    void Add(double coins);
    void Feed(std::int64_t bet) { Add(double(bet) * row.Increment); }
    // Whether a bot wins the jackpot with a bet that was already added to the pool. `crowdPerSecond` is how many coins all bots bet in a
    // second. If nobody else has won the jackpot when it reaches its limit, a bot does.
    bool FallsToCrowd(std::int64_t bet, std::int64_t crowdPerSecond) const;
    // Whether the calling player's bet wins the jackpot. His chance doesn't rise as the jackpot comes near the amount or the time by which
    // it must be won. Otherwise it would pay to bet only then.
    bool FallsToPlayer(std::int64_t bet) const;
    // Empties the pool for the jackpot's next run, and returns what its `Size` was.
    std::int64_t Empty();

    // Only for mystery jackpots: the machines at which this one can be won, and what the client is told about its present run and the next
    // one. `NextConfig` is null if the start of the next run isn't known yet.
    List<std::string> Games() const;
    Ptr<MysteryProgressiveConfigTO> Config() const { return ConfigOf(state.Run, state.StartedAt); }
    Ptr<MysteryProgressiveConfigTO> NextConfig() const;

    const SlotsProgressivesDataVO& row;

private:
    bool Promises(std::string_view promise) const { return row.MysteryProgressiveType == promise; }
    bool HasReachedLowerLimit() const;
    std::int64_t FixedSeed() const { return row.IsDynamicSeed ? 0 : Saturate::Multiply(row.PoolSeed, row.BetLevelMultiplier); }
    PoolState& Change() { return *owner.Get<PoolState>(row.Id); }
    void Begin(std::int64_t run, std::int64_t start);
    Ptr<MysteryProgressiveConfigTO> ConfigOf(std::int64_t run, std::int64_t start) const;

    const std::int64_t now;
    Player& owner;
    const PoolState& state;
};

}
