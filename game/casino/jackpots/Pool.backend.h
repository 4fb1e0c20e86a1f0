#pragma once
#include "backend/Call.h"
#include "game/casino/config/SlotPayRecords.h"
#include "game/casino/jackpots/ProgressivesRecords.h"

#include <cmath>

namespace Com::Velquor::Server {

using Corvane::SlotsProgressivesDataVO;
using Corvane::Backend::MysteryProgressiveConfigTO;

// What a pool holds beyond its seed.
struct PoolState {
    double Amount = 0;
    std::int64_t Run = -1;      // counts its starts
    std::int64_t StartedAt = 0; // of this run
    std::int64_t DueAt = 0;     // a mystery's secret: the size, or the time, from which it falls
    bool IsOver = false;        // won, and waiting for the clock to start its next run

    FIELDS(PoolState, void, Amount, Run, StartedAt, DueAt, IsOver)
};

// The pool behind a jackpot's row: the calling player's own, or one for everybody. It must not outlive the call.
class Pool {
public:
    static const Dictionary<std::string, Ptr<SlotsProgressivesDataVO>>& Rows(const Call& call);
    static bool IsOwn(const SlotsProgressivesDataVO& row) { return row.ProgressiveType == "Player"; }
    static bool IsMystery(const SlotsProgressivesDataVO& row) { return row.ProgressiveType == "Mystery"; }

    Pool(const Call& call, const SlotsProgressivesDataVO& row);

    std::int64_t Amount() const { return std::llround(state.Amount); }
    // What the pool holds, with the part of the seed that doesn't depend on the winner's bet.
    std::int64_t Size() const { return Saturate::Add(Amount(), FixedSeed()); }
    bool IsOpen() const { return !state.IsOver; }
    std::int64_t Run() const { return state.Run; }
    void Add(double coins);
    void Feed(std::int64_t bet) { Add(double(bet) * row.Increment); }
    // Whether the bet of a bot wins the jackpot, once the bet has fed it. `crowdPerSecond` is what all bots bet. They keep the jackpot's
    // promise.
    bool FallsToCrowd(std::int64_t bet, std::int64_t crowdPerSecond) const;
    // Whether the calling player's bet wins the jackpot. His chance is no better in its last moment, which he sees coming: betting only
    // then would always pay.
    bool FallsToPlayer(std::int64_t bet) const;
    // Gives its size to a winner, and starts again.
    std::int64_t Empty();

    // These three are for mystery jackpots. The next run is known only where the clock starts it.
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
    const PoolState& state; // what `Change` gives too
};

}
