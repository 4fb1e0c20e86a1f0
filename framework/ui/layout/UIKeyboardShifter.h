#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/ui/view/BaseViewComponent.h"

#include <optional>

namespace Com::Velquor::Pelmont {

// Sent when a text field is selected. `Rect` is the object that the on-screen keyboard must not cover.
class UIKeyboardEvent : public BaseGameEvent {
public:
    static constexpr const char* OnUpdateShiftTarget = "UIKeyboardEvent.OnUpdateShiftTarget";

    explicit UIKeyboardEvent(Ref<SceneObject> rect) : BaseGameEvent(OnUpdateShiftTarget), Rect(std::move(rect)) {}

    Ref<SceneObject> Rect;
};

// Belongs to an input field, and tells the UIKeyboardShifter when the field is selected.
class UIKeyboardShiftTarget : public BaseViewComponent {
    bool IsValidComponent() override;
    void OnComponentReady() override;
    void UpdateShiftTarget();

    Ref<SceneObject> targetRect;

    FIELDS(UIKeyboardShiftTarget, BaseViewComponent, targetRect)
};

// Moves its panel up while the on-screen keyboard would cover the selected input field, just as far as is needed.
class UIKeyboardShifter : public BaseViewComponent {
    void OnComponentReady() override;
    void OnUpdate() override;
    void OnUpdateShiftTarget(const UIKeyboardEvent& event);
    void ShiftTo(float height);

    bool keyboardVisible = false;
    float shift = 0;
    std::optional<int> targetHeight; // how high the field's bottom edge is while the panel isn't shifted, in canvas units

    FIELDS(UIKeyboardShifter, BaseViewComponent)
};

}
