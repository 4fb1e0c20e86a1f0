#pragma once
#include "framework/core/GlobalConstants.h"
#include "game/features/offers/popups/LobbyOfferView.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

// Offers two products side by side, each on a card with its own button.
class BaseMultiSpecialOfferPopupView : public LobbyOfferView {
public:
    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;

protected:
    // Returns the card for the first product if `place` is 0, or for the second if it is 1. If there is none, logs a warning and returns
    // null.
    virtual Ref<SpecialOfferPopupView> CardFor(int place, const std::string& assetId) = 0;

private:
    void InvokeCallback(bool) override { Finish(nullptr, false); }
    void Finish(const Ptr<StoreProductVO>& product, bool isBought);

    Ref<BaseCountdownTimer> timeText;

    OPTIONAL(timeText)
    FIELDS(BaseMultiSpecialOfferPopupView, LobbyOfferView, timeText)
};

// Creates each product's card from the asset that the offer names, and colours it.
class MultiSpecialOfferPopupView : public BaseMultiSpecialOfferPopupView {
private:
    Ref<SpecialOfferPopupView> CardFor(int place, const std::string& assetId) override;

    Ref<SceneObject> contentContainer;
    List<Color> tileColors{GlobalConstants::CorvaneSlotsRedColor, GlobalConstants::CorvaneSlotsPurpleColor};

    FIELDS(MultiSpecialOfferPopupView, BaseMultiSpecialOfferPopupView, contentContainer, tileColors)
};

// Offers two products, on cards that are part of its own template.
class NestedMultiSpecialOfferPopupView : public BaseMultiSpecialOfferPopupView {
private:
    Ref<SpecialOfferPopupView> CardFor(int place, const std::string& assetId) override;

    List<Ref<SpecialOfferPopupView>> views;

    FIELDS(NestedMultiSpecialOfferPopupView, BaseMultiSpecialOfferPopupView, views)
};

}
