#include "framework/ui/layout/UIKeyboardShifter.h"

#include "engine/core/values/Saturate.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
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

void UIKeyboardShiftTarget::UpdateShiftTarget() {
    if (GameEngine::HasService<IGameEventsManager>()) GameEngine::Dispatch<UIKeyboardEvent>(targetRect);
}

void UIKeyboardShifter::OnComponentReady() {
    GameEngine::AddEventListener(UIKeyboardEvent::OnUpdateShiftTarget, {this, &UIKeyboardShifter::OnUpdateShiftTarget});
}

void UIKeyboardShifter::OnUpdateShiftTarget(const UIKeyboardEvent& event) {
    const float height = Screen::FromWorld(event.Rect ? event.Rect->WorldCorners()[0] : Vec2()).y / Screen::Scale();
    // The panel may already be moved up by `shift`, for another text field.
    targetHeight = Saturate::ToInt(height - shift + 0.001f);
}

void UIKeyboardShifter::OnUpdate() {
    if (!targetHeight) return;
    // After a press has closed the keyboard, the panel stays shifted until that press ends. Otherwise the button under the finger would
    // slide away.
    if (!Device::IsKeyboardVisible() && Input::IsPointerDown()) return;
    if (const bool isVisible = Device::IsKeyboardVisible(); std::exchange(keyboardVisible, isVisible) != isVisible) {
        GameEngine::LogEntry(isVisible ? "<color=cyan>Keyboard Appeared</color>" : "<color=red>Keyboard Disappeared</color>");
        if (!isVisible) ShiftTo(0);
    }
    // Moves the panel up only as far as the keyboard would cover the input.
    if (const int pixels = keyboardVisible ? MiscUtils::GetKeyboardHeight(true) : 0; pixels >= 1)
        ShiftTo(std::max(0.0f, float(pixels) / Screen::Scale() - float(*targetHeight)));
}

void UIKeyboardShifter::ShiftTo(float height) {
    SceneObject& panel = OwnerSceneObject();
    panel.SetAnchoredPosition(panel.AnchoredPosition() + Vec2{0, height - std::exchange(shift, height)});
}

}
