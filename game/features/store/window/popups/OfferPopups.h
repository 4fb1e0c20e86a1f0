#pragma once
#include "engine/core/Color.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/store/StoreManagerEvent.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
class Template;
}

namespace Com::Velquor::Corvane {

// The popup of an offer in the lobby. It only calls its action: with the product to buy and true, or with false for a dismissal. The view
// that has opened it destroys it then.
class IOfferView {
public:
    using Action = Delegate<void(Ptr<StoreProductVO>, Ptr<StoreOfferTO>, bool isBought)>;

    virtual ~IOfferView() = default;

    virtual void Destroy() = 0;
    virtual void Populate(const Ptr<StoreOfferTO>& offer, Action action) = 0;
    virtual void ToggleVisibility(bool isVisible) = 0;
};

// What a product brings besides its coins: VIP points, the items of running events, and the first purchase's wheel.
class OfferRewardsView : public BaseViewComponent {
public:
    // Replaces what it showed.
    void SetupActiveEventRewards(const StoreProductVO& product, bool isFirstPurchase);

private:
    Ptr<Template> economyItemTemplate;
    Ref<SceneObject> economyItemParent;
    bool showEconomyIconOnly = false, showVIPEconomyItem = true;
    // With this label a holiday's points get no tile.
    Ref<Label> holidayEventPoints;
    List<Ref<SceneObject>> visibleWhenHasEconomyItem, visibleWhenHasEventPoints;

    OPTIONAL(holidayEventPoints, visibleWhenHasEconomyItem, visibleWhenHasEventPoints)
    FIELDS(OfferRewardsView, BaseViewComponent, economyItemTemplate, economyItemParent, showEconomyIconOnly, showVIPEconomyItem,
           holidayEventPoints, visibleWhenHasEconomyItem, visibleWhenHasEventPoints)
};

// Offers one product: as an upsell, or as one card of an offer with several. It is filled once.
class BaseOfferPopupView : public BaseViewComponent {
public:
    using Action = Delegate<void(Ptr<StoreProductVO>, bool isBought)>;

    // Whether it stays after the buy button, for a show of its own that ends in `onAnimationComplete`.
    virtual bool HasAnimation() const { return false; }
    // How its purchase ended, if it keeps that.
    virtual Ptr<Corvane::StoreManagerEvent> StoreManagerEvent() const { return nullptr; }

    virtual void Populate(const Ptr<StoreProductVO>& product, const Ptr<StoreOfferVO>& offer, std::int64_t amount, Action action,
                          Delegate<void()> onAnimationComplete = {});
    virtual void SetUpsellParams(std::int64_t /*amount*/, std::int64_t /*percentage*/, bool /*hasWheelSpin*/, bool /*isFirstUpsell*/) {}
    // The view that shows this popup calls it.
    void RecordDisplayAnalyticsEvent() const;

protected:
    void SetButtonsInteractable(bool isOn);

    Ptr<StoreProductVO> ProductVO;
    Ptr<StoreOfferVO> OfferVO;
    std::int64_t Amount = 0;
    Delegate<void()> OnAnimationComplete;

    Ref<Label> amountText;
    Ref<OfferRewardsView> rewards;

private:
    void Finish(bool isBought);
    void RecordAnswer(bool isBought) const;

    Action OnPopupAction;

    Ref<Label> priceText, vipText;
    Ref<Button> buyButton, closeButton;

    OPTIONAL(amountText, rewards, vipText, closeButton)
    FIELDS(BaseOfferPopupView, BaseViewComponent, amountText, rewards, priceText, vipText, buyButton, closeButton)
};

// A product's card, with what it would have been without the offer.
class SpecialOfferPopupView : public BaseOfferPopupView {
public:
    void Populate(const Ptr<StoreProductVO>& product, const Ptr<StoreOfferVO>& offer, std::int64_t amount, Action action,
                  Delegate<void()> onAnimationComplete = {}) override;
    // Each tinted image keeps its own opacity.
    void SetColor(Color color);

private:
    Ref<Label> originalAmountText, percentageText;
    Ref<Image> image;
    List<Ref<Image>> tileColorImages;

    OPTIONAL(image, tileColorImages)
    FIELDS(SpecialOfferPopupView, BaseOfferPopupView, originalAmountText, percentageText, image, tileColorImages)
};

// Offers what was just bought once more, with more coins.
class GenericOfferUpsellPopupView : public BaseOfferPopupView {
public:
    void Populate(const Ptr<StoreProductVO>& product, const Ptr<StoreOfferVO>& offer, std::int64_t amount, Action action,
                  Delegate<void()> onAnimationComplete = {}) override;
    void SetUpsellParams(std::int64_t amount, std::int64_t percentage, bool hasWheelSpin, bool isFirstUpsell) override;

private:
    Ref<Label> titleText, descText, percentageText;
    Ref<Image> pack;
    List<Ref<SceneObject>> visibleWhenHasWheelSpin;

    FIELDS(GenericOfferUpsellPopupView, BaseOfferPopupView, titleText, descText, percentageText, pack, visibleWhenHasWheelSpin)
};

}
