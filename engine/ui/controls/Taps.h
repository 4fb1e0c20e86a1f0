#pragma once
#include "engine/core/Geometry.h"
#include "engine/scene/Component.h"

namespace Com::Velquor {

// A tap counts only for what the player has seen. What has just come, a whole window or one button, answers when it has been there for
// `SecondsToSee`. And whoever taps on at one place still means what was there: what has taken its place, be it new, moved there or
// uncovered, answers `SecondsToNotice` after the last tap that met the former control, however often he taps it meanwhile. The same control
// answers every tap at once. Drags are free.
//
// What costs something (`WeightyTap`) answers when it has been there for `SecondsToNotice`. Where the finger lies from before, that must
// have come to rest for `SecondsToRest`, too. So tapping on buys nothing, however long it goes on.
//
// What tells something that goes with a tap, such as a prize (`PatientTap`), is there for `SecondsToRead` before it heeds a finger that
// taps on at that place. Who pauses for `SecondsToPause`, or comes from elsewhere, isn't held up.
//
// This holds for the whole game, so no view needs a lock against a second tap. But the rule knows a control by its object: a button that is
// to cost something after it has done something harmless must be another object, or say so with `Renew`.
namespace Taps {

constexpr double SecondsToSee = 0.3, SecondsToNotice = 0.7, SecondsToPause = 0.8, SecondsToRest = 1, SecondsToRead = 1.5;
constexpr int FramesToReact = 5; // no hand is quicker

// Whether it has been there for `SecondsToSee`.
bool HasBeenSeen(const SceneObject& object);

// Whether a press there would count now.
bool Count(Vec2 screenPoint);

// From now on a tap on this control, or on one in it, means something else: it answers as another control would.
void Renew(const SceneObject& control);

// For a control that switches something there and back: whoever has just tapped it twice wants it once.
void CountOnce(const SceneObject& control);

}

// Beside a control that takes money or a higher bet, or gives away what can't be had back.
class WeightyTap : public Component {
public:
    bool IsAwaited() const;

private:
    // Where he can't be after anything else, it answers who taps on, too, once it has been there for so long. 0 is never.
    float awaitedSeconds = 0;

    FIELDS(WeightyTap, Component, awaitedSeconds)
};

// Beside a button that comes with something to read, and sends it away. The main button of each screen has one. Switched off, it makes no
// difference.
class PatientTap : public Component {
public:
    bool AwaitsPause() const { return awaitsPause; }

private:
    bool awaitsPause = false; // it heeds nobody who taps on there, however long

    FIELDS(PatientTap, Component, awaitsPause)
};

// Beside a cross, which does no harm: in the place of another button, too, it answers when it has been there for `SecondsToSee`.
class LightTap : public Component {
    FIELDS(LightTap, Component)
};

}
