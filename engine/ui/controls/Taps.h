#pragma once
#include "engine/core/Geometry.h"
#include "engine/scene/Component.h"

namespace Com::Velquor {

// A tap counts only for what the player has seen. What has just come, a whole window or one button, answers when it has been there for
// `SecondsToSee`. And whoever taps on at one place still means what was there: what has taken its place, be it new, moved there or
// uncovered, answers `SecondsToNotice` after the last tap that met the former control, however often he taps it meanwhile. The same control
// answers every tap at once. Drags are free.
//
// Whoever taps on where a window has come or gone still means the one that he began in. What he finds there now answers when he has paused
// for `SecondsToPause`, or has had it before him for `SecondsToRead`. So windows that come one after another are each seen. But where one
// has gone, or a room, only a main button hears him who taps on, as he may hurry something: the others open what he doesn't want, and wait
// for the pause, after `SecondsToRead` switched off to look at. A window is what leaves an `Afterimage`. `PatientTap` asks the same for
// what lies in the same window. There, a button that lies where one of another name has gone is not what he wants either, and waits as
// long; but one of the same name is the next in a list.
//
// What costs something (`WeightyTap`) answers when it has been there for `SecondsToNotice`. Where the finger lies from before, that must
// have come to rest for `SecondsToRest`, and for longer than between its taps. So tapping on buys nothing. Meanwhile it looks switched off.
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

// It has yet to be seen as it is now: whoever has just tapped twice what switches something there and back wants it once.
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

// Beside a button that comes with something to read, such as a prize, and sends it away. The main button of each screen has one. Switched
// off, it makes no difference.
class PatientTap : public Component {
public:
    bool AwaitsPause() const;

private:
    bool awaitsPause = false; // it heeds nobody who taps on there, and looks switched off meanwhile
    float awaitedSeconds = 0; // until it has been there for so long; 0 is never

    FIELDS(PatientTap, Component, awaitsPause, awaitedSeconds)
};

// Beside a cross, and what else does no harm: in the place of another button, too, it answers when it has been there for `SecondsToSee`.
// That of a window which has come since he began to tap, and which he hasn't seen before, waits for `SecondsToRest`.
class LightTap : public Component {
    FIELDS(LightTap, Component)
};

}
