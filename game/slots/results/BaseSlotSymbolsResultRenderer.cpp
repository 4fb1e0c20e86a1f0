// Runs the steps in which a spin's result is shown. The win meter is in ResultRacking.cpp, lines and highlights are in
// ResultHighlights.cpp.
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"

#include "engine/core/Clock.h"
#include "framework/core/GameEngine.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/BaseAudioEvent.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/features/social/SocialContract.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/celebration/BaseWinMessageView.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/machine/IMachineGuest.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseSlotSymbolsResultRenderer)

namespace {

using Renderer = BaseSlotSymbolsResultRenderer;
using enum ResultStepEnum;

bool IsHeard(const std::string& soundId) {
    const auto* audio = GameEngine::FindService<IAudioManager>();
    return audio && audio->IsClipPlaying(AudioChannelTypeEnum::SFX, soundId);
}

}

void Renderer::OnComponentReady() {
    GameEngine::AddEventListener(SlotsViewEvent::OnCoinShowerDisplayed, {this, &Renderer::OnCoinShowerDisplayedEvent});
    ShowCaption("");
}

void Renderer::OnComponentDestroyed() {
    abortExecution = true;
    KillLineDisplayTimedTask();
    previousWinTimedTask.Cancel();
    featureSymbolsTask.Cancel();
    winMeter.Stop();
}

void Renderer::Populate(Ref<BaseSlotsMachineView> machineView) {
    parentMachineView = std::move(machineView);
    winMeter.Bind(parentMachineView->WinNumberText());
    coinShowerController = CreateCoinShowerController();
    OverwriteCurrentStep(Idle);
    ClearMainWinnings();
    ShowCaption("");
    symbolSounds.Clear();
    Show();
}

Ref<BaseSlotsLogicController> Renderer::Logic() const { return parentMachineView->ActiveController(); }
List<Ref<BaseReelView>> Renderer::CurrentReels() const { return parentMachineView->Reels(); }
SlotPayResults Renderer::CurrentPayResult() const { return parentMachineView->CurrentPayResultsList(); }
bool Renderer::HasWins() const { return Logic()->AllWinnings() > 0; }

void Renderer::OverwriteCurrentStep(ResultStepEnum step) {
    currentResultStep = step;
    ownWait = nullptr;
    bell.Stop();
    win.Stop();
    ++turn;
}

void Renderer::Advance() {
    if (abortExecution || currentResultStep == Idle || currentResultStep == End) return;
    OverwriteCurrentStep(ResultStepEnum(int(currentResultStep) + 1));
    ExecuteResultStep();
}

void Renderer::ExecuteResultStep() {
    if (abortExecution) return;
    switch (currentResultStep) {
    case PlayFeatureSound: return ExecutePlayFeatureSound();
    case PreHighlightAll: return ExecutePreHighlightAll();
    case HighlightAll:
    case LateHighlightAll:
        if (parentMachineView->IsExtraSpinsAwarded() != (currentResultStep == LateHighlightAll)) return Advance();
        return ExecuteHighlightAllWinningSymbols();
    case CollectionSequence: return RunAfterCall({this, &Renderer::StartCollectionStep});
    case AdditionalSpinsSequence: return ExecuteAdditionalSpinsSequence();
    case MatchesWin: return RunAfterCall({this, &Renderer::ExecuteMatchesWins});
    case CheckMiniTournament: return ExecuteMiniTournamentWins();
    case FreeGameSequence: return ExecuteFreeGameSequence();
    case CheckRateUs: return ExecuteCheckRateUsPopup();
    case LowCoinsCheck: return ExecuteLowCoinsCheck();
    case End: return ExecuteResultRenderEnd();
    case Idle:
    case ResultStepEnum::Start: return;
    }
}

void Renderer::OnCurrentStepCompleted() {
    if (!ownWait) Advance();
}

void Renderer::OnFreeGameSequenceCompleted() { Advance(); }

// Goes on with the next step, unless the player has skipped this one while its message was shown.
void Renderer::OnAdditionalSpinSequenceCompleted() {
    if (currentResultStep == AdditionalSpinsSequence) Advance();
}

Delegate<void()> Renderer::Continuation() { return ForThisStep({this, &Renderer::Advance}); }

