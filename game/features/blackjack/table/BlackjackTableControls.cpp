// The part of `BlackjackTableView` with the buttons for bets and actions, and with the popups that appear when a bet isn't possible.
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Taps.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/blackjack/BlackjackContract.h"
#include "game/features/blackjack/BlackjackSettings.h"
#include "game/features/blackjack/round/BlackjackSinglePlayerController.h"
#include "game/features/blackjack/table/BettingViewComponent.h"
#include "game/features/blackjack/table/BlackjackFeltView.h"
#include "game/features/blackjack/table/BlackjackHandView.h"
#include "game/features/blackjack/table/BlackjackTableView.h"
#include "game/features/store/StoreContract.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/hud/topbar/TopBarHostComponent.h"
#include "game/notifications/BaseTooltip.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

static void ShowTablePopup(const std::string& assetId, const char* titleKey, const char* contentKey, const char* confirmKey,
                           ModalPopupCallback onAnswer = {}, JsonValue parameters = {}) {
    ShowMessageBox({.title = titleKey,
                    .content = contentKey,
                    .confirmText = confirmKey,
                    .resultCallback = std::move(onAnswer),
                    .showCloseButton = true,
                    .optionalParams = std::move(parameters)},
                   assetId);
}

static BetStep StepToCheaperTable(int betLevelIndex) {
    return StepToLowerBet(1, GameSettings().BlackjackMinBetsList(false), betLevelIndex);
}

void BlackjackTableView::PopulateControls() {
    const auto settings = GameSettings<BlackjackSettings>();
    playerBettingView->Populate(controller->MinBet(), settings.BlackjackMinBetMultipliersList(), settings.BlackjackBetUp(),
                                settings.BlackjackBetDown());
    playerBettingView->AddBettingChangeCallback({this, &BlackjackTableView::OnBettingChange});
    OnBettingChange();

    playerBettingContainer->SetActive(true);
    playerActionsContainer->SetActive(true);
    for (const auto& [button, tooltip] :
         {std::pair(betViewInfoButton, betViewInfoTooltip), {playerViewInfoButton, playerViewInfoTooltip}}) {
        tooltip->Populate({});
        button->OnClick().Add({this, [shown = tooltip] { shown->ToggleTooltip(true); }});
    }
    ToggleBettingControls(false);
    ToggleActionControls(false);
    ToggleCriticalButtons(true);

    betButton->OnClick().Add({this, &BlackjackTableView::OnPlayerBetButtonClick});
    hitButton->OnClick().Add({this, [this] { OnActionButtonClick(BlackjackPlayerEvent::OnHitRequest, false); }});
    standButton->OnClick().Add({this, [this] { OnActionButtonClick(BlackjackPlayerEvent::OnStandRequest, false); }});
    splitButton->OnClick().Add({this, [this] { OnActionButtonClick(BlackjackPlayerEvent::OnSplitRequest, true); }});
    doubleButton->OnClick().Add({this, [this] { OnActionButtonClick(BlackjackPlayerEvent::OnDoubleRequest, true); }});
    exitButton->OnClick().Add({this, &BlackjackTableView::OnExitButtonClick});
}

// Which buttons can be pressed

bool BlackjackTableView::IsWaitingForPlayer() const {
    return (betButton->Interactable() && !playerBettingAnimator->IsBusy()) ||
           (standButton->Interactable() && !playerActionsAnimator->IsBusy());
}

// Shows or hides the panel on which the player bets. Its buttons stop working as soon as it begins to disappear, or a second tap would
// place a second bet.
void BlackjackTableView::ToggleBettingControls(bool isVisible) {
    playerBettingAnimator->SetBoolIfActive("IsVisible", isVisible);
    betButton->SetInteractable(isVisible);
    exitButton->SetInteractable(isVisible);
    playerBettingView->ToggleInteraction(isVisible);
}

