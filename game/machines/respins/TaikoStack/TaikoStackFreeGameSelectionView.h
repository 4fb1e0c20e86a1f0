#pragma once
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/kit/modes/FreeGameModes.h"
#include "game/machines/respins/TaikoStack/TaikoStackMachineView.h"

namespace Com::Velquor::Corvane::TaikoStack {

// Lets the player choose the windows of his free game until a countdown ends, which then confirms his choice, or any.
class TaikoStackFreeGameSelectionView : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    // Starts the countdown, still out of sight.
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t spins) override;
    void StartView();
    // Takes a bought mode in place of the chosen one.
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
