#pragma once
#include "game/hud/topbar/TopBarHostComponent.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;
class NotificationView;

class SlotsTopBarHostcomponent : public TopBarHostComponent {
public:
    void Populate(bool isCompetitive = false, GameMode gameMode = GameMode::Standard, bool isAtMachine = true,
                  bool isVertical = false) override;
    std::string TopBarAssetId(bool isVertical) const override;
    // Whether toasts must wait: until everything that the spin has won is shown. Otherwise, one could announce a jackpot while the wheel
    // for it still turns.
    bool HoldsToasts() const override;
    // Whether the message about a new level must wait: until a feature is over, as the message would cover the prizes on the reels.
    bool HoldsLevelUps() const override;
    void Place(SceneObject& toast) override;
    // Enables or disables the buttons HOME, VIP and STORE.
    void ToggleCriticalButtons(bool isActive);
    const Ref<BaseSlotsMachineView>& MachineView() const { return machineView; }
    // Shows the top bar's jackpot meter if a mystery jackpot runs at this machine or, with `useStandardTickers`, if the machine has
    // jackpots of its own. Otherwise hides it until a mystery jackpot begins. In a battle it is always hidden.
    void CheckProgressivesView();

private:
    void ShowWaitingToasts();
    void OnMysteryProgressivesUpdated();
    Routine ClearReels(Ref<NotificationView> toast);

    Ref<BaseSlotsMachineView> machineView;
    bool useStandardTickers = false; // whether the bar's jackpot meter also shows the machine's own jackpots, and not only mystery jackpots

    FIELDS(SlotsTopBarHostcomponent, TopBarHostComponent, machineView, useStandardTickers)
};

}
