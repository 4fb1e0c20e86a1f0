#include "game/machines/kit/modes/FreeGameModes.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

COMPONENT(FreeGameModeCard)
COMPONENT(FreeGameSelectionView)

void ModesFreeGameLogicController::NewGameReadyToStart(std::int64_t playerBetMultiplier) {
    BaseFreeGameLogicController::NewGameReadyToStart(playerBetMultiplier);
    totalNumberOfFreeSpins = CurrentTotalNumberOfFreeSpins();
}

void FreeGameModeCard::SetChosen(bool isChosen) {
    animator->SetBool("IsActive", isChosen);
    button->SetInteractable(!isChosen);
}

void FreeGameSelectionView::StartView(const ModesFreeGameLogicController& modes, Delegate<void()> done) {
    onComplete = std::move(done);
    Show();
    // Lowers the `StageVeil`, so that the reels can change behind it. It stays down until the message that follows the choice has ended.
    if (const auto machine = OwnerSceneObject().GetInParent<BaseSlotsMachineView>())
        if (const auto veil = StageVeil::Of(*machine)) veil->FallFor(this);
    selectionViewAnimator->SetBool("IsVisible", true);
    for (int mode = 0; mode < modeCards.Count(); ++mode) {
        const auto onClick = [this, mode] {
            AudioUtils::PlayButtonSound();
            Choose(mode);
        };
        modeCards[mode]->Populate(modes, mode);
        modeCards[mode]->SetOnClick({this, onClick});
    }
    continueButton->SetOnClick({this, &FreeGameSelectionView::OnContinueButtonClicked});
    Choose(0);
}

void FreeGameSelectionView::Choose(int mode) {
    freeGameModeIndex = mode;
    for (int other = 0; other < modeCards.Count(); ++other) modeCards[other]->SetChosen(other == mode);
}

void FreeGameSelectionView::OnContinueButtonClicked() {
    AudioUtils::PlayHappyButtonSound();
    selectionViewAnimator->SetBool("IsVisible", false);
    Hide();
    std::exchange(onComplete, nullptr)();
}

}
