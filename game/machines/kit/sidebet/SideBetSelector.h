#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Button;
}

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// The control of a side bet. A machine only populates it: it shows the logic's level by itself, also after a resume or a purchase, and
// is locked whenever the machine is not at rest in the standard game.
class SideBetSelector : public BaseViewComponent {
public:
    bool IsValidComponent() override { return bool(helpButton) == bool(helpPopupContainer) && Base::IsValidComponent(); }
    virtual void Populate(Ref<BaseSlotsMachineView> ownerMachineView);

    int CurrentBetIndex() const { return currentBetIndex; }
    virtual int HighestLevel() const = 0;
    // For a machine that has a reason of its own to keep it locked.
    void ToggleAllButtonsInteraction(bool isInteractable);

protected:
    BaseSlotsMachineView& Machine() const { return *machine; }
    // The player's choice; ignored while locked.
    void Choose(int level);
    virtual void ShowLevel(bool isInteractable) = 0;

private:
    void OnUpdate() override;
    void Refresh();
    bool CanChange() const;
    void OpenHelpPopup();
    void HideHelpPopup();

    Ref<BaseSlotsMachineView> machine;
    int currentBetIndex = -1, numOfTouchRelease = 0;
    bool isAllowed = true, isUnlocked = false;

    Ref<Button> helpButton;
    Ref<SceneObject> helpPopupContainer;

    OPTIONAL(helpButton, helpPopupContainer)
    FIELDS(SideBetSelector, BaseViewComponent, helpButton, helpPopupContainer)
};

// One rung of a ladder; its animator has "IsOn".
class SideBetButton : public BaseViewComponent {
public:
    const Ref<Button>& BetButton() const { return betButton; }
    bool IsOn() const { return isOn; }
    virtual void ShowState(bool isLit, bool isInteractable);

private:
    bool isOn = false;

    Ref<Button> betButton;
    Ref<Animator> animator;

    FIELDS(SideBetButton, BaseViewComponent, betButton, animator)
};

// What a press on a lit button of a ladder does.
ENUM(LitPress,
     SwitchesOff, // that button, and those above it
     GoesThere)   // but the highest lit one switches off

// A button for each level, lit up to the chosen one. A press ends the show of the last win.
class SideBetLadder : public SideBetSelector {
public:
    void Populate(Ref<BaseSlotsMachineView> ownerMachineView) override;
    int HighestLevel() const override { return firstLevel + betSelectorsButtons.Count() - 1; }
    const List<Ref<SideBetButton>>& Buttons() const { return betSelectorsButtons; }

protected:
    void ShowLevel(bool isInteractable) override;

private:
    void OnBetToggle(int level);

    List<Ref<SideBetButton>> betSelectorsButtons;
    // 1 where the plain game has no button.
    int firstLevel = 0;
    LitPress litPress = LitPress::GoesThere;

    FIELDS(SideBetLadder, SideBetSelector, betSelectorsButtons, firstLevel, litPress)
};

// A picture of the chosen level between two buttons.
class SideBetStepper : public SideBetSelector {
public:
    void Populate(Ref<BaseSlotsMachineView> ownerMachineView) override;
    int HighestLevel() const override { return levelImages.Count() - 1; }

protected:
    void ShowLevel(bool isInteractable) override;

private:
    Ref<Button> upButton, downButton;
    List<Ref<SceneObject>> levelImages;

    FIELDS(SideBetStepper, SideBetSelector, upButton, downButton, levelImages)
};

}
