// Counts a win up on the win meter, with a tune and, if the win is large, a shower of coins. This is a part of the results renderer.
#include "engine/animation/Animator.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/BaseAudioEvent.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/casino/config/SlotConfigControllers.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/celebration/BaseWinMessageView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

namespace {

using Renderer = BaseSlotSymbolsResultRenderer;

void MuteLoop(const std::string& id, bool isMuted) {
    if (IAudioManager* audio = GameEngine::FindService<IAudioManager>()) audio->ToggleMute(id, isMuted);
}

// Whether this is the last spin of its feature, after which a message shows all that the feature has won.
bool EndsFeature(const BaseSlotsMachineView& machine) {
    if (machine.IsInBonusGame()) return machine.BonusGameLogicController()->IsLastSpin();
    return machine.IsInFreeGame() && machine.FreeGameLogicController()->IsLastSpin() && machine.Data()->NumberOfBonusSpins == 0;
}

}

std::int64_t Renderer::AccumulatedWinnings() const { return Logic()->AccumulatedWinnings() - withheld; }
std::int64_t Renderer::CurrentTotalWinnings() const { return Logic()->AllWinnings() - withheld; }
Ref<Animator> Renderer::WinBoxAnimator() const { return parentMachineView->WinBoxAnimator(); }

std::string Renderer::IncrementStopSoundId() const {
    for (const char* name : {"IncrementStopSoundId", "FreeGameIncrementStopSoundId"})
        if (const std::string own = parentMachineView->OwnSetting(name); !own.empty()) return own;
    return "countStopSound";
}

Ptr<BaseCoinShowerController> Renderer::CreateCoinShowerController() {
    return Create<BaseCoinShowerController>(parentMachineView->OwnerHomeView(), Ref<Renderer>(this));
}

void Renderer::OnNewSpin() {
    celebrated = withheld = 0;
    if (!isAccumulateWinnings) greatestCelebrated = 0;
    isFeatureCelebrated = false;
    ClearSymbols();
    EndCount();
    if (isAccumulateWinnings) RefreshCoinsText();
    const int readingMS = std::max(isHurried ? UnreadSumMS : 0, GameSettings().PreviousWinMeterTimeMS());
    previousWinTimedTask.Start(readingMS, {this, &Renderer::EndPreviousWin});
    ToggleJackpotSymbols(false, false, false);
    // Makes the StageVeil forget symbols of earlier spins that were to fly to a message but never did. Otherwise they would fly to the next
    // message.
    if (const auto veil = StageVeil::Of(*parentMachineView)) veil->Gather(SymbolViews());
}

void Renderer::OnGameChanged(bool accumulateWinnings) {
    if (!accumulateWinnings) ClearMainWinnings();
    if (AccumulatedWinnings() == 0) greatestCelebrated = 0; // a new sum begins, none of which has been celebrated
    isAccumulateWinnings = accumulateWinnings;
}

// Leaves out what a machine's own SetWinsTextTo adds, such as lights.
void Renderer::RefreshCoinsText() { Renderer::SetWinsTextTo(AccumulatedWinnings()); }

void Renderer::EndCount() {
    KillMainWinningsTween(true);
    StopWinTuneAudio();
    coinShowerController->Clear();
}

void Renderer::ClearMainWinnings() {
    EndCount();
    EndPreviousWin();
    winMeter.Clear();
    isHurried = false;
}

void Renderer::EndPreviousWin() {
    previousWinTimedTask.Cancel();
    parentMachineView->WinMessageView()->Clear();
    if (!isAccumulateWinnings) winMeter.Clear();
}

void Renderer::PassWin() {
    EndCount();
    RefreshCoinsText();
    RestoreMusic();
    if (const Ref<PlayerStatsView> stats = parentMachineView->StatsView()) stats->KillUpdateTween();
    CountBalance(0);
    EndWinStep();
}

