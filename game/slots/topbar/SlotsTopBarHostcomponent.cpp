#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/casino/jackpots/MysteryProgressivesManager.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/notifications/BaseNotificationView.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/machine/WidgetPlace.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

COMPONENT(SlotsTopBarHostcomponent)

void SlotsTopBarHostcomponent::Populate(bool isCompetitive, GameMode gameMode, bool isAtMachine, bool isVertical) {
    Base::Populate(isCompetitive, gameMode, isAtMachine, isVertical);
    for (const char* end : {SlotsViewEvent::OnMachineIdle, PlayerHUDEvent::OnStoreClosed})
        GameEngine::AddEventListener(end, {this, &SlotsTopBarHostcomponent::ShowWaitingToasts});
}

std::string SlotsTopBarHostcomponent::TopBarAssetId(bool isVertical) const {
    return isVertical ? Base::TopBarAssetId(true) : GameSettings().DefaultSlotsTopBarTemplate();
}

void SlotsTopBarHostcomponent::ToggleCriticalButtons(bool isActive) {
    const auto bar = TopBarView();
    if (!bar) return;
    bar->ToggleHomeButton(isActive);
    bar->ToggleVipButton(isActive);
    bar->ToggleStoreButton(isActive);
}

bool SlotsTopBarHostcomponent::HoldsToasts() const {
    using State = BaseSlotsMachineView::MachineState;
    const bool isIdle = machineView->CurrentMachineState() == State::Idle && !machineView->IsHeld() && machineView->IsInStandardGame();
    return Base::HoldsToasts() || !isIdle || machineView->IsCovered();
}

bool SlotsTopBarHostcomponent::HoldsLevelUps() const {
    const Ref<StageVeil> veil = StageVeil::Of(*machineView);
    const bool isInFeature = !machineView->IsInStandardGame() || machineView->ActiveController()->IsFreeOfCharge() || machineView->IsHeld();
    return Base::HoldsLevelUps() || isInFeature || machineView->IsNextButtonMode() || (veil && veil->IsDown());
}

void SlotsTopBarHostcomponent::ShowWaitingToasts() { TopBarView()->DisplayNextPendingNotification(); }

void SlotsTopBarHostcomponent::Place(SceneObject& toast) {
    PlaceForToast(toast, *OwnerSceneObject().Parent()).Give(toast);
    for (const auto& notification : toast.GetAllInChildren<NotificationView>()) {
        notification->StandUpright();
        Start(ClearReels(notification));
    }
}

// Dismisses the toast if reels move to its place, as for a feature with a larger grid.
Routine SlotsTopBarHostcomponent::ClearReels(Ref<NotificationView> toast) {
    do co_await Seconds{0.2};
    while (toast && !LiesOnReels(toast->OwnerSceneObject(), *OwnerSceneObject().Parent()));
    if (toast) toast->DismissNotification();
}

static List<JackpotTypeEnum> GenerateExcludeList(const std::string& configId) {
    if (configId == GameSettings().GetText("SerpentMightConfigId")) return {JackpotTypeEnum::Bronze, JackpotTypeEnum::Silver};
    if (configId == GameSettings().GetText("PrismPotConfigId")) return {JackpotTypeEnum::Silver};
    return {};
}

void SlotsTopBarHostcomponent::CheckProgressivesView() {
    GameEngine::AddEventListener(BasePlayerStateEvent::OnMysteryProgressivesValuesUpdate,
                                 {this, &SlotsTopBarHostcomponent::OnMysteryProgressivesUpdated});
    const auto tickers = Cast<ProgressivesValuesDisplayView>(TopBarView()->ProgressivesTickersView());
    if (!tickers) return;
    const auto logic = machineView->BaseGameLogicController();
    const SlotsConfigVO& config = *logic->SlotsConfigVO();
    const bool hasMystery =
        MysteryProgressivesManager::Get()->HasMysteryProgressive(config.Id, MysteryProgressivesManager::CurrentSource());
    const bool hasStandard = useStandardTickers && config.HasProgressives;
    const bool isShown = !IsCompetitive() && (hasMystery || hasStandard);
    tickers->ToggleVisibility(isShown); // before Populate, as the animators of a hidden meter ignore values
    if (isShown)
        tickers->Populate({config.Id, logic->CurrentSpinBetMultiplier(), machineView, GenerateExcludeList(config.Id), !hasStandard});
}

// Shows the bar's jackpot meter again as a new mystery jackpot begins. The meter has hidden itself when the last one was won.
void SlotsTopBarHostcomponent::OnMysteryProgressivesUpdated() {
    if (const auto& tickers = TopBarView()->ProgressivesTickersView(); tickers && !tickers->IsVisible()) CheckProgressivesView();
}

}
