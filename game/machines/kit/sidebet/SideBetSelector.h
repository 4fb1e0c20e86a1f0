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
    // The total bet of a level.
    std::int64_t BetAt(int level) const;
    virtual void ShowLevel(bool isInteractable) = 0;

private:
    // Makes the buttons show their bets anew after a feature, as hidden ones forget what they show.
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

// One rung of a ladder: what a level gives, and the total bet that it leads to. Its animator has "IsChosen".
class SideBetButton : public BaseViewComponent {
public:
    const Ref<Button>& BetButton() const { return betButton; }
    // Whether the rung is on, as all rungs up to the chosen one are.
    bool IsOn() const { return isOn; }
    virtual void ShowState(bool isOn, bool isChosen, bool isInteractable);
    // `added` is by how much that total bet is above the level below.
    virtual void ShowLevel(int level, std::int64_t bet, std::int64_t added = 0);

protected:
    void Say(const std::string& gift, const std::string& price);

private:
    std::string GiftOf(int level) const;

    bool isOn = false;

    Ref<Button> betButton;
    Ref<Animator> animator;
    Ref<Label> giftText, betText;
    // A text with a place for the level's entry in the machine's setting. Without them the template has the words.
    std::string giftKey, giftSetting;

    FIELDS(SideBetButton, BaseViewComponent, betButton, animator, giftText, betText, giftKey, giftSetting)
};

// What a press does on a button that is on.
ENUM(LitPress,
     SwitchesOff, // that button, and those above it: each has a tick while it is on
     GoesThere)   // but the highest one, which alone has the tick, switches off

// A button for each level, on up to the chosen one. A press ends the show of the last win.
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
    // 1 where the plain game has no button.
    int firstLevel = 0;
    LitPress litPress = LitPress::GoesThere;

    FIELDS(SideBetLadder, SideBetSelector, betSelectorsButtons, firstLevel, litPress)
};

// A picture of the chosen level, and two buttons that say which total bet they lead to.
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
    // As on a SideBetButton.
    std::string giftKey, giftSetting;

    OPTIONAL(giftText)
    FIELDS(SideBetStepper, SideBetSelector, upButton, downButton, upBetText, downBetText, giftText, levelImages, giftKey, giftSetting)
};

}
