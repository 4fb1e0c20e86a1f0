/*
 * Shows a progress value by moving the anchors of the fill between their empty and full positions.
 * `SetProgress` stores the clamped value at once, while `UpdateProgressBar` lets the picture catch
 * up over `tweenTime`. `Progress` is therefore the target, and `IsAnimating` tells whether the
 * fill is still moving. If `hideOnEmpty` is set, the visibility is checked anew during and after
 * the movement.
 */
#include "framework/ui/progress/BaseProgressBar.h"

#include "engine/animation/Animator.h"
#include "framework/core/GameEngine.h"

#include <algorithm>
#include <cmath>

namespace Com::Velquor::Pelmont {

COMPONENT(BaseProgressBar)

namespace {

// Interpolated anchors may miss their target by a rounding error, so an exact comparison won't do.
bool IsSame(Vec2 a, Vec2 b) { return (a - b).Length() < 1e-5f; }

}

void BaseProgressBar::OnComponentReady() {
    progress = 0;
    UpdateProgressBar(emptyMinAnchor, emptyMaxAnchor, false);
}

void BaseProgressBar::SetProgress(float value) {
    if (std::isnan(value) || std::abs(value - progress) < 0.001f) return;
    // With `onlyAnimateUp`, a fall from 0.8 to 0.3 jumps to empty first and then grows to 0.3.
    if (value < progress && onlyAnimateUp) UpdateProgressBar(emptyMinAnchor, emptyMaxAnchor, false);
    progress = std::clamp(value, 0.0f, 1.0f);
    UpdateProgressBar(Lerp(emptyMinAnchor, fullMinAnchor, progress), Lerp(emptyMaxAnchor, fullMaxAnchor, progress));
}

void BaseProgressBar::SetProgressWithoutAnimation(float value) {
    // A tween time of 0 lasts for this one call, so later changes animate as usual.
    const float usualTime = std::exchange(tweenTime, 0.0f);
    SetProgress(value);
    tweenTime = usualTime;
}

void BaseProgressBar::UpdateProgressBar(Vec2 newAnchorMin, Vec2 newAnchorMax, bool animate) {
    // Ends the earlier movement first, so that two sequences don't pull at the same anchors.
    fillSequence.Complete(true);
    if (!animate) {
        fillTransform->SetAnchors(newAnchorMin, newAnchorMax);
        if (hideOnEmpty) UpdateVisibility();
        return;
    }
    fillSequence = Sequence::New(this)
                       .InsertCallback(0, {this, &BaseProgressBar::TweenStart})
                       .Insert(0, Tween::AnchorMin(fillTransform, newAnchorMin, tweenTime))
                       .Insert(0, Tween::AnchorMax(fillTransform, newAnchorMax, tweenTime))
                       .InsertCallback(tweenTime, {this, &BaseProgressBar::TweenEnd});
}

void BaseProgressBar::TweenStart() {
    // The fill changes its size during the tween, so one check at the start would not be enough.
    if (hideOnEmpty) GameEngine::AddOnLateUpdateListener({this, &BaseProgressBar::UpdateVisibility});
    SetIsChanging(true);
}

void BaseProgressBar::TweenEnd() {
    if (hideOnEmpty) {
        GameEngine::RemoveOnLateUpdateListener({this, &BaseProgressBar::UpdateVisibility});
        UpdateVisibility();
    }
    SetIsChanging(false);
}

void BaseProgressBar::SetIsChanging(bool isChanging) {
    if (tweenAnimator && IsVisible()) tweenAnimator->SetBool("isChanging", isChanging);
}

void BaseProgressBar::UpdateVisibility(float) {
    const bool isEmpty = IsSame(fillTransform->AnchorMin(), emptyMinAnchor) && IsSame(fillTransform->AnchorMax(), emptyMaxAnchor);
    // A fill that is too small in either direction counts as empty: with a minimum width of 8, one
    // of 5 pixels is hidden.
    OwnerSceneObject().SetActive(!isEmpty && fillTransform->Width() >= emptySizePixels.x && fillTransform->Height() >= emptySizePixels.y);
}

}