Delegate<void()> Renderer::ForThisStep(Delegate<void()> action) {
    const Ptr<Answer<>> answer = Create<Answer<>>();
    const Delegate<void()> markAsCalled = *answer;
    Routines::Start(RunIfLost(answer, turn, action));
    return {this, [this, answer, markAsCalled, ofTurn = turn, action] {
                if (answer->HasCome()) return;
                markAsCalled();
                if (ofTurn == turn && !abortExecution) action();
            }};
}

Routine Renderer::RunIfLost(Ptr<Answer<>> answer, int ofTurn, Delegate<void()> action) {
    Answer<>& awaited = *answer;
    co_await awaited;
    if (awaited.HasCome() || ofTurn != turn || abortExecution) co_return;
    GameEngine::LogError("Nobody will end the result step [{0}]; going on", currentResultStep);
    action();
}

std::string Renderer::WaitsFor() const {
    if (currentResultStep == Idle) return {};
    std::string text = Format("result step {0}: {1}", currentResultStep, ownWait ? ownWait : "the machine's own show");
    if (currentResultStep != MatchesWin) return text;
    if (!IsLineDrawCompleted()) text += ", lines";
    if (winMeter.IsCounting()) text += ", count-up";
    if (coinShowerController->IsCoinShowerDisplayed()) text += ", coin shower";
    for (const std::string& id : symbolSounds)
        if (IsHeard(id)) text += ", sound " + id;
    return text;
}

void Renderer::OnSpinStopped() {
    OverwriteCurrentStep(ResultStepEnum::Start);
    KillLineDisplayTimedTask();
    symbolSounds.Clear();
    isHurried = false;
    Advance();
}

void Renderer::ExecutePlayFeatureSound() {
    const auto& settings = GameSettings();
    if (parentMachineView->IsFreeGameTriggered()) {
        RingBell(settings.WinStreakFeatureBell1SoundId());
    } else if (parentMachineView->IsExtraSpinsAwarded()) {
        RingBell(settings.WinStreakFeatureBell2SoundId());
    } else {
        Advance();
    }
}

void Renderer::RingBell(const std::string& soundId) {
    // The bell is the sound that announces a feature. Leaves it out if the feature has been announced already, such as by a wheel that has
    // won it.
    if (isFeatureCelebrated || !AudioUtils::PlayAudioClip(soundId)) return Advance();
    ownWait = "the feature bell";
    CelebrateFeature();
    bell = Routines::Start(HearBell(soundId));
}

Routine Renderer::HearBell(std::string soundId) {
    Routine ringing = HearOut({soundId});
    co_await ringing;
    if (HasWins()) CalmFeatureSymbols(); // the winning symbols are highlighted next
    Advance();
}

Routine Renderer::HearOut(List<std::string> soundIds) {
    for (double left = LongestSoundSeconds; soundIds.Any(IsHeard); left -= Clock::DeltaTime()) {
        if (left <= 0) {
            GameEngine::LogError("A sound does not end in [{0}]; going on", WaitsFor());
            co_return;
        }
        co_await NextFrame{};
    }
}

bool Renderer::KeepsSpinButton() const { return bell || currentResultStep == End || coinShowerController->IsCoinShowerDisplayed(); }

void Renderer::ExecuteHighlightAllWinningSymbols() {
    if (!HasWins() || isHurried) return Advance();
    HighlightAllWinningSymbols(true);
    if (const auto callOut = CallOutView::Of(*parentMachineView)) callOut->Show(CurrentPayResult());
    CreateHighlightAllPauseTask();
}

// Whether words over the reels hold up the results. If the player is in a hurry, only those about a jackpot do.
bool Renderer::MustHearCall() const {
    const auto callOut = CallOutView::Of(*parentMachineView);
    return callOut && callOut->IsTelling() && (!isHurried || parentMachineView->HasJackpotWins());
}

// Runs a step once the words over the reels have flown to the win meter.
void Renderer::RunAfterCall(Delegate<void()> step) {
    KillHighlightAllWinsTimedTask();
    if (MustHearCall()) CallOutView::Of(*parentMachineView)->WhenTold(ForThisStep(std::move(step)));
    else step();
}

// Starts the step in which symbols fly to a meter, on machines that have one. All symbols become bright again then, as some that fly may
// not have won.
void Renderer::StartCollectionStep() {
    ExecuteCollectionSequence();
    if (currentResultStep == CollectionSequence) UndimSymbols();
}