bool Renderer::IsToldNext() const {
    // The feature's closing message celebrates the same sum if it is great, but without a coin shower for a jackpot. So a win with a
    // jackpot is still celebrated here.
    return EndsFeature(*parentMachineView) && CurrentTotalWinnings() == AccumulatedWinnings() && EarnsCoinShower(CurrentTotalWinnings()) &&
           !coinShowerController->HasJackpots();
}

double Renderer::BetsIn(std::int64_t coins) const { return double(coins) / double(std::max<std::int64_t>(Logic()->PlayerBet(), 1)); }

bool Renderer::EarnsCoinShower(std::int64_t coins) const { return parentMachineView->WinMessageView()->TriggersCoinShower(BetsIn(coins)); }

bool Renderer::IsMessageDue(std::int64_t coins) const {
    return coins > 0 && HasMessage() && !IsCelebrated(coins) && !IsToldNext() &&
           parentMachineView->WinMessageView()->Celebrates(BetsIn(coins), BetsIn(celebrated));
}

bool Renderer::IsShowerDue(std::int64_t coins) const {
    const BaseSlotsMachineView& machine = *parentMachineView;
    return IsMessageDue(coins) && coinShowerController->IsValidJackpotCoinShowerResult() &&
           (machine.HasJackpotWins() || machine.HasMysteryJackpotWins() || EarnsCoinShower(coins));
}

std::int64_t Renderer::SeenWith(std::int64_t coins) const {
    const std::int64_t before = Logic()->AccumulatedWinnings() - Logic()->AllWinnings();
    return std::min(Saturate::Add(winMeter.Target(), coins) - before, Logic()->AllWinnings());
}

bool Renderer::IsPartCelebrated(std::int64_t coins) const {
    // If the spin has won a jackpot, the message comes only in the step MatchesWin, and celebrates the whole win.
    const BaseSlotsMachineView& machine = *parentMachineView;
    return coins > 0 && !machine.HasJackpotWins() && !machine.HasMysteryJackpotWins() && !coinShowerController->IsCoinShowerDisplayed() &&
           IsMessageDue(SeenWith(coins));
}

bool Renderer::MakesGreat(std::int64_t coins) const { return IsPartCelebrated(coins) && IsShowerDue(SeenWith(coins)); }

Routine Renderer::BringPart(std::int64_t coins, float seconds) {
    const std::int64_t seen = SeenWith(coins);
    if (!MakesGreat(coins)) {
        if (IsPartCelebrated(coins)) {
            parentMachineView->WinMessageView()->ShowMessage(BetsIn(seen), *coinShowerController);
            NoteCelebrated(seen);
        }
        if (coins > 0) Bring(coins, seconds);
        co_return;
    }
    const std::int64_t later = std::max<std::int64_t>(withheld - coins, 0);
    // The coin shower tells what the player has seen by now. Until it has ended, all else is withheld.
    Withhold(Logic()->AllWinnings() - seen);
    Answer<> told;
    parentMachineView->EndHaste(); // what came before may have been counted at speed, but a great win takes its time
    TellWin(told);
    co_await told;
    Withhold(later);
}

void Renderer::TellWin(Delegate<void()> done) {
    if (HasCoinsToCount() || IsMessageDue(CurrentTotalWinnings())) RackWinnings();
    else CountBalance(Withheld::CountSeconds);
    win.Stop();
    win = Routines::Start(AwaitWin(std::move(done)));
}

Routine Renderer::AwaitWin(Delegate<void()> done) {
    do co_await NextFrame{};
    while (winMeter.IsCounting() || !IsLineDrawCompleted() || coinShowerController->IsCoinShowerDisplayed());
    Routine sounds = HearOut(symbolSounds);
    co_await sounds;
    RestoreMusic();
    done();
}

void Renderer::EndWinStep() {
    KillLineDisplayTimedTask();
    ClearLine();
    if (HasWins()) HighlightAllWinningSymbols(false);
    Advance();
}

