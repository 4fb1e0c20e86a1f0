#include "game/slots/celebration/BaseCoinShowerViewComponent.h"

#include "engine/render/Material.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseCoinShowerViewComponent)

namespace {
using Shower = BaseCoinShowerViewComponent;

// How long the full amount stays if the player has skipped the count.
constexpr int LookAtSumMs = 800;
}

void Shower::OnComponentReady() {
    winnings.Bind(winningsText);
    skipButton->SetOnClick({this, &Shower::Skip});
}

void Shower::OnComponentDestroyed() {
    endingPauseTask.Cancel();
    enableSkipTask.Cancel();
    winnings.Stop();
    StopLoopSound();
    celebration.onDone = celebration.onSkip = nullptr;
}

// Removes the shower at once, and without calling `onDone` or `onSkip`. `Destroy` alone would only work at the end of the frame.
void Shower::Cancel() {
    OnComponentDestroyed();
    Destroy();
}

int Shower::WaitTimeMs() { return GameSettings().ShortAutoDismissPopupTimeMS(); }

void Shower::Populate(const Ref<SceneObject>& parent, Celebration value) {
    celebration = std::move(value);
    isSkipped = false;
    if (parent) OwnerSceneObject().SetParentAndResetTransform(parent);

    skipButton->SetInteractable(false);
    enableSkipTask.Start(WaitTimeMs(), {this, &Shower::EnableSkip});
    if (dooberParticleSystem && !celebration.dooberMaterialId.empty())
        GameEngine::AssetsManager()->LoadAsset(
            celebration.dooberMaterialId,
            {this, [this](const Ptr<IGameAsset>& asset) { dooberParticleSystem->SetMaterial(asset->GetMaterial()); }}, {});
    // `playsLoopSound` is set even if PlayAudioClip returns false: a sound that is still loading starts later, and must be stopped, too.
    AudioUtils::PlayAudioClip(loopSoundId);
    playsLoopSound = true;
    StartSequence();
}

void Shower::StopLoopSound(float fadeSeconds) {
    if (std::exchange(playsLoopSound, false)) AudioUtils::StopAudioClip(loopSoundId, fadeSeconds);
}

void Shower::StartSequence() {
    for (const auto& part : {jackpotContainer, jackpotFireworks, jackpotHeaps})
        if (part) part->SetActive(HasJackpotWins());
    const bool isMostlyJackpot = celebration.isJackpotTitle && HasJackpotWins() && celebration.jackpotWins > celebration.totalWins / 2;
    if (titleText && isMostlyJackpot && !jackpotTitle.empty()) titleText->SetText(GetLocalizedString(jackpotTitle));
    if (jackpotText && !celebration.jackpotName.empty()) jackpotText->SetText(celebration.jackpotName);
    if (promptText && celebration.isCollectedLater) promptText->SetText(GetLocalizedString("SequenceContinue"));
    winnings.Set(celebration.seenWins);
    winnings.CountTo(TotalWins(), celebration.rackingDuration, {this, &Shower::OnRackingCompleted});
}

void Shower::EnableSkip() {
    skipButton->SetInteractable(true);
    skipButtonAnimator->SetTrigger("Appear");
}

void Shower::OnRackingCompleted() {
    if (endingPauseTask) return;
    if (finaleAnimator) finaleAnimator->SetTrigger("Counted");
    StopLoopSound(LastCoinsSeconds);
    AudioUtils::PlayAudioClip(afterglowSoundId);
    endingPauseTask.Start(WaitTimeMs(), {this, &Shower::OnEndingPauseTimedTaskDone});
}

void Shower::Skip() {
    if (isDismissed) return;
    isSkipped = true;
    AudioUtils::StopAudioClip(afterglowSoundId, 0.5f);
    const bool hasCounted = bool(endingPauseTask);
    winnings.Set(TotalWins());
    std::exchange(celebration.onSkip, nullptr)();
    if (hasCounted) return HideCoinShower();
    skipButton->SetInteractable(false);
    endingPauseTask.Start(LookAtSumMs, {this, &Shower::HideCoinShower});
}

void Shower::HideCoinShower() {
    if (std::exchange(isDismissed, true)) return;
    endingPauseTask.Cancel();
    enableSkipTask.Cancel();
    skipButton->SetInteractable(false);
    StopLoopSound();
    Routines::Start(Dismiss());
}

bool Shower::IsReadyToDestroy() const {
    return animationsDismissed >= animators.Count() &&
           particleSystems.All([](const Ref<Particles>& particles) { return particles->ParticleCount() == 0; });
}

Routine Shower::Dismiss() {
    for (const Ref<Animator>& animator : animators) animator->SetTrigger("Dismiss");
    for (const Ref<Particles>& particles : particleSystems) particles->Stop();
    for (double waited = 0; !IsReadyToDestroy(); waited += Clock::DeltaTime()) {
        if (waited > LongestDismissalSeconds) {
            GameEngine::LogError("The coin shower [{0}] does not finish its dismissal", OwnerSceneObject().Name());
            break;
        }
        co_await NextFrame{};
    }
    std::exchange(celebration.onDone, nullptr)();
}

}
