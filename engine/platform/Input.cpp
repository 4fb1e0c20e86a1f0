#include "engine/platform/Input.h"

#include "engine/core/Clock.h"
#include "engine/core/FrameLoop.h"

namespace Com::Velquor {
namespace {

struct PointerReport {
    enum Kind { Move, Press, Release } kind = Move;
    Vec2 position;
    bool isTouch = false;
};

struct InputState {
    Vec2 position, wheel, comingWheel, pressPosition;
    std::optional<std::int64_t> pressFrame;
    bool isDown = false, wasPressed = false, wasReleased = false, isTouch = false;
    List<PointerReport> comingReports;
    List<KeyStroke> strokes, comingStrokes;
};

class InputSystem final : public FrameSystem, public InputState {
public:
    InputSystem() : FrameSystem(FramePhase::Platform, 1) {}

    void Step() override {
        wasPressed = wasReleased = false;
        while (!comingReports.IsEmpty() && !wasPressed && !wasReleased) {
            const PointerReport report = comingReports.TakeAt(0);
            position = report.position;
            wasPressed = report.kind == PointerReport::Press && !isDown;
            wasReleased = report.kind == PointerReport::Release && isDown;
            if (wasPressed) isTouch = report.isTouch, pressPosition = position, pressFrame = Clock::Frame();
            if (wasPressed || wasReleased) isDown = wasPressed;
        }
        wheel = std::exchange(comingWheel, {});
        strokes.Clear();
        std::swap(strokes, comingStrokes);
    }
    void Restore() override { static_cast<InputState&>(*this) = {}; }
};

InputSystem input;

}

Vec2 Input::PointerPosition() { return input.position; }
bool Input::IsPointerDown() { return input.isDown; }
bool Input::WasPointerPressed() { return input.wasPressed; }
bool Input::WasPointerReleased() { return input.wasReleased; }

std::optional<Vec2> Input::PressWithin(double seconds) {
    const bool isRecent = input.pressFrame && double(Clock::Frame() - *input.pressFrame) * Clock::FrameSeconds <= seconds;
    return isRecent ? std::optional(input.pressPosition) : std::nullopt;
}

int Input::TouchCount() { return input.isTouch && (input.isDown || input.wasReleased); }
bool Input::IsMousePresent() { return !input.isTouch; }
Vec2 Input::Wheel() { return input.wheel; }

const List<KeyStroke>& Input::KeyStrokes() { return input.strokes; }

void Input::MovePointer(Vec2 screenPoint) {
    // A mouse reports hundreds of moves a second; of those in a row only the last matters.
    if (!input.comingReports.IsEmpty() && input.comingReports.Last().kind == PointerReport::Move) input.comingReports.TakeLast();
    input.comingReports.Add({PointerReport::Move, screenPoint});
}

void Input::PressPointer(Vec2 screenPoint, bool isTouch) { input.comingReports.Add({PointerReport::Press, screenPoint, isTouch}); }
void Input::ReleasePointer(Vec2 screenPoint) { input.comingReports.Add({PointerReport::Release, screenPoint}); }
void Input::TurnWheel(Vec2 notches) { input.comingWheel += notches; }
void Input::PressKey(Key key, KeyModifiers held) { input.comingStrokes.Add({.key = key, .held = held}); }
void Input::TypeText(std::string_view text) { input.comingStrokes.Add({.text = std::string(text)}); }

}
