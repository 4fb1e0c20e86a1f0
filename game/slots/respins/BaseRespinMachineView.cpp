#include "game/slots/respins/BaseRespinMachineView.h"

#include "engine/core/values/Random.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/slots/celebration/BaseBigWinPopupView.h"
#include "game/slots/celebration/JackpotName.h"
#include "game/slots/machine/CollectWin.h"
#include "game/slots/machine/ResumedCoins.h"
#include "game/slots/respins/PrizeLadder.h"
#include "game/slots/respins/RespinMachine.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseRespinMachineView)
COMPONENT(BaseRespinHomeView)

namespace {
using View = BaseRespinMachineView;
}

void BaseRespinHomeView::OnRespinOutroAnimationEndedEvent() { Cast<View>(SlotMachineView())->OnRespinOutroAnimationEndedEvent(); }

void View::OnPopulate() {
    Base::OnPopulate();
    respinStrips = ActiveController()->GetPositionReelsSymbols(RespinSetId());
    PopulateIndependentReels();
}

void View::PopulateIndependentReels() {
    if (grid.IsBuilt()) return;
    const auto logic = RespinLogicController();
    grid.Build(List<int>::Filled(logic->SlotsConfigVO()->ReelsVOs().Count(), logic->FixedNumberOfRows()), *independentReelTemplate,
               independentReelsContainer, this);
    independentReelsContainer->SetActive(false);
}

int View::AddGrid(const List<int>& rows, const Ref<SceneObject>& container, std::string_view name, const Ptr<Template>& cellTemplate) {
    Grid added;
    added.Build(rows, *(cellTemplate ? cellTemplate : independentReelTemplate), container, this, name);
    for (const auto& cell : added.Cells()) cell->SetExtraGrid(extraGrids.Count());
    container->SetActive(false);
    extraGrids.Add(std::move(added));
    return extraGrids.Count() - 1;
}

Ref<BaseRespinBaseGameLogicController> View::RespinLogicController() const {
    return Cast<BaseRespinBaseGameLogicController>(BaseGameLogicController());
}

void View::SetRespins(Respins next) {
    respins = next;
    const char* wait = next == Respins::Won ? "the respins' message" : next == Respins::Over ? "the respins' collection" : nullptr;
    const Delegate<void()> release = std::exchange(freeMachine, wait ? Hold(wait, nullptr, Waits::ForPlayer) : nullptr);
    release();
}

void View::ShowGrid(bool isShown) {
    reelsContainer->SetActive(!isShown);
    independentReelsContainer->SetActive(isShown);
    if (respinCounterContainer) respinCounterContainer->SetActive(isShown);
    if (const Ref<Label> total = CollectionTotalText(); total && !CollectsInWinMeter()) total->SetText("");
    if (isShown) ShowRespinsLeft(TotalNumOfRespins());
    const auto ladder = OwnerSceneObject().GetInChildren<PrizeLadder>();
    if (ladder && isShown) ladder->Open(*CurrentRespinSTO());
    else if (ladder) ladder->Close();
}

void View::ShowRespinsLeft(int left) {
    if (!respinCounterText) return;
    const std::string& key = left == 1 && !oneRespinKey.empty() ? oneRespinKey : manyRespinsKey;
    respinCounterText->SetText(key.empty() ? ToText(left) : Format(GetLocalizedString(key), left));
}

void View::OnResultRenderCompleted() {
    if (IsRespin()) ShowRespinsLeft(TotalNumOfRespins());
    if (!Run().IsWon()) return Base::OnResultRenderCompleted();
    if (!IsResuming()) {
        SetRespins(Respins::Won);
        PopulateIndependentReels();
        MatchSymbolsForRespin();
        ResultsRenderer()->CelebrateFeature();
        ToggleNextButtonMode(true); // as if a message were open, so that no window opens over the grid
        CallAfter(ResultsRenderer()->CelebrationSeconds, {this, [this] {
                                                              ToggleNextButtonMode(false);
                                                              respinAwardedSequence->StartSequence(this, TotalNumOfRespins());
                                                          }});
    }
    BecomeIdle();
}

void View::StartBought(int option) {
    if (!HasRespins()) return Base::StartBought(option);
    ActiveController()->RefreshCurrentReelsSymbols(Data(), true);
    for (const auto& reel : Reels()) reel->SetReelDisplayedSymbols(ActiveController()->CurrentSpinIndices()[reel->ReelNumber()].First());
    OnResultRenderCompleted();
}

std::string View::GetRandomNonRespinSymbolId() {
    const std::string held = RespinLogicController()->RespinSymbolId();
    const ReelStrip others = RespinSet().Where([&](const auto& symbol) { return symbol->Id() != held; });
    return Random::Shared().Pick(others)->Id();
}

