#include "game/machines/kit/cascade/Cascade.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane {

COMPONENT(CascadeResultsRenderer)

namespace {

// How long the player sees a grid's winning symbols before a coin shower covers them.
constexpr double LookSeconds = 0.7;

}

bool CascadeMachineView::IsWildFeature() const {
    const auto data = Data<CascadeSlotDataSTO>();
    return data && data->IsWildFeature();
}

List<Ref<CascadeReelView>> CascadeMachineView::CascadeReels() const {
    return Reels().Select([](const Ref<BaseReelView>& reel) { return Cast<CascadeReelView>(reel); });
}

List<Cell> CascadeMachineView::CellsRemovedIn(int step) const {
    return Rules::CellText::Read(Data<CascadeSlotDataSTO>()->BlowUpLocations[step]);
}

const List<int>& CascadeMachineView::IndicesAfter(int step, int reel) const {
    return Data<CascadeSlotDataSTO>()->WildFeatureInfos[step].WildFeatureSpinResults[reel].WildFeatureReelSpinResults;
}

bool CascadeMachineView::CanShowStep(int step) const {
    const auto& steps = Data<CascadeSlotDataSTO>()->WildFeatureInfos;
    if (!steps.HasIndex(step) || steps[step].WildFeatureSpinResults.Count() < Reels().Count()) return false;
    const auto fitsItsReel = [&](const Ref<BaseReelView>& reel) {
        const List<int>& indices = IndicesAfter(step, reel->ReelNumber());
        const ReelStrip& strip = ActiveController()->CurrentReelsSymbols()[reel->ReelNumber()];
        return indices.Count() >= reel->NumberOfDisplayedSymbols() && indices.All([&](int index) { return strip.HasIndex(index); });
    };
    const auto isInWindow = [&](Cell cell) {
        return Reels().HasIndex(cell.col) && cell.row < Reels()[cell.col]->NumberOfDisplayedSymbols();
    };
    return Reels().All(fitsItsReel) && CellsRemovedIn(step).All(isInWindow);
}

SymbolViews CascadeMachineView::SymbolsRemovedIn(int step) const {
    return CellsRemovedIn(step).Select([&](Cell cell) { return Reels()[cell.col]->GetSymbolView(cell.row); });
}

Routine CascadeMachineView::ExecuteBlowUpAnimation(int step) {
    const List<Ref<CascadeReelView>> cascadeReels = CascadeReels();
    StartPreBlowUpEffect(step);
    if (preExplosionTime > 0) co_await Seconds{preExplosionTime};
    BlowUpSymbols(step);
    co_await Seconds{waitForExplosionTime};
    for (const auto& reel : cascadeReels) reel->PopulateExtraSymbolsContainer(IndicesAfter(step, reel->ReelNumber()));
    co_await Seconds{waitBeforeCascadeTime};
    for (const auto& reel : cascadeReels) reel->DropExtraSymbols(reelCascadeTime);
    co_await Seconds{preSwapSymbolsTime};
    SwapBlownUpSymbols(step);
}

void CascadeMachineView::BlowUpSymbols(int step) {
    AudioUtils::PlayAudioClip(ExplosionSoundId());
    const List<Ref<CascadeReelView>> cascadeReels = CascadeReels();
    for (const Cell cell : CellsRemovedIn(step)) cascadeReels[cell.col]->BlowUp(cell.row, ExplosionSymbolId());
}

void CascadeMachineView::SwapBlownUpSymbols(int step) {
    for (const auto& reel : CascadeReels()) reel->SwapBlownUpSymbols(IndicesAfter(step, reel->ReelNumber()));
}

void CascadeResultsRenderer::OnNewSpin() {
    isCascade = false;
    Base::OnNewSpin();
}

void CascadeResultsRenderer::SetWinsTextTo(std::int64_t value, int animationDurationMs, Delegate<void()> onComplete) {
    Base::SetWinsTextTo(value, animationDurationMs, std::move(onComplete));
    if (animationDurationMs < 1) return;
    const std::string own = parentMachineView->OwnSetting("WildCascadeIncrementSoundId");
    AudioUtils::PlayAudioClip(own.empty() ? RisingScale::NoteSoundId : own);
}

void CascadeResultsRenderer::ExecutePreHighlightAll() {
    const auto machine = Cast<CascadeMachineView>(parentMachineView);
    if (!machine->IsWildFeature()) return Base::ExecutePreHighlightAll();
    isCascade = true;
    // The win meter doesn't count the whole win at once. Each grid of the cascade adds its own part when it is shown.
    Withhold(Logic()->AllWinnings());
    Routines::Start(PlayCascade(machine, machine->Data<CascadeSlotDataSTO>(), machine->Hold("the cascade", Continuation())));
}

