#include "framework/ui/layout/UIKeyboardShifter.h"

#include "engine/core/values/Saturate.h"
#include "engine/platform/Device.h"
#include "engine/platform/Screen.h"
#include "engine/ui/controls/InputField.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Pelmont {

COMPONENT(UIKeyboardShiftTarget)
COMPONENT(UIKeyboardShifter)

bool UIKeyboardShiftTarget::IsValidComponent() {
    if (OwnerSceneObject().Get<InputField>()) return true;
    GameEngine::LogError("<color=fuchsia>{0} > UIKeyboardShiftTarget</color> must have a RichTextInputField component.",
                         OwnerSceneObject().Name());
    return false;
}

void UIKeyboardShiftTarget::OnComponentReady() {
    OwnerSceneObject().Get<InputField>()->OnSelected().Add({this, &UIKeyboardShiftTarget::UpdateShiftTarget});
}

void UIKeyboardShiftTarget::UpdateShiftTarget() { GameEngine::Dispatch<UIKeyboardEvent>(targetRect); }

void UIKeyboardShifter::OnComponentReady() {
    GameEngine::AddEventListener(UIKeyboardEvent::OnUpdateShiftTarget, {this, &UIKeyboardShifter::OnUpdateShiftTarget});
}

void UIKeyboardShifter::OnUpdateShiftTarget(const UIKeyboardEvent& event) {
    const float height = Screen::FromWorld(event.Rect ? event.Rect->WorldCorners()[0] : Vec2()).y / Screen::Scale();
    const float shift = keyboardVisible ? OwnerSceneObject().OffsetMin().y : 0; // from one input to the next, the panel is still up
    targetHeight = Saturate::ToInt(height - shift + 0.001f);
    isTracking = true;
}

void UIKeyboardShifter::OnUpdate() {
    if (!isTracking) return;
    if (const bool isVisible = Device::IsKeyboardVisible(); std::exchange(keyboardVisible, isVisible) != isVisible) {
        GameEngine::LogEntry(isVisible ? "<color=cyan>Keyboard Appeared</color>" : "<color=red>Keyboard Disappeared</color>");
        isTracking = isVisible;
        if (!isVisible) OwnerSceneObject().SetOffsets({}, {});
    }
    if (const int pixels = keyboardVisible ? MiscUtils::GetKeyboardHeight(true) : 0; pixels >= 1) {
        const Vec2 shift{0, float(pixels) / Screen::Scale() - float(targetHeight)};
        OwnerSceneObject().SetOffsets(shift, shift);
    }
}

}
