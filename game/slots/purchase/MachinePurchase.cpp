#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/registry/MachineDescription.h"
#include "game/casino/services/SlotsServices.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/bingo/BingoContract.h"
#include "game/features/quests/QuestsContract.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

namespace Com::Velquor::Corvane {

bool BaseSlotsMachineView::HasHyperBonus() const { return hasHyperBonus && !IsInCompetitiveGame() && !IsInvitational(); }

bool BaseSlotsMachineView::IsHyperBonusOffered() const {
    return HasHyperBonus() && baseLogic && !baseLogic->SlotsConfigVO()->ShouldDisableHyperBonus;
}

void BaseSlotsMachineView::PopulateHyperBonus() {
    if (hyperBonusPopupView) hyperBonusPopupView->Hide();
    if (hyperBonusContainer) hyperBonusContainer->SetActive(IsHyperBonusOffered());
    if (IsHyperBonusOffered()) hyperBonusButton->SetOnClick({this, &BaseSlotsMachineView::OnHyperBonusButtonClick});
}

void BaseSlotsMachineView::ToggleHyperBonusOffer(bool isShown) {
    if (IsHyperBonusOffered()) hyperBonusContainer->SetActive(isShown);
}

void BaseSlotsMachineView::ToggleHyperBonusTextAnimationBool(bool isOn) {
    if (hyperBonusTextAnimator && hyperBonusButton->IsActiveAndEnabled()) hyperBonusTextAnimator->SetBoolIfActive("IsVisible", isOn);
}

void BaseSlotsMachineView::OnHyperBonusButtonClick() {
    if (!CanBuy()) return;
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordHyperBonusClick(CasinoGameEnum());
    hyperBonusPopupView->Populate(this);
    hyperBonusPopupView->Show();
    AudioUtils::PlayButtonSound();
    AudioUtils::PlayAudioClip(hyperBonusPopupView->PopupEnterSoundId());
    if (const std::string music = hyperBonusPopupView->HyperBonusPopupMusicSoundId(); !music.empty())
        GameEngine::AudioManager()->ChangeMusicLoop(music, 0.5f);
}

void BaseSlotsMachineView::OnHyperBonusCancel() {
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordHyperBonusCancel(CasinoGameEnum());
    SwitchGameAudio(baseLogic->SlotsConfigVO()->AudioConfigVO());
}

void BaseSlotsMachineView::RequestPurchaseHyperBonus(int hyperBonusIndex, int, std::int64_t cost, int additionalBetIndex,
                                                     const std::string& additionalParam) {
    if (IsInvitational()) GameEngine::LogError("Somehow managed to attempt a hyper bonus purchase during invitational!!");
    if (PlayerStats()->RegularCurrency() < cost) {
        ShowLowCoinsPopup({this, &BaseSlotsMachineView::OnOutOfCoinsPopupResult});
        return hyperBonusPopupView->Hide();
    }
    purchaseSpinner = GameEngine::UIManager()->HoldBlockerSpinner();
    Velquor::Start(Purchase(hyperBonusIndex, additionalBetIndex, additionalParam));
}

Routine BaseSlotsMachineView::Purchase(int hyperBonusIndex, int additionalBetIndex, std::string additionalParam) {
    auto purchase = PurchaseFreeGameService(baseLogic->SlotsConfigVO()->Id, baseLogic->PendingPlayerBetMultiplier(), hyperBonusIndex,
                                            additionalBetIndex, additionalParam,
                                            NameOf(LobbyTypeEnumHelpers::ToLobbyTypeEnum(CorvaneEngine::GameMode())),
                                            WithSlotData(*MachineDescription::Find(CasinoGameEnum())->slotData));
    co_await purchase;
    if (purchase) OnFreeGamePurchaseSuccess(purchase.Reply());
    else OnFreeGamePurchaseFail();
}

void BaseSlotsMachineView::OnFreeGamePurchaseFail() {
    purchaseSpinner = nullptr;
    hyperBonusPopupView->Populate(this);
}

std::int64_t BaseSlotsMachineView::PriceOf(int option) const {
    return Saturate::Multiply(hyperBonusPopupView->HyperSpinInfoDic()[option].second, baseLogic->PendingPlayerBetMultiplier());
}

void BaseSlotsMachineView::OnFreeGamePurchaseSuccess(const Ptr<PurchaseReply>& reply) {
    const int option = reply->HyperBonusIndex;
    if (!hyperBonusPopupView->HyperSpinInfoDic().HasIndex(option)) {
        GameEngine::LogError("[{0}] sells no option {1}", Title(), option);
        return OnFreeGamePurchaseFail();
    }
    const std::int64_t price = PriceOf(option);
    purchaseSpinner = nullptr;
    TakePrice(*reply);
    AdoptRecord(*reply);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) {
        const std::string miniTournament = baseLogic->MiniTournamentId();
        const auto* bingo = GameEngine::FindService<IBingo>();
        const std::optional<std::string> bingoId = bingo ? bingo->AnalyticsId() : std::nullopt;
        const auto* quests = GameEngine::FindService<IQuests>();
        const std::optional<std::string> questId = quests ? quests->ActiveQuestId() : std::nullopt;
        const std::optional<std::string> clanQuestId = quests ? quests->ActiveClanQuestId() : std::nullopt;
        std::string gameId = baseLogic->SlotsConfigVO()->Id;
        int spins = reply->SlotData->NumberOfFreeSpins;
        hyperBonusPopupView->DescribePurchase(gameId, spins);
        analytics->RecordHyperBonusPurchase(CasinoGameEnum(), gameId, spins, price, baseLogic->PendingPlayerBetMultiplier(),
                                            baseLogic->CurrentSpinMultiplierBetLevel(),
                                            miniTournament.empty() ? OptionalText() : miniTournament, bingoId, questId, clanQuestId);
    }
    hyperBonusPopupView->Hide();
    isHyperBonusActive = true;
    StartBought(option);
}

