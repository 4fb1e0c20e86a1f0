#pragma once
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/features/holiday/CatalogRecords.h"

// In these records, functions that use the current time or a setting only work on the client.
namespace Com::Velquor::Corvane::Backend {

// What the player can choose in a holiday's popup. `Static` and `Random` exchange event points for a fixed or a random number of coins.
// `CatalogItem1` to `CatalogItem3` buy one item of the event's catalog, and `Max` buys as many as he can of those that bring the most
// coins.
ENUM(HolidayRewardType, None, Static, Random, Max, CatalogItem1, CatalogItem2, CatalogItem3)

// A holiday event. The tables of its bundles, catalog items, calendar and drops refer to it by its id.
struct HolidayEventsVO : BaseValueObject {
    struct Run {
        DateTime start, end;
    };

    // Returns when the event runs. An event with a `Month` lasts for that month each year, and this returns the one in the year of `now`.
    Run RunAt(DateTime now, int calendarUtcOffset) const {
        if (Month == 0) return {DateTime::UnixEpoch().AddSeconds(StartTime), DateTime::UnixEpoch().AddSeconds(EndTime)};
        const DateTime first(now.AddHours(calendarUtcOffset).Year(), Month, 1, 0, 0, 0, DateTimeKind::Utc);
        return {first.AddHours(-calendarUtcOffset), first.AddMonths(1).AddHours(-calendarUtcOffset)};
    }

    DateTime StartDateTime() const;
    DateTime EndDateTime() const;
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
    int Month = 0;       // 1 to 12 for an event that lasts this month each year; such an event has no `StartTime` and `EndTime`
    std::string OfferId; // the row of `StoreOffers` that is offered while the event runs

    FIELDS(HolidayEventsVO, BaseValueObject, Name, StartTime, EndTime, TileAssetId, PopupAssetId, StaticPurchaseSuccessAssetId,
           RandomPurchaseSuccessAssetId, CatalogItem1, CatalogItem2, CatalogItem3, CalendarAssetId, CalendarTileAssetId,
           CalendarCheckAssetId, CalendarEconItemAssetId, GiftEconomyItem, GiftAmount, GiftInboxTitle, GiftInboxDescription, BottomBarIcon,
           Month, OfferId)
};

// Coins that the player can get for points: either a fixed amount, or an amount that the backend draws.
struct HolidayEventBundlesVO : BaseValueObject {
    std::int64_t RandomMaxCoinReward() const;

    std::string EventId;
    std::int64_t Cost = 0, StaticCoinReward = 0;
    std::string RandomCoinRewardsWeightStr; // such as "5000~70&10000~30": coins and weights

    FIELDS(HolidayEventBundlesVO, BaseValueObject, EventId, Cost, StaticCoinReward, RandomCoinRewardsWeightStr)
};

// A day of an event's calendar.
struct CalendarRewardsVO : BaseValueObject {
    static constexpr const char* DateFormat = "MM-dd-yyyy";

    // Returns `Date`. If that has "yyyy" in place of a year, because the day comes every year, puts the year of `today` there.
    std::string DateInYearOf(std::string_view today) const { return Text::Replace(Date, "yyyy", Text::Substring(today, 6)); }
    bool FallsOn(std::string_view day) const { return DateInYearOf(day) == day; }

    // The current time of the server, in the calendar's time zone.
    static DateTime UtcNowWithCalendarRewardOffset();
    // When the calendar's current day ends, in UTC.
    static DateTime EndOfToday();
    std::string CurrentDate() const;
    DateTime DateAsDateTime() const;
    bool IsActive() const;
    bool HasStarted() const;
    bool HasEnded() const;

    int CalendarIndex = 0; // counted from 1
    std::string CalendarId, Date, RewardItem;
    std::int64_t Amount = 0;

    FIELDS(CalendarRewardsVO, BaseValueObject, CalendarIndex, CalendarId, Date, RewardItem, Amount)
};

// An extra reward for the player who has collected `ConsecutiveCollectionNeeded` days of the calendar in all.
struct CalendarRewardsBonusVO : BaseValueObject {
    int ConsecutiveCollectionNeeded = 0;
    std::string CalendarId, RewardItem;
    std::int64_t Amount = 0;

    FIELDS(CalendarRewardsBonusVO, BaseValueObject, ConsecutiveCollectionNeeded, CalendarId, RewardItem, Amount)
};

// Multiplies a prize of the calendar by `times` if it consists of coins or of the event's points. Returns any other prize unchanged.
template <class Prize>
Ptr<Prize> TimesCoins(const Ptr<Prize>& prize, std::string_view coinsId, std::string_view pointsId, std::int64_t times) {
    if (!prize || (prize->RewardItem != coinsId && prize->RewardItem != pointsId)) return prize;
    const auto own = Create<Prize>(*prize);
    own->Amount *= times;
    return own;
}

// What a spin at one bet level can drop. If the weights add up to less than `TotalWeight`, there is a chance that nothing drops.
struct SlotSpinHolidayRewardsVO : BaseValueObject {
    List<std::string> RewardDrops() const;

    std::string HolidayEventId;
    int SlotBetLevel = 0;
    std::string RewardDropWeight; // what can drop, and how likely: with "Gems~3&Keys~1", gems drop three times as often as keys
    int TotalWeight = 0;

    FIELDS(SlotSpinHolidayRewardsVO, BaseValueObject, HolidayEventId, SlotBetLevel, RewardDropWeight, TotalWeight)
};

// What the player pays for the item. Unused entries have an empty id.
inline List<StorageItemSTO> CostsOf(const CatalogItemsVO& item) {
    return {{item.Cost1Item, item.Cost1Amount}, {item.Cost2Item, item.Cost2Amount}, {item.Cost3Item, item.Cost3Amount}};
}

// How many of a key, a box or a collectible the player has.
struct LootBoxItemTO {
    std::string ItemName;
    std::int64_t Count = 0;

    FIELDS(LootBoxItemTO, void, ItemName, Count)
};

// The names of the settings with the ids of the keys, boxes and collectibles.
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
    List<std::string> AllCollectedRewards; // the dates of the collected days
    std::string TodayAsPST;

    FIELDS(CollectCalendarRewardResponse, BaseServiceResponse, CalendarRewards, CalendarRewardsBonus, AllCollectedRewards, TodayAsPST)
};

// What the reply `FetchPlayerServiceResponse` says about the holiday events.
struct HolidaySlice {
    bool IsHolidayCalendarAvailableToClaim = false;
    std::string TodayAsPST;
    std::int64_t TimesCalendarCoins = 1; // multiplies the calendar's coins and points; the more the player usually bets, the higher it is
    int CollectedDays = 0;

    FIELDS(HolidaySlice, void, IsHolidayCalendarAvailableToClaim, TodayAsPST, TimesCalendarCoins, CollectedDays)
};

}
