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
// True if the release was never reported, because the window was hidden or another one was in front of it.
bool WasPointerLost();
// Where the latest press began, or nothing if that was more than `seconds` ago.
std::optional<Vec2> PressWithin(double seconds);
int TouchCount();
// False from a touch until the mouse is used again.
bool IsMousePresent();
// By how many notches the mouse wheel has turned; y is positive when it turns away from the player.
Vec2 Wheel();

const List<KeyStroke>& KeyStrokes();

// The window and scripts report input here, for the next frame. Each frame takes one press or release at most, so that even the quickest
// tap spans two frames. If the player taps faster than that, the oldest waiting taps are dropped.
void MovePointer(Vec2 screenPoint);
void PressPointer(Vec2 screenPoint, bool isTouch = false);
void ReleasePointer(Vec2 screenPoint);
void LosePointer();
void TurnWheel(Vec2 notches);
void PressKey(Key key, KeyModifiers held = {});
void TypeText(std::string_view text);

}
}
