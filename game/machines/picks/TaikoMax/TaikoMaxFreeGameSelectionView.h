#pragma once
#include "game/machines/picks/TaikoMax/TaikoMaxLogic.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::TaikoMax {

// One mode to choose: its spins and its ways.
class TaikoMaxModeCard : public BaseViewComponent {
public:
    void Populate(int spins, int rows, Delegate<void()> onClick);
    void SetChosen(bool isChosen);

private:
    Ref<Button> button;
    Ref<Animator> animator;
    Ref<Label> spinsText, waysText;

    FIELDS(TaikoMaxModeCard, BaseViewComponent, button, animator, spinsText, waysText)
};

// Lets the player choose the free game's mode, and never chooses for them.
class TaikoMaxFreeGameSelectionView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return modeCards.Count() == ModeCount && Base::IsValidComponent(); }
    // The first mode is chosen at first.
    void StartView(const TaikoMaxFreeGameLogicController& modes, Delegate<void()> done);
    int FreeGameModeIndex() const { return freeGameModeIndex; }

private:
    void Choose(int mode);
    void OnContinueButtonClicked();

    int freeGameModeIndex = 0;
    Delegate<void()> onComplete;

    Ref<Animator> selectionViewAnimator;
    List<Ref<TaikoMaxModeCard>> modeCards;
    Ref<Button> continueButton;

    FIELDS(TaikoMaxFreeGameSelectionView, BaseViewComponent, selectionViewAnimator, modeCards, continueButton)
};

}