Routine CascadeResultsRenderer::PlayCascade(Ref<CascadeMachineView> machine, Ptr<const CascadeSlotDataSTO> data, Delegate<void()> done) {
    Routine firstGrid = ShowGrid(data->SlotPayResultInfos, data->GetOriginalPay());
    co_await firstGrid;

    for (int step = 0; step < data->BlowUpLocations.Count(); ++step) {
        if (!machine->CanShowStep(step)) {
            GameEngine::LogError("Step {0} of the cascade does not fit the reels of [{1}]", step, machine->Title());
            break;
        }
        machine->NoteProgress();
        nextRemoval = machine->SymbolsRemovedIn(step);
        LightNextRemoval();
        const double pause = PauseOf(StepPauseMS);
        machine->AnnounceStep(step, pause);
        co_await Seconds{pause};

        ClearGrid();
        Routine count = BringPart(data->GetAdditionalPayByIndex(step), StepCountSeconds); // what the symbols that burst now pay
        co_await count;
        if (data->HasFreeSpins(step)) RingFreeSpinsBell();
        Routine blowUp = machine->ExecuteBlowUpAnimation(step);
        co_await blowUp;
        Routine grid = ShowGrid(data->WildFeatureInfos[step].WildFeaturePayResults, data->GetResultPayByIndex(step));
        co_await grid;
    }

    machine->NoteProgress();
    if (freeSpinsBell) co_await freeSpinsBell; // lets the sound that announces the free spins end
    else if (!currentPayResult.IsEmpty()) co_await Seconds{PauseOf(GameSettings().LineDisplayTimeMS())};
    if (const float seconds = machine->CloseCascade(); seconds > 0) co_await Seconds{seconds};
    Withhold(0);
    done();
}

double CascadeResultsRenderer::PauseOf(int milliseconds) const {
    const int divisor = parentMachineView->IsInFastResultMode() ? GameSettings().GlobalTurboMultiplier() : 1;
    return divisor == 0 ? 0 : (milliseconds / divisor) / 1000.0;
}

Routine CascadeResultsRenderer::ShowGrid(List<Ptr<SlotPayResultInfo>> wins, std::int64_t pay) {
    currentPayResult = Cast<ICascadeLogicController>(Logic())->GetPayResultFromInfo(wins);
    if (MakesGreat(pay)) {
        HighlightAllWinningSymbols(true);
        co_await Seconds{LookSeconds};
    }
    Routine count = BringPart(pay, StepCountSeconds);
    co_await count;
    ForceDrawLines();
    HighlightAllWinningSymbols(true);
}

void CascadeResultsRenderer::ClearGrid() {
    nextRemoval.Clear();
    currentPayResult.Clear();
    KillLineDisplayTimedTask();
    ClearAllSymbolsHighlights();
    parentMachineView->ToggleAllSymbolsAnimations(false);
}

// Highlights the symbols that burst in the next step. Called again whenever a winning line is shown, as that dims all other symbols.
void CascadeResultsRenderer::LightNextRemoval() {
    for (const auto& view : nextRemoval) {
        view->ToggleDim(false);
        view->ToggleAnimation(true);
    }
}

void CascadeResultsRenderer::ForceDrawLines() {
    currentLineIndex = -1;
    lineByLineResults = Base::ShouldDrawLines() ? CurrentPayResult() : SlotPayResults();
    if (!lineByLineResults.IsEmpty()) DrawNextLine();
}

void CascadeResultsRenderer::DrawNextLine() {
    Base::DrawNextLine();
    LightNextRemoval();
}

// Plays the bell sound if this spin has won free spins. The cascade doesn't wait until it has ended.
void CascadeResultsRenderer::RingFreeSpinsBell() {
    const auto& settings = GameSettings();
    const std::string bell = parentMachineView->IsFreeGameTriggered()   ? settings.WinStreakFeatureBell1SoundId()
                             : parentMachineView->IsExtraSpinsAwarded() ? settings.WinStreakFeatureBell2SoundId()
                                                                        : "";
    if (bell.empty()) return;
    CelebrateFeature();
    if (AudioUtils::PlayAudioClip(bell)) freeSpinsBell = Routines::Start(HearOut({bell}));
}

}
