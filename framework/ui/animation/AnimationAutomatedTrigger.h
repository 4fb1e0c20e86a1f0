#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Pelmont {

// Plays a clip again and again: sets a trigger of the animator on its object after a delay, and once more after a random pause whenever the
// clip has called AnimationComplete.
class AnimationAutomatedTrigger : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    void Populate(float delay);
    void Populate(float delay, float leastPause, float longestPause, std::string trigger);
    void AnimationComplete();

protected:
    void OnEnable() override;
    void OnDisable() override { triggerCoroutine.Stop(); }

private:
    void StartCoroutineWithSanity(float delay);
    Routine TriggerAfterSeconds(float delay);

    Running triggerCoroutine;

    float initialDelay = 0, minTime = 0, maxTime = 1;
    std::string animatorParameter;
    bool startAutomatically = true;

    CALLS(AnimationAutomatedTrigger, AnimationComplete)
    FIELDS(AnimationAutomatedTrigger, BaseViewComponent, initialDelay, minTime, maxTime, animatorParameter, startAutomatically)
};

// Sets the animator's trigger "Restart" after a random pause, first when the object is shown and then whenever the clip has called
// AnimationComplete.
class RandomIntervalAnimationListener : public Component {
public:
    void AnimationComplete();

protected:
    void OnEnable() override { AnimationComplete(); }

private:
    Routine RestartAfterPause();

    Ref<Animator> animator;
    float minTime = 0, maxTime = 1;

    CALLS(RandomIntervalAnimationListener, AnimationComplete)
    OPTIONAL(animator)
    FIELDS(RandomIntervalAnimationListener, Component, animator, minTime, maxTime)
};

}