void BlackjackTableView::ToggleActionControls(bool isVisible) {
    const BlackjackPlayer& player = *controller->SittingPlayer();
    playerActionsAnimator->SetBoolIfActive("IsVisible", isVisible);
    hitButton->SetInteractable(isVisible && player.ActiveHand->CanHit());
    standButton->SetInteractable(isVisible);
    splitButton->SetInteractable(isVisible && player.CanSplit());
    doubleButton->SetInteractable(isVisible && player.ActiveHand->CanDouble());
    if (!isVisible) return;
    ToggleCriticalButtons(true);
    if (isWaitingForCardAnimation) return DisableAllPlayerControls();
    // After each card the buttons have a new meaning, so the second tap of a double tap is ignored.
    Taps::Renew(*playerActionsContainer);
}

void BlackjackTableView::ToggleCriticalButtons(bool isOn) {
    topBarHost->TopBarView()->ToggleHomeButton(isOn);
    topBarHost->TopBarView()->ToggleStoreButton(isOn);
}

void BlackjackTableView::DisablePlayerButtonsInteraction() {
    for (const Ref<Button>& button : {hitButton, standButton, splitButton, doubleButton}) button->SetInteractable(false);
    ToggleCriticalButtons(false);
}

void BlackjackTableView::DisableAllPlayerControls() {
    betButton->SetInteractable(false);
    playerBettingView->ToggleInteraction(false);
    DisablePlayerButtonsInteraction();
}

void BlackjackTableView::RefreshPlayerActionAndArrows() {
    const BlackjackPlayer& player = *controller->SittingPlayer();
    ToggleActionControls(player.ActiveHand->IsInAction());
    if (!player.ActiveHand->IsInAction() || !player.HasMultiHands()) return;
    HideAllHandsArrows();
    ViewOf(player.ActiveHand)->ToggleArrow(true);
}

void BlackjackTableView::OnBettingChange() {
    const int lastIndex = GameSettings<BlackjackSettings>().BlackjackMinBetMultipliersList().Count() - 1;
    felt->ShowBet(playerBettingView->CurrentBet(), float(playerBettingView->CurrentMultiplierIndex()) / float(std::max(lastIndex, 1)));
}

void BlackjackTableView::OnPlayerBetButtonClick() {
    const std::int64_t bet = playerBettingView->CurrentBet();
    if (CheckInvitationalOver(true, true) || !CanAfford(bet)) return;
    ToggleActionControls(false);
    ToggleBettingControls(false);
    const int multiplierIndex = playerBettingView->CurrentMultiplierIndex();
    controller->SittingPlayer()->BetMultiplierIndex = multiplierIndex;
    GameEngine::Dispatch<BlackjackPlayerEvent>(BlackjackPlayerEvent::OnPlayerDealRequest, controller->SittingPlayer(), bet,
                                               multiplierIndex);
}

void BlackjackTableView::OnActionButtonClick(const char* request, bool needsStake) {
    if (CheckInvitationalOver(needsStake, false) || (needsStake && !CanAfford(playerBettingView->CurrentBet()))) return;
    DisablePlayerButtonsInteraction();
    GameEngine::Dispatch<BlackjackPlayerEvent>(request, controller->SittingPlayer());
}

void BlackjackTableView::OnExitButtonClick() {
    ToggleBettingControls(false);
    controller->Exit();
}

// Checks before a bet. `CanAfford` and `CheckInvitationalOver` also tell the player why he can't bet.