void View::MatchSymbolsForRespin() {
    const std::string held = RespinLogicController()->RespinSymbolId();
    const Delegate<std::string()> filler{this, &View::GetRandomNonRespinSymbolId};
    grid.Match(CurrentRespinSTO()->HeldCells(), held, filler);
    for (int i = 0; i < extraGrids.Count(); ++i) extraGrids[i].Match(Rules::CellText::Read(ExtraGridResult(i).held), held, filler);
}

void View::StartRespinGame() { PreStartRespinGame(); }

void View::PreStartRespinGame() {
    SetRespins(Respins::Playing);
    ToggleHyperBonusOffer(false);
    // Ends the animations of the spin that has won the respins, or they would still run when the reels come back.
    for (const auto& reel : ColumnReels()) reel->ToggleAllSymbolsAnimations(false);
    if (!IsRespin()) ResultsRenderer()->ClearResults();
    // Lets the win meter add the wins of the respins to that of the spin that has won them.
    if (IsInStandardGame()) ResultsRenderer()->OnGameChanged(true);
    ShowGrid(true);
    ApplyMode(MachineMode::Respins);
    if (const std::string music = RespinMusicLoopId(); !music.empty()) GameEngine::AudioManager()->ChangeMusicLoop(music, 0.5f);
}

void View::StartSpin() {
    if (HasRespins()) ShowRespinsLeft(TotalNumOfRespins() - 1);
    Base::StartSpin();
}

bool View::IsGridFull() const {
    return IsRespin() && grid.Cells().All([](const auto& cell) { return cell->IsRespinSymbol(); });
}

std::string View::WordsOverGrid() const {
    if (IsEndOfRespinFeature() && IsPlatinumWon() && HasJackpotWins()) return CallOfWonJackpot(*this);
    return IsGridFull() ? GetLocalizedString("FullGrid") : "";
}

void View::PreOnAllReelsStopped() {
    const auto caller = CallOutView::Of(*this);
    const std::string words = caller && IsRespin() && !IsInCompetitiveGame() ? WordsOverGrid() : "";
    if (words.empty()) return Base::PreOnAllReelsStopped();
    if (IsEndOfRespinFeature()) ShowRespinsLeft(0);
    RingHeldSymbols(true);
    const Delegate<void()> goOn = Hold("the call over the grid", {this, [this] {
                                                                      RingHeldSymbols(false);
                                                                      Base::PreOnAllReelsStopped();
                                                                  }});
    CallAfter(LandingSeconds, {this, [=] { caller->Tell(words, goOn); }});
}

void View::RingHeldSymbols(bool isRinging) {
    for (const auto& cell : IndependentReelsList())
        if (cell->IsRespinSymbol()) cell->DisplayedSymbol()->Ring(isRinging);
}

bool View::SetAnticipationSounds() {
    if (!IsRespin()) return Base::SetAnticipationSounds();
    extendedReelSpinTimesArr.Clear();
    overrideReelStopSoundArr.Clear();
    return false;
}

void View::SetMainReelsSpinData() {
    if (!IsRespin()) return Base::SetMainReelsSpinData();
    grid.SetResults(Data()->ResultIndices);
    for (int i = 0; i < extraGrids.Count(); ++i) extraGrids[i].SetResults(ExtraGridResult(i).indices);
}

void View::RecordRespins() const {
    RecordSpinResultWith([&](FinishedSpin& spin) { DescribeRespins(spin); });
}

void View::DescribeRespins(FinishedSpin& spin) const {
    spin.gameId += "_RESPIN";
    spin.featureGameType = "BG_RESPIN";
    spin.win = TotalAdditionalPay();
    spin.isF = spin.isTurboMode = spin.isAutoSpin = spin.isHyperBonus = false;
    spin.bingoDroppedNumbers.reset();
}

std::int64_t View::WonInRespins() const { return ArePartOfFreeGame() ? Data()->AllWinnings() : ResultsRenderer()->AccumulatedWinnings(); }

void View::StartRespinEndSequence() {
    ShowRespinsLeft(0);
    SetRespins(Respins::Over);
    respinCompleteSequence->StartSequence(this, WonInRespins());
}

void View::SwapBaseGameSymbolsOnRespinEnd() { CopyBack(grid.OwnCells(), ColumnReels()); }

