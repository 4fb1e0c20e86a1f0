#include "engine/ui/controls/InputField.h"

#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace Com::Velquor {

COMPONENT(InputField)

constexpr float CaretRoom = 8;

void InputField::OnWake() {
    Base::OnWake();
    // What a player types is no markup.
    label->SetRichText(false);
    label->SetShrinks(false);
    Refresh();
}

void InputField::SetCharacterLimit(int limit) {
    characterLimit = limit;
    SetText(std::string(text));
}

void InputField::SetTextColor(Color color) { label->SetColor(color); }

void InputField::Set(std::string_view to, bool notify) {
    std::string cut = characterLimit > 0 ? Text::Left(to, characterLimit) : std::string(to);
    if (cut == text) return;
    text = std::move(cut);
    caretIndex = Text::Length(text);
    Refresh();
    if (notify) onValueChanged(std::string(text));
}

void InputField::Activate() { Pointer::SetSelected(&OwnerSceneObject()); }

void InputField::Deactivate() {
    if (Pointer::Selected().Get() == &OwnerSceneObject()) Pointer::SetSelected({});
    OnDeselect();
}

void InputField::OnDisable() {
    Deactivate();
    Base::OnDisable();
}

void InputField::OnSelect() {
    if (!CanBeUsed()) return Deactivate();
    isFocused = true;
    wasCanceled = false;
    textBeforeEdit = text;
    caretIndex = Text::Length(text);
    Device::SetKeyboardVisible(!readOnly);
    Refresh();
    onSelected(std::string(text));
}

void InputField::OnDeselect() {
    if (!std::exchange(isFocused, false)) return;
    Device::SetKeyboardVisible(false);
    Refresh();
    onEndEdit(std::string(text));
}

void InputField::OnKey(const KeyStroke& stroke) {
    if (!isFocused) return;
    if (!CanBeUsed()) return Deactivate();
    switch (stroke.key) {
    case Key::None: return Insert(stroke.text);
    case Key::Paste: return Insert(Device::Clipboard());
    case Key::Backspace: return Erase(caretIndex - 1);
    case Key::Delete: return Erase(caretIndex);
    case Key::Left: return MoveCaret(caretIndex - 1);
    case Key::Right: return MoveCaret(caretIndex + 1);
    case Key::Home: return MoveCaret(0);
    case Key::End: return MoveCaret(Text::Length(text));
    case Key::Enter: onSubmit(std::string(text)); return Deactivate();
    case Key::Escape:
        wasCanceled = true;
        SetText(textBeforeEdit);
        return Deactivate();
    default: return;
    }
}

void InputField::Insert(std::string_view typed) {
    if (readOnly) return;
    std::string edited = text;
    int index = caretIndex;
    for (const char32_t character : Text::Decode(typed)) {
        if (character < ' ' || character == 0x7F) continue;
        const std::string wanted = Text::Encode({&character, 1}), taken = validator ? validator(edited, index, wanted) : wanted;
        if (characterLimit > 0 && Text::Length(edited) + Text::Length(taken) > characterLimit) break;
        edited = Text::Left(edited, index) + taken + Text::Substring(edited, index);
        index += Text::Length(taken);
    }
    Edit(std::move(edited), index);
}

void InputField::Erase(int index) {
    if (!readOnly && index >= 0) Edit(Text::Left(text, index) + Text::Substring(text, index + 1), index);
}

void InputField::Edit(std::string edited, int index) {
    if (edited == text) return;
    text = edited;
    MoveCaret(index);
    onValueChanged(edited);
}

void InputField::MoveCaret(int index) {
    caretIndex = std::clamp(index, 0, Text::Length(text));
    Refresh();
}

void InputField::Refresh() {
    label->SetText(text);
    if (placeholder) placeholder->SetActive(text.empty());

    SceneObject& line = label->OwnerSceneObject();
    float caretX = 0; // from the label's left edge
    if (isFocused && caretIndex > 0) {
        const TextLayout& letters = label->Geometry();
        if (letters.characters.HasIndex(caretIndex - 1)) {
            const TextCharacter& before = letters.characters[caretIndex - 1];
            caretX = before.pen + before.advance * letters.fontSize - line.LocalRect().min.x;
        }
    }
    const float slide = std::max(0.0f, caretX - line.Width() + CaretRoom);
    line.SetAnchoredPosition(line.AnchoredPosition() + Vec2{std::exchange(labelSlide, slide) - slide, 0});

    if (!caret) return;
    caret->SetLocalPosition({line.LocalRect().min.x + caretX, caret->LocalPosition().y});
    caret->SetActive(isFocused && !readOnly);
    blinking.Stop();
    if (caret->IsActive() && IsActiveAndEnabled()) blinking = Start(Blink());
}

Routine InputField::Blink() {
    for (;;) {
        co_await RealSeconds{0.5};
        caret->SetActive(!caret->IsActive());
    }
}

}