void Renderer::RackWinnings() {
    currentWinTuneVO = GetWinTuneVO();
    bool hasTuneStarted = false;
    if (currentWinTuneVO) {
        GameEngine::AddEventListener(BaseAudioEvent::OnAudioPlayStarted, {this, &Renderer::OnWinTuneStarted});
        if (currentWinTuneVO->StopsMusic) StopGameMusic();
        currentWinTuneSoundId = parentMachineView->IsInFastResultMode() ? currentWinTuneVO->TurboReplacement : currentWinTuneVO->SoundId;
        winMeter.Stop();
        hasTuneStarted = AudioUtils::PlayAudioClip(currentWinTuneSoundId);
    } else {
        GameEngine::LogWarning("Could not find a win tune, using default racking animation time.");
    }
    // If the tune isn't playing yet, counts up the win without it. When it has loaded, OnWinTuneStarted starts the count again, with the
    // length of the tune.
    if (!hasTuneStarted) TweenWinningsText(DefaultRackingSeconds);

    ShowDueMessage();
}

void Renderer::ShowDueMessage() {
    if (IsMessageDue(CurrentTotalWinnings()))
        parentMachineView->WinMessageView()->ShowMessage(BetsIn(CurrentTotalWinnings()), *coinShowerController);
}

Ptr<SlotWinTunesEntryVO> Renderer::GetWinTuneVO() {
    const BaseSlotsMachineView& machine = *parentMachineView;
    // Chooses the tune by the coins that no other message celebrates, so that the player doesn't wait twice for the same coins. If a
    // message appears with this tune, all coins count.
    const std::int64_t told = IsMessageDue(CurrentTotalWinnings()) ? 0 : IsToldNext() ? CurrentTotalWinnings() : celebrated;
    const std::int64_t newWin = std::max<std::int64_t>(CurrentTotalWinnings() - told, 0);
    // Passes the minimum bet without any extra bet, so that an extra bet doesn't lead to a longer tune.
    const Ptr<SlotWinTunesEntryVO> tune = GameEngine::GetConfigController<SlotWinTunesSetsConfigController>()->GetWinTune(
        *machine.ActiveSlotsConfigVO(), Logic()->PlayerBet(), newWin, Logic()->MinBetAt(0), machine.HasMysteryJackpotWins());
    shouldPlayIncrementSound = HasCoinsToCount() && !machine.IsInStandardGame() && tune && !tune->StopsMusic &&
                               !machine.IncrementLoopId().empty() && !EarnsCoinShower(CurrentTotalWinnings());
    return tune;
}

void Renderer::OnWinTuneStarted(const BaseAudioEvent& event) {
    if (!currentWinTuneVO || event.AudioClipId() != currentWinTuneSoundId) return;
    GameEngine::RemoveEventListener(BaseAudioEvent::OnAudioPlayStarted, {this, &Renderer::OnWinTuneStarted});
    const float duration = event.Clip()->AudioDuration();
    if (shouldPlayIncrementSound) {
        AudioUtils::StopAudioClip(currentWinTuneSoundId);
        MuteLoop(parentMachineView->IncrementLoopId(), false);
    }
    TweenWinningsText(duration);
}

void Renderer::TweenWinningsText(float seconds) {
    SetCurrentRackingDuration(seconds);
    const bool isGrowing = winMeter.Shown() < AccumulatedWinnings();
    winMeter.CountTo(AccumulatedWinnings(), seconds, {this, &Renderer::OnWinsTextTweenCompleted});
    if (isGrowing) StartWinningVfx();
    CountBalance(seconds);
}

void Renderer::CountBalance(float seconds) const {
    const BaseSlotsMachineView& machine = *parentMachineView;
    if (!machine.StatsView() || !(machine.IsInCompetitiveGame() || machine.IsSpinPaidAtOnce())) return;
    machine.StatsView()->AnimateCurrencyById(Logic()->CurrencyId(), seconds, withheld);
}

void Renderer::OnWinsTextTweenCompleted() {
    GameEngine::RemoveEventListener(BaseAudioEvent::OnAudioPlayStarted, {this, &Renderer::OnWinTuneStarted});
    StopWinningVfx();
    StopIncrementSound();
}

