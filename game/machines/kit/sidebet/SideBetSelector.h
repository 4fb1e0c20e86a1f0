#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// The control with which the player chooses the level of a side bet. The machine only calls `Populate`: the control follows the logic's
// level by itself, and is locked unless the machine is at rest in the standard game.
class SideBetSelector : public BaseViewComponent {
public:
    bool IsValidComponent() override { return bool(helpButton) == bool(helpPopupContainer) && Base::IsValidComponent(); }
    virtual void Populate(Ref<BaseSlotsMachineView> ownerMachineView);

    int CurrentBetIndex() const { return currentBetIndex; }
    virtual int HighestLevel() const = 0;
    // With false, locks the control even while the machine is at rest.
    void ToggleAllButtonsInteraction(bool isInteractable);

protected:
    BaseSlotsMachineView& Machine() const { return *machine; }
    // Changes to the level that the player has chosen. Does nothing while the control is locked.
    void Choose(int level);
    std::int64_t BetAt(int level) const;
    virtual void ShowLevel(bool isInteractable) = 0;

private:
    // The buttons' animators forget their state while they are hidden. With 0 here, `Refresh` sets the buttons up again.
    void OnDisable() override { shownMultiplier = 0; }
    void OnUpdate() override;
    void Refresh();
    bool CanChange() const;
    void OpenHelpPopup();
    void HideHelpPopup();

    Ref<BaseSlotsMachineView> machine;
    int currentBetIndex = -1, numOfTouchRelease = 0;
    std::int64_t shownMultiplier = 0;
    bool isAllowed = true, isUnlocked = false;

    Ref<Button> helpButton;
    Ref<SceneObject> helpPopupContainer;

    OPTIONAL(helpButton, helpPopupContainer)
    FIELDS(SideBetSelector, BaseViewComponent, helpButton, helpPopupContainer)
};

// The button of one level in a `SideBetLadder`. It says what the level gives, and what the total bet is then. Its animator needs the
// parameters "IsChosen" and "IsLocked".
class SideBetButton : public BaseViewComponent {
public:
    const Ref<Button>& BetButton() const { return betButton; }
    // Whether the player has chosen this button's level of the side bet, or a higher one.
    bool IsOn() const { return isOn; }
    virtual void ShowState(bool isOn, bool isChosen, bool isInteractable);
    // `bet` is the total bet at that level, and `added` by how much that exceeds the total bet at the level below.
    virtual void ShowLevel(int level, std::int64_t bet, std::int64_t added = 0);

protected:
    void Say(const std::string& gift, const std::string& price);

private:
    std::string GiftOf(int level) const;

    bool isOn = false;

    Ref<Button> betButton;
    Ref<Animator> animator;
    Ref<Label> giftText, betText;
    // `giftKey` is the text that says what the player gets at this level, such as "{0} wilds". The word for {0} is the level's entry in the
    // setting `giftSetting`. If `giftKey` is empty, the label keeps the text of its template.
    std::string giftKey, giftSetting;

    FIELDS(SideBetButton, BaseViewComponent, betButton, animator, giftText, betText, giftKey, giftSetting)
};

// What a press does on the button of a level that is on already, and which buttons have a tick.
ENUM(LitPress,
     SwitchesOff, // switches off that level and all above it; all levels that are on have a tick
     GoesThere)   // chooses that level, or the one below if it is chosen already; only the chosen level has a tick

// A button for each level of a side bet. A higher level includes all lower ones, so their buttons are on, too.
class SideBetLadder : public SideBetSelector {
public:
    void Populate(Ref<BaseSlotsMachineView> ownerMachineView) override;
    int HighestLevel() const override { return firstLevel + betSelectorsButtons.Count() - 1; }
    const List<Ref<SideBetButton>>& Buttons() const { return betSelectorsButtons; }

protected:
    void ShowLevel(bool isInteractable) override;

private:
    void OnBetToggle(int level);
    int LevelBehind(int level) const;

    List<Ref<SideBetButton>> betSelectorsButtons;
    // The level of the first button. 1 if level 0 has no button.
    int firstLevel = 0;
    LitPress litPress = LitPress::GoesThere;

    FIELDS(SideBetLadder, SideBetSelector, betSelectorsButtons, firstLevel, litPress)
};

// Lets the player raise or lower the side bet by one level, with a button for each direction. Shows a picture of the chosen level, and on
// each button the total bet to which it leads.
class SideBetStepper : public SideBetSelector {
public:
    void Populate(Ref<BaseSlotsMachineView> ownerMachineView) override;
    int HighestLevel() const override { return levelImages.Count() - 1; }

protected:
    void ShowLevel(bool isInteractable) override;

private:
    Ref<Button> upButton, downButton;
    Ref<Label> upBetText, downBetText, giftText;
    List<Ref<SceneObject>> levelImages;
    // `giftText` says what the player gets for the chosen side bet. `giftKey` is the key of that text, and the setting `giftSetting` lists
    // the value to fill in for each level.
    std::string giftKey, giftSetting;

    OPTIONAL(giftText)
    FIELDS(SideBetStepper, SideBetSelector, upButton, downButton, upBetText, downBetText, giftText, levelImages, giftKey, giftSetting)
};

}
