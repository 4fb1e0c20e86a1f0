/*
 * Reads the clip length from the animator on each call and needs `targetAnimation` to be set.
 */
#include "framework/ui/rendering/AnimationHelperComponent.h"

#include "engine/animation/Animator.h"

namespace Com::Velquor::Pelmont {

COMPONENT(AnimationHelperComponent)

float AnimationHelperComponent::CurrentAnimationLength() const { return targetAnimation->StartClipLength(); }

}
