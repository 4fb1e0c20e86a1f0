#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/values/DateTime.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

struct ClansChatEvents {
    static constexpr const char* OnNewChatMessage = "ClansChatEvent.OnNewChatMessage";
    static constexpr const char* OnIncomingChatEmote = "ClansChatEvent.OnIncomingChatEmote";
    static constexpr const char* OnIncomingChatNotification = "ClansChatEvent.OnIncomingChatNotification";
    // the player has entered the room, and has got its latest messages
    static constexpr const char* OnLogReplaced = "ClansChatEvent.OnLogReplaced";
    static constexpr const char* OnClanUpdateRequestViaSocket = "ClansChatEvent.OnClanUpdateRequestViaSocket";
    // Each of these events may change the number of messages that the player hasn't read.
    static constexpr const char* News[] = {OnNewChatMessage, OnIncomingChatEmote, OnIncomingChatNotification, OnLogReplaced};
};

// Which clan the player is in, and what is new there.
class IClans : public virtual IGameService {
public:
    static bool HasClan() {
        const auto* clans = GameEngine::FindService<IClans>();
        return clans && !clans->ClanId().empty();
    }

    // Whether the player may see clans at all.
    virtual bool IsClanEnabled() const = 0;
    // The id and the name are empty if the player is in no clan.
    virtual std::string ClanId() const = 0;
    virtual std::string ClanName() const = 0;
    virtual bool IsPlayerAdmin() const = 0;
    virtual bool IsPlayerInCurrentClan(std::string_view playerId) const = 0;

    virtual int ClansNotificationCount() const = 0;
    virtual int UnreadChatMessages() const = 0;
};

// The clan's chat, for `ClansManager`, which connects and disconnects it.
class IClanChat : public virtual IGameService {
public:
    virtual bool IsConnectedToServer() const = 0;
    virtual bool IsConnectedToRoom() const = 0;
    virtual bool IsConnecteingToRoom() const = 0;
    virtual void ConnectToChatRoom() = 0;
    // Call this when `CorvaneEngine::ActiveChatServer()` has changed.
    virtual void ConnectToNewChatServer() = 0;
    virtual void DisconnectFromServer() = 0;

    virtual int UnreadMessages() const = 0;
    virtual void ClearUnreadMessages() = 0;
};

// Lets the player share a purchase with his clan: the other members get coins, and the clan gets points. The popup that confirms the
// purchase offers this.
class IClanPurchaseShare : public virtual IGameService {
public:
    struct Shared {
        std::int64_t ClanXp = 0, AmountShared = 0;
    };

    // How many coins each other member gets if the player shares a purchase, as a part of the coins that he has bought: 0.05 means five
    // percent. It depends on the clan's level.
    virtual float PurchaseShareConversionRate() const = 0;
    // Gives the clan its part of a purchase, and then calls `onShared`. If that fails, an error popup appears instead.
    virtual void RedeemClanPurchaseShare(const std::string& transactionId, Delegate<void(Shared)> onShared) = 0;
    // Tells analytics about a purchase that the player could share with his clan. Call it even if he has shared nothing.
    virtual void RecordRevenueShare(const std::string& productId, float price, std::int64_t coins, float percent,
                                    std::int64_t amountShared) = 0;
};

// The piggy bank of the player's clan. When a member breaks it by buying its coins, a frenzy begins: for some time, the other members can
// buy the same amount, too. At the end, each buyer gets a chest of coins in the inbox, which is fuller if there were more buyers.
class IClanPiggyBank : public virtual IGameService {
public:
    struct Contributor {
        std::string PlayerId, Name;
    };

    // Fetches the clan's record. `onDone` gets true if that succeeds and the player is in a clan.
    virtual void RequestMyClanInfo(Delegate<void(bool)> onDone) = 0;
    // The clan's logo as a text, for `IClanLooks::ShowMiniLogo`.
    virtual std::string ClanLogo() const = 0;
    virtual std::int64_t PiggyBankAmount() const = 0;
    virtual std::int64_t PiggyBankCapacity() const = 0;

    // Whether a frenzy is running, that is the time in which each member can break the clan's piggy bank.
    virtual bool IsPiggyBankBroken() const = 0;
    virtual DateTime FrenzyEnd() const = 0;
    virtual void AddOnFrenzyExpiredListener(const GameEventListener& listener) = 0;
    virtual void RemoveOnFrenzyExpiredListener(const GameEventListener& listener) = 0;
    virtual std::int64_t PiggyBankExtraAmount() const = 0;
    virtual std::int64_t ExtraAmountPerBreak() const = 0;
    // The members who have broken the clan's piggy bank in the running frenzy, the first one first.
    virtual List<Contributor> FrenzyContributors() const = 0;
};

// Shows logos and ranks of clans, for windows of other features.
class IClanLooks : public virtual IGameService {
public:
    // These three functions return nothing for a level that doesn't exist.
    virtual std::string RankSpriteId(std::int64_t level) const = 0;
    virtual std::string LevelTitleKey(std::int64_t level) const = 0;
    virtual List<Ptr<StorageItemSTO>> LevelRewards(std::string_view levelId) const = 0;
    // Adds the logo to `place`. `logo` is a text such as `ClanTO::Logo`.
    virtual void ShowMiniLogo(Ref<SceneObject> place, const std::string& logo) = 0;
};

}
