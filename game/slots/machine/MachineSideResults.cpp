#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/logic/SpinRecord.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/piggybank/PiggyBankContract.h"
#include "game/features/rateus/RateUsContract.h"
#include "game/features/store/StoreContract.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/notifications/MessageBox.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

// Rewards and rank

// Of every mode: the spin that brought them may have changed the mode since.
void BaseSlotsMachineView::EvaluateRewards() {
    for (const auto& logic : std::initializer_list<Ref<ISlotsLogicController>>{baseLogic, freeLogic, bonusLogic}) {
        if (!logic) continue;
        SpinRewards::EvaluateRegularRewards(*logic);
        SpinRewards::EvaluateCollectionRewards(*logic);
    }
}

void BaseSlotsMachineView::OnTournamentRankUp(const Ptr<IGameEvent>& event) {
    if (const auto rankUp = Cast<SlotsControllerEvent>(event)) spinRewards.OnTournamentRankUp(rankUp->Amount);
}

void BaseSlotsMachineView::EvaluateTournamentRank() {
    const std::int64_t rank = spinRewards.TakeRankToAnnounce();
    ITournaments* tournaments = GameEngine::FindService<ITournaments>();
    if (rank != 0 && tournaments) tournaments->AnnounceRank(rank, ActiveController()->TournamentTier());
}

// Analytics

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
    IRateUs* rateUs = GameEngine::FindService<IRateUs>();
    const auto required = double(GameSettings().RateUsBigWinMultiplierRequired());
    return rateUs && multiplier >= required && !IsInCompetitiveGame() &&
           rateUs->DisplayPopup(RateUsReasonsEnum::BigWin, std::move(onClose));
}

// Level-ups: the full popup pauses the reels, the mini one lets them turn.

void BaseSlotsMachineView::ToggleMiniLevelUpPopup(bool isOn) {
    if (!ownerHomeView) return;
    ownerHomeView->TopBarHostcomponent()->TopBarView()->SetIsMiniLevelUpPopups(isOn);
    const auto hear = [isOn](const char* event, const GameEventListener& listener) {
        if (isOn) GameEngine::RemoveEventListener(event, listener);
        else GameEngine::AddEventListener(event, listener);
    };
    hear(PlayerStatsEvent::OnLevelUp, {this, &BaseSlotsMachineView::OnLevelUpEvent});
    hear(PlayerHUDEvent::OnLevelUpPopupClosed, {this, &BaseSlotsMachineView::OnLevelUpPopupClosed});
}

void BaseSlotsMachineView::OnLevelUpPopupClosed(const Ptr<IGameEvent>&) {
    StatsView()->Refresh();
    ResumeSpin(Reels());
}

void BaseSlotsMachineView::OnFacebookIncentiveReceived() {
    if (const auto stats = StatsView()) stats->AnimateRegularCurrencyUpdate(0.5f);
}

// Out of coins or chips

void BaseSlotsMachineView::ShowLowCoinsPopup(ModalPopupCallback popupActionCallback) {
    isModalPopupDisplayed = bool(ShowMessageBox({.title = "SlotNotEnoughRegularCurrencyTitle",
                                                 .content = "SlotNotEnoughRegularCurrencyContent",
                                                 .confirmText = "SlotNotEnoughRegularCurrencyButton",
                                                 .resultCallback = std::move(popupActionCallback),
                                                 .showCloseButton = true},
                                                GameSettings().LowCoinsPopupAssetId()));
}

void BaseSlotsMachineView::OnOutOfCoinsPopupResult(int result, const JsonValue&) {
    const bool opensStore = result == ModalPopupResultCode::PrimaryAction;
    isModalPopupDisplayed = false;
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordNotEnoughPopupAction(opensStore ? "open_store_from_not_enough_credit_popup" : "close_not_enough_credit_popup");
    if (opensStore) RequestOpenStoreWindow();
}

void BaseSlotsMachineView::RequestOpenStoreWindow() {
    GiveControlsBack();
    if (IStore* store = GameEngine::FindService<IStore>()) store->OpenStore();
}

void BaseSlotsMachineView::OnInvitationalEnded() {
    if (IsInvitational()) ShowTournamentEndedPopup("InvitationalTournamentEndedTitle", "InvitationalTournamentEndedContent");
}

void BaseSlotsMachineView::ShowTournamentEndedPopup(const char* titleKey, const char* contentKey) {
    if (std::exchange(isModalPopupDisplayed, true)) return;
    ToggleAutoSpin(false);
    ShowMessageBox({.title = titleKey,
                    .content = contentKey,
                    .confirmText = "InvitationalTournamentEndedConfirm",
                    .resultCallback = {this, &BaseSlotsMachineView::OnTournamentEndedPopup},
                    .showCloseButton = true});
}

void BaseSlotsMachineView::OnTournamentEndedPopup() {
    CorvaneEngine::SetGameMode(GameMode::Standard);
    GameEngine::Reload();
}

// Bingo and the piggy bank

bool BaseSlotsMachineView::IsBingoEnabled() const { return GameSettings().AllowBingo() && !IsInCompetitiveGame() && !IsInvitational(); }

bool BaseSlotsMachineView::ShowPiggyBank(bool lowCoins) {
    IPiggyBank* piggyBank = GameEngine::FindService<IPiggyBank>();
    if (piggyBank) piggyBank->Open(lowCoins);
    return piggyBank;
}

void BaseSlotsMachineView::UpdatePiggyBankNotification() {
    const IPiggyBank* piggyBank = GameEngine::FindService<IPiggyBank>();
    if (bottomBarView) bottomBarView->PiggyBankNotification()->SetActive(piggyBank && piggyBank->IsPiggyBankFull());
}

void BaseSlotsMachineView::FeedPiggyBank() {
    UpdatePiggyBankNotification();
    const IPiggyBank* piggyBank = GameEngine::FindService<IPiggyBank>();
    if (bottomBarView && piggyBank && !piggyBank->IsPiggyBankFull()) bottomBarView->PopPiggyBank();
}

}
