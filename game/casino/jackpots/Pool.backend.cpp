#include "game/casino/jackpots/Pool.backend.h"

#include "backend/Dates.h"
#include "backend/Schedule.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"

namespace Com::Velquor::Server {

namespace {

namespace MysteryPromise = Corvane::Backend::MysteryPromise;

// Some mystery jackpots promise that they will be won before a certain time. From a secret moment on, the bots win such a jackpot within
// about `DueSeconds`. If it is still there `LastCallMs` before the promised time, a bot's next bet wins it.
constexpr std::int64_t DueSeconds = 30, LastCallMs = 10'000;
// The share of his bets that a player gets back from a mystery jackpot on average, while it can be won.
constexpr double PlayersShare = 0.01;

Schedule RunsOf(const SlotsProgressivesDataVO& row) { return {.length = TimeSpan::FromSeconds(double(row.UpperLimit))}; }

}

const Dictionary<std::string, Ptr<SlotsProgressivesDataVO>>& Pool::Rows(const Call& call) {
    return call.Config().Rows<SlotsProgressivesDataVO>("SlotsProgressivesData");
}

Pool::Pool(const Call& call, const SlotsProgressivesDataVO& row)
    : row(row), now(call.Now()), owner(IsOwn(row) ? call.Player() : call.Core().Store().Shared()), state(owner.Peek<PoolState>(row.Id)) {
    if (Promises(MysteryPromise::ByTime)) {
        if (const Occurrence run = RunsOf(row).Latest(now); run.number != state.Run) Begin(run.number, run.start);
    } else if (state.Run < 0) {
        Begin(0, now);
    }
}

void Pool::Begin(std::int64_t run, std::int64_t start) {
    // The first time, a machine's shared pool starts with a random amount, as if players had fed it. Later it starts with one coin, as the
    // client hides an empty pool.
    const bool isMachines = !IsMystery(row) && !IsOwn(row);
    const double amount = !isMachines ? 0 : run > 0 ? 1 : double(row.LowerLimit) * Random(HashOf(row.Id)).Range(1.0f, 2.0f);
    PoolState& fresh = Change() = {.Amount = std::floor(amount), .Run = run, .StartedAt = start};
    if (!Promises(MysteryPromise::ByTime) && !Promises(MysteryPromise::ByAmount)) return;
    const std::int64_t due = Random(HashOf(row.Id) ^ std::uint64_t(now)).RangeLong(row.LowerLimit, row.UpperLimit);
    fresh.DueAt = Promises(MysteryPromise::ByTime) ? start + due * 1000 : due;
}

void Pool::Add(double coins) {
    double amount = state.Amount + (IsOpen() ? coins : 0);
    if (Promises(MysteryPromise::ByAmount)) amount = std::min(amount, double(row.UpperLimit - FixedSeed()));
    if (amount != state.Amount) Change().Amount = amount;
}

bool Pool::HasReachedLowerLimit() const {
    return Promises(MysteryPromise::ByTime) ? now >= RunsOf(row).Latest(now).start + row.LowerLimit * 1000 : Size() >= row.LowerLimit;
}

bool Pool::FallsToPlayer(std::int64_t bet) const {
    return IsOpen() && HasReachedLowerLimit() && Random().Chance(PlayersShare * double(bet) / double(Size()));
}

bool Pool::FallsToCrowd(std::int64_t bet, std::int64_t crowdPerSecond) const {
    if (!IsOpen()) return false;
    // `DueAt` can be above the upper limit if the configuration has lowered the limit since the pool started.
    if (Promises(MysteryPromise::ByAmount)) return Size() >= std::min(state.DueAt, row.UpperLimit);
    if (!Promises(MysteryPromise::ByTime))
        return (row.UpperLimit > 0 && Amount() >= row.UpperLimit) ||
               (row.Probability > 0 && Random().Chance(double(bet) / double(row.Probability)));
    if (now >= RunsOf(row).Latest(now).end - LastCallMs) return true;
    return now >= state.DueAt && Random().Chance(double(bet) / double(crowdPerSecond * DueSeconds));
}

std::int64_t Pool::Empty() {
    const std::int64_t size = Size();
    if (Promises(MysteryPromise::ByTime)) Change() = {.Run = state.Run, .IsOver = true};
    else Begin(state.Run + 1, now);
    return size;
}

List<std::string> Pool::Games() const { return row.GamesIDs.empty() ? List<std::string>() : Text::Split(row.GamesIDs, '&'); }

Ptr<MysteryProgressiveConfigTO> Pool::NextConfig() const {
    return Promises(MysteryPromise::ByTime) ? ConfigOf(state.Run + 1, RunsOf(row).Next(now).start) : nullptr;
}

Ptr<MysteryProgressiveConfigTO> Pool::ConfigOf(std::int64_t run, std::int64_t start) const {
    const auto config = Create<MysteryProgressiveConfigTO>();
    config->Id = Format("{0}@{1}", row.Id, run);
    config->ProgressiveId = row.Id;
    config->GameIds = Games();
    if (Promises(MysteryPromise::ByTime)) {
        config->MinimumHitByTime = row.LowerLimit;
        config->MustHitByTime = row.UpperLimit;
        config->MustHitByTimeTimestampStr = Dates::ToText(RunsOf(row).Numbered(run).end);
    } else {
        config->MinimumHitByAmount = row.LowerLimit;
        config->MustHitByAmount = row.UpperLimit;
        start -= 60'000; // if a client's clock is slow, it must not think that the jackpot hasn't started
    }
    config->StartTimestampStr = Dates::ToText(start);
    return config;
}

}
