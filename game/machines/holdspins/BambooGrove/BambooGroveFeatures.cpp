// The machine's two kinds of respins: ordinary ones, and "lock-win" spins, which hold lanterns and pay all of them at the end.
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveMachineView.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveResultsRenderer.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSettings.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/machine/CollectWin.h"
#include "game/slots/results/CallOutView.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane::BambooGrove {

namespace {

using View = BambooGroveMachineView;

constexpr float RespinTurnSeconds = 0.5f, LanternGrowthSeconds = 0.5f, LockWinIntroSeconds = 2, LeaveSeconds = 0.3f, ReleaseSeconds = 2.5f,
                FullReelsSeconds = 0.5f;

}

void View::OnResultRenderCompleted() {
    const auto data = Record();
    if (data->IsLockWinTriggered() && !IsResuming()) return StartLockWinIntro();
    if (!IsInStandardGame() || data->IsLockWin) return Base::OnResultRenderCompleted();
    if (Run().IsWon()) StartRespinIntro();
    else if (Run().IsOver()) StartRespinOutro();
    else Base::OnResultRenderCompleted();
}

void View::StartRespinIntro() {
    respinTotal->Announce(Format("{0} {1}", Run().left, GetLocalizedString("BambooGroveRespins")));
    homeViewAnimator->SetTrigger("TriggerRespin");
    ApplyMode(MachineMode::Respins);
    CallAfter(RespinTurnSeconds, Hold("the respins' start", {this, [this] { Base::OnResultRenderCompleted(); }}));
}

void View::StartRespinOutro() {
    homeViewAnimator->SetTrigger("TriggerBaseGame");
    ApplyMode(MachineMode::Base);
    const std::int64_t won = Record()->AccumulatedWinnings;
    if (won > 0) respinTotal->Tell(*this, Format(GetLocalizedString("BambooGroveRespinsWon"), FormatCount(won)), won);
    const auto goOn = [this, won] {
        if (won > 0) respinTotal->LetAutoSpinsWait(*this);
        Base::OnResultRenderCompleted();
    };
    CallAfter(RespinTurnSeconds, Hold("the respins' end", {this, goOn}));
}

void View::StartLockWinIntro() {
    Base::OnResultRenderCompleted();
    ResultsRenderer()->CelebrateFeature();
    const auto showIntro = Hold("the lanterns that have won", {this, &View::ShowLockWinIntro});
    CallAfter(ResultsRenderer()->CelebrationSeconds, {this, [=, this] { WhenInSight(this, showIntro); }});
}

void View::ShowLockWinIntro() {
    AudioUtils::PlayAudioClip(GameSettings().BambooGroveFeatureIntroSoundId());
    lockWinIntroScreen->SetActive(true);
    homeViewAnimator->SetTrigger("TriggerLockWin");
    const auto leave = [this] {
        StageVeil::Of(*this)->FallFor(this);
        lockWinIntroScreen->Find("message")->Get<Animator>()->SetTrigger("Leave");
    };
    CallAfter(LockWinIntroSeconds - LeaveSeconds, {this, leave});
    const auto onLockWinIntroDone = [this] {
        StageVeil::Of(*this)->LetGo(*this);
        lockWinIntroScreen->SetActive(false);
        ResultsRenderer()->ClearResults();
        StartLockWinFeature(Record()->NewLanternSymbols);
    };
    CallAfter(LockWinIntroSeconds, Hold("the lock-win intro", {this, onLockWinIntroDone}));
}

// Starts the lock-win spins, in which lanterns stay on the reels. They have strips of their own. `lanterns` lists the cells whose lanterns
// stay from the beginning.
void View::StartLockWinFeature(const std::string& lanterns) {
    ActiveReelExpansionController()->UpdateReelSet(GameSettings().BambooGroveLockWinReelsSetId());
    dimmedDimableSymbols = true;
    for (const auto& reel : GroveReels()) {
        reel->SetReelDisplayedSymbols(0, ActiveController()->CurrentReelsSymbols()[reel->ReelNumber()]);
        reel->UpdateStickyLanternSymbols(lanterns);
    }
    ApplyMode(MachineMode::Respins);
}

