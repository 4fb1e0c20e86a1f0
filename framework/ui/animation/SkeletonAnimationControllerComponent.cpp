#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Pelmont {

COMPONENT(SkeletonAnimationControllerComponent)
COMPONENT(Skeleton4AnimationControllerComponent)

using Controller = BaseSkeletonAnimationControllerComponent;

const List<Ref<Skeleton>>& Controller::Graphics() {
    if (skeletonSkeletons.IsEmpty() && skeletonGraphics.IsEmpty())
        skeletonGraphics = OwnerSceneObject().GetAllInChildren<Skeleton>(Search::IncludeInactive);
    return skeletonGraphics;
}

// The skeletons that play the animations. A template can list them in either field. If it fills both, only `skeletonSkeletons` play, and
// `skeletonGraphics` are just shown, hidden and given skins together with them.
const List<Ref<Skeleton>>& Controller::SkeletonArray() { return skeletonSkeletons.IsEmpty() ? Graphics() : skeletonSkeletons; }

List<Ref<Skeleton>> Controller::AllSkeletons() {
    List<Ref<Skeleton>> all = skeletonSkeletons;
    all.AddRange(Graphics());
    all.RemoveAll([](const Ref<Skeleton>& skeleton) { return !skeleton; });
    return all;
}

bool Controller::IsValidComponent() { return !SkeletonArray().IsEmpty(); }

void Controller::OnComponentReady() {
    if (autoToggle) ToggleSkeletonObjects(false);
}

void Controller::OnEnable() {
    if (playOnEnable) Play();
}

void Controller::OnComponentDestroyed() {
    subscriptions.Clear();
    ClearCurrentOnAnimationCompleteCallback();
}

void Controller::ToggleSkeletonObjects(bool isVisible) {
    for (const auto& skeleton : AllSkeletons()) skeleton->OwnerSceneObject().SetActive(isVisible);
}

bool Controller::CanPlayAnimation(const std::string& skeletonAnimationName) {
    return SkeletonArray().All([&](const Ref<Skeleton>& skeleton) { return !skeleton || skeleton->HasAnimation(skeletonAnimationName); });
}

void Controller::Play(const std::string& name, const std::string& trigger, Delegate<void()> done, bool loop, float trackTime) {
    PlayRange(0, SkeletonArray().Count(), name, trigger, std::move(done), loop, trackTime);
}

void Controller::Play(int index, const std::string& name, const std::string& trigger, Delegate<void()> done, bool loop, float trackTime) {
    if (SkeletonArray().HasIndex(index)) PlayRange(index, index + 1, name, trigger, std::move(done), loop, trackTime);
}

void Controller::PlayRange(int first, int end, const std::string& name, const std::string& trigger, Delegate<void()> done, bool loop,
                           float trackTime) {
    if (autoToggle) ToggleSkeletonObjects(true);
    currentOnAnimationCompleteCallback = std::move(done);
    ++playCount;
    for (int i = first; i < end; ++i) {
        const Ref<Skeleton> skeleton = SkeletonArray()[i];
        if (!skeleton) continue;
        for (int track = 0; track < skeleton->TrackCount(); ++track)
            name.empty() ? skeleton->SetTrackTime(track, trackTime) : skeleton->SetAnimation(track, name, loop);
        skeleton->Event.Add({this, &Controller::OnGraphicAnimationStateEvent});
        skeleton->Completed.Add({this, &Controller::OnAnimationComplete});
    }
    if (supportingAnimator && !trigger.empty()) supportingAnimator->SetTrigger(trigger);
}

void Controller::SetToNoAnimation() {
    for (auto skeleton : SkeletonArray())
        for (int track = 0; skeleton && track < skeleton->TrackCount(); ++track) skeleton->SetEmptyAnimation(track);
}

void Controller::TimeScale(float timeScale, bool rewind) {
    for (auto skeleton : SkeletonArray()) {
        if (!skeleton) continue;
        for (int track = 0; rewind && track < skeleton->TrackCount(); ++track) skeleton->SetTrackTime(track, 0);
        skeleton->SetTimeScale(timeScale);
    }
}

void Controller::SetSkin(const std::string& skinName) {
    const auto wearers = AllSkeletons().Where([&](const Ref<Skeleton>& skeleton) { return skeleton->HasSkin(skinName); });
    for (const auto& skeleton : wearers) skeleton->SetSkin(skinName);
    if (wearers.IsEmpty() && !skinName.empty())
        GameEngine::LogError("No skeleton of {0} has the skin \"{1}\".", OwnerSceneObject().Path(), skinName);
}

Ref<Skeleton> Controller::GetAnimationState(int index) { return SkeletonArray().At(index); }

void Controller::AppendOnAnimationCompleteCallback(Ref<Object> caller, const CompleteCallback& callback) {
    subscriptions.RemoveAll([](const Subscription& each) { return !each.caller || !each.callback; });
    if (!subscriptions.Contains({caller, callback})) subscriptions.Add({caller, callback});
}

void Controller::RemoveOnAnimationCompleteCallback(Ref<Object> caller, const CompleteCallback& callback) {
    subscriptions.Remove({caller, callback});
}

void Controller::OnAnimationComplete() {
    // Hides the skeletons when their animation has ended, unless the callback has already played the next one.
    const unsigned playsBefore = playCount;
    currentOnAnimationCompleteCallback();
    if (autoToggle && playCount == playsBefore) ToggleSkeletonObjects(false);
    for (const auto& [caller, callback] : List(subscriptions))
        if (caller) callback(caller);
}

void Controller::OnGraphicAnimationStateEvent(const std::string& name, const std::string& text) {
    if (name.starts_with(PLAY_AUDIO_EVENT_PREFIX)) AudioUtils::PlayAudioClip(text);
}

void SkeletonAnimationControllerComponent::EnableSkeletonObjects(bool isEnabled) {
    for (const auto& skeleton : AllSkeletons()) skeleton->SetEnabled(isEnabled);
}

void Skeleton4AnimationControllerComponent::ToggleFreeze(bool isEnabled) {
    for (const auto& skeleton : Graphics())
        if (skeleton) skeleton->SetFrozen(isEnabled);
}

}