void Renderer::SetWinsTextTo(std::int64_t value, int animationDurationMs, Delegate<void()> onComplete) {
    KillMainWinningsTween(false);
    if (animationDurationMs < 1) return value > 0 ? winMeter.Set(value) : winMeter.Clear();
    winMeter.CountTo(value, float(animationDurationMs) / 1000, {this, [this, onComplete] {
                                                                    StopWinningVfx();
                                                                    onComplete();
                                                                }});
    StartWinningVfx();
}

void Renderer::Bring(std::int64_t coins, float seconds, Delegate<void()> done) {
    withheld = std::max<std::int64_t>(withheld - coins, 0);
    SetWinsTextTo(Saturate::Add(winMeter.Target(), coins), int(seconds * 1000), std::move(done));
}

void Renderer::KillMainWinningsTween(bool complete) {
    StopWinningVfx();
    if (complete) winMeter.Finish();
    else winMeter.Stop();
}

void Renderer::StartWinningVfx() {
    if (const Ref<Animator> box = WinBoxAnimator()) box->SetBool("IsRacking", Logic()->CurrentSpinWinMultiplier() > 1);
}

void Renderer::StopWinningVfx() {
    if (const Ref<Animator> box = WinBoxAnimator()) box->SetBoolIfActive("IsRacking", false);
}

void Renderer::StopWinTuneAudio() {
    GameEngine::RemoveEventListener(BaseAudioEvent::OnAudioPlayStarted, {this, &Renderer::OnWinTuneStarted});
    if (currentWinTuneVO) AudioUtils::StopAudioClip(currentWinTuneSoundId, 0.25f);
    StopIncrementSound();
}

void Renderer::StopIncrementSound() {
    if (parentMachineView->IsInStandardGame() || !std::exchange(shouldPlayIncrementSound, false)) return;
    const std::string loop = parentMachineView->IncrementLoopId();
    if (loop.empty()) return;
    MuteLoop(loop, true);
    AudioUtils::PlayAudioClip(IncrementStopSoundId());
}

void Renderer::StopGameMusic() {
    IAudioManager* audio = GameEngine::FindService<IAudioManager>();
    if (!audio) return;
    audio->StopAllChannelAudio(AudioChannelTypeEnum::Music, 0.5f);
    audio->StopAllChannelAudio(AudioChannelTypeEnum::Ambience, 0.5f);
}

// Starts the music again if a win's tune or a coin shower has stopped it. Call this before the next step, which may start music of its own.
void Renderer::RestoreMusic() {
    const bool hasTuneStoppedIt = currentWinTuneVO && currentWinTuneVO->StopsMusic;
    if (hasTuneStoppedIt) {
        currentWinTuneVO = nullptr;
        currentWinTuneSoundId.clear();
    }
    if (std::exchange(isMusicStoppedForCoinShower, false) || hasTuneStoppedIt)
        parentMachineView->SwitchGameAudio(parentMachineView->ActiveSlotsConfigVO()->AudioConfigVO());
}

void Renderer::PlayJackpotSounds(const std::string& soundId) {
    if (!symbolSounds.Contains(soundId) && AudioUtils::PlayAudioClip(soundId)) symbolSounds.Add(soundId);
}

void Renderer::StopSymbolSounds() {
    for (const std::string& id : std::exchange(symbolSounds, {})) AudioUtils::StopAudioClip(id);
}

void Renderer::OnCoinShowerDisplayedEvent() {
    if (!parentMachineView || shouldPlayIncrementSound) return;
    StopGameMusic();
    isMusicStoppedForCoinShower = true;
}

void Renderer::OnCoinShowerGone() {
    if (isMusicStoppedForCoinShower) RestoreMusic();
}

void Renderer::OnCoinShowerSkipped() {
    isHurried = true;
    if (const Ref<PlayerStatsView> stats = parentMachineView->StatsView()) stats->KillUpdateTween();
    KillMainWinningsTween(true);
    KillLineDisplayTimedTask();
    StopWinTuneAudio();
    StopSymbolSounds();
}

}
