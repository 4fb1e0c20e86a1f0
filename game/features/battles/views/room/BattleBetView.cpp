#include "game/features/battles/views/room/BattleBetView.h"

#include "engine/ui/graphics/Image.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotConfigControllers.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/battles/CompetitiveSlotsManager.h"
#include "game/features/battles/views/match/BattleMatchView.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/lobby/launcher/LauncherBetLevelButton.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BattleBetView)

namespace {

Ptr<TournamentTO> ActiveBattleTournament() {
    const Ptr<Tournament> active = Tournaments().ActiveTournament(TournamentDataSource::Battle);
    return active ? active->TournamentTO() : nullptr;
}

Ptr<SlotsConfigVO> BaseGameOf(CasinoGamesEnum game) {
    return GameEngine::GetConfigController<SlotsConfigConfigController>()->GetGameConfigVO(game);
}

}

void BattleBetView::Open(CasinoGamesEnum game) {
    const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
    const auto onLoaded = [lobby, game](bool isLoaded) {
        if (isLoaded) return Open(game);
        lobby->ToggleLobbyBarForSdIfApplicable(true, false);
        ShowRefusal("CompetitiveNotConnectedPopup");
    };
    if (!lobby->Windows().CheckIfAssetsAreLoaded({"BattleBetPopup"}, {lobby.Get(), onLoaded})) return;
    const auto view = PlayerHomeView::GetViewFromAvailableResources<BattleBetView>("BattleBetPopup");
    view->OwnerSceneObject().SetParentAndResetTransform(&lobby->OwnerSceneObject());
    view->Populate(game, lobby);
}

void BattleBetView::ShowRefusal(std::string_view subject, std::string_view button, Delegate<void()> onClosed) {
    const std::string keys(subject);
    ShowMessageBox({.title = keys + "Title",
                    .content = keys + "Content",
                    .confirmText = Format("{0}{1}", subject, button),
                    .resultCallback = {&Battles(), [onClosed] { onClosed(); }}});
}

void BattleBetView::OnComponentDestroyed() {
    if (OwnerHomeView && !OwnerHomeView->OwnerSceneObject().IsBeingDestroyed()) OwnerHomeView->ToggleLobbyBarForSdIfApplicable(true, false);
}

void BattleBetView::Listen(bool isOn) {
    using Event = CompetitiveSlotsManagerEvent;
    ToggleListener(isOn, Event::OnFindGameRequestSent, {this, &BattleBetView::OnFindGameRequestSent});
    ToggleListener(isOn, Event::OnFindGameRequestFailed, {this, &BattleBetView::OnFindGameRequestFailed});
    ToggleListener(isOn, Event::OnCompetitiveDisabled, {this, &BattleBetView::OnCompetitiveDisabled});
}

void BattleBetView::Populate(CasinoGamesEnum game, Ref<PlayerHomeView> homeView) {
    OwnerHomeView = std::move(homeView);
    TargetGameEnum = game;
    if (const auto tournament = ActiveBattleTournament()) NumberOfSpins = tournament->NoOfSpins;
    ImageExtension::LoadSprite(gameImage, CompetitiveSlotsManager::GameLogoOf(BaseGameOf(game)));
    findMatchButton->OnClick().Add({this, &BattleBetView::OnFindMatchButtonClick});
    for (int i = 0; i < std::min(betLevelButtons.Count(), Battles().GamesCost().Count()); ++i) AddBetLevelButton(i);
    matchCostDetailsTextField->SetText(GetLocalizedString("BattlePickBetLevelInstructions"));
    findMatchButton->SetInteractable(false);
}

bool BattleBetView::CanAfford(const CompetitiveGameCostInfo& tier) const {
    return CorvaneEngine::PlayerStats()->CanAfford(tier.TotalCost(NumberOfSpins));
}

void BattleBetView::AddBetLevelButton(int index) {
    const CompetitiveGameCostInfo& tier = Battles().GamesCost()[index];
    const auto button = allBetLevelButtons.Add(betLevelButtons[index]->Instantiate<LauncherBetLevelButton>(betLevelButtonContainer));
    const auto keepSelection = [this] {
        if (selectedBetLevelButton) selectedBetLevelButton->SetIsSelected(true);
    };
    button->Populate(
        {FormatCount(tier.TotalCost(NumberOfSpins)), {this, [this, index] { OnBetLevelSelected(index); }}, {this, keepSelection}});
    button->HideJackpotTextContainer();
    if (!CompetitiveSlotsManager::IsBetLevelUnlocked(tier)) button->LockBelowLevel(false, tier.UnlockLevel);
    else button->SetLock(CanAfford(tier), CanAfford(tier) ? "" : GetLocalizedString("BattleTournamentCannotAfford"));
}

void BattleBetView::OnBetLevelSelected(int index) {
    selectedBetLevelButton = allBetLevelButtons[index];
    for (const Ref<LauncherBetLevelButton>& button : allBetLevelButtons) button->Toggle(button == selectedBetLevelButton);
    const CompetitiveGameCostInfo& tier = selectedBattleCostInfo = Battles().GamesCost()[index];
    matchCostDetailsTextField->SetText(Format(GetLocalizedString("BattlePickBetCalculation"), FormatCount(tier.BetPerSpin()), NumberOfSpins,
                                              FormatCount(tier.TotalCost(NumberOfSpins))));
    findMatchButton->SetInteractable(CanAfford(tier));
}

// Searches for an opponent. But if the player's last battle still runs, or if he hasn't seen its result, takes him there instead.
void BattleBetView::OnFindMatchButtonClick() {
    if (OwnerHomeView && OwnerHomeView->PopupQueue().Show(LobbyCheck::LastBattle)) return Destroy();
    Listen(true);
    if (const auto tournament = ActiveBattleTournament(); tournament && tournament->IsActive())
        return void(Battles().FindGame(selectedBattleCostInfo, BaseGameOf(TargetGameEnum), NumberOfSpins));
    ShowRefusal("BattleTournamentEnded", "Confirm", {OwnerHomeView.Get(), &PlayerHomeView::ExitCurtains});
    Destroy();
}

void BattleBetView::OnFindGameRequestSent() {
    Listen(false);
    BattleMatchView::Create()->PopulateMatchmaking(NumberOfSpins);
    Destroy();
}

void BattleBetView::OnFindGameRequestFailed() {
    ShowRefusal("CompetitiveNotConnectedPopup");
    Destroy();
}

void BattleBetView::OnCompetitiveDisabled() {
    ShowRefusal("CompetitiveSuspended");
    Destroy();
}

}
