/*
 * Edits a line of text whose caret and selection are counted in characters, not bytes, so that
 * positions go through the `Text` functions. Keys and presses end in `Select`, which moves the
 * caret, or in `Edit`, which also changes the text; both lead to `Refresh`, which places
 * everything visible anew. `OnSelect` begins an edit and `OnDeselect` ends it, and between them
 * `isFocused` lets keys and drags through.
 */
#include "engine/ui/controls/InputField.h"

#include "engine/core/Clock.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace Com::Velquor {

COMPONENT(InputField)

namespace {

constexpr float CaretRoom = 8;
constexpr double DoublePressSeconds = 0.4;

// The far end of the next word in that direction.
int WordEdge(const std::u32string& letters, int index, int direction) {
    // Going left looks at the letter before `index`, going right at the one after it. In "buy
    // gold", left from 8 stops at 4, and from there the blank and "buy" are skipped to 0.
    const auto skipWhile = [&](bool isBlank) {
        for (int at; at = direction < 0 ? index - 1 : index, at >= 0 && at < std::ssize(letters) && (letters[at] == ' ') == isBlank;)
            index += direction;
    };
    skipWhile(true);
    skipWhile(false);
    return index;
}

}

void InputField::OnWake() {
    Base::OnWake();
    // A long text slides inside the field instead of getting smaller.
    label->SetShrinks(false);
    Refresh();
}

void InputField::SetCharacterLimit(int limit) {
    characterLimit = limit;
    // Cuts the present text to the new limit, and tells the listeners if that shortens it.
    SetText(std::string(text));
}

void InputField::SetTextColor(Color color) { label->SetColor(color); }

void InputField::Set(std::string_view to, bool notify) {
    std::string cut = characterLimit > 0 ? Text::Left(to, characterLimit) : std::string(to);
    // Compared after the cut: with a limit of 3, setting "abcdef" over "abc" changes nothing and
    // calls nobody.
    if (cut == text) return;
    text = std::move(cut);
    caretIndex = anchorIndex = Text::Length(text);
    Refresh();
    // The listeners get a copy, as one of them may set the text again while others still read it.
    if (notify) onValueChanged(std::string(text));
}

void InputField::Activate() { Pointer::SetSelected(&OwnerSceneObject()); }

