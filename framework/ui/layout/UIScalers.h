#pragma once
#include "engine/core/Geometry.h"
#include "framework/ui/view/BaseViewComponent.h"

// Views that follow the size or visibility of something else.
namespace Com::Velquor::Pelmont {

ENUM(ScaleMode, Envelope, Fit)
ENUM(MatchMode, Both, Width, Height)

// Scales its object evenly: with `Envelope` until it covers its parent, with `Fit` until it just fits into it.
class UIParentScaler : public BaseViewComponent {
public:
    float CalculateScaleFactor() const;

private:
    void OnUpdate() override;

    Vec2 thisSize, parentSize; // as they were when the scale was last set

    ScaleMode scaleMode = ScaleMode::Envelope;
    MatchMode matchMode = MatchMode::Both;

    FIELDS(UIParentScaler, BaseViewComponent, scaleMode, matchMode)
};

// Scales its object as it appears, so that it covers the whole screen. The canvas must be 1920 units wide.
class UIAspectRatioScaler : public BaseViewComponent {
    void OnComponentReady() override;

    FIELDS(UIAspectRatioScaler, BaseViewComponent)
};

// Takes the size of another object whenever this one is shown. Waits a frame for that, as the other may only get its content in the same
// frame.
class UIMatchTransform : public BaseViewComponent {
    void OnEnable() override;
    Routine Match();

    Ref<SceneObject> targetRect;

    FIELDS(UIMatchTransform, BaseViewComponent, targetRect)
};

// Shows and hides the objects in `targets` together with its own object.
class UIMatchVisibility : public BaseViewComponent {
    void OnComponentReady() override;
    void Match();

    bool lastVisibility = false;

    List<Ref<SceneObject>> targets;

    FIELDS(UIMatchVisibility, BaseViewComponent, targets)
};

}
