#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct StoreEvents {
    static constexpr const char* OnStoreInitialized = "StoreManagerEvent.OnStoreInitialized";
    static constexpr const char* OnExternalPurchaseRequest = "StoreManagerEvent.OnExternalPurchaseRequest";
    static constexpr const char* OnPendingPurchaseFound = "StoreManagerEvent.OnPendingPurchaseFound";
    static constexpr const char* OnOpenStoreRequest = "StoreManagerEvent.OnOpenStoreRequest";
    static constexpr const char* OnPurchaseRequest = "StoreManagerEvent.OnPurchaseRequest";
    static constexpr const char* OnPurchaseSuccess = "StoreManagerEvent.OnPurchaseSuccess";
    static constexpr const char* OnPurchaseFailed = "StoreManagerEvent.OnPurchaseFailed";
    static constexpr const char* OnPurchaseCanceled = "StoreManagerEvent.OnPurchaseCanceled";
};

// The store's window and its purchases.
class IStore : public virtual IGameService {
public:
    // The key under which the device stores that the lobby has shown the popup about the first purchase's bonus wheel.
    static constexpr const char* MoreRewardsPopupKey = "MORE_REWARDS_POPUP_SHOWN";

    // Starts the connection to the app store. The game's start waits until one of the delegates is called, and continues in both cases.
    virtual void InitializePurchases(Delegate<void()> onSuccess, Delegate<void()> onFailure) = 0;

    virtual bool IsStoreOpen() const = 0;
    virtual void OpenStore() = 0;
    virtual void CloseStore() = 0;
    // Whether a popup is open that offers to repeat the last purchase, with more coins. While it is open, the game doesn't fetch the
    // player's data.
    virtual bool IsInOfferUpsellFlow() const = 0;
};

class IStoreOffers : public virtual IGameService {
public:
    // An offer as the inbox lists it. If it sells several products, `Price` (a text such as "$4.99") and `Amount` are those of the first.
    struct Offer {
        std::string OfferId, InboxTemplateId, Price;
        std::int64_t Amount = 0;
    };

    virtual List<Offer> Offers() const = 0;
    virtual void DisplayOfferPopup(const std::string& offerId) = 0;
};

}
