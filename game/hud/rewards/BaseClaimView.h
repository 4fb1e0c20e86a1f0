#pragma once
#include "engine/scene/Template.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

// Shows what a claim will bring and what of it was turned into coins, and lets the player take it or go back. Template: `claimPopup`.
class BaseClaimView : public FeatureWindowView {
public:
    struct Claim {
        List<Ptr<StorageItemSTO>> Rewards, ConvertedRewards;
        std::int64_t ConvertedCoinsFromRewards = 0;
        std::int64_t ConvertedGems = 0, ConvertedCoinsFromGems = 0;
    };

    // The popup has closed when `onClaim` comes.
    void Populate(const Claim& claim, Delegate<void()> onClaim);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && claimTileTemplate; }
    // A popup that stays open after the tap overrides this.
    virtual void OnClaimClicked();

private:
    Delegate<void()> claimAction;

    Ref<Button> claimButton, goBackButton;
    List<Ref<SceneObject>> tileParents; // they take the tiles in turn
    Ptr<Template> claimTileTemplate;
    Ref<Label> rewardConversionText, gemConversionText;

    FIELDS(BaseClaimView, FeatureWindowView, claimButton, goBackButton, tileParents, claimTileTemplate, rewardConversionText,
           gemConversionText)
};

}