bool BlackjackTableView::CanAfford(std::int64_t amount) {
    const auto player = CorvaneEngine::PlayerStats();
    if (CorvaneEngine::IsInvitational() ? player->InvitationalCurrency() >= amount : player->CanAfford(amount)) return true;
    if (!CorvaneEngine::IsInvitational()) {
        topBarHost->TopBarView()->ToggleStoreButton(true);
        const std::int64_t ownLowerBet = playerBettingView->LowerBet().bet;
        const std::int64_t lowerBet = ownLowerBet > 0 ? ownLowerBet : StepToCheaperTable(controller->BetLevelIndex).bet;
        JsonValue parameters;
        if (controller->SittingPlayer()->ActiveHand->IsInAction()) parameters = JsonValue::Object({{"StaysHere", true}});
        else if (lowerBet > 0) parameters = JsonValue::Object({{"LowerBet", lowerBet}});
        ShowTablePopup(GameSettings().LowCoinsPopupAssetId(), "SlotNotEnoughRegularCurrencyTitle", "SlotNotEnoughRegularCurrencyContent",
                       "SlotNotEnoughRegularCurrencyButton", {this, &BlackjackTableView::OnOutOfCoinsPopupResult}, std::move(parameters));
    } else if (!controller->SittingPlayer()->ActiveHand->IsInAction()) {
        ChangeTableForChips();
    }
    GameEngine::DispatchEvent(BlackjackEvents::OnCannotAffordHand);
    return false;
}

void BlackjackTableView::OnOutOfCoinsPopupResult(int result, const JsonValue&) {
    const bool opensStore = result == ModalPopupResultCode::PrimaryAction;
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordNotEnoughPopupAction(opensStore ? "blackjack_open_store_from_not_enough_credit_popup"
                                                         : "blackjack_close_not_enough_credit_popup");
    if (opensStore) GameEngine::DispatchEvent(StoreEvents::OnOpenStoreRequest);
    else if (result == ModalPopupResultCode::SecondaryAction) TakeLowerBet();
}

void BlackjackTableView::TakeLowerBet() {
    if (playerBettingView->LowerBet().bet > 0) return playerBettingView->TakeLowerBet();
    ChangeTable(controller->BetLevelIndex + StepToCheaperTable(controller->BetLevelIndex).steps);
}

// Moves the player to a table that he has enough chips for, as he can't buy any.
void BlackjackTableView::ChangeTableForChips() {
    const List<std::int64_t>& minBets = GameSettings().BlackjackMinBetsList(true);
    int table = controller->BetLevelIndex;
    while (table > 0 && minBets[table] > CorvaneEngine::PlayerStats()->InvitationalCurrency()) --table;
    ChangeTable(table);
}

void BlackjackTableView::ChangeTable(int betLevelIndex) {
    if (betLevelIndex == controller->BetLevelIndex) return;
    controller->BetLevelIndex = betLevelIndex;
    playerBettingView->ChangeTable(GameSettings().BlackjackMinBetsList(CorvaneEngine::IsInvitational())[betLevelIndex]);
    OnBettingChange();
}

bool BlackjackTableView::CheckInvitationalOver(bool checkAffordability, bool reload) {
    if (!CorvaneEngine::IsInvitational()) return false;
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    const auto running = tournaments ? tournaments->RunningInvitational() : std::nullopt;
    if (running && (!checkAffordability || CorvaneEngine::PlayerStats()->InvitationalCurrency() >= running->lowestBet)) return false;

    const std::string popup = GameSettings().ModalPopup1AssetId();
    if (!running) ShowInvitationalTournamentEndedPopup();
    else if (reload)
        ShowTablePopup(popup, "InvitationalTournamentNotEnoughChips", "InvitationalTournamentNotEnoughChipsMessage",
                       "InvitationalTournamentEndedConfirm", {this, &BlackjackTableView::OnTournamentEndedPopup});
    else
        ShowTablePopup(popup, "InvitationalTournamentCannotAfford", "InvitationalTournamentCannotAffordMessage",
                       "InvitationalTournamentCannotAffordConfirm");
    return true;
}

void BlackjackTableView::ShowInvitationalTournamentEndedPopup() {
    ShowTablePopup(GameSettings().ModalPopup1AssetId(), "InvitationalTournamentEndedTitle", "InvitationalTournamentEndedContent",
                   "InvitationalTournamentEndedConfirm", {this, &BlackjackTableView::OnTournamentEndedPopup});
}

void BlackjackTableView::OnTournamentEndedPopup() {
    CorvaneEngine::SetGameMode(GameMode::Standard);
    GameEngine::Reload();
}

}