void Renderer::ExecuteAdditionalSpinsSequence() {
    if (!parentMachineView->IsExtraSpinsAwarded()) return Advance();
    ownWait = "the extra-spins message";
    parentMachineView->ShowAdditionalSpinsSequence();
    RestFeatureSymbolsSoon();
}

void Renderer::ExecuteMatchesWins() {
    if (!HasWins()) return Advance();
    if (isHurried && !IsShowerDue(CurrentTotalWinnings())) {
        ShowDueMessage();
        return PassWin();
    }
    ownWait = "the win";
    const bool isSeen = !HasCoinsToCount() && !IsMessageDue(CurrentTotalWinnings());
    TellWin({this, &Renderer::EndWinStep});
    if (!isSeen && ShouldDrawLines()) StartLineDisplay();
}

void Renderer::ExecuteFreeGameSequence() {
    if (!parentMachineView->IsFreeGameTriggered()) return Advance();
    ownWait = "the free-game intro";
    parentMachineView->StartFreeGameSequence();
    RestFeatureSymbolsSoon();
}

void Renderer::ExecuteMiniTournamentWins() {
    const Ref<BaseSlotsHomeView> screen = parentMachineView->OwnerHomeView();
    const Delegate<void()> goOn = Continuation();
    ownWait = "a feature's view";
    if (!screen || !screen->Guests().ShowSpinResult(goOn)) goOn();
}

void Renderer::ExecuteCheckRateUsPopup() {
    const double ratio = BetsIn(Logic()->AccumulatedWinnings());
    auto* incentive = GameEngine::FindService<ISocialIncentive>();
    if (incentive && ratio >= GameSettings().FacebookIncentiveBigWinMultiplier()) incentive->OnBigWin();
    if (!parentMachineView->IsInStandardGame() || parentMachineView->Run().left > 0) return Advance();
    const Delegate<void()> goOn = Continuation();
    ownWait = "the rate-us popup";
    if (!parentMachineView->DisplayBigWinRateUsPopup(ratio, goOn)) goOn();
}

// Offers coins to a player who has few left, but never between the spins of a feature. The same machine doesn't make the offer twice in a
// row, so LOW_COINS_CHECK_KEY stores which one made it last.
void Renderer::ExecuteLowCoinsCheck() {
    BaseSlotsMachineView& machine = *parentMachineView;
    const std::string_view game = NameOf(machine.CasinoGameEnum());
    const bool isDue = !machine.IsInCompetitiveGame() && !HasWins() && machine.CanAffordSpin() && machine.IsInStandardGame() &&
                       !machine.IsFreeGameTriggered() && !machine.ActiveController()->IsFreeOfCharge() && !machine.IsInvitational() &&
                       machine.ActiveCurrency() < GameSettings().LowCoinsThreashold() &&
                       GameEngine::LocalPlayerDataManager()->GetString(LOW_COINS_CHECK_KEY) != game;
    if (!isDue) return Advance();
    const Delegate<void()> goOn = Continuation();
    ownWait = "an offer of coins";
    if (machine.Guests().Any([&](const auto& guest) { return guest->OfferCoins(goOn); }))
        GameEngine::LocalPlayerDataManager()->SetString(LOW_COINS_CHECK_KEY, game);
    else goOn();
}

void Renderer::ExecuteResultRenderEnd() {
    RestFeatureSymbols();
    previousWinTimedTask.Start(UnreadSumMS, {this, [this] { isHurried = false; }});
    parentMachineView->OnResultRenderCompleted();
    if (currentResultStep == End) OverwriteCurrentStep(Idle);
}

void Renderer::Skip() {
    // The message about extra spins can't be skipped. It ends by itself.
    if (currentResultStep == AdditionalSpinsSequence && ownWait) return;
    isHurried = true;
    KillLineDisplayTimedTask();
    StopSymbolSounds();
    if (currentResultStep == MatchesWin) return PassWin();
    if (currentResultStep == CollectionSequence && MustHearCall()) return;
    if (currentResultStep != Idle && currentResultStep < FreeGameSequence) Advance();
}

void Renderer::ClearSymbols() {
    KillLineDisplayTimedTask();
    RestFeatureSymbols();
    ClearAllSymbolsHighlights();
    StopSymbolSounds();
}

void Renderer::ClearResults() {
    ClearSymbols();
    parentMachineView->WinMessageView()->Clear();
}

}
