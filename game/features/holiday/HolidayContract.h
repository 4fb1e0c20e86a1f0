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

// The holiday events. During one, the player collects items, exchanges them for coins or boxes with prizes, and gets gifts from a calendar.
class IHoliday : public virtual IGameService {
public:
    // A setting for scripts that play the game: if it is on, the calendar doesn't open by itself.
    static constexpr const char* CalendarOnRequestOnlyKey = "HolidayCalendar.OnRequestOnly";

    struct Event {
        std::string Name, BottomBarIcon;
        DateTime End;
        std::string Id;
    };

    // The holiday event that is running, or null.
    virtual const Event* ActiveEvent() const = 0;
    // Fetches the player's points, boxes, keys and calendar.
    virtual void RefreshAll() = 0;
    virtual void RequestOwnedLootBoxesAndKeys(Delegate<void()> onComplete) = 0;
    // Returns an item that the player has just got, so that the event's button in the lobby can show its amount. Returns each item only
    // once, and null if there is no new one.
    virtual Ptr<IStorageItem> TakeFloatingText() = 0;
    // The player's points in the event. If it has no points: how many boxes he can open now, or how many collectibles he can exchange.
    virtual std::int64_t ThingsToUse() const { return 0; }
    // Whether the player can exchange the item for something in the running event.
    virtual bool HasUseFor(std::string_view /*itemId*/) const { return false; }
};

// The items that spins can drop during a holiday event.
class IHolidayDrops : public virtual IGameService {
public:
    // The ids of the items that a spin at this bet level may drop. One spin drops at most one of them.
    virtual List<std::string> PossibleEconomyItemsPerBetLevel(std::int64_t betLevel, bool isInvitational) const = 0;
};

// The item that friends can send each other during an event. After sending one, a player must wait some hours before he can send the next.
class IHolidayGifts : public virtual IGameService {
public:
    // The item that players can give to each other during the event; null if there is none.
    virtual Ptr<IStorageItem> GetGiftStorageItem() const = 0;
    virtual DateTime CanSendGiftAt() const = 0;
    virtual void SetLastHolidayGiftSentTime(std::int64_t unixMs) = 0;
};

// Stores which of its products the holiday's offer has chosen for the player, so that he always sees the same one.
class IHolidayOffers : public virtual IGameService {
public:
    // The id of the product that the player has already seen in the holiday's offer. Empty if he has seen none yet, or if `offerId` is
    // another offer.
    virtual std::string CachedStoreProductId(std::string_view offerId) = 0;
    // Stores which product the game has chosen for the holiday's offer. Does nothing for other offers.
    virtual void CacheStoreProduct(std::string_view offerId, std::string_view productId) = 0;
};

}
