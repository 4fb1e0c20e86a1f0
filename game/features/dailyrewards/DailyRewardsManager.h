#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/values/DateTime.h"
#include "game/features/dailyrewards/DailyRewardsContract.h"
#include "game/features/dailyrewards/DailyRewardsEvents.h"

namespace Com::Velquor::Corvane {

// The daily rewards on the client: knows when each is ready, and collects it. Their coins are multiplied by a number that the player can
// raise or buy. The backend does that; this class knows the number only to show it.
class DailyRewardsManager : public Object, public virtual IDailyRewards {
public:
    // The milliseconds until a reward that will never come, as the player's data doesn't list it.
    static constexpr int Never = std::numeric_limits<int>::max();

    void Start();
    void RefreshTimers();

    int GetMillisecondsUntilNextReward(std::string_view rewardId) const;
    bool IsReadyToCollect(std::string_view rewardId) const { return GetMillisecondsUntilNextReward(rewardId) < 1; }
    int GetAnyMillisecondsUntilNextReward() const;
    bool IsAnyReadyToCollect() const override { return GetAnyMillisecondsUntilNextReward() < 1; }
    TimeSpan TimeUntilNextReward() const override { return TimeSpan::FromMilliseconds(GetAnyMillisecondsUntilNextReward()); }
    // The login bonus, if the lobby should collect it now; else null.
    Ptr<DailyRewardTO> DailyLoginBonusTO() const;
    bool IsDailyLoginBonusReadyToCollect() const { return bool(DailyLoginBonusTO()); }

    // Collects the reward, even if its window is closed meanwhile. Returns false, and sends no event, if the reward isn't ready or is
    // already being collected.
    bool RequestCollectReward(const std::string& rewardId, bool displayErrorOnFail);

    // By how much the rewards' coins are multiplied: by the number that the player has bought, or by `MultiplierLevel()`, rounded down.
    std::int64_t Multiplier() const;
    std::int64_t MultiplierRemainingTimeMs() const;
    bool IsPurchasedMultiplierRunning() const { return MultiplierRemainingTimeMs() > 0; }

    // By how much the coins of daily rewards are multiplied for free. This grows with each spin of the daily wheel, and falls back to 1 if
    // the player stays away too long.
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
