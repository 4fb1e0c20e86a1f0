#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Geometry.h"
#include "engine/core/List.h"

#include <optional>
#include <string>
#include <string_view>

namespace Com::Velquor {

ENUM(Key, None, Backspace, Delete, Enter, Escape, Tab, Space, Left, Right, Up, Down, Home, End, SelectAll, Cut, Copy, Paste, F1, F2, F3, F4)

struct KeyModifiers {
    bool shift = false, control = false;
};

// A key, or the text that it typed.
struct KeyStroke {
    Key key = Key::None;
    KeyModifiers held;
    std::string text;
};

// The one pointer (the first finger or the left mouse button) and the keys, as they are in this frame. Positions are screen points.
namespace Input {

Vec2 PointerPosition();
bool IsPointerDown();
bool WasPointerPressed();
bool WasPointerReleased();
// True if nobody saw the finger or the button go up, as the window was hidden or another one came.
bool WasPointerLost();
// Where the latest press began, unless that is longer ago.
std::optional<Vec2> PressWithin(double seconds);
int TouchCount();
// False from a touch until the mouse is used again.
bool IsMousePresent();
// Notches; y is positive when the wheel turns away from the player.
Vec2 Wheel();

const List<KeyStroke>& KeyStrokes();

// What the window and scripts feed; the next frame sees it. A frame takes one press or release, so even the quickest tap has two. Of those
// that come faster, only the latest are heard.
void MovePointer(Vec2 screenPoint);
void PressPointer(Vec2 screenPoint, bool isTouch = false);
void ReleasePointer(Vec2 screenPoint);
void LosePointer();
void TurnWheel(Vec2 notches);
void PressKey(Key key, KeyModifiers held = {});
void TypeText(std::string_view text);

}
}
