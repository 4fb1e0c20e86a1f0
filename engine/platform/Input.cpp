#include "engine/platform/Input.h"

#include "engine/core/Clock.h"
#include "engine/core/FrameLoop.h"

namespace Com::Velquor {
namespace {

// A frame handles only one press or release, so taps must wait if the player taps faster than a slow device draws. This is the most that
// can wait; older ones are dropped. Otherwise taps would go on after he has stopped, and hit whatever is there by then.
constexpr int MostTapsWaiting = 2;

struct PointerReport {
    enum Kind { Move, Press, Release, Loss } kind = Move;
    Vec2 position;
    bool isTouch = false;
};

struct InputState {
    Vec2 position, wheel, comingWheel, pressPosition;
    std::optional<std::int64_t> pressFrame;
    bool isDown = false, wasPressed = false, wasReleased = false, wasLost = false, isTouch = false;
    List<PointerReport> comingReports;
    List<KeyStroke> strokes, comingStrokes;
};

class InputSystem final : public FrameSystem, public InputState {
public:
    InputSystem() : FrameSystem(FramePhase::Platform, 1) {}

    void Step() override {
        wasPressed = wasReleased = wasLost = false;
        while (!comingReports.IsEmpty() && !wasPressed && !wasReleased) {
            // If a press comes while the pointer is still down, the release before it was never reported.
            if (isDown && comingReports[0].kind == PointerReport::Press) comingReports.Insert(0, {PointerReport::Loss});
            const PointerReport report = comingReports.TakeAt(0);
            if (report.kind != PointerReport::Loss) position = report.position;
            wasPressed = report.kind == PointerReport::Press;
            wasReleased = isDown && (report.kind == PointerReport::Release || report.kind == PointerReport::Loss);
            wasLost = wasReleased && report.kind == PointerReport::Loss;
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
bool Input::WasPointerLost() { return input.wasLost; }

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

void Input::PressPointer(Vec2 screenPoint, bool isTouch) {
    List<PointerReport>& reports = input.comingReports;
    const auto isPress = [](const PointerReport& report) { return report.kind == PointerReport::Press; };
    if (reports.Count(isPress) == MostTapsWaiting) {
        const int oldest = reports.FindIndex(isPress);
        do reports.RemoveAt(oldest);
        while (!isPress(reports[oldest]));
    }
    reports.Add({PointerReport::Press, screenPoint, isTouch});
}
void Input::ReleasePointer(Vec2 screenPoint) { input.comingReports.Add({PointerReport::Release, screenPoint}); }
void Input::LosePointer() { input.comingReports.Add({PointerReport::Loss}); }
void Input::TurnWheel(Vec2 notches) { input.comingWheel += notches; }
void Input::PressKey(Key key, KeyModifiers held) { input.comingStrokes.Add({.key = key, .held = held}); }
void Input::TypeText(std::string_view text) { input.comingStrokes.Add({.text = std::string(text)}); }

}
