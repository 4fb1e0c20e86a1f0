#pragma once
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/slots/blocks/Windows.h"

namespace Com::Velquor::Corvane {

using BoughtWindowsLogic = WithWindows<SideBetLogic<>>;

// The button that buys an extra window of reels. A tap on the closed window does the same. `reelDimmerAnimator` darkens that window while
// it is closed, and `buttonDimmerAnimator` the button while it can't be pressed. Both need the triggers "IsEnabled" to darken and
// "IsDisabled" to clear.
class AdditionalBetToggleButton : public SideBetButton {
public:
    void ShowState(bool isOn, bool isChosen, bool isInteractable) override;
    void ShowLevel(int level, std::int64_t bet, std::int64_t added) override;

protected:
    void OnComponentReady() override;

private:
    std::optional<bool> isReelDimmed, isButtonDimmed;

    Ref<Animator> reelDimmerAnimator, buttonDimmerAnimator;
    Ref<Button> windowButton;
    // The total bet with which this window opens. It is written on the closed window.
    Ref<Label> priceText;

    FIELDS(AdditionalBetToggleButton, SideBetButton, reelDimmerAnimator, buttonDimmerAnimator, windowButton, priceText)
};

// A machine whose side bet buys extra windows, one more with each level. The base template of its screen is `boughtWindowsMachine`.
class BoughtWindowsMachineView : public WindowsMachineView {
public:
    bool IsValidComponent() override;
    void OnPopulate() override;
    // Whether the side bet has bought this window. Always true for the main one, `Windows::Main`.
    bool IsWindowEnabled(int window) const override { return window < ActiveController()->AdditionalBetIndex(); }

protected:
    // Adds the dividers of one window: the lights between its reels. Call it for the main window first, then for each extra one in order.
    void AddDividers(const List<Ref<Animator>>& animators, Lights::Names triggers = Lights::StateNames,
                     Lights::Reach reach = Lights::Reach::All);
    // Whether the lights between the reels of `window` follow the machine's new `state`. By default, only those of bought windows do.
    virtual bool DividersFollow(int window, MachineStates /*state*/) const { return IsWindowEnabled(window); }
    void SetMachineState(MachineStates state) override;

    Ref<SideBetLadder> betSelectorView;

private:
    List<Lights> dividers;

    FIELDS(BoughtWindowsMachineView, WindowsMachineView, betSelectorView)
};

}
