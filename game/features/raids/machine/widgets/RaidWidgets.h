#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/BaseStorageEvent.h"
#include "game/features/raids/RaidsRecords.h"
#include "game/features/raids/lobby/RaidsEnergyBar.h"
#include "game/notifications/BaseTooltip.h"
#include "game/profile/images/PlayerProfileImageView.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// The raid machine's bottom bar, with an energy bar instead of the win meter. `RaidsMachineView` controls it.
class RaidBottomBar : public BaseViewComponent {
public:
    void Populate(Ref<BaseSlotsMachineView> machine);
    MachineControls Controls() const { return {spinButton, spinButtonText, spinButtonSubText, bettingView, infoButton, autoSpinSelector}; }
    void ShowSpinState(bool isSpinning, bool stops, bool isEndless);

protected:
    void OnComponentReady() override;

private:
    friend class RaidsMachineView;

    void SetBetLevel();
    void TellOfLowEnergy() { lowEnergyTooltip->ToggleTooltip(true); }

    Ref<BaseSlotsMachineView> machineView;
    Ref<BaseSlotsBettingView> bettingView;
    Ref<Button> spinButton, getMoreButton, infoButton;
    Ref<Animator> spinButtonAnimator;
    Ref<AutoSpinSelectorView> autoSpinSelector;
    Ref<Label> spinButtonText, spinButtonSubText, betEnergyText;
    Ref<RaidsEnergyBar> energyBar;
    Ref<BaseTooltip> lowEnergyTooltip;
    List<Ref<SceneObject>> betEnergySegments;

    FIELDS(RaidBottomBar, BaseViewComponent, bettingView, spinButton, getMoreButton, infoButton, spinButtonAnimator, autoSpinSelector,
           spinButtonText, spinButtonSubText, betEnergyText, energyBar, lowEnergyTooltip, betEnergySegments)
};

// Shows an icon for each of the player's shields.
class RaidShieldView : public BaseViewComponent {
public:
    void UpdateShields();

protected:
    void OnComponentReady() override;

private:
    void OnItemStored(const BaseStorageEvent& event);

    List<Ref<Animator>> shieldAnimators;

    FIELDS(RaidShieldView, BaseViewComponent, shieldAnimators)
};

// One of the latest raids against the player: who it was, how many coins he took, and how long ago.
class RaidAttackHistoryView : public BaseViewComponent {
public:
    void Populate(int index);

protected:
    void OnUpdate() override;

private:
    void Refresh();
    void OnUpdateAttackerText();
    Routine ShowPicture(AttackerInfo raid);

    int attackerInfoIndex = 0;
    std::optional<AttackerInfo> currentAttackerInfo;
    std::int64_t shownSecond = -1;
    Running picture;
    Ref<PlayerProfileImageView> profileImageView;
    Ref<Label> userName, amountStolen, stolenFromAt;
    Ref<Animator> animator;

    CALLS(RaidAttackHistoryView, OnUpdateAttackerText)
    FIELDS(RaidAttackHistoryView, BaseViewComponent, profileImageView, userName, amountStolen, stolenFromAt, animator)
};

}
