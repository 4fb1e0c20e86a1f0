#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/machine/CollectWin.h"
#include "game/slots/machine/ResumedCoins.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/FreshReels.h"

namespace Com::Velquor::Corvane {

bool BaseSlotsMachineView::IsFreeGameTriggered() const {
    const auto data = Data();
    // If the spin has also won respins, the free game starts only after the last of these.
    return data && freeLogic && ActiveController().Get() == baseLogic.Get() && baseLogic->FreeSpinsToCome() > 0 && data->Run().left < 1;
}

bool BaseSlotsMachineView::IsExtraSpinsAwarded() const {
    const auto data = Data();
    return data && ((IsInFreeGame() && data->NumberOfExtraFreeSpins > 0) || (IsInBonusGame() && data->NumberOfExtraBonusSpins > 0));
}

void BaseSlotsMachineView::EnterFeature(SlotsGameModeEnum mode, Ref<BaseSlotsLogicController> controller) {
    currentGameMode = mode;
    SetActiveController(std::move(controller));
    currentInteractiveMusicIndex = 0;
}

MachineMode BaseSlotsMachineView::CurrentMode() const {
    return IsInFreeGame() ? MachineMode::Free : IsInBonusGame() ? MachineMode::Bonus : MachineMode::Base;
}

void BaseSlotsMachineView::ApplyMode(MachineMode mode) {
    OnlyIn::Apply(ownerHomeView ? ownerHomeView->OwnerSceneObject() : OwnerSceneObject(), mode);
    shownMode = mode;
    if (bottomBarView) bottomBarView->ShowWinsTimes(mode == MachineMode::Base ? 1 : Data()->WinsTimes(), winsTimesKey);
    ShowMode(mode);
}

void BaseSlotsMachineView::ShowCurrentMode() {
    if (shownMode != CurrentMode()) ApplyMode(CurrentMode());
}

void BaseSlotsMachineView::AsBaseGame(const Delegate<void()>& show) {
    const auto mode = std::exchange(currentGameMode, SlotsGameModeEnum::Standard);
    const auto played = ActiveController();
    SetActiveController(baseLogic);
    Guarded([&] { show(); });
    SetActiveController(played);
    currentGameMode = mode;
}

void BaseSlotsMachineView::ToggleNextButtonMode(bool isOn) {
    isNextButtonMode = isOn;
    if (!isOn && !IsHeld()) EndHaste();
}

void BaseSlotsMachineView::OpenSequence(const Ref<BaseSlotGameUISequenceView>& sequence, std::int64_t number) {
    ToggleNextButtonMode(true);
    ToggleAutoSpinSelector(false);
    WhenInSight(this, {this, [=, this] { sequence->StartSequence(this, number); }});
}

void BaseSlotsMachineView::RefreshSpinCounters() {
    if (IsInStandardGame()) return;
    const std::string current = ToText(IsInFreeGame() ? freeLogic->CurrentNumberOfSpins() : bonusLogic->CurrentNumberOfSpins());
    if (CurrentSpinText()->Text() != current) bottomBarView->FreeGamesContainer()->Get<Animator>()->SetTriggerIfActive("Count");
    CurrentSpinText()->SetText(current);
    TotalSpinsText()->SetText(ToText(IsInFreeGame() ? freeLogic->TotalNumberOfFreeSpins() : bonusLogic->TotalNumberOfBonusSpins()));
}

void BaseSlotsMachineView::ToggleFreeGamesContainer(bool isShown) { bottomBarView->ToggleFreeGames(isShown); }

void BaseSlotsMachineView::StartFreeGameSequence() {
    EvaluateRewards();
    ToggleHyperBonusOffer(false);
    EnterFeature(SlotsGameModeEnum::Free, freeLogic);
    freeLogic->NewGameReadyToStart(baseLogic->CurrentSpinBetMultiplier());
    RefreshSpinCounters();
    OpenSequence(freeGamesSequenceView, freeLogic->TotalNumberOfFreeSpins());
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnViewSwitchedToFreeGame, freeLogic, 1);
}

void BaseSlotsMachineView::OnFreeGamesSequenceComplete() {
    ShowCurrentMode();
    SwitchGameAudio(ActiveSlotsConfigVO()->AudioConfigVO());
    StartIncrementLoop();
    ToggleNextButtonMode(false);
    ToggleFreeGamesContainer(true);
    const auto renderer = ResultsRenderer();
    renderer->OnGameChanged(true);
    renderer->OverwriteCurrentStep(ResultStepEnum::FreeGameSequence);
    renderer->OnFreeGameSequenceCompleted();
    pause = 0;
}

