#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/values/DateTime.h"
#include "game/features/dailyrewards/DailyRewardsContract.h"
#include "game/features/dailyrewards/DailyRewardsEvents.h"

namespace Com::Velquor::Corvane {

// The daily rewards' service: it counts down to each, and collects it. Its multipliers are only for show; the backend does all sums.
class DailyRewardsManager : public Object, public virtual IDailyRewards {
public:
    // In place of milliseconds, for a reward that the player does not have.
    static constexpr int Never = std::numeric_limits<int>::max();

    void Start();
    void RefreshTimers();

    int GetMillisecondsUntilNextReward(std::string_view rewardId) const;
    bool IsReadyToCollect(std::string_view rewardId) const { return GetMillisecondsUntilNextReward(rewardId) < 1; }
    int GetAnyMillisecondsUntilNextReward() const;
    bool IsAnyReadyToCollect() const override { return GetAnyMillisecondsUntilNextReward() < 1; }
    TimeSpan TimeUntilNextReward() const override { return TimeSpan::FromMilliseconds(GetAnyMillisecondsUntilNextReward()); }
    // The login bonus, when it is on offer and ready.
    Ptr<DailyRewardTO> DailyLoginBonusTO() const;
    bool IsDailyLoginBonusReadyToCollect() const { return bool(DailyLoginBonusTO()); }

    // False, and no event follows, for a reward that is not ready or is on its way. It is paid also when its window has gone meanwhile.
    bool RequestCollectReward(const std::string& rewardId, bool displayErrorOnFail);

    // The purchased one while that runs, else the whole part of the free one's level.
    std::int64_t Multiplier() const;
    std::int64_t MultiplierRemainingTimeMs() const;
    bool IsPurchasedMultiplierRunning() const { return MultiplierRemainingTimeMs() > 0; }

    // The free multiplier grows with each wheel, and falls back to 1 when the player stays away.
    double MultiplierLevel() const;
    std::int64_t FreeMultiplierRemainingTimeMs() const;
    double FreeMultiplierIncrement() const;
    double FreeMultiplierMax() const;

    void Destroy() override {}

private:
    Routine Collect(std::string rewardId, bool displayErrorOnFail);
    void OnCollected(const CollectDailyRewardsServiceResponse& reply);
    void ReportClaim(const CollectDailyRewardsServiceResponse& reply) const;

    Dictionary<std::string, DateTime> rewardTimers;
    Dictionary<std::string, Running> collects;
};

}
