#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/ui/animation/TweenStepSequencer.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::PepperFiesta {

// The windows of the free game. It starts with two large ones, one above the other. When a third one opens, all become smaller, and two
// stand side by side in each row, up to six in all. Above them, a note for each closed window says how many chilis open it.
class PepperFiestaWindowsTransitionHandler : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    void StartTransition(int currentWindowCount, int newWindowCount, Delegate<void()> onComplete);
    // Shows `windowCount` windows at once, without an animation.
    void SetViewOnResume(int windowCount);
    void RestoreWindowsAndInfoTexts();

protected:
    void OnComponentDestroyed() override { sequencer.Kill(); }

private:
    void Open(int movable);

    TweenStepSequencer sequencer;

    List<Ref<SceneObject>> AdditionalMovableWindows;
    List<Ref<CanvasGroup>> IntoTexts;
    Ref<SceneObject> InfoTextParent, ExtraSpinInfoTextParent, InfoContainerInitReference, ExtraSpinInfoContainerInitReference;
    Ref<Animator> layoutAnimator;

    FIELDS(PepperFiestaWindowsTransitionHandler, BaseViewComponent, AdditionalMovableWindows, IntoTexts, InfoTextParent,
           ExtraSpinInfoTextParent, InfoContainerInitReference, ExtraSpinInfoContainerInitReference, layoutAnimator)
};

}
