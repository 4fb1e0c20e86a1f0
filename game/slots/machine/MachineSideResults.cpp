#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/logic/LowerBet.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/logic/SpinRecord.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/notifications/MessageBox.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/machine/IMachineGuest.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

// Gives the player the items and cards that the last spin has won. Looks at the logic of all game modes, as that spin may have started
// another mode.
void BaseSlotsMachineView::EvaluateRewards() {
    for (const auto& logic : std::initializer_list<Ref<BaseSlotsLogicController>>{baseLogic, freeLogic, bonusLogic}) {
        if (!logic) continue;
        SpinRewards::EvaluateRegularRewards(*logic);
        SpinRewards::EvaluateCollectionRewards(*logic);
    }
}

void BaseSlotsMachineView::OnTournamentRankUp(const Ptr<IGameEvent>& event) {
    if (const auto rankUp = Cast<SlotsControllerEvent>(event)) spinRewards.OnTournamentRankUp(rankUp->Amount);
}

void BaseSlotsMachineView::EvaluateTournamentRank() {
    if (const std::int64_t rank = spinRewards.TakeRankToAnnounce(); rank != 0)
        for (const auto& guest : Guests()) guest->OnRankUp(rank);
}

void BaseSlotsMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    RecordSpinResultAnalyticsWithGameId(ActiveSlotsConfigVO()->Id, featureGameType);
}

void BaseSlotsMachineView::RecordSpinResultAnalyticsWithGameId(const std::string& gameId, const std::string& featureGameType) {
    RecordSpinResultWith([&](FinishedSpin& spin) {
        spin.gameId = gameId;
        if (!featureGameType.empty()) spin.featureGameType = featureGameType;
    });
}

void BaseSlotsMachineView::RecordSpinResultWith(const std::function<void(FinishedSpin&)>& change) const {
    SpinRecord::Send(*ActiveController(), [&](FinishedSpin& spin) {
        spin.isTurboMode = isInTurboMode;
        spin.isAutoSpin = IsAutoSpin();
        spin.isHyperBonus = isHyperBonusActive;
        change(spin);
    });
}

bool BaseSlotsMachineView::DisplayBigWinRateUsPopup(double multiplier, Delegate<void()> onClose) {
    return !IsInCompetitiveGame() && Guests().Any([&](const auto& guest) { return guest->ShowBigWin(multiplier, onClose); });
}

void BaseSlotsMachineView::OnFacebookIncentiveReceived() {
    if (const auto stats = StatsView()) stats->Refresh();
}

// Returns a lower bet that the player could pay at the same machine in the main lobby. Returns an empty one unless he is in the high-roller
// room or a team tournament: everywhere else, the machine already offers its lowest bets.
static BetStep StepToMainLobby(const SlotsConfigVO& machine) {
    const List<std::int64_t>& multipliers = machine.MultipliersList();
    const bool hasLowerBets = CorvaneEngine::IsHighRoller() || CorvaneEngine::GameMode() == GameMode::TeamMiniTournaments;
    return hasLowerBets ? StepToLowerBet(machine.MinBet, multipliers, multipliers.Count()) : BetStep();
}

static void TakeBetOfMainLobby(const SlotsConfigVO& machine) {
    const int step = StepToMainLobby(machine).steps;
    if (step == 0) return;
    CorvaneEngine::SetGameMode(GameMode::Standard);
    GameEngine::GetService<CorvaneGameModulesManger>()->LoadCasinoGame(machine.CasinoGamesEnum(), machine.MinBet,
                                                                       machine.MultipliersList()[machine.MultipliersList().Count() + step]);
}

void BaseSlotsMachineView::ShowLowCoinsPopup(ModalPopupCallback popupActionCallback) {
    const std::int64_t lowerBetHere = BettingView()->LowerBet().bet;
    const std::int64_t lowerBet = CanAffordSpin() ? 0 : lowerBetHere > 0 ? lowerBetHere : StepToMainLobby(*ActiveSlotsConfigVO()).bet;
    isModalPopupDisplayed =
        bool(ShowMessageBox({.title = "SlotNotEnoughRegularCurrencyTitle",
                             .content = "SlotNotEnoughRegularCurrencyContent",
                             .confirmText = "SlotNotEnoughRegularCurrencyButton",
                             .resultCallback = std::move(popupActionCallback),
                             .showCloseButton = true,
                             .optionalParams = lowerBet > 0 ? JsonValue::Object({{"LowerBet", lowerBet}}) : JsonValue()},
                            GameSettings().LowCoinsPopupAssetId()));
}

void BaseSlotsMachineView::OnOutOfCoinsPopupResult(int result, const JsonValue&) {
    const bool opensStore = result == ModalPopupResultCode::PrimaryAction;
    isModalPopupDisplayed = false;
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordNotEnoughPopupAction(opensStore ? "open_store_from_not_enough_credit_popup" : "close_not_enough_credit_popup");
    if (opensStore) RequestOpenStoreWindow();
    else if (result != ModalPopupResultCode::SecondaryAction) return;
    else if (BettingView()->LowerBet().bet > 0) BettingView()->TakeLowerBet();
    else TakeBetOfMainLobby(*ActiveSlotsConfigVO());
}

void BaseSlotsMachineView::RequestOpenStoreWindow() {
    for (const auto& guest : Guests()) guest->OnCoinsWanted();
}

bool BaseSlotsMachineView::IsBingoEnabled() const { return GameSettings().AllowBingo() && !IsInCompetitiveGame() && !IsInvitational(); }

List<Ref<IMachineGuest>> BaseSlotsMachineView::Guests() const {
    return ownerHomeView ? ownerHomeView->Guests().All<IMachineGuest>() : List<Ref<IMachineGuest>>();
}

bool BaseSlotsMachineView::IsCovered() const {
    return Guests().Any([](const auto& guest) { return guest->CoversMachine(); });
}

}
