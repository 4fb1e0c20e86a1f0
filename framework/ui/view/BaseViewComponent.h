#pragma once
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/CanvasScaler.h"

namespace Com::Velquor::Pelmont {

ENUM(CanvasScalerBehaviorEnum, None, AutoScale)

// The base of nearly every view. `OnComponentReady` is called only if `IsValidComponent` is true: every reference in FIELDS must be set,
// except those in OPTIONAL. `OnComponentDestroyed` is called exactly once, even if the view was never active.
class BaseViewComponent : public Component {
public:
    static constexpr const char* OnBaseViewValidationErrorEvent = "BaseViewComponent.OnBaseViewValidationErrorEvent";

    virtual bool IsVisible() const;
    virtual void Destroy();
    virtual void Hide(bool destroy = false);
    virtual void Show();
    virtual void ToggleVisibility(bool isVisible);

    bool ValidateComponent() { return IsValidComponent(); }
    // Shows the simpler version of the view that is meant for slow devices, also on a fast one.
    void ForceSdView();

    // Whether the engine will call `OnDestroy` on this view. It does that only for views that have been active. For any other view,
    // `OnComponentDestroyed` is called when a view above it is destroyed.
    bool WillAutoDestroy() const { return willAutoDestroy; }

    static std::string GetLocalizedString(const std::string& key);
    static bool HasLocalizedString(const std::string& key);

protected:
    virtual void OnVisibilityChanged(bool /*isVisible*/) {}
    // Called before the first frame, even if `IsValidComponent` has returned false.
    virtual void OnComponentStarted() {}
    virtual void RefreshDisplayDefinition();
    virtual void OnComponentReady() {}
    virtual void OnComponentDestroyed() {}

    void LogInvalidComponentError() const;

    // Final, so that no view can skip the hooks above. `OnEnable` and `OnDisable` are free to override.
    void OnWake() final;
    void OnStart() final;
    void OnDestroy() final;

private:
    void RefreshCanvasScaler();
    void OnDisplayDefinitionChangeEvent() { RefreshDisplayDefinition(); }
    void ShowDefinition(bool isSd);
    void DestroyViewsThatNeverWoke();
    void RunDestroyedHook();

    bool isDestroyed = false, willAutoDestroy = false, hasRunDestroyedHook = false;

    Ref<CanvasScaler> canvasScaler;
    CanvasScalerBehaviorEnum canvasScalerBehavior = CanvasScalerBehaviorEnum::None;
    List<Ref<SceneObject>> SdTransforms;
    List<Ref<SceneObject>> HdTransforms;

    OPTIONAL(canvasScaler, SdTransforms, HdTransforms)
    FIELDS(BaseViewComponent, Component, canvasScaler, canvasScalerBehavior, SdTransforms, HdTransforms)
};

}
