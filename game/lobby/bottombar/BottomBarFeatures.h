#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/values/DateTime.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor::Pelmont {
class IStorageItem;
}

// What the lobby's bottom bar asks the features behind its buttons. Each service exists only while its feature does.
namespace Com::Velquor::Corvane {

class PlayerHomeView;

class IDailyRewardsStatus : public virtual IGameService {
public:
    virtual bool IsAnyRewardReady() const = 0;
    virtual TimeSpan TimeUntilNextReward() const = 0;
};

class IInboxCapacity : public virtual IGameService {
public:
    enum class Shelf { ClanRewards, Gifts, QuestRewards, BingoRewards };

    virtual bool IsAtCapacity(Shelf shelf) const = 0;
    virtual bool IsNearCapacity(Shelf shelf) const = 0;
};

class IClanNews : public virtual IGameService {
public:
    virtual int ClansNotificationCount() const = 0;
    virtual int UnreadChatMessages() const = 0;
    virtual bool IsPlayerAdmin() const = 0;
};

class IPiggyBankStatus : public virtual IGameService {
public:
    virtual bool IsPiggyBankFull() const = 0;
};

class IHolidayEventStatus : public virtual IGameService {
public:
    static constexpr const char* OnHolidayEventCurrencyUpdated = "HolidayEventsGameEvent.OnHolidayEventCurrencyUpdated";

    struct Event {
        std::string Name, BottomBarIcon;
        DateTime End;
    };

    // Null between events.
    virtual const Event* ActiveEvent() const = 0;
    // The event's currency, loot boxes, keys and calendar.
    virtual void RefreshAll() = 0;
    virtual void RequestOwnedLootBoxesAndKeys(Delegate<void()> onComplete) = 0;
    // The points gained since the last call; empty when there are none.
    virtual Ptr<IStorageItem> TakeFloatingText() = 0;
};

class ICollectionsStatus : public virtual IGameService {
public:
    static constexpr const char* CollectionEnded = "CollectionEnded";

    // Empty while no season runs.
    virtual std::string FirstActiveSeasonId() const = 0;
};

class IChainSaleStatus : public virtual IGameService {
public:
    // Of the player's sale, while it is active.
    virtual std::optional<DateTime> EndTime() const = 0;
};

// The view of the running quest, on the bar.
class IQuestHudIcon {
public:
    virtual ~IQuestHudIcon() = default;

    virtual void Populate(Ref<PlayerHomeView> owner) = 0;
    virtual void RefreshIcon() = 0;
    virtual void Suspend() = 0;
    virtual void Resume() = 0;
};

}
