#pragma once
#include "framework/services/purchases/IAppStore.h"

namespace Com::Velquor::Pelmont {

// An app store that takes no money: a dialog asks how the purchase shall end. A purchase is saved in a file before the game is told of it,
// and removed once the game has confirmed it. Those still in the file are delivered again at the next start.
class StandInAppStore : public Object, public IAppStore {
public:
    enum class Choice { Buy, Cancel, Fail, Pending };

    StandInAppStore(std::string applicationId, std::string buyerId)
        : applicationId(std::move(applicationId)), buyerId(std::move(buyerId)) {}

    // The file of that buyer's unfinished purchases.
    static std::string PathOf(std::string_view buyerId);

    void Initialize(List<Listing> products, Ref<IAppStoreListener> newListener) override;
    std::optional<std::string> LocalizedPrice(std::string_view productId) const override;
    void InitiatePurchase(const std::string& productId, const std::string& terms) override;
    void ConfirmPendingPurchase(const AppStoreProduct& product) override;

private:
    void OnChosen(const StandInReceipt& order, Choice choice);
    void Deliver(const Ptr<AppStoreProduct>& purchase);
    // Writes the unfinished purchases to the disk. Returns false if that fails, such as when the disk is full.
    bool Save();

    std::string applicationId, buyerId;
    List<Listing> catalogue;
    List<Ptr<AppStoreProduct>> unfinished;
    Ref<IAppStoreListener> listener;
};

}
