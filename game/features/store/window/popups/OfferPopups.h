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

// The popup of an offer in the lobby. When the player answers, it only calls its `Action`: with the product and true if he buys, otherwise
// with false. The code that has opened the popup must then destroy it.
class IOfferView {
public:
    using Action = Delegate<void(Ptr<StoreProductVO>, Ptr<StoreOfferTO>, bool isBought)>;

    virtual ~IOfferView() = default;

    virtual void Destroy() = 0;
    virtual void Populate(const Ptr<StoreOfferTO>& offer, Action action) = 0;
    virtual void ToggleVisibility(bool isVisible) = 0;
};

// What a product brings besides coins: VIP points, items of the current events, and the wheel of a first purchase.
class OfferRewardsView : public BaseViewComponent {
public:
    void SetupActiveEventRewards(const StoreProductVO& product, bool isFirstPurchase);

private:
    Ptr<Template> economyItemTemplate;
    Ref<SceneObject> economyItemParent;
    bool showEconomyIconOnly = false, showVIPEconomyItem = true;
    // Shows the points for the holiday event. A template without this label shows them among the other rewards.
    Ref<Label> holidayEventPoints;
    List<Ref<SceneObject>> visibleWhenHasEconomyItem, visibleWhenHasEventPoints;

    OPTIONAL(holidayEventPoints, visibleWhenHasEconomyItem, visibleWhenHasEventPoints)
    FIELDS(OfferRewardsView, BaseViewComponent, economyItemTemplate, economyItemParent, showEconomyIconOnly, showVIPEconomyItem,
           holidayEventPoints, visibleWhenHasEconomyItem, visibleWhenHasEventPoints)
};

// Offers one product: either after a purchase, or as one card in an offer of several products.
class BaseOfferPopupView : public BaseViewComponent {
public:
    using Action = Delegate<void(Ptr<StoreProductVO>, bool isBought)>;

    // Whether the popup stays open after the purchase to show an animation. When it ends, the popup calls `onAnimationComplete`.
    virtual bool HasAnimation() const { return false; }
    // The purchase that was made in this popup, which the caller confirms after the animation. Null if the popup has no animation.
    virtual Ptr<Corvane::StoreManagerEvent> StoreManagerEvent() const { return nullptr; }

    virtual void Populate(const Ptr<StoreProductVO>& product, const Ptr<StoreOfferVO>& offer, std::int64_t amount, Action action,
                          Delegate<void()> onAnimationComplete = {});
    virtual void SetUpsellParams(std::int64_t /*amount*/, std::int64_t /*percentage*/, bool /*hasWheelSpin*/, bool /*isFirstUpsell*/) {}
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

// One product of an offer. It also shows how many coins the product would bring without the offer.
class SpecialOfferPopupView : public BaseOfferPopupView {
public:
    void Populate(const Ptr<StoreProductVO>& product, const Ptr<StoreOfferVO>& offer, std::int64_t amount, Action action,
                  Delegate<void()> onAnimationComplete = {}) override;
    // Colours the card's images. Each keeps its opacity.
    void SetColor(Color color);

private:
    Ref<Label> originalAmountText, percentageText;
    Ref<Image> image;
    List<Ref<Image>> tileColorImages;

    OPTIONAL(image, tileColorImages)
    FIELDS(SpecialOfferPopupView, BaseOfferPopupView, originalAmountText, percentageText, image, tileColorImages)
};

// Offers the same product again after its purchase, with more coins.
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
