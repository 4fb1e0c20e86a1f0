#pragma once
#include "engine/ui/controls/Form.h"
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor {

class Label;

// One line of text that the player edits while the field is selected. Enter submits; Escape brings the former text back.
// A press puts the caret; a drag, a double press (a word), a triple one (all) or Shift with a key selects.
class InputField : public Selectable, public IDragHandler, public IFormEntry {
public:
    // Gets the text, the place in characters and the typed character; returns what to insert, or nothing to refuse it.
    using Validator = Delegate<std::string(const std::string& text, int index, const std::string& character)>;

    InputField() { pressScale = 1; }

    const std::string& Text() const { return text; }
    void SetText(std::string_view to) { Set(to, true); }
    void SetTextWithoutNotify(std::string_view to) { Set(to, false); }
    // Sets how many characters the text may have; 0 for any number.
    void SetCharacterLimit(int limit);
    void SetTextColor(Color color);
    void SetValidator(Validator to) { validator = std::move(to); }

    std::string SelectedText() const;
    // Selects the characters between the positions `from` and `to`, and puts the caret at `to`.
    void Select(int from, int to);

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
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    bool TakesDrag(Vec2 direction) const override;
    void OnDrag(const PointerEvent& event) override;
    bool TakeTurn() override;

protected:
    void OnWake() override;
    void OnDisable() override;

private:
    void Set(std::string_view to, bool notify);
    void Insert(std::string_view typed);
    // Deletes the selection or, if there is none, all between the caret and `index`.
    void EraseTo(int index);
    void Edit(std::string edited, int index);
    void MoveCaret(int index, bool selects);

    bool HasSelection() const { return anchorIndex != caretIndex; }
    int SelectionStart() const { return std::min(anchorIndex, caretIndex); }
    int SelectionEnd() const { return std::max(anchorIndex, caretIndex); }
    // The index one character or word away from the caret, to the left (-1) or right (1).
    int Beside(int direction, bool byWord) const;
    // How far the caret at `index` is from the label's left edge.
    float PlaceOf(int index) const;
    int IndexAt(const PointerEvent& event) const;
    void Refresh();
    Routine Blink();

    Listeners<const std::string&> onSelected, onValueChanged, onSubmit, onEndEdit;
    Validator validator;
    std::string textBeforeEdit;
    int caretIndex = 0, anchorIndex = 0; // the selection lies between them
    int pressesInARow = 0;
    double lastPressTime = 0;
    Vec2 lastPressPlace;
    float labelSlide = 0;
    bool isFocused = false, wasCanceled = false;
    Running blinking;

    std::string text;
    int characterLimit = 0;
    bool readOnly = false;
    Ref<Label> label; // left-aligned; it slides inside its parent to keep the caret in sight
    Ref<SceneObject> placeholder;
    Ref<SceneObject> caret;     // a child of the label
    Ref<SceneObject> selection; // marks the selected characters; a sibling of the label, drawn below it
    Ref<SceneObject> focusMark;

    OPTIONAL(placeholder, caret, selection, focusMark)
    FIELDS(InputField, Selectable, text, characterLimit, readOnly, label, placeholder, caret, selection, focusMark)
};

}
