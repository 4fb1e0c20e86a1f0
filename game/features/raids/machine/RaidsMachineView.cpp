#include "game/features/raids/machine/RaidsMachineView.h"

#include "engine/core/values/Saturate.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/offers/OfferSchedule.h"
#include "game/features/offers/popups/SingleOfferViews.h"
#include "game/features/raids/machine/RaidPopups.h"
#include "game/features/raids/machine/RaidsGameController.h"
#include "game/features/raids/machine/widgets/RaidFUE.h"
#include "game/features/store/PurchaseFlow.h"
#include "game/features/store/StoreContract.h"
#include "game/notifications/MessageBox.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/celebration/BaseBigWinPopupView.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

// The raid machine's screen. The player bets energy here instead of coins, so there are no jackpots, and no views of features that go with
// bets of coins, such as the piggy bank.
class RaidsHomeView : public BaseSlotsHomeView {
public:
    void Populate(Ref<IBaseGameLogicController> logic, Ref<BaseFreeGameLogicController>, Ref<BaseBonusGameLogicController>,
                  const Ptr<RequestResumeGameServiceResponse>&) override {
        TopBarHostcomponent()->Populate(false, GameMode::Standard, true, logic->SlotsConfigVO()->IsVertical);
        SlotMachineView()->Populate(this, logic, nullptr, nullptr);
        if (const auto bigWin = OwnerSceneObject().GetInChildren<BaseBigWinPopupView>(Search::IncludeInactive)) bigWin->Populate(this);
        SlotMachineView()->StartBaseGameAudio();
        SlotMachineView()->ShowBaseMachineOnGameStart();
    }

    FIELDS(RaidsHomeView, BaseSlotsHomeView)
};

namespace {

constexpr const char* GuideId = "RaidsFUE";

bool HasPrizeToUse() { return Raids().CanRaid() || Raids().CanOpenStash(); }

void UseNextPrize() {
    if (Raids().CanRaid()) Raids().InvokePickEnemyRandomly();
    else Raids().InvokeOpenStash();
}

}

// Plays the sound of what a spin has won. If that lets the player attack others or open his stash of coins, he does all of it before the
// next spin.
class RaidsResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    // Lets the player use the attacks and the stash of coins that he has left from an earlier visit.
    void UseOldPrizes() {
        if (!HasPrizeToUse()) return;
        parentMachineView->SetCurrentMachineState(BaseSlotsMachineView::MachineState::ShowingResults);
        OverwriteCurrentStep(ResultStepEnum::End);
        ExecuteResultRenderEnd();
    }

protected:
    void ExecuteHighlightAllWinningSymbols() override {
        const std::string& win = Raids().GameController()->RaidsLogicController()->CurrentSpinResponse()->spinResult.winSymbol;
        const auto row = GameEngine::GetAllVOs<RaidSlotSymbolsPayoutVO>().Get(win);
        const auto symbol = row ? Logic()->GetSlotSymbolFromSymbolVOId(row->SlotSymbol) : nullptr;
        AudioUtils::PlayAudioClip(symbol ? symbol->SymbolVO()->SymbolSoundId : "RaidsBlankReward");
        if (symbol) parentMachineView->HomeViewAnimator()->SetTrigger("Match");
        Advance();
    }

    void ExecuteLowCoinsCheck() override { Advance(); }

    void ExecuteResultRenderEnd() override {
        AwaitCompletion(HasPrizeToUse());
        if (HasPrizeToUse()) UseNextPrize();
        else Base::ExecuteResultRenderEnd();
    }

