#pragma once
#include "game/features/store/window/popups/OfferPopups.h"

namespace Com::Velquor::Corvane {

// What all of the lobby's offer popups have: the offer, two buttons, and the analytics of each.
class LobbyOfferView : public BaseViewComponent, public IOfferView {
public:
    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;
    void Destroy() override { Base::Destroy(); }
    void ToggleVisibility(bool isVisible) override { Base::ToggleVisibility(isVisible); }

protected:
    // Null for an empty id, and for one without a row.
    static Ptr<StoreProductVO> ProductOf(const std::string& id);

    void RecordDisplay() const;
    void ShowPrice(const StoreProductVO& product);
    void Answer(bool isBought);
    // Calls the action with the product for a buy, and forgets it.
    virtual void InvokeCallback(bool isBought);

    Ptr<StoreOfferTO> OfferTO;
    Ptr<StoreProductVO> ProductVO; // what the buy button buys
    Action onOfferAction;

private:
    Ref<Button> closeButton, buyButton;
    Ref<Label> priceText;

    OPTIONAL(buyButton, priceText)
    FIELDS(LobbyOfferView, BaseViewComponent, closeButton, buyButton, priceText)
};

}
