#pragma once
#include "engine/core/Color.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/store/StoreRecords.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
}
namespace Com::Velquor::Pelmont {
class AnimationAutomatedTrigger;
}

namespace Com::Velquor::Corvane {

class RewardStripView;

// The tile of a pack of coins in the store's window. It shows everything that the pack brings now.
class StoreTileView : public BaseViewComponent {
public:
    void Populate(const Ptr<StoreProductVO>& product, Color glowColor, float buyPopDelay, Delegate<void()> onBuy);
    void StartGlow(float delay);

private:
    void PopulateTag(const StoreProductVO& product);
    void PopulateSticker(const StoreProductVO& product);

    Ref<Label> amountText, oldPriceText, priceText, vipText;
    Ref<SceneObject> percentageExtraTag, percentageOffTag, infoSticker, multiplierSticker, fpbIconTransform, bonusSpinTransform;
    Ref<Label> percentageExtraText, percentageOffText, infoText, multiplierText;
    Ref<Image> productImage, glow;
    Ref<Button> buyButton;
    Ref<AnimationAutomatedTrigger> buyAnimationTrigger, glowAutoTrigger;
    Ref<RewardStripView> economyItems;

    OPTIONAL(oldPriceText, fpbIconTransform, bonusSpinTransform, glow, glowAutoTrigger)
    FIELDS(StoreTileView, BaseViewComponent, amountText, oldPriceText, priceText, vipText, percentageExtraTag, percentageOffTag,
           percentageOffText, infoSticker, multiplierSticker, fpbIconTransform, bonusSpinTransform, percentageExtraText, infoText,
           multiplierText, productImage, glow, buyButton, buyAnimationTrigger, glowAutoTrigger, economyItems)
};

}
