#pragma once
#include "engine/core/Routine.h"
#include "engine/core/values/DateTime.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"
#include "game/features/dailybonus/DailyBonusContract.h"
#include "game/features/dailybonus/DailyBonusRecords.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor::Corvane {

// News of the timed bonus. Only that of a claim has amounts.
struct DailyBonusEvent : BaseCountEvent {
    explicit DailyBonusEvent(std::string_view eventType, std::int64_t rewardAmount = 0, int numOfSpins = 0, bool hasJackpot = false,
                             Ptr<Withheld> coins = {})
        : BaseCountEvent(eventType, "", 1), RewardAmount(rewardAmount), NumOfSpins(numOfSpins), HasJackpot(hasJackpot),
          Coins(std::move(coins)) {}

    std::int64_t RewardAmount;
    int NumOfSpins;
    bool HasJackpot;
    Ptr<Withheld> Coins; // all that the day has brought
};

// The timed bonus: one day of a calendar after the other, for as long as the player lets none expire. Day, spins and jackpot are his with
// the reply, as they are on the backend; the window only reveals them.
class BonusManager : public Object, public virtual IGameService {
public:
    // The tables' rows with what they bring this player. The days and the wedges are in their order.
    static List<Ptr<BonusCalendarVO>> SortedBonusCalendarVos();
    static List<Ptr<BonusWheelVO>> WheelVos();
    // Null, with an error, for a day without a row.
    static Ptr<BonusCalendarVO> GetBonusCalendarVo(int collectionIndex);

    void Start();
    void RefreshDailyBonusTimes();

    bool IsReadyToCollect() const { return GetRemainingDailyBonusMS() < 1 && !IsExpired(); }
    bool IsAboutToExpire() const { return IsReadyToCollect() && GetRemainingDailyBonusExpiryMS() <= expiryAlertTimeMS; }
    bool IsExpired() const;
    // Both are the largest int when no such time is known.
    int GetRemainingDailyBonusMS() const { return MillisecondsUntil(nextDailyBonusTime); }
    int GetRemainingDailyBonusExpiryMS() const { return MillisecondsUntil(dailyBonusExpiryTime); }
    DateTime NextDailyBonusTime() const { return nextDailyBonusTime; }
    DateTime DailyBonusExpiryTime() const { return dailyBonusExpiryTime; }

    // Ends in OnBonusClaimed, or in the error popup.
    void CollectDailyBonus();

    // What the last collection has won, until it has been shown.
    const List<std::string>& AwardedWheelVOsIds() const { return awardedWheelVOsIds; }
    std::int64_t AwardedJackpotAmount() const { return awardedJackpotAmount; }
    void ClearAwaredSpins() { awardedWheelVOsIds.Clear(); }
    void ClearJackpotAward() { awardedJackpotAmount = 0; }

    void Destroy() override {}

private:
    static int MillisecondsUntil(DateTime time);

    Routine Announcing();
    void OnStateUpdate();
    void OnBonusDataRecieved(const PlayerStatsTO& player);
    void OnCollected(const CollectBonusServiceResponse& reply);
    Routine Refresh();
    Routine Collect();

    DateTime nextDailyBonusTime, dailyBonusExpiryTime;
    int expiryAlertTimeMS = 0;
    Running announcing, collecting;

    List<std::string> awardedWheelVOsIds;
    std::int64_t awardedJackpotAmount = 0;
};

}
