#pragma once
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/features/holiday/CatalogRecords.h"

// What client and backend both know of the holidays. The members that ask the clock or a setting by themselves are the client's alone.
namespace Com::Velquor::Corvane::Backend {

// What a holiday's popup claims. The names of the first two kinds travel to the backend.
ENUM(HolidayRewardType, None, Static, Random, Max, CatalogItem1, CatalogItem2, CatalogItem3)

// One event. Its id also names it in the rows of its bundles, catalog items, calendar and drops.
struct HolidayEventsVO : BaseValueObject {
    struct Run {
        DateTime start, end;
    };

    // An event with a `Month` comes back every year, and this is its run in the year that the calendar shows.
    Run RunAt(DateTime now, int calendarUtcOffset) const {
        if (Month == 0) return {DateTime::UnixEpoch().AddSeconds(StartTime), DateTime::UnixEpoch().AddSeconds(EndTime)};
        const DateTime first(now.AddHours(calendarUtcOffset).Year(), Month, 1, 0, 0, 0, DateTimeKind::Utc);
        return {first.AddHours(-calendarUtcOffset), first.AddMonths(1).AddHours(-calendarUtcOffset)};
    }

    DateTime StartDateTime() const;
    DateTime EndDateTime() const;
    // Both are still false at the very instant.
    bool HasStarted() const;
    bool HasEnded() const;
    bool IsActive() const { return HasStarted() && !HasEnded(); }

    std::string Name;                        // the id of a localized text
    std::int64_t StartTime = 0, EndTime = 0; // Unix seconds
    std::string TileAssetId, PopupAssetId, StaticPurchaseSuccessAssetId, RandomPurchaseSuccessAssetId;
    std::string CatalogItem1, CatalogItem2, CatalogItem3;
    std::string CalendarAssetId, CalendarTileAssetId, CalendarCheckAssetId, CalendarEconItemAssetId;
    std::string GiftEconomyItem;
    std::int64_t GiftAmount = 0;
    std::string GiftInboxTitle, GiftInboxDescription, BottomBarIcon;
    int Month = 0;       // 1 to 12, in place of the two times
    std::string OfferId; // the row of `StoreOffers` that the backend lists while the event runs

    FIELDS(HolidayEventsVO, BaseValueObject, Name, StartTime, EndTime, TileAssetId, PopupAssetId, StaticPurchaseSuccessAssetId,
           RandomPurchaseSuccessAssetId, CatalogItem1, CatalogItem2, CatalogItem3, CalendarAssetId, CalendarTileAssetId,
           CalendarCheckAssetId, CalendarEconItemAssetId, GiftEconomyItem, GiftAmount, GiftInboxTitle, GiftInboxDescription, BottomBarIcon,
           Month, OfferId)
};

// Coins for points: a fixed amount, or one that the backend draws.
struct HolidayEventBundlesVO : BaseValueObject {
    std::int64_t RandomMaxCoinReward() const;

    std::string EventId;
    std::int64_t Cost = 0, StaticCoinReward = 0;
    std::string RandomCoinRewardsWeightStr; // "coins~weight&…"

    FIELDS(HolidayEventBundlesVO, BaseValueObject, EventId, Cost, StaticCoinReward, RandomCoinRewardsWeightStr)
};

// One day of an event's calendar.
struct CalendarRewardsVO : BaseValueObject {
    static constexpr const char* DateFormat = "MM-dd-yyyy";

    // A `Date` that has "yyyy" for its year comes back every year; this gives it that of `today`.
    std::string DateInYearOf(std::string_view today) const { return Text::Replace(Date, "yyyy", Text::Substring(today, 6)); }
    bool FallsOn(std::string_view day) const { return DateInYearOf(day) == day; }

    // The server's time in the calendar's time zone.
    static DateTime UtcNowWithCalendarRewardOffset();
    // When the calendar's day ends, in UTC.
    static DateTime EndOfToday();
    std::string CurrentDate() const;
    DateTime DateAsDateTime() const;
    bool IsActive() const;
    bool HasStarted() const;
    bool HasEnded() const;

    int CalendarIndex = 0; // from 1
    std::string CalendarId, Date, RewardItem;
    std::int64_t Amount = 0;

