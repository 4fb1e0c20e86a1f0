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
    // Set on the device once the lobby has told of the first purchase's wheel.
    static constexpr const char* MoreRewardsPopupKey = "MORE_REWARDS_POPUP_SHOWN";

    // Start-up waits for either answer, and goes on after a failure too.
    virtual void InitializePurchases(Delegate<void()> onSuccess, Delegate<void()> onFailure) = 0;

    virtual bool IsStoreOpen() const = 0;
    virtual void OpenStore() = 0;
    virtual void CloseStore() = 0;
    // The lobby does not fetch the player meanwhile.
    virtual bool IsInOfferUpsellFlow() const = 0;
};

// The player's live offers.
class IStoreOffers : public virtual IGameService {
public:
    // Amount and price are those of its first product; the price is the app store's own text, or else the row's in the format "C2".
    struct Offer {
        std::string OfferId, InboxTemplateId, Price;
        std::int64_t Amount = 0;
    };

    virtual List<Offer> Offers() const = 0;
    virtual void DisplayOfferPopup(const std::string& offerId) = 0;
};

}