void BaseSlotsMachineView::TakePrice(const PurchaseReply& reply) {
    const std::int64_t price = PriceOf(reply.HyperBonusIndex);
    // Coins of an earlier win may still be flying to the top bar. Lets the bar's counter ignore them when they land. Otherwise it would
    // then show the new balance, and so give away what the bought feature is about to win.
    if (DooberManager* doobers = GameEngine::FindService<DooberManager>()) doobers->ClearCurrentDoober();
    const std::string coins = GameSettings().RegularCurrencyId();
    GameEngine::GetService<IStorageManager>()->Store(BaseStorageItem::FromStorageItemSTO({coins, -price}));
    baseLogic->UpdateLoyaltyRewards(price, baseLogic->PendingPlayerBetMultiplier());
}

void BaseSlotsMachineView::AdoptRecord(const PurchaseReply& reply) {
    // Logic and renderer forget what the last spin has won.
    baseLogic->OnBackToStandardGame();
    ResultsRenderer()->OnNewSpin();
    ResultsRenderer()->ClearMainWinnings();
    if (ProgressivesView()) ProgressivesView()->EndWin();

    const Ptr<BaseSlotDataSTO>& record = reply.SlotData;
    baseLogic->SetCurrentSpinData(record);
    baseLogic->SetCurrentSpinBetMultiplier(record->BetMultiplier);
    if (freeLogic) {
        freeLogic->NewGameReadyToStart(record->BetMultiplier);
        freeLogic->SetAdditionalBetIndex(record->AdditionalBetIndex);
    }
    FeatureState::Distribute({SlotsReply::Purchase, *record, reply.Slices});
    if (hyperBonusPopupView->PassAdditionalBetIndex())
        GameEngine::Dispatch<BaseSlotGameEvent>(BaseSlotGameEvent::OnAdditionalBetIndexChanged,
                                                freeLogic ? freeLogic->AdditionalBetIndex() : record->AdditionalBetIndex);
}

void BaseSlotsMachineView::StartBought(int) { StartFreeGameSequence(); }

}
