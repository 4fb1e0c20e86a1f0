#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Animator;
class Skeleton;
}

namespace Com::Velquor::Pelmont {

// Plays several skeletons together, as one animation. By default these are all skeletons on and below the object. The callback of a `Play`
// is called whenever a track ends, also after each loop, until the next `Play`. Showing the object again counts as a `Play`, too.
class BaseSkeletonAnimationControllerComponent : public BaseViewComponent {
public:
    // Called when an animation has ended. Its argument is the `caller` that was given to AppendOnAnimationCompleteCallback.
    using CompleteCallback = Delegate<void(Ref<Object>)>;

    static constexpr const char* PLAY_AUDIO_EVENT_PREFIX = "PlayAudio";

    bool IsValidComponent() override;

    virtual void SetSkin(const std::string& skinName);
    virtual bool CanPlayAnimation(const std::string& skeletonAnimationName);
    // Plays the animation of that name from its beginning. Without a name, the present animations jump to `trackTime` and go on.
    virtual void Play(const std::string& skeletonAnimationName = {}, const std::string& animationTrigger = {},
                      Delegate<void()> onAnimationCompleted = {}, bool loop = false, float trackTime = 0);
    void Play(int skeletonObjectIndex, const std::string& skeletonAnimationName, const std::string& animationTrigger = {},
              Delegate<void()> onAnimationCompleted = {}, bool loop = false, float trackTime = 0);
    // Calls `callback` at the end of every animation, until RemoveOnAnimationCompleteCallback is called. The callback itself may call that.
    virtual void AppendOnAnimationCompleteCallback(Ref<Object> caller, const CompleteCallback& callback);
    virtual void RemoveOnAnimationCompleteCallback(Ref<Object> caller, const CompleteCallback& callback);
    void ClearCurrentOnAnimationCompleteCallback() { currentOnAnimationCompleteCallback = nullptr; }

    void SetToNoAnimation();
    void TimeScale(float timeScale, bool rewind = false);
    void ToggleSkeletonObjects(bool isVisible);
    // The skeleton with this index; null if there are fewer.
    Ref<Skeleton> GetAnimationState(int index = 0);

protected:
    void OnComponentReady() override;
    void OnEnable() override;
    void OnComponentDestroyed() override;

    List<Ref<Skeleton>> AllSkeletons();
    const List<Ref<Skeleton>>& Graphics();

private:
    struct Subscription {
        Ref<Object> caller;
        CompleteCallback callback;
        bool operator==(const Subscription&) const = default;
    };

    const List<Ref<Skeleton>>& SkeletonArray();
    void PlayRange(int first, int end, const std::string& name, const std::string& trigger, Delegate<void()> done, bool loop,
                   float trackTime);
    void OnAnimationComplete();
    void OnGraphicAnimationStateEvent(const std::string& name, const std::string& text);

    Delegate<void()> currentOnAnimationCompleteCallback;
    List<Subscription> subscriptions;
    unsigned playCount = 0;

    List<Ref<Skeleton>> skeletonSkeletons, skeletonGraphics;
    Ref<Animator> supportingAnimator;
    bool playOnEnable = true, autoToggle = false;

    OPTIONAL(skeletonSkeletons, skeletonGraphics, supportingAnimator)
    FIELDS(BaseSkeletonAnimationControllerComponent, BaseViewComponent, skeletonSkeletons, skeletonGraphics, supportingAnimator,
           playOnEnable, autoToggle)
};

// Plays several skeletons together, and can hide them while they play on.
class SkeletonAnimationControllerComponent : public BaseSkeletonAnimationControllerComponent {
public:
    void EnableSkeletonObjects(bool isEnabled);

    FIELDS(SkeletonAnimationControllerComponent, BaseSkeletonAnimationControllerComponent)
};

// Plays several skeletons together, and can hold them still in their present pose.
class Skeleton4AnimationControllerComponent : public BaseSkeletonAnimationControllerComponent {
public:
    void ToggleFreeze(bool isEnabled);

    FIELDS(Skeleton4AnimationControllerComponent, BaseSkeletonAnimationControllerComponent)
};

}
