#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Pelmont {

// Tells a view how long the clip is that an animator plays by itself.
class AnimationHelperComponent : public BaseViewComponent {
public:
    // The length of the clip that is playing, in seconds.
    float CurrentAnimationLength() const;

private:
    Ref<Animator> targetAnimation;

    FIELDS(AnimationHelperComponent, BaseViewComponent, targetAnimation)
};

}
