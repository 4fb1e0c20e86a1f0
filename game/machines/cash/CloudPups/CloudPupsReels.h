#pragma once
#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Label.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::CloudPups {

// The house on one cell. During the free spins it is a frame around the symbol. At the end it becomes a building, which the wolf blows
// down.
class CloudPupsHouseView : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    bool IsStanding() const { return StickyLevel() >= 0; }
    // What the house is built of: 0 is rope, 1 wood and 2 gold. -1 if there is no house.
    int StickyLevel() const { return level; }

    // Shows the house as a frame around the symbol, with an animation. A frame of a higher level than `newLevel` stays as it is.
    void BuildFrame(int newLevel);
    void BuildHouse();
    // Like BuildFrame, but without the animation, for a resumed game.
    void ShowFrame(int newLevel);
    // Lets the wolf blow the house down at the end of the free game, and shows the coins that the house pays.
    void Fall(std::int64_t value);
    void Clear();

    void ShowReward(std::int64_t value);
    void HideReward() { rewardText->OwnerSceneObject().SetActive(false); }

private:
    void SetLevel(int newLevel);

    int level = -1;

    // The pictures of the house at each level: of rope, wood and gold.
    List<Ptr<Sprite>> frames, houses;
    Ref<Image> look;
    Ref<Animator> animator;
    Ref<Label> rewardText;

    FIELDS(CloudPupsHouseView, BaseViewComponent, frames, houses, look, animator, rewardText)
};

// A reel with a place for a house in each cell. Pups build the houses in the free games, and at the end the houses pay coins.
class CloudPupsReelView : public BaseReelView {
public:
    bool IsValidComponent() override { return stickySymbols.Count() == NumberOfDisplayedSymbols() && Base::IsValidComponent(); }

    // The view of the house in this row, which is there even before the house is built. Null for a row outside the window.
    Ref<CloudPupsHouseView> GetStickySymbol(int row) const { return stickySymbols.At(row); }

protected:
    void OnBounceSequenceDone() override;

private:
    bool ShouldAnimateHardHatSymbols() const;

    // The houses that pups can build on this reel: one for each row, from the top.
    List<Ref<CloudPupsHouseView>> stickySymbols;

    FIELDS(CloudPupsReelView, BaseReelView, stickySymbols)
};

}
