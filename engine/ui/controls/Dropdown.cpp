/*
 * Fills a menu with one copy of the pattern row for each option when it opens and destroys the
 * copies when it closes, so having `rows` is what being open means. Keys, typed letters and
 * clicked rows all choose through `Set`, which keeps the index in range and tells the listeners
 * only of a real change. While the menu is open, a routine watches for presses outside it.
 */
#include "engine/ui/controls/Dropdown.h"

#include "engine/core/Clock.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Layout.h"

#include <algorithm>

namespace Com::Velquor {

COMPONENT(Dropdown)

constexpr double TypingPauseSeconds = 1;

// Hides the pattern row and the menu, then brings the stored value into range and shows its text
// without telling the listeners.
void Dropdown::OnWake() {
    Base::OnWake();
    item->OwnerSceneObject().SetActive(false);
    menu->SetActive(false);
    Set(value, false);
}

void Dropdown::OnDisable() {
    Base::OnDisable();
    Close();
}

void Dropdown::SetOptions(List<std::string> to) {
    // The rows show the former options and hold their indices, so they must go before the options
    // change.
    Close();
    options = std::move(to);
    Set(value, false);
}

void Dropdown::Set(int index, bool notify) {
    // With three options, 5 becomes 2 and -1 becomes 0, so Up on the first option changes nothing.
    // Without options the upper limit is -1, and the outer `max` still makes it 0.
    const int former = std::exchange(value, std::max(0, std::min(index, options.Count() - 1)));
    label->SetText(options.IsEmpty() ? "" : options[value]);
    if (IsOpen()) ShowChosenRow();
    if (notify && value != former) onValueChanged(value);
}

bool Dropdown::IsOpen() const { return !rows.IsEmpty(); }

void Dropdown::OnPointerClick(const PointerEvent& event) {
    // A click over the menu is left to its rows; here it would only close the menu.
    if (event.hovered.Contains(menu)) return;
    if (IsOpen()) Close();
    else if (CanBeUsed()) Open();
    Taps::Renew(OwnerSceneObject());
}

bool Dropdown::TakeTurn() {
    if (!CanBeUsed()) return false;
    Pointer::SetSelected(&OwnerSceneObject());
    Open();
    return true;
}

// Closes the menu, unless the dropdown is deselected by a press. That press may be on a row of the menu, which must stay open until the
// release chooses the row.
void Dropdown::OnDeselect() {
    if (!Input::WasPointerPressed()) Close();
}

void Dropdown::OnKey(const KeyStroke& stroke) {
    if (!CanBeUsed()) return;
    switch (stroke.key) {
    case Key::None: return GoToTyped(stroke.text);
    case Key::Up: return SetValue(value - 1);
    case Key::Down: return SetValue(value + 1);
    case Key::Tab: return void(Form::PassTurn(*this, stroke.held.shift ? -1 : 1, Form::Ends::Wrap));
    case Key::Enter: Close(); return void(Form::PassTurn(*this, 1, Form::Ends::Stop));
    case Key::Escape: return Close();
    default: return;
    }
}

void Dropdown::GoToTyped(const std::string& letters) {
    // Letters typed without a longer pause add up: "s" and then "w" look for "sw". Letters that
    // match nothing stay in `typed` until such a pause or the next opening.
    if (Clock::RealTime() - std::exchange(lastTypingTime, Clock::RealTime()) > TypingPauseSeconds) typed.clear();
    typed += Text::ToLower(letters);
    const int found = options.FindIndex([&](const std::string& option) { return Text::ToLower(option).starts_with(typed); });
    if (found >= 0) SetValue(found);
}

void Dropdown::ShowChosenRow() {
    for (int i = 0; i < rows.Count(); ++i)
        if (const Ref<SceneObject> mark = rows[i]->Find("chosenMark")) mark->SetActive(i == value);
    const Ref<ScrollView> scroll = menu->GetInChildren<ScrollView>();
    // A single row would make the divisor below zero.
    if (!scroll || rows.Count() < 2) return;
    // Rows that were only just added must be laid out before the scroll position can refer to
    // them. The first row gives 1 and the last 0; the second of five gives 1 - 1/4 = 0.75.
    Layout::RebuildAll();
    scroll->SetVerticalNormalizedPosition(1 - float(value) / float(rows.Count() - 1));
}

void Dropdown::Open() {
    if (IsOpen() || options.IsEmpty()) return;
    const SceneObject& pattern = item->OwnerSceneObject();
    for (int i = 0; i < options.Count(); ++i) {
        const Ref<SceneObject> row = rows.Add(pattern.Clone(pattern.Parent()));
        row->SetName("item" + std::to_string(i));
        row->SetActive(true);
        row->GetInChildren<Label>(Search::IncludeInactive)->SetText(options[i]);
        row->Get<Button>()->SetOnClick({this, [this, i] {
                                            Close();
                                            SetValue(i);
                                        }});
    }
    menu->SetActive(true);
    typed.clear();
    ShowChosenRow();
    // The keyboard is for typing the first letters of an option. A phone's keyboard stays hidden, as it would cover the menu.
    Device::SetKeyboardVisible(Input::IsMousePresent());
    watching = Start(CloseOnPressOutside());
}

// May be called when nothing is open. Then it leaves the keyboard alone, which may be serving
// another control.
void Dropdown::Close() {
    watching.Stop();
    // Hides the keyboard, unless the menu was closed by a press on a text field, which needs it.
    if (const auto selected = Pointer::Selected(); IsOpen() && (!selected || !selected->Get<InputField>()))
        Device::SetKeyboardVisible(false);
    for (const Ref<SceneObject>& row : std::exchange(rows, {}))
        if (row) row->Destroy();
    if (menu) menu->SetActive(false);
}

// A press on the dropdown itself doesn't end the wait. If it closed the menu, the click that
// follows on release would find it closed and open it again.
Routine Dropdown::CloseOnPressOutside() {
    for (;;) {
        co_await NextFrame{};
        if (!Input::WasPointerPressed()) continue;
        const Ref<SceneObject> pressed = Pointer::ControlAt(Input::PointerPosition());
        if (!pressed || pressed->GetInParent<Dropdown>().Get() != this) break;
    }
    // Cleared first because `Close` stops `watching`, which is this very routine.
    watching = {};
    Close();
}

}
