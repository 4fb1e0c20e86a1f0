#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/Particles.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/slots/blocks/Counter.h"
#include "game/slots/blocks/TimedCall.h"

namespace Com::Velquor::Corvane {

// The full-screen celebration of a big win: coins fall while the amount counts up. It is over when its animators have reported their
// dismissal and its last particle is gone.
class BaseCoinShowerViewComponent : public BaseViewComponent {
public:
    // How long the dismissal may take before it logs an error and ends.
    static constexpr double LongestDismissalSeconds = 10;
    static constexpr float LastCoinsSeconds = 1.5f;

    struct Celebration {
        std::int64_t totalWins = 0, jackpotWins = 0;
        // "GRAND JACKPOT"; empty for one that has no name, or none.
        std::string jackpotName;
        bool isJackpotTitle = true;
        float rackingDuration = 0;
        // Whether a feature begins or goes on behind the shower. Its last message then collects the whole sum.
        bool isCollectedLater = false;
        // What falls; empty keeps the template's coins.
        std::string dooberMaterialId;
        Delegate<void()> onDone, onSkip;
    };

    void Populate(const Ref<SceneObject>& parent, Celebration celebration);
    void Skip();
    void HideCoinShower();
    // Destroys it without a report.
    void Cancel();
    void DismissCompleteAnimationEvent() { ++animationsDismissed; }

    std::int64_t TotalWins() const { return celebration.totalWins; }
    bool HasJackpotWins() const { return celebration.jackpotWins > 0; }
    bool IsSkipped() const { return isSkipped; }
    bool IsDismissed() const { return isDismissed; }

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

    virtual void StartSequence();
    virtual void OnEndingPauseTimedTaskDone() { HideCoinShower(); }
    void OnRackingCompleted();
    static int WaitTimeMs();

    Counter winnings;

private:
    void EnableSkip();
    void StopLoopSound(float fadeSeconds = 0.3f);
    bool IsReadyToDestroy() const;
    Routine Dismiss();

    Celebration celebration;
    TimedCall endingPauseTask, enableSkipTask;
    int animationsDismissed = 0;
    bool isSkipped = false, isDismissed = false, playsLoopSound = false;

    Ref<Label> winningsText;
    Ref<Button> skipButton;
    Ref<Animator> skipButtonAnimator;
    // Gets the trigger "Counted" when the amount is reached.
    Ref<Animator> finaleAnimator;
    Ref<SceneObject> jackpotContainer, jackpotFireworks, jackpotHeaps;
    Ref<Label> titleText, jackpotText, promptText;
    // Instead of the praise for the sum, when a jackpot is most of it.
    std::string jackpotTitle;
    Ref<Particles> dooberParticleSystem;
    List<Ref<Animator>> animators;
    List<Ref<Particles>> particleSystems;
    // While it counts, and from the full amount until the music returns.
    std::string loopSoundId, afterglowSoundId;

    CALLS(BaseCoinShowerViewComponent, DismissCompleteAnimationEvent)
    OPTIONAL(finaleAnimator, jackpotContainer, jackpotFireworks, jackpotHeaps, titleText, jackpotText, promptText, dooberParticleSystem,
             animators, particleSystems)
    FIELDS(BaseCoinShowerViewComponent, BaseViewComponent, winningsText, skipButton, skipButtonAnimator, finaleAnimator, jackpotContainer,
           jackpotFireworks, jackpotHeaps, titleText, jackpotText, promptText, jackpotTitle, dooberParticleSystem, animators,
           particleSystems, loopSoundId, afterglowSoundId)
};

}
