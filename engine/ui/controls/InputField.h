#pragma once
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor {

class Label;

// One line of text that the player edits while the field is selected. Enter submits; Escape brings the former text back.
class InputField : public Selectable {
public:
    // Gets the text, the place in characters and the typed character; answers what to insert, or nothing to refuse it.
    using Validator = Delegate<std::string(const std::string& text, int index, const std::string& character)>;

    InputField() { pressScale = 1; }

    const std::string& Text() const { return text; }
    void SetText(std::string_view to) { Set(to, true); }
    void SetTextWithoutNotify(std::string_view to) { Set(to, false); }
    // In characters; 0 is none.
    int CharacterLimit() const { return characterLimit; }
    void SetCharacterLimit(int limit);
    bool IsReadOnly() const { return readOnly; }
    void SetReadOnly(bool isReadOnly) { readOnly = isReadOnly; }
    void SetTextColor(Color color);
    void SetValidator(Validator to) { validator = std::move(to); }

    bool IsFocused() const { return isFocused; }
    // Whether the last edit ended with Escape.
    bool WasCanceled() const { return wasCanceled; }
    void Activate();
    void Deactivate();

    Listeners<const std::string&>& OnSelected() { return onSelected; }
    Listeners<const std::string&>& OnValueChanged() { return onValueChanged; }
    Listeners<const std::string&>& OnSubmit() { return onSubmit; }
    Listeners<const std::string&>& OnEndEdit() { return onEndEdit; }

    void OnSelect() override;
    void OnDeselect() override;
    void OnKey(const KeyStroke& stroke) override;

protected:
    void OnWake() override;
    void OnDisable() override;

private:
    void Set(std::string_view to, bool notify);
    void Insert(std::string_view typed);
    void Erase(int index);
    void Edit(std::string edited, int index);
    void MoveCaret(int index);
    void Refresh();
    Routine Blink();

    Listeners<const std::string&> onSelected, onValueChanged, onSubmit, onEndEdit;
    Validator validator;
    std::string textBeforeEdit;
    int caretIndex = 0;
    float labelSlide = 0;
    bool isFocused = false, wasCanceled = false;
    Running blinking;

    std::string text;
    int characterLimit = 0;
    bool readOnly = false;
    Ref<Label> label; // left-aligned; it slides inside its parent to keep the caret in sight
    Ref<SceneObject> placeholder;
    Ref<SceneObject> caret; // a child of the label

    OPTIONAL(placeholder, caret)
    FIELDS(InputField, Selectable, text, characterLimit, readOnly, label, placeholder, caret)
};

}
