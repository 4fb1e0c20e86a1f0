#include "game/features/puzzle/window/PuzzleMilestoneViews.h"

#include "framework/core/GameEngine.h"
#include "game/features/puzzle/PuzzleManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(PuzzleMilestoneProgressView)
COMPONENT(PuzzleMilestoneView)
COMPONENT(PuzzleMilestoneListView)

void PuzzleMilestoneProgressView::Populate() {
    isPopulated = true;
    puzzlePointsTextField->SetText(FormatCount(Puzzle().Points()));
    progressBar->SetProgressWithoutAnimation(Puzzle().ProgressAlong(puzzleProgressIcons.Count()));
    RefreshAnimators();
    GameEngine::AddEventListener(PuzzleGameEvent::PuzzleTOUpdated, {this, &PuzzleMilestoneProgressView::RefreshAnimators});
}

void PuzzleMilestoneProgressView::ToggleVisibility(bool isVisible) {
    Base::ToggleVisibility(isVisible);
    if (isPopulated) RefreshAnimators();
}

void PuzzleMilestoneProgressView::RefreshAnimators() {
    const PuzzleMilestoneList pieces = Puzzle().PuzzlePieceMilestones();
    for (int i = 0; i < std::min(puzzleProgressIcons.Count() - 1, pieces.Count()); ++i) {
        if (Puzzle().IsMilestoneClaimed(*pieces[i])) puzzleProgressIcons[i]->SetBool("IsClaimed", true);
        else if (!Puzzle().IsMilestoneUnlocked(*pieces[i])) puzzleProgressIcons[i]->SetBool("IsLocked", true);
    }
    puzzleProgressIcons.Last()->SetBool("IsLocked", false);
    puzzleProgressIcons.Last()->SetBool("IsClaimed", Puzzle().IsMilestoneClaimed(*Puzzle().ActiveMilestones().Last()));
}

void PuzzleMilestoneView::Populate(Ptr<PuzzleMilestoneVO> shown) {
    milestone = std::move(shown);
    const std::int64_t needed = milestone->TotalPointsRequired, reached = std::min(Puzzle().Points(), needed);
    OwnerSceneObject().SetName(Format("milestone{0}", milestone->Level));
    nameTextField->SetText(GetLocalizedString(milestone->Title));
    progressTextField->SetText(FormatCount(reached) + " / " + FormatCount(needed));
    progressBar->SetProgressWithoutAnimation(needed > 0 ? float(reached) / float(needed) : 1);
    GameEngine::AddEventListener(PuzzleGameEvent::MilestoneClaimed, {this, &PuzzleMilestoneView::SetupButton});
    claimButton->SetOnClick({this, [this] { Puzzle().ClaimMilestone(*milestone); }});
    SetupButton();
    rewards->Populate(milestone->RewardStorageItems());
}

void PuzzleMilestoneView::SetupButton() {
    const bool isClaimed = Puzzle().IsMilestoneClaimed(*milestone), isLocked = Puzzle().IsMilestoneLocked(*milestone);
    claimButtonText->SetText(GetLocalizedString(isClaimed ? "PuzzleClaimed" : isLocked ? "PuzzleLocked" : "PuzzleClaim"));
    claimButtonAnimator->SetBoolIfActive("IsLocked", isLocked);
    claimButtonAnimator->SetBoolIfActive("IsClaimed", isClaimed);
    claimButton->SetInteractable(!isClaimed && !isLocked);
}

void PuzzleMilestoneListView::Populate() {
    progressView->Populate();
    const std::string& puzzleTitle = Puzzle().ActivePuzzleInfo()->PuzzleEvent->PuzzleVO()->Title;
    titleText->SetText(GetLocalizedString(puzzleTitle) + " " + GetLocalizedString("PuzzleMilestonesProgress"));
    scrollRect->Content()->RemoveAllChildren();
    spawnedMilestoneViews.Clear();
    for (const Ptr<PuzzleMilestoneVO>& milestone : Puzzle().ActiveMilestones())
        spawnedMilestoneViews.Add(milestoneViewTemplate->Instantiate<PuzzleMilestoneView>(scrollRect->Content()))->Populate(milestone);
}

void PuzzleMilestoneListView::ToggleVisibility(bool isVisible) {
    Base::ToggleVisibility(isVisible);
    progressView->ToggleVisibility(isVisible);
    if (isVisible) Start(CentreOnTarget());
    for (const Ref<PuzzleMilestoneView>& row : spawnedMilestoneViews) row->SetupButton();
}

Routine PuzzleMilestoneListView::CentreOnTarget() {
    co_await NextFrame(); // the list needs one frame for its layout
    auto target = spawnedMilestoneViews.Find([](const auto& row) { return Puzzle().IsMilestoneUnlocked(row->MilestoneVO()); });
    if (!target) target = spawnedMilestoneViews.Find([](const auto& row) { return Puzzle().IsMilestoneLocked(row->MilestoneVO()); });
    if (!target) co_return scrollRect->SetNormalizedPosition({0, 0});
    scrollRect->SetContentPosition({0, -target->OwnerSceneObject().LocalPosition().y - scrollRect->Viewport().Height() / 2});
    scrollRect->SetNormalizedPosition(scrollRect->NormalizedPosition());
}

}
