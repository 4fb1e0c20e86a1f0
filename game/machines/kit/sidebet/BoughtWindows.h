#pragma once
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/slots/blocks/Windows.h"

namespace Com::Velquor::Corvane {

using BoughtWindowsLogic = WithWindows<SideBetLogic<>>;

// The button that buys a window, as the closed window itself does. Its two dimmers darken on "IsEnabled" and clear on "IsDisabled".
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
    // On the closed window.
    Ref<Label> priceText;

    FIELDS(AdditionalBetToggleButton, SideBetButton, reelDimmerAnimator, buttonDimmerAnimator, windowButton, priceText)
};

// A machine whose side bet buys its extra windows, one more with each level; its screen starts from boughtWindowsMachine.
class BoughtWindowsMachineView : public WindowsMachineView {
public:
    bool IsValidComponent() override;
    void OnPopulate() override;
    // Takes Windows::Main too.
    bool IsWindowEnabled(int window) const override { return window < ActiveController()->AdditionalBetIndex(); }

protected:
    // Gives the next window its dividers, the main one first.
    void AddDividers(const List<Ref<Animator>>& animators, Lights::Names triggers = Lights::StateNames,
                     Lights::Reach reach = Lights::Reach::All);
    // Whether the dividers of that window follow the cabinet into the state.
    virtual bool DividersFollow(int window, MachineStates /*state*/) const { return IsWindowEnabled(window); }
    void SetMachineState(MachineStates state) override;

    Ref<SideBetLadder> betSelectorView;

private:
    List<Lights> dividers;

    FIELDS(BoughtWindowsMachineView, WindowsMachineView, betSelectorView)
};

}
