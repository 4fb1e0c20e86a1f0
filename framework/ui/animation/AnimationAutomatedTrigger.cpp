#include "framework/ui/animation/AnimationAutomatedTrigger.h"
#include "engine/animation/Animator.h"
#include "engine/core/values/Random.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

COMPONENT(AnimationAutomatedTrigger)
COMPONENT(RandomIntervalAnimationListener)

bool AnimationAutomatedTrigger::IsValidComponent() {
    return OwnerSceneObject().Get<Animator>() && minTime >= 0 && maxTime >= minTime && !animatorParameter.empty();
}

void AnimationAutomatedTrigger::OnEnable() {
    if (startAutomatically) StartCoroutineWithSanity(initialDelay);
}

void AnimationAutomatedTrigger::Populate(float delay) { StartCoroutineWithSanity(initialDelay = delay); }

void AnimationAutomatedTrigger::Populate(float delay, float leastPause, float longestPause, std::string trigger) {
    minTime = leastPause;
    maxTime = longestPause;
    animatorParameter = std::move(trigger);
    Populate(delay);
}

void AnimationAutomatedTrigger::AnimationComplete() { StartCoroutineWithSanity(Random::Shared().Range(minTime, maxTime)); }

void AnimationAutomatedTrigger::StartCoroutineWithSanity(float delay) {
    if (OwnerSceneObject().IsActiveInHierarchy()) triggerCoroutine = GameEngine::ExecuteCoroutine(TriggerAfterSeconds(delay));
}

// Sets the trigger after `delay`, unless the object is hidden by then: even a hidden animator would play the clip and make its calls.
Routine AnimationAutomatedTrigger::TriggerAfterSeconds(float delay) {
    co_await Seconds{delay};
    if (const auto animator = OwnerSceneObject().Get<Animator>()) animator->SetTriggerIfActive(animatorParameter);
}

void RandomIntervalAnimationListener::AnimationComplete() {
    if (animator && OwnerSceneObject().IsActiveInHierarchy()) Start(RestartAfterPause());
}

Routine RandomIntervalAnimationListener::RestartAfterPause() {
    const float pause = Random::Shared().Range(minTime, maxTime);
    co_await Seconds{pause};
    if (animator) animator->SetTrigger("Restart");
}

}