void InputField::Deactivate() {
    if (Pointer::Selected().Get() == &OwnerSceneObject()) Pointer::SetSelected({});
    // `OnDeselect` may already have run through the change of selection. It clears `isFocused` the
    // first time, so the edit still ends only once.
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
    pressesInARow = 0;
    textBeforeEdit = text;
    caretIndex = anchorIndex = Text::Length(text);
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

bool InputField::TakeTurn() {
    if (readOnly || !CanBeUsed()) return false;
    Activate();
    // With all of it selected, typing replaces the former text.
    Select(0, Text::Length(text));
    return true;
}

void InputField::OnKey(const KeyStroke& stroke) {
    if (!isFocused) return;
    if (!CanBeUsed()) return Deactivate();
    const auto [selects, byWord] = stroke.held;
    // With characters 2 to 5 selected, plain Left goes to 2 and plain Right to 5, not one
    // character further.
    const bool dropsSelection = HasSelection() && !selects && !byWord;
    switch (stroke.key) {
    case Key::None: return Insert(stroke.text);
    case Key::Paste: return Insert(Device::Clipboard());
    case Key::Copy:
    case Key::Cut:
        if (HasSelection()) Device::SetClipboard(SelectedText());
        // Without a selection this erases nothing. A read-only field has copied the text by now
        // but keeps it.
        if (stroke.key == Key::Cut) EraseTo(caretIndex);
        return;
    case Key::SelectAll: return Select(0, Text::Length(text));
    case Key::Backspace: return EraseTo(Beside(-1, byWord));
    case Key::Delete: return EraseTo(Beside(1, byWord));
    case Key::Left: return MoveCaret(dropsSelection ? SelectionStart() : Beside(-1, byWord), selects);
    case Key::Right: return MoveCaret(dropsSelection ? SelectionEnd() : Beside(1, byWord), selects);
    case Key::Home: return MoveCaret(0, selects);
    case Key::End: return MoveCaret(Text::Length(text), selects);
    case Key::Tab: return void(Form::PassTurn(*this, stroke.held.shift ? -1 : 1, Form::Ends::Wrap));
    case Key::Enter:
        onSubmit(std::string(text));
        // A listener may have ended the edit during `onSubmit`; then the turn must not be passed
        // on.
        if (isFocused && !Form::PassTurn(*this, 1, Form::Ends::Stop)) Deactivate();
        return;
    case Key::Escape:
        // Set before the text changes back, so that the listeners called by the next two lines can
        // already see it.
        wasCanceled = true;
        SetText(textBeforeEdit);
        return Deactivate();
    default: return;
    }
}

void InputField::OnPointerDown(const PointerEvent& event) {
    Base::OnPointerDown(event);
    if (!isFocused) return;
    Device::SetKeyboardVisible(!readOnly); // shows the phone's keyboard again if the player has closed it
    // Time and place are both stored on every press, whatever the outcome, so each press is
    // compared with the one just before it.
    const bool isAgain = Clock::RealTime() - std::exchange(lastPressTime, Clock::RealTime()) < DoublePressSeconds;
    const bool isNear = (event.position - std::exchange(lastPressPlace, event.position)).Length() <= Pointer::DragThreshold();
    pressesInARow = isAgain && isNear ? pressesInARow + 1 : 1;

    if (pressesInARow == 1) return MoveCaret(IndexAt(event), false);
    if (pressesInARow > 2) return Select(0, Text::Length(text));
    const std::u32string letters = Text::Decode(text);
    // The 1 makes the search start behind the pressed letter. In "buy gold", a press at index 4
    // would otherwise go back over the blank and select "buy".
    const int start = WordEdge(letters, std::min(IndexAt(event) + 1, int(letters.size())), -1);
    Select(start, WordEdge(letters, start, 1));
}

// Ends the edit if the press has scrolled a list around the field: the player then wants no keyboard.
void InputField::OnPointerUp(const PointerEvent& event) {
    Base::OnPointerUp(event);
    if (event.dragged && event.dragged.Get() != &OwnerSceneObject()) Deactivate();
}

// Leaves mostly vertical drags to others, such as a list around the field.
bool InputField::TakesDrag(Vec2 direction) const { return std::abs(direction.x) >= std::abs(direction.y); }

void InputField::OnDrag(const PointerEvent& event) {
    if (isFocused) MoveCaret(IndexAt(event), true);
}

std::string InputField::SelectedText() const { return Text::Substring(text, SelectionStart(), SelectionEnd() - SelectionStart()); }

void InputField::Select(int from, int to) {
    anchorIndex = std::clamp(from, 0, Text::Length(text));
    caretIndex = std::clamp(to, 0, Text::Length(text));
    Refresh();
}

void InputField::MoveCaret(int index, bool selects) { Select(selects ? anchorIndex : index, index); }

int InputField::Beside(int direction, bool byWord) const {
    return byWord ? WordEdge(Text::Decode(text), caretIndex, direction) : std::clamp(caretIndex + direction, 0, Text::Length(text));
}

// Builds the new text without the selection and adds one character at a time, as the validator
// judges each by the text so far. With a limit of 5, typing "xyzw" over the "bc" of "abcd" gives
// "axyzd" and drops the "w".
void InputField::Insert(std::string_view typed) {
    if (readOnly) return;
    std::string edited = Text::Left(text, SelectionStart()) + Text::Substring(text, SelectionEnd());
    int index = SelectionStart();
    for (const char32_t character : Text::Decode(typed)) {
        // Skips control characters, including line breaks in a pasted text, which must stay one
        // line.
        if (character < ' ' || character == 0x7F) continue;
        const std::string wanted = Text::Encode({&character, 1}), taken = validator ? validator(edited, index, wanted) : wanted;
        if (characterLimit > 0 && Text::Length(edited) + Text::Length(taken) > characterLimit) break;
        edited = Text::Left(edited, index) + taken + Text::Substring(edited, index);
        index += Text::Length(taken);
    }
    if (index > SelectionStart()) Edit(std::move(edited), index); // if all that was typed is refused, the selection isn't replaced either
}

void InputField::EraseTo(int index) {
    if (readOnly) return;
    // Moving the anchor makes a selection of what is to go. Backspace at the start gets index 0,
    // so nothing is erased and no listener called.
    if (!HasSelection()) anchorIndex = index;
    Edit(Text::Left(text, SelectionStart()) + Text::Substring(text, SelectionEnd()), SelectionStart());
}

void InputField::Edit(std::string edited, int index) {
    // `text` gets a copy and the former text is compared with `edited`, which then also serves the
    // listeners, whatever they do to `text`.
    const bool hasChanged = std::exchange(text, edited) != edited;
    MoveCaret(index, false);
    if (hasChanged) onValueChanged(edited);
}

float InputField::PlaceOf(int index) const {
    if (index <= 0) return 0;
    const TextLayout& letters = label->Geometry();
    if (!letters.characters.HasIndex(index - 1)) return 0;
    // The caret stands at the right edge of the character before it. With a pen at -50, an advance
    // of 0.5, font size 20 and a left edge of -50, that is 10.
    const TextCharacter& before = letters.characters[index - 1];
    return before.pen + before.advance * letters.fontSize - label->OwnerSceneObject().LocalRect().min.x;
}

int InputField::IndexAt(const PointerEvent& event) const {
    const SceneObject& line = label->OwnerSceneObject();
    const float x = event.LocalPosition(line).x - line.LocalRect().min.x;
    int index = 0;
    // Passes a character once `x` is beyond its middle. If each is 10 wide, 14 gives index 1 and
    // 16 gives 2.
    for (const int length = Text::Length(text); index < length && x > (PlaceOf(index) + PlaceOf(index + 1)) / 2;) ++index;
    return index;
}

void InputField::Refresh() {
    label->SetText(text);
    if (placeholder) placeholder->SetActive(text.empty());
    if (focusMark) focusMark->SetActive(isFocused);

    // Moves the line only if the caret is out of sight. Otherwise the text would slide away under the finger that places the caret.
    SceneObject& line = label->OwnerSceneObject();
    const float caretX = isFocused ? PlaceOf(caretIndex) : 0, room = line.Width() - CaretRoom;
    // With a room of 100 and the caret at the end of a text 130 long, the slide becomes 30. It
    // stays 30 while the caret goes back to 60, and drops to 20 when the caret reaches 20. Without
    // focus it is 0, which shows the start of the text.
    const float furthest = isFocused ? std::min(caretX, PlaceOf(Text::Length(text)) - room) : 0;
    const float slide = std::max({0.0f, caretX - room, std::min(labelSlide, furthest)});
    line.SetAnchoredPosition(line.AnchoredPosition() + Vec2{std::exchange(labelSlide, slide) - slide, 0});

    const float left = line.LocalRect().min.x;
    if (selection) selection->SetActive(isFocused && HasSelection());
    if (selection && selection->IsActive()) {
        const float start = PlaceOf(SelectionStart()), end = PlaceOf(SelectionEnd());
        selection->SetSize({end - start, selection->Height()});
        // The label's position is added because the selection is its sibling. The caret below is
        // its child and moves along with it.
        selection->SetLocalPosition({line.LocalPosition().x + left + (start + end) / 2, selection->LocalPosition().y});
    }

    if (!caret) return;
    caret->SetLocalPosition({left + caretX, caret->LocalPosition().y});
    caret->SetActive(isFocused && !readOnly);
    // Blinking starts over at each refresh, so the caret stays visible for the first half second
    // after it moves.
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