void View::CopyBack(const RespinCells& cells, const ReelViews& columns) {
    const auto calm = [](BaseRespinReelSymbolView& symbol) {
        symbol.ResetProgValueAlpha();
        symbol.ToggleSymbolDimmer(false);
        symbol.ToggleAnimation(false);
    };
    Grid::CopyBack(
        cells, columns, [&](const auto& cell) { return GetCurrentPostRespinSymbolId(*cell); },
        [&](const auto& cell, const auto& view) {
            const auto copy = Cast<BaseRespinReelSymbolView>(view);
            calm(*cell->DisplayedSymbol());
            calm(*copy);
            copy->SetDisplayedRespinSymbolValue(cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue());
        });
}

void View::EndRespinGame() {
    const std::int64_t won = ResultsRenderer()->AccumulatedWinnings();
    SwapBaseGameSymbolsOnRespinEnd();
    grid.Shrink();
    SwitchGameAudio(ActiveSlotsConfigVO()->AudioConfigVO());
    if (IsInStandardGame()) CollectRespinWinnings();
    ShowGrid(false);
    Cast<IRespinLogicController>(ActiveController())->ForgetCells();
    SetRespins(Respins::None);
    ApplyMode(CurrentMode());
    if (!IsInFreeGame()) ResultsRenderer()->OnGameChanged(false);
    BecomeIdle();
    TellBattleOfResult();

    if (IsFreeGameTriggered()) {
        StartFreeGameSequence();
        TriggerFreeGamePostRespin();
    } else if (IsInFreeGame()) {
        TriggerFreeGamePostRespin();
        GoOnWithFreeGame();
    } else {
        ResultsRenderer()->SetWinsTextTo(won);
        ToggleHyperBonusOffer(true);
        if (ShouldSetBaseGameTriggerAfterRespin()) homeViewAnimator->SetTrigger("TriggerBaseGame");
    }
}

void View::CollectRespinWinnings() { CollectWin(*this, ResultsRenderer()->AccumulatedWinnings()); }

void View::TriggerFreeGamePostRespin() { homeViewAnimator->SetTrigger("TriggerFreeGame"); }

void View::GoOnWithFreeGame() {
    if (FreeGameLogicController()->IsLastSpin()) {
        onOutroEnded = Hold("the respins' outro", {this, &View::OnFreeGameEnded});
        outroLimit.Start(LongestOutroMS, {this, &View::OnRespinOutroAnimationEndedEvent});
        return;
    }
    if (!IsExtraSpinsAwarded()) return;
    onExtraSpinsTold = Hold("the extra spins' message", {}, Waits::ForPlayer);
    ShowAdditionalSpinsSequence();
}

// Called when the message about extra free spins is closed. Lets the machine go on if GoOnWithFreeGame has stopped it for that message.
void View::OnAdditionalGamesSequenceComplete() {
    Base::OnAdditionalGamesSequenceComplete();
    std::exchange(onExtraSpinsTold, nullptr)();
}

// Called when the animation after the respins has ended. If these were the respins of the last free spin, `onOutroEnded` now ends the free
// game. Otherwise it is empty.
void View::OnRespinOutroAnimationEndedEvent() {
    outroLimit.Cancel();
    std::exchange(onOutroEnded, nullptr)();
}

void View::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    const auto record = Cast<BaseRespinSlotDataSTO>(reply->CurrentGameSTO);
    if (!record || record->Run().left < 1) return Base::ResumeGameSession(reply);
    if (record->ResumeBaseGame) {
        isHyperBonusActive = record->ResumeHyperBonus;
        WithholdResumedCoins(*this, record->AccumulatedWinnings);
    } else {
        SetRespins(Respins::Won); // keeps the free game from starting its next spin before the respin grid is shown
        Base::ResumeGameSession(reply);
    }
    ResumeRespins(record);
}

void View::SetReelDisplayedSymbolOnResume(const Ptr<BaseSlotDataSTO>& resumeSTO, Ref<BaseReelView> reel, int index) {
    if (!HasRespins()) Base::SetReelDisplayedSymbolOnResume(resumeSTO, std::move(reel), index);
}

void View::ResumeRespins(const Ptr<BaseRespinSlotDataSTO>& record) {
    homeViewAnimator->ResetAllTriggers();
    homeViewAnimator->SetTrigger("TriggerRespin");
    // In a free game, Base::ResumeGameSession has set the record and the music already.
    if (IsInStandardGame()) {
        Replay(record);
        SwitchGameAudio(ActiveSlotsConfigVO()->AudioConfigVO());
    }
    PopulateIndependentReels();
    MatchSymbolsForRespin();
    if (const std::int64_t won = ResultsRenderer()->AccumulatedWinnings(); won > 0) ResultsRenderer()->SetWinsTextTo(won);
    StartRespinGame();
}

}
