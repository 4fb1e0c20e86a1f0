#include "game/machines/picks/TaikoMax/TaikoMaxFreeGameSelectionView.h"

#include "framework/services/audio/AudioUtils.h"

#include <cmath>

namespace Com::Velquor::Corvane::TaikoMax {

COMPONENT(TaikoMaxModeCard)
COMPONENT(TaikoMaxFreeGameSelectionView)

void TaikoMaxModeCard::Populate(int spins, int rows, Delegate<void()> onClick) {
    spinsText->SetText(ToText(spins));
    waysText->SetText(Format(GetLocalizedString("ModeWays"), FormatCount(std::llround(std::pow(rows, ReelCount)))));
    button->SetOnClick(std::move(onClick));
}

void TaikoMaxModeCard::SetChosen(bool isChosen) {
    animator->SetBool("IsActive", isChosen);
    button->SetInteractable(!isChosen);
}

void TaikoMaxFreeGameSelectionView::StartView(const TaikoMaxFreeGameLogicController& modes, Delegate<void()> done) {
    onComplete = std::move(done);
    Show();
    selectionViewAnimator->SetBool("IsVisible", true);
    for (int mode = 0; mode < ModeCount; ++mode) {
        const auto onClick = [this, mode] {
            AudioUtils::PlayButtonSound();
            Choose(mode);
        };
        modeCards[mode]->Populate(modes.SpinsOfMode(mode), modes.RowsOfMode(mode), {this, onClick});
    }
    continueButton->SetOnClick({this, &TaikoMaxFreeGameSelectionView::OnContinueButtonClicked});
    Choose(0);
}

void TaikoMaxFreeGameSelectionView::Choose(int mode) {
    freeGameModeIndex = mode;
    for (int other = 0; other < ModeCount; ++other) modeCards[other]->SetChosen(other == mode);
}

void TaikoMaxFreeGameSelectionView::OnContinueButtonClicked() {
    AudioUtils::PlayHappyButtonSound();
    selectionViewAnimator->SetBool("IsVisible", false);
    Hide();
    std::exchange(onComplete, nullptr)();
}

}
