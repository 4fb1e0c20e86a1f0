#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/ui/animation/TweenStepSequencer.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::PepperFiesta {

// Opens the windows 3 to 6 of the free game, two in a row. Above the top row, a note for each closed window says how many chilis open it.
// Until the third window opens, the first two are larger, one above the other.
class PepperFiestaWindowsTransitionHandler : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    void StartTransition(int currentWindowCount, int newWindowCount, Delegate<void()> onComplete);
    // Shows `windowCount` windows at once, without their moves.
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
