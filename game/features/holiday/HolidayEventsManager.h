#pragma once
#include "engine/core/Routine.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/holiday/HolidayInventory.h"
#include "game/hud/rewards/Payout.h"

namespace Com::Velquor::Corvane {

// What the player has got for his points or keys at a holiday event: coins, or the contents of boxes. The coins are already on his balance.
struct HolidayAward {
    // Adds the VIP points from a box to the player's status. Call this when the player has seen them.
    void TakeVipStatus() const;

    HolidayRewardType type = HolidayRewardType::None;
    Payout payout;
    Ptr<HolidayEventBundlesVO> bundle;
    List<CatalogPurchase> catalogItems;
    Ptr<LootBoxRewardTO> lootBox;
};

// The holiday events on the client: fetches the player's points and items, claims rewards, and collects the calendar's days. No event is
// sent when a holiday starts or ends: all functions check the time.
class HolidayEventsManager : public Object, public virtual IHoliday, public virtual IHolidayDrops, public virtual IHolidayGifts {
public:
    using ClaimRewardDelegate = Delegate<void(HolidayAward)>;

    // The event that is running now; null if there is none.
    static Ptr<HolidayEventsVO> ActiveHolidayEvent();
    // Returns the item of the event's catalog that `type` names, from `CatalogItem1` to `CatalogItem3`. For any other type, logs an error
    // and returns null.
    static Ptr<CatalogItemsVO> GetCatalogItemForEvent(const HolidayEventsVO& event, HolidayRewardType type);
    // The days of the running event's calendar, in order, and the extra rewards for collecting a certain number of days, sorted by that
    // number.
    static List<Ptr<CalendarRewardsVO>> CalendarDays();
    static List<Ptr<CalendarRewardsBonusVO>> CalendarBonuses();

    HolidayEventsManager();

    HolidayInventory& Inventory() const { return *inventory; }
    // Forgets the points and collected days of the former event, if another one has started since they were fetched.
    void ForgetFormerEvent();
    void RefreshHolidayEventCurrency() { Start(FetchPoints()); }
    // The most expensive bundle (coins for a number of points) that the player can pay, or else the cheapest.
    Ptr<HolidayEventBundlesVO> GetBundleForCurrencyForEvent(const HolidayEventsVO& event) const;
    // Claims a reward of the event. Shows the spinner until the backend has answered.
    void ClaimReward(HolidayRewardType type, ClaimRewardDelegate onSuccess);

    // The event's calendar. "Today" is the day that the backend has sent last, as the backend decides which day the player can collect.

    static bool HasPendingCalendarReward();
    // What the player can collect from the calendar now: the day's reward, and a bonus if enough days are then collected for one. Goes by
    // the client's clock and not by `Today()`, as the backend doesn't tell a player at a machine that a new day has begun.
    static List<Ptr<StorageItemSTO>> PendingCalendarRewards();
    static const std::string& TodayAsPST();
    // Today's row of the calendar. Null if today has no reward.
    static Ptr<CalendarRewardsVO> Today();
    // The number of today's reward in the calendar, from 1. 0 if today has none.
    static int CurrentCalendarIndex();
    bool HasCalendarRewards() const { return allCollectedRewards.has_value(); }
    const List<std::string>& AllCollectedRewards() const { return allCollectedRewards.value(); }
    // Whether the player has collected a gift of the calendar on another device, so that the calendar must be fetched again.
    bool HasCollectedElsewhere() const;
    void GetCalendarRewards(Delegate<void()> onComplete = {}) { Start(FetchCalendar(std::move(onComplete))); }
    void CollectCalendarReward() { Start(CollectToday()); }

    const Event* ActiveEvent() const override;
    void RefreshAll() override;
    void RequestOwnedLootBoxesAndKeys(Delegate<void()> onComplete) override { Start(FetchLootItems(std::move(onComplete))); }
    Ptr<IStorageItem> TakeFloatingText() override;
    std::int64_t ThingsToUse() const override;
    // How many coins the player can get in the event for what he has now. If the amount is random, this is the least that he can get.
    std::int64_t LeastCoinsToTake() const;
    bool HasUseFor(std::string_view itemId) const override;
    List<std::string> PossibleEconomyItemsPerBetLevel(std::int64_t betLevel, bool isInvitational) const override;

    Ptr<IStorageItem> GetGiftStorageItem() const override;
    DateTime CanSendGiftAt() const override;
    bool IsGiftOnCooldown() const;
    void SetLastHolidayGiftSentTime(std::int64_t unixMs) override;

    void Destroy() override { inventory->ForgetPoints(); }

private:
    List<CatalogPurchase> AffordableItems() const;
    Routine FetchPoints();
    Routine FetchLootItems(Delegate<void()> onComplete);
    Routine FetchCalendar(Delegate<void()> onComplete);
    Routine Exchange(HolidayRewardType type, Ptr<HolidayEventBundlesVO> bundle, ClaimRewardDelegate onSuccess);
    Routine Open(HolidayRewardType type, List<CatalogPurchase> purchases, ClaimRewardDelegate onSuccess);
    Routine CollectToday();
    Payout PayClaim(std::int64_t coins);
    void SetAllCollectedRewards(List<std::string> days);

    Ptr<HolidayInventory> inventory = Create<HolidayInventory>();
    std::optional<List<std::string>> allCollectedRewards;
    DateTime startOfFetchedEvent, lastHolidayGiftSentTime;
    mutable Event activeEvent;
};

HolidayEventsManager& Holidays();

}