// Whether extra spins get a message. On some machines one symbol after another adds a spin: there only the first is announced, as each
// message stops the game.
static bool IsExtraSpinNews(const BaseSlotsMachineView& machine) {
    const int extra = machine.Data()->NumberOfExtraFreeSpins;
    const auto before = machine.BaseGameLogicController()->CurrentSpinData();
    return !machine.IsInFreeGame() || extra > 1 || !before ||
           machine.FreeGameLogicController()->TotalNumberOfFreeSpins() - extra <= before->NumberOfFreeSpins;
}

void BaseSlotsMachineView::ShowAdditionalSpinsSequence() {
    if (IsInStandardGame()) return;
    const auto& sequence = IsInFreeGame() ? additionalFreeSpinsSequenceView : additionalBonusSpinsSequenceView;
    if (!sequence) return OnAdditionalGamesSequenceComplete();
    const auto caller = CallOutView::Of(*this);
    if (caller && !caller->IsTelling() && !IsExtraSpinNews(*this))
        return caller->Tell(GetLocalizedString("OneMoreSpin"), {this, [this] { OnAdditionalGamesSequenceComplete(); }},
                            bottomBarView->FreeGamesContainer());
    const int spins = IsInFreeGame() ? Data()->NumberOfExtraFreeSpins : Data()->NumberOfExtraBonusSpins;
    WhenInSight(this, {this, [=, this] { sequence->StartSequence(this, spins); }});
}

void BaseSlotsMachineView::OnAdditionalGamesSequenceComplete() {
    RefreshSpinCounters();
    ResultsRenderer()->OnAdditionalSpinSequenceCompleted();
}

void BaseSlotsMachineView::OnFreeGameEnded() {
    if (bonusLogic && Data()->NumberOfBonusSpins > 0) return SwitchToBonusGame();
    freeLogic->GameEnded();
    baseLogic->TakeMetersFrom(*freeLogic);
    SwitchToFeatureEnded();
}

void BaseSlotsMachineView::SwitchToBonusGame() {
    AudioUtils::StopAudioClip(IncrementLoopId());
    EnterFeature(SlotsGameModeEnum::Bonus, bonusLogic);
    freeLogic->GameEnded();
    bonusLogic->NewGameReadyToStart();
    RefreshSpinCounters();
    ToggleFreeGamesContainer(true);
    if (bonusGamesSequenceView) OpenSequence(bonusGamesSequenceView, bonusLogic->TotalNumberOfBonusSpins());
    else OnBonusGamesSequenceComplete();
}

void BaseSlotsMachineView::OnBonusGamesSequenceComplete() {
    ShowCurrentMode();
    ToggleNextButtonMode(false);
    SwitchToBonusGameAudio();
    pause = 0;
}

void BaseSlotsMachineView::OnBonusGameEnded() {
    bonusLogic->GameEnded();
    SwitchToFeatureEnded();
}

void BaseSlotsMachineView::SwitchToFeatureEnded() {
    if (const std::string loop = IncrementLoopId(); !loop.empty()) GameEngine::AudioManager()->ToggleMute(loop, true);
    bottomBarView->FoldFreeGames();
    OpenSequence(featureCompleteSequenceView, ResultsRenderer()->AccumulatedWinnings());
}

void BaseSlotsMachineView::OnFeatureCompleteSequenceEnded() {
    const double multiplier = double(ResultsRenderer()->AccumulatedWinnings()) / double(ActiveController()->PlayerBet());
    if (!DisplayBigWinRateUsPopup(multiplier, {this, &BaseSlotsMachineView::SwitchToStandardGame})) SwitchToStandardGame();
}

void BaseSlotsMachineView::SwitchToStandardGame() {
    if (ActiveController()->IsFatalGameError()) return;
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager(); analytics && reportsBoughtSpins && isHyperBonusActive)
        Guarded([&] { analytics->FireSpinResultEvent(); });
    const std::int64_t won = ResultsRenderer()->AccumulatedWinnings();
    ToggleHyperBonusOffer(true);
    AudioUtils::StopAudioClip(IncrementLoopId());
    CollectFeatureWinnings();
    EnterFeature(SlotsGameModeEnum::Standard, baseLogic);
    baseLogic->OnBackToStandardGame();
    ShowCurrentMode();
    SwitchGameAudio(baseLogic->SlotsConfigVO()->AudioConfigVO());
    ToggleNextButtonMode(false);
    ToggleFreeGamesContainer(false);
    ResultsRenderer()->OnGameChanged(false);
    ResultsRenderer()->SetWinsTextTo(won);
    isHyperBonusActive = false;
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnViewSwitchedToBaseGame, baseLogic, 1);
}

