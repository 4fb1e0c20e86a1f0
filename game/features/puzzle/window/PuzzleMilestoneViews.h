#pragma once
#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "game/features/puzzle/PuzzleRecords.h"
#include "game/hud/rewards/RewardStripView.h"

// The tab with the puzzle's milestones. It needs to change only when the player claims a reward, as he can't earn points while it is open.
namespace Com::Velquor::Corvane {

// The player's points, and a progress bar with an icon for each puzzle piece and one for the last milestone.
class PuzzleMilestoneProgressView : public BaseViewComponent {
public:
    void Populate();
    void ToggleVisibility(bool isVisible) override;

private:
    void RefreshAnimators();

    bool isPopulated = false;

    Ref<Label> puzzlePointsTextField;
    Ref<BaseProgressBar> progressBar;
    List<Ref<Animator>> puzzleProgressIcons;

    FIELDS(PuzzleMilestoneProgressView, BaseViewComponent, puzzlePointsTextField, progressBar, puzzleProgressIcons)
};

class PuzzleMilestoneView : public BaseViewComponent {
public:
    void Populate(Ptr<PuzzleMilestoneVO> shown);
    const PuzzleMilestoneVO& MilestoneVO() const { return *milestone; }
    void SetupButton();

private:
    Ptr<PuzzleMilestoneVO> milestone;

    Ref<Label> nameTextField, progressTextField, claimButtonText;
    Ref<BaseProgressBar> progressBar;
    Ref<RewardStripView> rewards;
    Ref<Button> claimButton;
    Ref<Animator> claimButtonAnimator;

    FIELDS(PuzzleMilestoneView, BaseViewComponent, nameTextField, progressTextField, claimButtonText, progressBar, rewards, claimButton,
           claimButtonAnimator)
};

// The list of milestones. Whenever it appears, it scrolls to the first one that the player can claim, or else to the next one to reach.
class PuzzleMilestoneListView : public BaseViewComponent {
public:
    void Populate();
    void ToggleVisibility(bool isVisible) override;

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && milestoneViewTemplate; }

private:
    Routine CentreOnTarget();

    List<Ref<PuzzleMilestoneView>> spawnedMilestoneViews;

    Ref<Label> titleText;
    Ref<PuzzleMilestoneProgressView> progressView;
    Ptr<Template> milestoneViewTemplate;
    Ref<ScrollView> scrollRect;

    FIELDS(PuzzleMilestoneListView, BaseViewComponent, titleText, progressView, milestoneViewTemplate, scrollRect)
};

}
