#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Pelmont {

// Tells how many seconds an animator's opening clip takes. The animator plays that clip when its object is activated.
class AnimationHelperComponent : public BaseViewComponent {
public:
    float CurrentAnimationLength() const;

private:
    Ref<Animator> targetAnimation;

    FIELDS(AnimationHelperComponent, BaseViewComponent, targetAnimation)
};

}