    FIELDS(CalendarRewardsVO, BaseValueObject, CalendarIndex, CalendarId, Date, RewardItem, Amount)
};

// A bonus for so many collected days. It comes with the last of them.
struct CalendarRewardsBonusVO : BaseValueObject {
    int ConsecutiveCollectionNeeded = 0;
    std::string CalendarId, RewardItem;
    std::int64_t Amount = 0;

    FIELDS(CalendarRewardsBonusVO, BaseValueObject, ConsecutiveCollectionNeeded, CalendarId, RewardItem, Amount)
};

// A calendar's day or bonus, so many times as large if it gives coins, or points that become coins.
template <class Prize>
Ptr<Prize> TimesCoins(const Ptr<Prize>& prize, std::string_view coinsId, std::string_view pointsId, std::int64_t times) {
    if (!prize || (prize->RewardItem != coinsId && prize->RewardItem != pointsId)) return prize;
    const auto own = Create<Prize>(*prize);
    own->Amount *= times;
    return own;
}

// What a spin at one bet level can drop. What the weights leave of the total is the chance of nothing.
struct SlotSpinHolidayRewardsVO : BaseValueObject {
    List<std::string> RewardDrops() const;

    std::string HolidayEventId;
    int SlotBetLevel = 0;
    std::string RewardDropWeight; // "item~weight&…"
    int TotalWeight = 0;

    FIELDS(SlotSpinHolidayRewardsVO, BaseValueObject, HolidayEventId, SlotBetLevel, RewardDropWeight, TotalWeight)
};

// First, second and third. One that the item does not have has no id.
inline List<StorageItemSTO> CostsOf(const CatalogItemsVO& item) {
    return {{item.Cost1Item, item.Cost1Amount}, {item.Cost2Item, item.Cost2Amount}, {item.Cost3Item, item.Cost3Amount}};
}

// How many the player has of one key, box or collectible.
struct LootBoxItemTO {
    std::string ItemName;
    std::int64_t Count = 0;

    FIELDS(LootBoxItemTO, void, ItemName, Count)
};

// The settings that name those items.
inline constexpr const char* LootItemSettings[] = {"BronzeLootBoxId", "SilverLootBoxId",     "GoldLootBoxId",
                                                   "BronzeKeyId",     "SilverKeyId",         "GoldKeyId",
                                                   "RoseCurrencyId",  "ChocolateCurrencyId", "LetterCurrencyId"};

struct GetActiveHolidayEventPointsResponse : BaseServiceResponse {
    std::int64_t EventPoints = 0;

    FIELDS(GetActiveHolidayEventPointsResponse, BaseServiceResponse, EventPoints)
};

struct ExchangeHolidayEventPointsResponse : BaseServiceResponse {
    std::int64_t CoinsRewarded = 0, EventPointsLeft = 0;

    FIELDS(ExchangeHolidayEventPointsResponse, BaseServiceResponse, CoinsRewarded, EventPointsLeft)
};

struct CrackLootBoxResponse : BaseServiceResponse {
    Ptr<LootBoxRewardTO> LootBoxReward;

    FIELDS(CrackLootBoxResponse, BaseServiceResponse, LootBoxReward)
};

struct GetOwnedLootBoxesAndKeysResponse : BaseServiceResponse {
    List<Ptr<LootBoxItemTO>> LootItems;

    FIELDS(GetOwnedLootBoxesAndKeysResponse, BaseServiceResponse, LootItems)
};

struct CollectCalendarRewardResponse : BaseServiceResponse {
    Ptr<CalendarRewardsVO> CalendarRewards;
    Ptr<CalendarRewardsBonusVO> CalendarRewardsBonus;
    List<std::string> AllCollectedRewards; // the days' dates
    std::string TodayAsPST;

    FIELDS(CollectCalendarRewardResponse, BaseServiceResponse, CalendarRewards, CalendarRewardsBonus, AllCollectedRewards, TodayAsPST)
};

// Part of the player's payload.
struct HolidayShare {
    bool IsHolidayCalendarAvailableToClaim = false;
    std::string TodayAsPST;
    std::int64_t TimesCalendarCoins = 1; // how many times the coins and points of its rows this player gets
    int CollectedDays = 0;

    FIELDS(HolidayShare, void, IsHolidayCalendarAvailableToClaim, TodayAsPST, TimesCalendarCoins, CollectedDays)
};

}
