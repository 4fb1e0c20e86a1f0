#pragma once
#include "engine/core/Routine.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/holiday/HolidayInventory.h"
#include "game/hud/rewards/Payout.h"

namespace Com::Velquor::Corvane {

// What a claim has brought: a bundle's coins, or what catalog items have paid. The coins are the player's already.
struct HolidayAward {
    // A box's VIP points, which wait until the player has seen them.
    void TakeVipStatus() const;

    HolidayRewardType type = HolidayRewardType::None;
    Payout payout;
    Ptr<HolidayEventBundlesVO> bundle;
    List<CatalogPurchase> catalogItems;
    Ptr<LootBoxRewardTO> lootBox;
};

// The holiday that runs: fetches what the player has of it, claims its rewards and collects its calendar. Nothing is announced when an
// event starts or ends; every question is answered by the clock.
class HolidayEventsManager : public Object, public virtual IHoliday, public virtual IHolidayDrops, public virtual IHolidayGifts {
public:
    using ClaimRewardDelegate = Delegate<void(HolidayAward)>;

    // The first of the table that runs; empty when none does.
    static Ptr<HolidayEventsVO> ActiveHolidayEvent();
    // Empty, with an error, for a type that is none of the three.
    static Ptr<CatalogItemsVO> GetCatalogItemForEvent(const HolidayEventsVO& event, HolidayRewardType type);
    // The rows of the running event's calendar, in their order.
    static List<Ptr<CalendarRewardsVO>> CalendarDays();
    static List<Ptr<CalendarRewardsBonusVO>> CalendarBonuses();

    HolidayEventsManager();

    HolidayInventory& Inventory() const { return *inventory; }
    // Drops the points and days that are left from an event that has ended since they were fetched.
    void ForgetFormerEvent();
    void RefreshHolidayEventCurrency() { Start(FetchPoints()); }
    // The dearest that he can pay, else the cheapest.
    Ptr<HolidayEventBundlesVO> GetBundleForCurrencyForEvent(const HolidayEventsVO& event) const;
    // Runs behind the spinner. A catalog item's costs are taken at once, and a failure does not give them back.
    void ClaimReward(HolidayRewardType type, ClaimRewardDelegate onSuccess);

    // The calendar goes by the backend's day.

    static bool HasPendingCalendarReward();
    // The rewards of the day that waits, with the bonus that it completes. They follow the clock, since no message tells a machine that the
    // next day has begun.
    static List<Ptr<StorageItemSTO>> PendingCalendarRewards();
    static const std::string& TodayAsPST();
    // Empty on a day without a reward.
    static Ptr<CalendarRewardsVO> Today();
    // 0 on a day without a reward.
    static int CurrentCalendarIndex();
    bool HasCalendarRewards() const { return allCollectedRewards.has_value(); }
    const List<std::string>& AllCollectedRewards() const { return allCollectedRewards.value(); }
    // Whether his other device has collected a day since these were fetched.
    bool HasCollectedElsewhere() const;
    void GetCalendarRewards(Delegate<void()> onComplete = {}) { Start(FetchCalendar(std::move(onComplete))); }
    void CollectCalendarReward() { Start(CollectToday()); }

    const Event* ActiveEvent() const override;
    void RefreshAll() override;
    void RequestOwnedLootBoxesAndKeys(Delegate<void()> onComplete) override { Start(FetchLootItems(std::move(onComplete))); }
    Ptr<IStorageItem> TakeFloatingText() override;
    std::int64_t ThingsToUse() const override;
    // The least coins that his points, boxes and keepsakes would pay now.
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
