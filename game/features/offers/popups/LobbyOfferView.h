#pragma once
#include "game/features/store/window/popups/OfferPopups.h"

namespace Com::Velquor::Corvane {

// The base of the lobby's offer popups. It has a button to buy and one to close, and reports to analytics that the offer was shown and
// which button the player has tapped.
class LobbyOfferView : public BaseViewComponent, public IOfferView {
public:
    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;
    void Destroy() override { Base::Destroy(); }
    void ToggleVisibility(bool isVisible) override { Base::ToggleVisibility(isVisible); }

protected:
    // The product with this id; null if there is none.
    static Ptr<StoreProductVO> ProductOf(const std::string& id);

    void RecordDisplay() const;
    void ShowPrice(const StoreProductVO& product);
    void Answer(bool isBought);
    // Calls `onOfferAction` once and never again, with the product only if the player buys it.
    virtual void InvokeCallback(bool isBought);

    Ptr<StoreOfferTO> OfferTO;
    Ptr<StoreProductVO> ProductVO; // what the buy button sells
    Action onOfferAction;

private:
    Ref<Button> closeButton, buyButton;
    Ref<Label> priceText;

    OPTIONAL(buyButton, priceText)
    FIELDS(LobbyOfferView, BaseViewComponent, closeButton, buyButton, priceText)
};

}
