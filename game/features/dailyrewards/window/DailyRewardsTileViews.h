#pragma once
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/dailyrewards/DailyRewardsEvents.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

class DailyRewardsView;

// A reward's tile, with a countdown until it is ready, and then a button. After the player has collected the reward, the tile keeps showing
// what he got. So the button comes back only at his next visit, on a new tile.
class DailyRewardsBaseTileView : public BaseViewComponent {
public:
    virtual void Populate(Ref<DailyRewardsView> window, Ptr<DailyRewardVO> reward);
    virtual void CollectReward(std::int64_t amount, std::int64_t multiplier);
    void ResetReward();
    // Whether the reward has become ready again after the player collected it here. He can collect it again when he next opens the window
    // or comes back to the game.
    bool AwaitsNextVisit() const;

protected:
    Ref<DailyRewardsView> rewardsView;

private:
    void PopulateVipPoints();
    void UpdateTime();
    void OnCollectButtonClick();
    void OnCollectRewardRequestSuccess(const DailyRewardsManagerEvent& event);

    Ptr<DailyRewardVO> rewardVo;
    bool isCollected = false;

    Ref<Label> titleText, VipPointTextField;
    Ref<BaseCountdownTimer> timer;
    Ref<Button> collectButton;
    Ref<SceneObject> readyLight;
    Ref<Animator> stage;
    List<Ref<SceneObject>> VipPointTransforms;

    OPTIONAL(VipPointTextField, VipPointTransforms)
    FIELDS(DailyRewardsBaseTileView, BaseViewComponent, titleText, VipPointTextField, timer, collectButton, readyLight, stage,
           VipPointTransforms)
};

// A tile whose reward is in a chest. When the player collects it, the chest opens, and the coins are counted up. If they are multiplied, a
// sticker then shows by how much.
class DailyRewardsChestTileView : public DailyRewardsBaseTileView {
public:
    void Populate(Ref<DailyRewardsView> window, Ptr<DailyRewardVO> reward) override;
    void CollectReward(std::int64_t amount, std::int64_t multiplier) override;

private:
    void OnChestOpenAnimationEvent();
    void OnRewardDisplayedAnimationEvent();
    void OnStickerDisplayedAnimationEvent();

    Tween racking;
    std::int64_t collectedRewardAmount = 0, collectedRewardMultiplier = 0;

    Ref<Animator> chestAnimator, rewardTextAnimator;
    Ref<Label> rewardText, stickerText;
    Ref<SceneObject> rewardTextPopEffect, stickerContainer;

    CALLS(DailyRewardsChestTileView, OnChestOpenAnimationEvent, OnRewardDisplayedAnimationEvent, OnStickerDisplayedAnimationEvent)
    FIELDS(DailyRewardsChestTileView, DailyRewardsBaseTileView, chestAnimator, rewardTextAnimator, rewardText, stickerText,
           rewardTextPopEffect, stickerContainer)
};

}
