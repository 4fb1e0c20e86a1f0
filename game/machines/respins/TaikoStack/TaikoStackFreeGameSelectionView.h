#pragma once
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/kit/modes/FreeGameModes.h"
#include "game/machines/respins/TaikoStack/TaikoStackMachineView.h"

namespace Com::Velquor::Corvane::TaikoStack {

// Lets the player choose on how many windows he plays the free game. If he hasn't chosen when the countdown ends, the choice is random.
class TaikoStackFreeGameSelectionView : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    // Closes the machine's doors, and starts the countdown during which the player must choose. Once the doors are closed, `StartView`
    // shows him the cards.
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override;
    void StartView();
    // Starts the free game with as many grids ("windows") as the player has chosen or bought.
    void OnContinueButtonClicked();

protected:
    void OnComponentDestroyed() override;
    void ExecuteOnSequenceCompleteLogic() override { OwnerMachineView()->OnFreeGamesSequenceComplete(); }

private:
    Ref<TaikoStackMachineView> TsMachine() const { return Cast<TaikoStackMachineView>(OwnerMachineView()); }
    void OnFreeGamesModeButtonClicked(int index, bool byUser);
    void ShowCountdown(int seconds);
    void ContinueCountdown();
    void OnTimeUp();
    void OnClosed();

    TimedCall countdown;
    int countDownTime = 0;
    int freeGameModeIndex = 0; // the index in `modeCards` of the free game that was chosen last
    bool isSelectedByUser = false;

    Ref<Animator> homeViewAnimator, freeIntroAnimator;
    // The parent of all buttons of this view.
    Ref<CanvasGroup> controls;
    List<Ref<FreeGameModeCard>> modeCards;
    Ref<Button> continueButton;
    Ref<Label> countdownText;

    OPTIONAL(nextButton)
    FIELDS(TaikoStackFreeGameSelectionView, BaseSlotGameUISequenceView, homeViewAnimator, freeIntroAnimator, controls, modeCards,
           continueButton, countdownText)
};

}
