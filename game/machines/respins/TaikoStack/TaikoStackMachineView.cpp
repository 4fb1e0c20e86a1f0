#include "game/machines/respins/TaikoStack/TaikoStackMachineView.h"

#include "engine/core/Clock.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/features/clanchat/ClanChatContract.h"
#include "game/machines/respins/TaikoStack/TaikoStackFreeGameSelectionView.h"
#include "game/machines/respins/TaikoStack/TaikoStackSettings.h"
#include "game/slots/machine/ResumedCoins.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane::TaikoStack {

COMPONENT(TaikoStackMachineView)

namespace {

using View = TaikoStackMachineView;
using Constants = TaikoStackConstants;

constexpr int WindowsOfMode[] = {1, 2, 4};
constexpr float DoorSeconds = 1;

}

bool View::IsValidComponent() {
    const auto windows = RespinSetups.Select([](const Ref<SceneObject>& setup) { return setup->Children().Count(); });
    return std::ranges::equal(windows, WindowsOfMode) && Base::IsValidComponent();
}

void View::PopulateIndependentReels() {
    if (!layouts.IsEmpty()) return;
    int extraGrids = 0;
    for (const TaikoStackRespinModeInfo& mode : Modes()) {
        const char* name = Constants::RESPIN_MODES.at(mode.modeIndex);
        const auto rows = List<int>::Filled(mode.numOfColumns, mode.numOfRows);
        Layout& layout = layouts.Add({.firstExtraGrid = extraGrids, .extraGrids = mode.numOfMachines - 1});
        layout.first.Build(rows, *independentReelTemplate, CellsOf(mode.modeIndex, 0), this, Format("ts_{0}_IndReel", name));
        for (int window = 1; window < mode.numOfMachines; ++window, ++extraGrids)
            AddGrid(rows, CellsOf(mode.modeIndex, window), Format("ts_{0}_AddIndReel", name));
    }
}

GridResult View::ExtraGridResult(int extraGrid) const {
    return FreeGameModeIndex() < 0 ? GridResult() : CurrentSTO()->AdditionalGrid(extraGrid - layouts[FreeGameModeIndex()].firstExtraGrid);
}

void View::StartSpin() {
    if (IsInStandardGame()) FreeGame().FreeGameModeIndex = currentHBIndex = -1;
    Base::StartSpin();
}

void View::StartBought(int option) {
    currentHBIndex = option;
    Base::StartBought(option);
}

void View::ToggleDoors(bool isOpen) {
    DoorAnimator->SetTrigger(isOpen ? "Open" : "Close");
    AudioUtils::PlayAudioClip(isOpen ? GameSettings().TaikoStackDoorsOpenSoundId() : GameSettings().TaikoStackDoorsCloseSoundId());
    const SceneObject& topBar = OwnerHomeView()->TopBarHostcomponent()->OwnerSceneObject();
    if (const auto chat = topBar.GetInChildren<IChatPanel>()) chat->ToggleChatPanelIfApplicable(isOpen);
}

void View::StartFreeGameSequence() {
    SetRespins(Respins::Won); // holds the machine, so that no spin starts until the player has chosen the windows
    Base::StartFreeGameSequence();
}

void View::CloseDoorsForChoice() {
    ToggleDoors(false);
    CallAfter(DoorSeconds, {this, &View::OnDoorsClosed});
    homeViewAnimator->SetTrigger(AnimatorFreeGameTriggerName());
}

void View::OnDoorsClosed() {
    if (currentHBIndex < 0) FreeGameSelectionView->StartView();
    else FreeGameSelectionView->OnContinueButtonClicked();
}

// Shows the one, two or four grids ("windows") on which this mode of the free game is played. From now on, their cells spin in place of the
// reels, and every request for a free spin names the mode.
void View::SetFreeGameModeIndex(int index) {
    FreeGame().FreeGameModeIndex = index;
    FreeGame().SetAdditionalParams(GameSettings().TaikoStackRespinModesArr()[index]);
    const Layout& layout = layouts[index];
    grid = layout.first;
    for (int i = 0; i < layout.extraGrids; ++i) grid.Grow(ExtraGrid(layout.firstExtraGrid + i).Cells());

    independentReelsContainer = CellsOf(index, 0);
    ShowSetup(index);
    for (int window = 0; window <= layout.extraGrids; ++window) CellsOf(index, window)->SetActive(true);
}