private:
    void AwaitCompletion(bool isOn) {
        for (const char* event : {RaidsEvents::OnRaidStealComplete, RaidsEvents::OnOpenStashComplete})
            ToggleListener(isOn, event, {this, &RaidsResultsRenderer::ExecuteResultRenderEnd});
    }

    FIELDS(RaidsResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(RaidsHomeView)
COMPONENT(RaidsResultsRenderer)
COMPONENT(RaidsMachineView)

void RaidsMachineView::OnPopulate() {
    Base::OnPopulate();
    GameEngine::AddEventListener(RaidsEvents::OnEnemyPicked, {this, &RaidsMachineView::OnEnemyPicked});
    GameEngine::AddEventListener(RaidsEvents::OnRaidsEventEnded, {this, &RaidsMachineView::OnRaidsEventEnded});
    bottomBar->Populate(this);
    shieldView->UpdateShields();
    stashView->Populate(StatsView());
    for (int i = 0; i < attackerViews.Count(); ++i) attackerViews[i]->Populate(i);
    Cast<RaidsResultsRenderer>(ResultsRenderer())->UseOldPrizes();
    InfoButton()->OnClick().Add({this, &RaidsMachineView::OpenInstructions});
    if (!CorvaneEngine::PlayerStats()->WasOneTimePopupDisplayed(GuideId)) OpenInstructions();
    if (!Raids().IsEventActive()) OnRaidsEventEnded(); // the event has ended while the machine was loading
}

void RaidsMachineView::OnEnemyPicked(const RaidsEvent& event) {
    raidView->Populate(event.EnemyUserInfo, event.IsUserSelected, raidAnimator, popupParent);
    raidView->StartStealSequence();
}

void RaidsMachineView::OnRaidsEventEnded() {
    const auto leave = [] { GameEngine::GetService<CorvaneGameModulesManger>()->LoadPlayerHome(); };
    ShowMessageBox({.title = "RaidsEndedTitle",
                    .content = "RaidsEndedDescription",
                    .confirmText = "RaidsEndedConfirm",
                    .resultCallback = {this, leave},
                    .showCloseButton = true});
}

void RaidsMachineView::OpenInstructions() {
    CorvaneEngine::PlayerStats()->OnOneTimePopupDisplayed(GuideId);
    OpenRaidPopup<RaidFUE>(GuideId, popupParent)->Populate();
}

bool RaidsMachineView::IsReadyToSpin() const {
    const auto* store = GameEngine::FindService<IStore>();
    return ActiveController() && !Raids().CanRaid() && !(store && store->IsStoreOpen()) && Base::IsReadyToSpin();
}

void RaidsMachineView::RefreshSpinButton() {
    Base::RefreshSpinButton();
    bottomBar->ShowSpinState(IsSpinning(), SpinButtonText()->Text() == GetLocalizedString("StopButtonLabel"),
                             NumberOfAutoSpins() == EndlessSpins);
}

bool RaidsMachineView::BlockCriticalButtons() const { return IsShowingWinnings() && (HasPrizeToUse() || Raids().IsRecordDue()); }

void RaidsMachineView::ToggleCriticalButtons(bool active) {
    InfoButton()->SetInteractable(active);
    bottomBar->getMoreButton->SetInteractable(active);
}

// Offers the player energy, with which he pays for spins at this machine instead of coins.
void RaidsMachineView::ShowLowCoinsPopup(ModalPopupCallback) {
    const Ptr<StoreOfferTO> offer = OfferSchedule::RaidOffer();
    if (!offer) return;
    GameEngine::AssetsManager()->LoadAsset(offer->AssetId, {this, [this, offer](const Ptr<IGameAsset>&) { OpenOffer(offer); }}, {});
}

void RaidsMachineView::OpenOffer(const Ptr<StoreOfferTO>& offer) {
    if (lowEnergyPopup) return;
    lowEnergyPopup = OpenRaidPopup<LowRaidsEnergyPopupView>(offer->AssetId, popupParent);
    lowEnergyPopup->Populate(offer, {this, &RaidsMachineView::OnGetMoreClosed});
}

void RaidsMachineView::OnGetMoreClosed(Ptr<StoreProductVO> product, Ptr<StoreOfferTO>, bool isBought) {
    if (!isBought) {
        CloseOffer();
        if (!CanAffordSpin()) bottomBar->TellOfLowEnergy(); // shows the hint again, which the offer has covered
        return;
    }
    PurchaseFlow::Buy(product, {.onSuccess = {this, &RaidsMachineView::CloseOffer},
                                .onEnded = {this, &RaidsMachineView::CloseOffer},
                                .onBusy = {this, [this](bool isBusy) { bottomBar->getMoreButton->SetInteractable(!isBusy); }}});
}

void RaidsMachineView::CloseOffer() {
    if (const auto popup = std::exchange(lowEnergyPopup, {})) popup->Destroy();
}

void RaidsMachineView::RecordSpinResultAnalyticsWithGameId(const std::string&, const std::string&) {
    const RaidSpinResult& result = Raids().GameController()->RaidsLogicController()->CurrentSpinResponse()->spinResult;
    std::int64_t total = 0;
    for (const RaidStorageItem& reward : result.rewards) total = Saturate::Add(total, reward.amount);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordRaidSpinResult(result.rewards.At(0).itemType, result.betMultiplier, total, Raids().StoredCoins());
}

}
