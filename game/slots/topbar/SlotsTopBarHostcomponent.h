#pragma once
#include "game/hud/topbar/TopBarHostComponent.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;
class NotificationView;

// The host on a machine's screen.
class SlotsTopBarHostcomponent : public TopBarHostComponent {
public:
    void Populate(bool isCompetitive = false, GameMode gameMode = GameMode::Standard, bool isAtMachine = true,
                  bool isVertical = false) override;
    std::string TopBarAssetId(bool isVertical) const override;
    // Holds toasts back until all is shown that the spin has won: one would tell of a jackpot while its wheel still turns.
    bool HoldsToasts() const override;
    // Holds level-ups back in a feature, where each cell may hold a prize, and a message would darken them.
    bool HoldsLevelUps() const override;
    void Place(SceneObject& toast) override;
    // Switches HOME, VIP and STORE.
    void ToggleCriticalButtons(bool isActive);
    const Ref<BaseSlotsMachineView>& MachineView() const { return machineView; }
    // Shows the bar's jackpot meter while the machine has something for it. From then on it comes back with the next mystery jackpot.
    void CheckProgressivesView();

protected:
    void OnComponentDestroyed() override;

private:
    void Listen(bool isOn);
    void ShowWaitingToasts();
    void OnMysteryProgressivesUpdated();
    Routine ClearReels(Ref<NotificationView> toast);

    Ref<BaseSlotsMachineView> machineView;
    bool useStandardTickers = false; // the machine's own jackpots too, not only the mystery one

    FIELDS(SlotsTopBarHostcomponent, TopBarHostComponent, machineView, useStandardTickers)
};

}
