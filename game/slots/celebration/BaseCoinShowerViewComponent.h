#pragma once

#include "engine/animation/Animator.h"
#include "engine/animation/Particles.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/slots/blocks/Counter.h"
#include "game/slots/blocks/TimedCall.h"

namespace Com::Velquor::Corvane {

// The full-screen celebration of a big win: coins fall while the amount counts up. It ends once its animators have reported that they are
// dismissed, and its last particle is gone.
class BaseCoinShowerViewComponent : public BaseViewComponent {
public:
    // If the closing animation lasts longer than this, an error is logged and the shower ends.
    static constexpr double LongestDismissalSeconds = 10;
    static constexpr float LastCoinsSeconds = 1.5f;

    struct Celebration {
        // The amount counts from `seenWins`, which the player has already seen being added up, to `totalWins`.
        std::int64_t totalWins = 0, seenWins = 0, jackpotWins = 0;
        // Such as "GRAND JACKPOT"; empty without a jackpot, or if it has no name.
        std::string jackpotName;
        bool isJackpotTitle = true;
        float rackingDuration = 0;
        // Whether the player gets the coins only when the whole feature is over. The button then says "CONTINUE", and not that he collects
        // them.
        bool isCollectedLater = false;
        // The material of the falling coins; empty keeps the template's.
        std::string dooberMaterialId;
        Delegate<void()> onDone, onSkip;
    };

    void Populate(const Ref<SceneObject>& parent, Celebration celebration);
    void Skip();
    void HideCoinShower();
    // Destroys the shower without calling `onDone` or `onSkip`.
    void Cancel();
    void DismissCompleteAnimationEvent() { ++animationsDismissed; }

    std::int64_t TotalWins() const { return celebration.totalWins; }
    bool HasJackpotWins() const { return celebration.jackpotWins > 0; }
    bool IsSkipped() const { return isSkipped; }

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
    // This animator gets the trigger "Counted" when the whole amount has been counted up.
    Ref<Animator> finaleAnimator;
    Ref<SceneObject> jackpotContainer, jackpotFireworks, jackpotHeaps;
    Ref<Label> titleText, jackpotText, promptText;
    // The key of the title that is shown if most of the win is a jackpot.
    std::string jackpotTitle;
    Ref<Particles> dooberParticleSystem;
    List<Ref<Animator>> animators;
    List<Ref<Particles>> particleSystems;
    // `loopSoundId` plays while the amount counts up, `afterglowSoundId` once it is complete.
    std::string loopSoundId, afterglowSoundId;

    CALLS(BaseCoinShowerViewComponent, DismissCompleteAnimationEvent)
    OPTIONAL(finaleAnimator, jackpotContainer, jackpotFireworks, jackpotHeaps, titleText, jackpotText, promptText, dooberParticleSystem,
             animators, particleSystems)
    FIELDS(BaseCoinShowerViewComponent, BaseViewComponent, winningsText, skipButton, skipButtonAnimator, finaleAnimator, jackpotContainer,
           jackpotFireworks, jackpotHeaps, titleText, jackpotText, promptText, jackpotTitle, dooberParticleSystem, animators,
           particleSystems, loopSoundId, afterglowSoundId)
};

}
