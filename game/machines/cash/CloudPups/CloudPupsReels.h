#pragma once
#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Label.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::CloudPups {

// The house on one cell. While the reels turn under it it is a frame around the symbol; for the wolf it becomes a building.
class CloudPupsHouseView : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    bool IsStanding() const { return StickyLevel() >= 0; }
    // The house's level; -1 without one.
    int StickyLevel() const { return level; }

    // Pups put the frame together. It never gets lower.
    void BuildFrame(int newLevel);
    void BuildHouse();
    // Shows the frame as it was left, for a resumed game.
    void ShowFrame(int newLevel);
    // The wolf blows the house down, which leaves coins of this value.
    void Fall(std::int64_t value);
    void Clear();

    void ShowReward(std::int64_t value);
    void HideReward() { rewardText->OwnerSceneObject().SetActive(false); }

private:
    void SetLevel(int newLevel);

    int level = -1;

    // By level.
    List<Ptr<Sprite>> frames, houses;
    Ref<Image> look;
    Ref<Animator> animator;
    Ref<Label> rewardText;

    FIELDS(CloudPupsHouseView, BaseViewComponent, frames, houses, look, animator, rewardText)
};

// A reel with room for a house on each cell. Its hard hats are busy while they can build.
class CloudPupsReelView : public BaseReelView {
public:
    bool IsValidComponent() override { return stickySymbols.Count() == NumberOfDisplayedSymbols() && Base::IsValidComponent(); }

    // Empty outside the window.
    Ref<CloudPupsHouseView> GetStickySymbol(int row) const { return stickySymbols.At(row); }

protected:
    void OnBounceSequenceDone() override;

private:
    bool ShouldAnimateHardHatSymbols() const;

    // From the top.
    List<Ref<CloudPupsHouseView>> stickySymbols;

    FIELDS(CloudPupsReelView, BaseReelView, stickySymbols)
};

}
