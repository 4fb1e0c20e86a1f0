#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Pelmont {

// Knows how many seconds the clip takes that an animator plays when its object is activated.
class AnimationHelperComponent : public BaseViewComponent {
public:
    float CurrentAnimationLength() const;

private:
    Ref<Animator> targetAnimation;

    FIELDS(AnimationHelperComponent, BaseViewComponent, targetAnimation)
};

}
