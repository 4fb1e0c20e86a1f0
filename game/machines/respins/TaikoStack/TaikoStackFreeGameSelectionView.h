#pragma once
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/kit/modes/FreeGameModes.h"
#include "game/machines/respins/TaikoStack/TaikoStackMachineView.h"

namespace Com::Velquor::Corvane::TaikoStack {

// Lets the player choose the windows of his free game. When the countdown ends, takes his choice, or a random one if he has made none.
class TaikoStackFreeGameSelectionView : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    // Closes the doors and starts the countdown. `StartView` then shows the cards.
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override;
    void StartView();
    // Goes on with the chosen mode, or with the one that was bought.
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
    int freeGameModeIndex = 0; // kept from one choice to the next
    bool isSelectedByUser = false;

    Ref<Animator> homeViewAnimator, freeIntroAnimator;
    // Around all its buttons.
    Ref<CanvasGroup> controls;
    List<Ref<FreeGameModeCard>> modeCards;
    Ref<Button> continueButton;
    Ref<Label> countdownText;

    OPTIONAL(nextButton)
    FIELDS(TaikoStackFreeGameSelectionView, BaseSlotGameUISequenceView, homeViewAnimator, freeIntroAnimator, controls, modeCards,
           continueButton, countdownText)
};

}
