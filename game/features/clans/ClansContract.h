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
    static constexpr const char* OnLogReplaced = "ClansChatEvent.OnLogReplaced"; // he has come into the room
    static constexpr const char* OnClanUpdateRequestViaSocket = "ClansChatEvent.OnClanUpdateRequestViaSocket";
    // Each of these may change how many messages he hasn't read.
    static constexpr const char* News[] = {OnNewChatMessage, OnIncomingChatEmote, OnIncomingChatNotification, OnLogReplaced};
};

// The player's place in a clan, and what is new there.
class IClans : public virtual IGameService {
public:
    // False also in a game without clans.
    static bool HasClan() {
        const auto* clans = GameEngine::FindService<IClans>();
        return clans && !clans->ClanId().empty();
    }

    // Whether the backend lets this player see clans at all.
    virtual bool IsClanEnabled() const = 0;
    // Both are empty without a clan.
    virtual std::string ClanId() const = 0;
    virtual std::string ClanName() const = 0;
    virtual bool IsPlayerAdmin() const = 0;
    virtual bool IsPlayerInCurrentClan(std::string_view playerId) const = 0;

    virtual int ClansNotificationCount() const = 0;
    virtual int UnreadChatMessages() const = 0;
};

// The clan's chat, as far as the clans manager steers it.
class IClanChat : public virtual IGameService {
public:
    virtual bool IsConnectedToServer() const = 0;
    virtual bool IsConnectedToRoom() const = 0;
    virtual bool IsConnecteingToRoom() const = 0;
    virtual void ConnectToChatRoom() = 0;
    // `ActiveChatServer` has changed.
    virtual void ConnectToNewChatServer() = 0;
    virtual void DisconnectFromServer() = 0;

    virtual int UnreadMessages() const = 0;
    virtual void ClearUnreadMessages() = 0;
};

// A member may share a purchase with his clan, from the store's confirmation.
class IClanPurchaseShare : public virtual IGameService {
public:
    struct Shared {
        std::int64_t ClanXp = 0, AmountShared = 0;
    };

    // The part of a purchase that the clan's level shares; 0.05 for five percent.
    virtual float PurchaseShareConversionRate() const = 0;
    // The spinner turns meanwhile. After a failure the error popup is up, and `onShared` is let go.
    virtual void RedeemClanPurchaseShare(const std::string& transactionId, Delegate<void(Shared)> onShared) = 0;
    // The analytics event, with the player's clan. It is also sent when nothing was shared.
    virtual void RecordRevenueShare(const std::string& productId, float price, std::int64_t coins, float percent,
                                    std::int64_t amountShared) = 0;
};

// The piggy bank of the player's clan, for the bank's window. After a break comes a frenzy, in which further breaks fill a chest.
class IClanPiggyBank : public virtual IGameService {
public:
    struct Contributor {
        std::string PlayerId, Name;
    };

    // Fetches the clan and stores it. A failure answers false, or lets go.
    virtual void RequestMyClanInfo(Delegate<void(bool)> onDone) = 0;
    // The text from which `IClanLooks` draws the logo.
    virtual std::string ClanLogo() const = 0;
    virtual std::int64_t PiggyBankAmount() const = 0;
    virtual std::int64_t PiggyBankCapacity() const = 0;

    // True while the frenzy runs.
    virtual bool IsPiggyBankBroken() const = 0;
    virtual DateTime FrenzyEnd() const = 0;
    // A listener is called when the frenzy that runs now has ended, and has to be removed in the end.
    virtual void AddOnFrenzyExpiredListener(const GameEventListener& listener) = 0;
    virtual void RemoveOnFrenzyExpiredListener(const GameEventListener& listener) = 0;
    virtual std::int64_t PiggyBankExtraAmount() const = 0;
    virtual std::int64_t ExtraAmountPerBreak() const = 0;
    // The first has broken the bank.
    virtual List<Contributor> FrenzyContributors() const = 0;
};

// What it takes to show any clan outside the clans' own window.
class IClanLooks : public virtual IGameService {
public:
    // All three are empty for a level without a row.
    virtual std::string RankSpriteId(std::int64_t level) const = 0;
    virtual std::string LevelTitleKey(std::int64_t level) const = 0;
    virtual List<Ptr<StorageItemSTO>> LevelRewards(std::string_view levelId) const = 0;
    // Fills `place` with the logo that the text describes.
    virtual void ShowMiniLogo(Ref<SceneObject> place, const std::string& logo) = 0;
};

}