void View::UpdateLockWinCounter(int spins) {
    lockWinSpinsLeft = spins;
    LockWinCounterText->SetText(Format(spins == 1 ? "{0} SPIN REMAINING" : "{0} SPINS REMAINING", spins));
}

void View::GrowAdjacentLanterns(Delegate<void()> done) {
    for (const Cell cell : Rules::CellText::Read(Record()->AdjacentLanterns))
        if (const auto reel = Cast<BambooGroveReelView>(Reels().At(cell.col))) reel->IncreaseLanternValue(cell.row);
    AudioUtils::PlayAudioClip(GameSettings().BambooGroveLanternIncreaseSoundId());
    CallAfter(LanternGrowthSeconds, std::move(done));
}

void View::StartCollectionSequence() {
    LockWinCounterContainer->SetActive(false);
    const auto release = Hold("the call over the lanterns", {this, &View::ReleaseLanterns});
    if (std::exchange(lockWinSpinsLeft, 0) == 0) return release();
    // If lock-win spins are left, they have ended early because all reels are full. A message says so before the lanterns rise.
    CallAfter(FullReelsSeconds, {this, [=, this] { CallOutView::Of(*this)->Tell(GetLocalizedString("AllReelsFull"), release); }});
}

// Lets the lanterns rise after the last lock-win spin, so that the player sees the symbols behind them. Behind lanterns that have landed in
// this spin, first puts the symbols that the reply names.
void View::ReleaseLanterns() {
    const auto face = ActiveController()->SlotFace();
    for (const Cell cell : Rules::CellText::Read(Record()->NewLanternSymbols))
        if (const auto reel = Reels().At(cell.col))
            reel->SwapSymbol(cell.row + reel->BufferSize() / 2, face.At(cell.col).At(cell.row), true);
    for (const auto& reel : GroveReels()) reel->ReleaseLanterns();
    AudioUtils::PlayAudioClip(GameSettings().BambooGroveLanternReleaseSoundId());
    const auto startOutro = [this] {
        ApplyMode(CurrentMode());
        ToggleNextButtonMode(true);
        lockWinOutroSequence->StartSequence(this, Record()->TotalAdditionalPay);
    };
    CallAfter(ReleaseSeconds, Hold("the lanterns' release", {this, startOutro}));
}

void View::OnLockWinOutroSequenceDone() {
    ToggleNextButtonMode(false);
    dimmedDimableSymbols = false;
    for (const auto& reel : GroveReels()) {
        reel->ClearStickyLanterns();
        reel->ToggleReelSymbolsVisual(false);
    }
    ActiveReelExpansionController()->UpdateReelSet(ActiveSlotsConfigVO()->ReelSetsVOs().First()->Id);
    if (IsInStandardGame()) {
        CollectWin(*this, Record()->TotalAdditionalPay);
        isLockWinCollected = true;
    }

    if (!IsFreeGameTriggered()) return Cast<BambooGroveResultsRenderer>(ResultsRenderer())->OnLockWinOutroSequenceComplete();
    ResultsRenderer()->SetWinsTextTo(ResultsRenderer()->AccumulatedWinnings());
    StartFreeGameSequence();
}

bool View::DisplayBigWinRateUsPopup(double multiplier, Delegate<void()> onClose) {
    return !isLockWinCollected && Base::DisplayBigWinRateUsPopup(multiplier, std::move(onClose));
}

// Restores an interrupted feature, with the lanterns that it holds on the reels. The machine is held meanwhile, so that no spin starts too
// early.
void View::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    const auto release = Hold("the resumed feature", nullptr);
    Base::ResumeGameSession(reply);
    if (Record()->NumberOfLockWinSpins > 0) {
        homeViewAnimator->SetTrigger("TriggerLockWin");
        StartLockWinFeature(Record()->CurrentLanternSymbols);
    } else if (Run().left > 0) {
        homeViewAnimator->SetTrigger("TriggerRespin");
        ApplyMode(MachineMode::Respins);
    }
    release();
}

}
