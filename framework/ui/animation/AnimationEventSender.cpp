#include "framework/ui/animation/AnimationEventSender.h"

namespace Com::Velquor::Pelmont {

COMPONENT(AnimationEventSender)
COMPONENT(PopupAnimationEventListener)
COMPONENT(DeactivateAnimationEventListener)

void AnimationEventSender::SendAnimationEvent(const std::string& methodName) {
    List<Ref<SceneObject>> receivers = eventReceivers;
    receivers.AddRange(internalEventReceivers);
    for (const auto& receiver : receivers)
        if (receiver) receiver->SendMessage(methodName);
}

Ref<IAnimatedSequence> PopupAnimationEventListener::ParentSequence() const {
    return parentSequence ? parentSequence : OwnerSceneObject().GetInParent<IAnimatedSequence>();
}

}
