#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor::Pelmont {

// Lets an animation clip call functions of other objects than its own. If the clip calls "SendAnimationEvent(OnDoorOpened)", this component
// calls `OnDoorOpened` on each receiver.
class AnimationEventSender : public BaseViewComponent {
public:
    bool IsValidComponent() override { return !eventReceivers.IsEmpty() || hasInternalReceivers; }

    void SendAnimationEvent(const std::string& methodName);
    void AddReceiver(Ref<SceneObject> receiver) { internalEventReceivers.Add(std::move(receiver)); }

private:
    List<Ref<SceneObject>> internalEventReceivers;

    bool hasInternalReceivers = false;
    List<Ref<SceneObject>> eventReceivers;

    CALLS(AnimationEventSender, SendAnimationEvent)
    OPTIONAL(eventReceivers)
    FIELDS(AnimationEventSender, BaseViewComponent, hasInternalReceivers, eventReceivers)
};

// A sequence of steps that can wait until a popup has appeared or disappeared. `AnimationComplete` is called at both times, with
// `isPreviousAnimation` set if the popup has disappeared.
class IAnimatedSequence {
public:
    virtual ~IAnimatedSequence() = default;
    virtual void AnimationComplete(bool isPreviousAnimation) = 0;
};

// Tells an `IAnimatedSequence` that a popup has appeared or disappeared. Unless the template names one, it is the nearest above this
// object.
class PopupAnimationEventListener : public BaseViewComponent {
public:
    bool IsValidComponent() override { return bool(ParentSequence()); }

    void AppearAnimationComplete() { ParentSequence()->AnimationComplete(false); }
    void DisappearAnimationComplete() { ParentSequence()->AnimationComplete(true); }

private:
    Ref<IAnimatedSequence> ParentSequence() const;

    Ref<IAnimatedSequence> parentSequence;

    CALLS(PopupAnimationEventListener, AppearAnimationComplete, DisappearAnimationComplete)
    OPTIONAL(parentSequence)
    FIELDS(PopupAnimationEventListener, BaseViewComponent, parentSequence)
};

// Lets a clip hide its own object.
class DeactivateAnimationEventListener : public Component {
public:
    void DeactivateAnimationEvent() { OwnerSceneObject().SetActive(false); }

private:
    CALLS(DeactivateAnimationEventListener, DeactivateAnimationEvent)
    FIELDS(DeactivateAnimationEventListener, Component)
};

}