void BaseSlotsMachineView::CollectFeatureWinnings() {
    const auto isPlayed = [&](const BaseSlotsLogicController* logic) {
        return logic && logic->SlotsConfigVO()->Id == Data()->SlotConfigId;
    };
    if (isPlayed(freeLogic.Get()) || isPlayed(bonusLogic.Get())) CollectWin(*this, ResultsRenderer()->AccumulatedWinnings());
    else StatsView()->AnimateCurrencyById(ActiveController()->CurrencyId(), Withheld::CountSeconds);
}

void BaseSlotsMachineView::ResumeRun(const Ptr<BaseSlotDataSTO>& record) {
    Replay(record);
    ShowLastFace(*this);
    ResultsRenderer()->OnGameChanged(true);
    ResultsRenderer()->RefreshCoinsText();
}

bool BaseSlotsMachineView::IsResuming() const { return ownerHomeView && ownerHomeView->HasResumeDataOnInit(); }

void BaseSlotsMachineView::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    const Ptr<BaseSlotDataSTO> record = reply->CurrentGameSTO, baseRecord = reply->BaseGameSlotData;
    baseLogic->SetCurrentSpinData(baseRecord);
    baseLogic->SetAdditionalBetIndex(baseRecord->AdditionalBetIndex);
    ShowLastFace(*this); // the base game's reels may stay visible during the feature
    if (IsHyperBonusOffered()) isHyperBonusActive = record->ResumeHyperBonus;

    if (bonusLogic && record->NumberOfBonusSpins > 0) {
        EnterFeature(SlotsGameModeEnum::Bonus, bonusLogic);
        bonusLogic->SetResumeSTO(record);
    } else if (record->ResumeBaseGame && record->Run().left > 0) {
        ResumeRun(record);
    } else if (freeLogic && record->IsResumeFreeGame()) {
        EnterFeature(SlotsGameModeEnum::Free, freeLogic);
        freeLogic->NewGameReadyToStart(baseRecord->BetMultiplier);
        freeLogic->SetResumeSTO(record);
    }
    ApplyMode(CurrentMode());
    if (IsInStandardGame()) {
        StartBaseGameAudio();
    } else {
        ToggleHyperBonusOffer(false);
        homeViewAnimator->SetTriggerIfActive(IsInFreeGame() ? AnimatorFreeGameTriggerName() : AnimatorBonusGameTriggerName());
        RefreshSpinCounters();
        OnFreeGamesSequenceComplete();
    }

    if (!IsSpinPaidAtOnce()) WithholdResumedCoins(*this, record->AccumulatedWinnings);
    if (IsInStandardGame() && Run().left > 0) return;
    ActiveController()->InitiateReelSymbols();
    const List<int> indices = Data()->ResultIndices;
    const bool isBeforeFirstSpin = record->NumberOfFreeSpins > 0 && record->CurrentSpin == 0;
    for (int i = 0; i < std::min(indices.Count(), Reels().Count()); ++i)
        SetReelDisplayedSymbolOnResume(record, Reels()[i], isBeforeFirstSpin ? -1 : indices[i]);
    if (!IsInStandardGame() && !IsInCompetitiveGame()) ResultsRenderer()->RefreshCoinsText();
}

void BaseSlotsMachineView::SetReelDisplayedSymbolOnResume(const Ptr<BaseSlotDataSTO>&, Ref<BaseReelView> reel, int index) {
    reel->SetReelDisplayedSymbols(index);
}

void BaseSlotsMachineView::Replay(const Ptr<BaseSlotDataSTO>& record) {
    const GameEventListener onResult{this, &BaseSlotsMachineView::OnSpinResultReadyEvent};
    GameEngine::RemoveEventListener(SlotsControllerEvent::OnSpinResultReady, onResult);
    ActiveController()->SetCurrentSpinBetMultiplier(record->BetMultiplier);
    ActiveController()->OnSpinResultReceived(record);
    GameEngine::AddEventListener(SlotsControllerEvent::OnSpinResultReady, onResult);
    PopulateBettingView();
}

}
