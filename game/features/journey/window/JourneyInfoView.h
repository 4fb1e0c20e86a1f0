#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "game/hud/rewards/BaseClaimView.h"
#include "game/hud/rewards/RewardStripView.h"

namespace Com::Velquor::Corvane {

// The popup that claims all waiting rewards. It closes only when the claim has succeeded.
class JourneyClaimView : public BaseClaimView {
public:
    void Populate();

protected:
    void OnClaimClicked() override;

    FIELDS(JourneyClaimView, BaseClaimView)
};

// The panel under the map: the current task with a button to its machine, and the button to claim rewards.
class JourneyInfoView : public BaseViewComponent {
public:
    // Shows the current task and the rewards. The popup to claim the rewards opens inside `window`, and closes with it. If the task can be
    // done at any machine, a button calls `leadToGames`, which must show the player the machines.
    void Populate(Ref<SceneObject> window, Delegate<void()> leadToGames);
    // Shows the current task, and whether it can still be done: once the map has ended, playing no longer counts.
    void RefreshTask();

private:
    void RefreshUnclaimed();

    Ref<BaseProgressBar> progressBar;
    Ref<Label> progressText, currentTaskText, allDoneText, endedText, unclaimedRewardsText;
    Ref<Image> keyArt;
    Ref<Button> objectiveButton, gamesButton, claimAllButton;
    Ref<Animator> unclaimedRewardsAnimator;
    Ref<RewardStripView> rewards;

    FIELDS(JourneyInfoView, BaseViewComponent, progressBar, progressText, currentTaskText, allDoneText, endedText, unclaimedRewardsText,
           keyArt, objectiveButton, gamesButton, claimAllButton, unclaimedRewardsAnimator, rewards)
};

}
