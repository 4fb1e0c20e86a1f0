#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Pelmont {

// The base of all progress bars. The template gives the anchors of the fill for an empty and for a full bar, so it may grow in any
// direction.
class BaseProgressBar : public BaseViewComponent {
public:
    float Progress() const { return progress; }
    // Animates to a value of 0 to 1. Changes below 0.001 and values that are no number are ignored.
    void SetProgress(float value);
    void SetProgressWithoutAnimation(float value);
    bool IsAnimating() const { return fillSequence.IsPlaying(); }

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && tweenTime >= 0; }
    void OnComponentReady() override;

private:
    void UpdateProgressBar(Vec2 newAnchorMin, Vec2 newAnchorMax, bool animate = true);
    void TweenStart();
    void TweenEnd();
    void SetIsChanging(bool isChanging);
    void UpdateVisibility(float = 0);

    Sequence fillSequence;
    float progress = 0;

    Ref<SceneObject> fillTransform;
    Vec2 emptyMinAnchor{0, 0}, emptyMaxAnchor{0, 1}, fullMinAnchor{0, 0}, fullMaxAnchor{1, 1};
    bool hideOnEmpty = false;
    Vec2 emptySizePixels;
    float tweenTime = 1;
    Ref<Animator> tweenAnimator;
    bool onlyAnimateUp = true;

    OPTIONAL(tweenAnimator)
    FIELDS(BaseProgressBar, BaseViewComponent, fillTransform, emptyMinAnchor, emptyMaxAnchor, fullMinAnchor, fullMaxAnchor, hideOnEmpty,
           emptySizePixels, tweenTime, tweenAnimator, onlyAnimateUp)
};

}
