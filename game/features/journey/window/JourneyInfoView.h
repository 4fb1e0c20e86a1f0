#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "game/hud/rewards/BaseClaimView.h"
#include "game/hud/rewards/RewardStripView.h"

namespace Com::Velquor::Corvane {

// All that waits for a claim. It stays until the claim has succeeded.
class JourneyClaimView : public BaseClaimView {
public:
    void Populate();

protected:
    void OnClaimClicked() override;

    FIELDS(JourneyClaimView, BaseClaimView)
};

// The panel under the map: the current task with the way to its machine, and the way to the claim.
class JourneyInfoView : public BaseViewComponent {
public:
    // The claim's popup opens inside `window`, and goes with it. A task for any machine lets the player choose one.
    void Populate(Ref<SceneObject> window, Delegate<void()> leadToGames);
    // Says whether the task can still be done: no play counts once the map has ended.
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
