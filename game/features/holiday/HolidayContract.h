#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/values/DateTime.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Pelmont {
class IStorageItem;
}

namespace Com::Velquor::Corvane {

struct HolidayEvents {
    static constexpr const char* OnHolidayEventCurrencyUpdated = "HolidayEventsGameEvent.OnHolidayEventCurrencyUpdated";
    static constexpr const char* OnHolidayItemsFetched = "HolidayEventsGameEvent.OnHolidayItemsFetched";
    static constexpr const char* OnHolidayLootboxAwarded = "HolidayEventsGameEvent.OnHolidayLootboxAwarded";
    static constexpr const char* OnHolidayCalendarAwarded = "HolidayEventsGameEvent.OnHolidayCalendarAwarded";
};

// The seasonal events with their points, loot boxes and calendar.
class IHoliday : public virtual IGameService {
public:
    // A preference of scripted runs: the calendar doesn't open by itself.
    static constexpr const char* CalendarOnRequestOnlyKey = "HolidayCalendar.OnRequestOnly";

    struct Event {
        std::string Name, BottomBarIcon;
        DateTime End;
        std::string Id;
    };

    // Null between events.
    virtual const Event* ActiveEvent() const = 0;
    // The event's currency, loot boxes, keys and calendar.
    virtual void RefreshAll() = 0;
    virtual void RequestOwnedLootBoxesAndKeys(Delegate<void()> onComplete) = 0;
    // The next item of which the player has gained some since it was last given; empty when there is none.
    virtual Ptr<IStorageItem> TakeFloatingText() = 0;
    // How many points, boxes or keepsakes the player can trade, open or redeem now.
    virtual std::int64_t ThingsToUse() const { return 0; }
    // Whether the running event trades that item.
    virtual bool HasUseFor(std::string_view /*itemId*/) const { return false; }
};

// What a spin can drop for the holiday.
class IHolidayDrops : public virtual IGameService {
public:
    // The ids of items. A spin drops at most one of them.
    virtual List<std::string> PossibleEconomyItemsPerBetLevel(std::int64_t betLevel, bool isInvitational) const = 0;
};

// The item that friends may send each other during an event, one in so many hours.
class IHolidayGifts : public virtual IGameService {
public:
    // Empty without an event, or when it has none.
    virtual Ptr<IStorageItem> GetGiftStorageItem() const = 0;
    virtual DateTime CanSendGiftAt() const = 0;
    virtual void SetLastHolidayGiftSentTime(std::int64_t unixMs) = 0;
};

// Keeps the product of a holiday's dynamic offer the same from one display to the next.
class IHolidayOffers : public virtual IGameService {
public:
    // Empty when there is none for that offer.
    virtual std::string CachedStoreProductId(std::string_view offerId) = 0;
    // Does nothing for any offer but the holiday's.
    virtual void CacheStoreProduct(std::string_view offerId, std::string_view productId) = 0;
};

}
