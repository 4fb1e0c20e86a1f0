#pragma once
#include "engine/core/Routine.h"
#include "engine/core/values/DateTime.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"
#include "game/features/dailybonus/DailyBonusContract.h"
#include "game/features/dailybonus/DailyBonusRecords.h"
#include "game/hud/stats/Withheld.h"

namespace Com::Velquor::Corvane {

// An event of the daily bonus. Only `OnBonusClaimed` has amounts.
struct DailyBonusEvent : BaseCountEvent {
    explicit DailyBonusEvent(std::string_view eventType, std::int64_t rewardAmount = 0, int numOfSpins = 0, bool hasJackpot = false,
                             Ptr<Withheld> coins = {})
        : BaseCountEvent(eventType, "", 1), RewardAmount(rewardAmount), NumOfSpins(numOfSpins), HasJackpot(hasJackpot),
          Coins(std::move(coins)) {}

    std::int64_t RewardAmount;
    int NumOfSpins;
    bool HasJackpot;
    Ptr<Withheld> Coins; // all coins of this daily bonus: the calendar's, the wheel's and the jackpot's
};

// The daily bonus: a calendar with a reward for each day, which starts again if the player lets a bonus expire. On some days he also spins
// a wheel or wins a jackpot. He owns all coins of the day as soon as the backend has answered; the wheel and the jackpot only reveal them.
class BonusManager : public Object, public virtual IGameService {
public:
    // The days of the bonus calendar and the wedges of the bonus wheel, both in order, with the coins that this player gets.
    static List<Ptr<BonusCalendarVO>> SortedBonusCalendarVos();
    static List<Ptr<BonusWheelVO>> WheelVos();
    // The calendar's row for this day. If there is none, logs an error and returns null.
    static Ptr<BonusCalendarVO> GetBonusCalendarVo(int collectionIndex);

    void Start();
    void RefreshDailyBonusTimes();

    bool IsReadyToCollect() const { return GetRemainingDailyBonusMS() < 1 && !IsExpired(); }
    bool IsAboutToExpire() const { return IsReadyToCollect() && GetRemainingDailyBonusExpiryMS() <= expiryAlertTimeMS; }
    bool IsExpired() const;
    // The milliseconds until the daily bonus can be collected, and until it expires; the largest `int` if that isn't known.
    int GetRemainingDailyBonusMS() const { return MillisecondsUntil(nextDailyBonusTime); }
    int GetRemainingDailyBonusExpiryMS() const { return MillisecondsUntil(dailyBonusExpiryTime); }
    DateTime NextDailyBonusTime() const { return nextDailyBonusTime; }
    DateTime DailyBonusExpiryTime() const { return dailyBonusExpiryTime; }

    // Asks the backend for the daily bonus. Then sends `OnBonusClaimed`, or shows an error popup.
    void CollectDailyBonus();

    // What the last daily bonus has brought besides its coins: for each spin, the wedge at which the wheel stops, and the coins of a
    // jackpot. The window calls the `Clear…` functions when it has shown them.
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
