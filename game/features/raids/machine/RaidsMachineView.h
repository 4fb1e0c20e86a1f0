#pragma once
#include "game/features/raids/RaidsGateway.h"
#include "game/features/raids/RaidsManager.h"
#include "game/features/raids/machine/attack/RaidView.h"
#include "game/features/raids/machine/widgets/RaidStashView.h"
#include "game/features/raids/machine/widgets/RaidWidgets.h"
#include "game/features/store/StoreRecords.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

class LowRaidsEnergyPopupView;

// The raid machine, at which the player spins for energy and steals from enemies. It has a bottom bar of its own.
class RaidsMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override;

    MachineControls Controls() const override { return bottomBar->Controls(); }
    std::int64_t ActiveCurrency() const override { return Raids().StoredEnergy(); }
    bool IsReadyToSpin() const override;
    bool IsRequestUnderWay() const override { return Base::IsRequestUnderWay() || Raids().Gateway()->IsBusy(); }
    // True while the player steals from an enemy, or collects his stash: the coins that he has won here and not collected yet.
    bool BlockCriticalButtons() const override;
    // Offers energy instead of coins, as the machine is played with energy.
    void ShowLowCoinsPopup(ModalPopupCallback) override;
    void RecordSpinResultAnalyticsWithGameId(const std::string&, const std::string&) override;

protected:
    void RefreshSpinButton() override;
    void ToggleCriticalButtons(bool active) override;

private:
    void OpenInstructions();
    void OnEnemyPicked(const RaidsEvent& event);
    void OnRaidsEventEnded();
    void OnGetMoreClosed(Ptr<StoreProductVO> product, Ptr<StoreOfferTO>, bool isBought);
    void OpenOffer(const Ptr<StoreOfferTO>& offer);
    void CloseOffer();

    Ref<LowRaidsEnergyPopupView> lowEnergyPopup;
    Ref<Animator> raidAnimator;
    Ref<RaidBottomBar> bottomBar;
    Ref<RaidShieldView> shieldView;
    List<Ref<RaidAttackHistoryView>> attackerViews;
    Ref<RaidStashView> stashView;
    Ref<RaidView> raidView;
    Ref<SceneObject> popupParent;

    FIELDS(RaidsMachineView, BaseSlotsMachineView, raidAnimator, bottomBar, shieldView, attackerViews, stashView, raidView, popupParent)
};

}