void View::ShowSetup(int shownMode) {
    BaseMachineSetup->SetActive(shownMode < 0);
    for (int mode = 0; mode < RespinSetups.Count(); ++mode) RespinSetups[mode]->SetActive(mode == shownMode);
}

void View::OnFreeGameSelectionComplete(int freeGameModeIndex) {
    ResultsRenderer()->ClearResults(); // ends the display of the last wins, as other reels are shown from now on
    SetFreeGameModeIndex(freeGameModeIndex);
    const int bought = GameSettings().TaikoStackHyperSpinInfoDic().At(currentHBIndex).first;
    FreeGame().SetTotalNumberOfFreeSpins(bought > 0 ? bought : Modes()[freeGameModeIndex].numOfFreeSpins);
    RefreshSpinCounters();
    MatchSymbolsForRespin();
}

// Starts the free game, which consists of respins, once the player has chosen its windows. If the game was interrupted, `ResumeRespins`
// does so.
void View::OnFreeGamesSequenceComplete() {
    Base::OnFreeGamesSequenceComplete();
    if (!IsResuming()) PreStartRespinGame();
}

void View::SwitchToBaseGame() {
    ShowSetup(-1);
    ShowGrid(false);
    // Shows on the reels the result that has won the free game. It is taken from the reply, as the reels may never have shown it: after a
    // purchase or a restart.
    const auto record = BaseGameLogicController()->CurrentSpinData();
    const ReelStrips strips = BaseGameLogicController()->GetPositionReelsSymbols(record->ReelsSetId);
    for (const auto& reel : ColumnReels())
        reel->SetReelDisplayedSymbols(record->ResultIndices.At(reel->ReelNumber(), -1), strips.At(reel->ReelNumber()));
    homeViewAnimator->SetTrigger("TriggerBaseGame");
    currentHBIndex = -1;
}

// Ends the free game. It has no closing message of its own, as the one after the coins' collection has already shown the total.
void View::OnRespinCompleteSequenceComplete() {
    SwitchToBaseGame();
    ToggleDoors(true);
    FreeGame().GameEnded();
    SetRespins(Respins::None);
    BecomeIdle();
    TellBattleOfResult();
    OnFeatureCompleteSequenceEnded();
}

// Continues an interrupted free game. If no free spin was played yet, or if the settings no longer have the player's mode, he chooses the
// windows again.
void View::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    const auto record = Cast<TaikoStackSlotDataSTO>(reply->CurrentGameSTO);
    const int mode = GameSettings().TaikoStackRespinModesArr().IndexOf(record->RespinMode);
    isHyperBonusActive = HasHyperBonus() && !ActiveSlotsConfigVO()->ShouldDisableHyperBonus && record->ResumeHyperBonus;
    if (record->ResumeHyperBonus) currentHBIndex = mode; // the bought option is kept, even if it is no longer sold
    if (mode >= 0 && record->CurrentSpin > 0) {
        SetFreeGameModeIndex(mode);
        Base::ResumeGameSession(reply);
        // Shows the sky of the free game in place of that of the respins, which the base function has requested.
        homeViewAnimator->ResetTrigger("TriggerRespin");
        return homeViewAnimator->SetTrigger(AnimatorFreeGameTriggerName());
    }
    ActiveController()->SetCurrentSpinBetMultiplier(record->BetMultiplier);
    WithholdResumedCoins(*this, record->AccumulatedWinnings);
    StartBaseGameAudio();
    StartFreeGameSequence();
}

void View::PlayReelStopSound(Ref<BaseReelView> reel, const std::string& overrideStopSoundId) {
    if (IsOnGrids() && std::exchange(lastStopFrame, Clock::Frame()) == Clock::Frame()) return;
    Base::PlayReelStopSound(std::move(reel), overrideStopSoundId);
}

void View::RecordSpinResultAnalytics(const std::string&) {
    const std::string mode = IsInFreeGame() ? Constants::RESPIN_MODES.at(FreeGameModeIndex()) : "N/A";
    const std::int64_t multiplier = CurrentSTO()->HyperBonusMultiplier;
    RecordSpinResultWith([&](FinishedSpin& spin) {
        spin.extraParams = Format(GameSettings().TaikoStackAnalyticsExtraParam(), mode, multiplier < 1 ? "N/A" : ToText(multiplier) + "x");
        if (!IsInFreeGame()) return;
        spin.gameId += "_" + mode;
        spin.featureGameType = mode;
    });
}

}
