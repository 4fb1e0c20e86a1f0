#pragma once
#include "engine/scene/Template.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

// Shows the rewards that a claim will bring, and which of them were converted into coins. The player takes them or goes back. Template:
// `claimPopup`.
class BaseClaimView : public FeatureWindowView {
public:
    struct Claim {
        List<Ptr<StorageItemSTO>> Rewards, ConvertedRewards;
        std::int64_t ConvertedCoinsFromRewards = 0;
        std::int64_t ConvertedGems = 0, ConvertedCoinsFromGems = 0;
    };

    // Shows the rewards. If the player takes them, `onClaim` is called once the popup has closed.
    void Populate(const Claim& claim, Delegate<void()> onClaim);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && claimTileTemplate; }
    // Called when the player takes the rewards. By default closes the popup, and then calls the `onClaim` of `Populate`.
    virtual void OnClaimClicked();

private:
    Delegate<void()> claimAction;

    Ref<Button> claimButton, goBackButton;
    List<Ref<SceneObject>> tileParents; // the tiles are distributed evenly among them
    Ptr<Template> claimTileTemplate;
    Ref<Label> rewardConversionText, gemConversionText;

    FIELDS(BaseClaimView, FeatureWindowView, claimButton, goBackButton, tileParents, claimTileTemplate, rewardConversionText,
           gemConversionText)
};

}
