#pragma once
#include "engine/core/Geometry.h"
#include "engine/scene/Component.h"

namespace Com::Velquor {

// Decides when a tap on a button counts. The button must have been visible for `SecondsToSee`, as the player can't have meant one that he
// hasn't seen. After a tap, other buttons at the same place also ignore taps for `SecondsToSee`. Those with a `WeightyTap`, such as one
// that takes money, do so for `SecondsToNotice`. This holds for the whole game, so no view needs a lock against a second tap. But if a
// button changes its meaning, call `Renew`.
namespace Taps {

constexpr double SecondsToSee = 0.3, SecondsToNotice = 0.7;
constexpr int FramesToReact = 5; // a player needs at least this long to react to what he sees

// Whether the object has been visible for `SecondsToSee`.
bool HasBeenSeen(const SceneObject& object);

// Whether the control at `screenPoint` would react to a tap now, and not ignore it as a mistake. True if there is no control.
bool Count(Vec2 screenPoint);

// Makes the control, and all controls in it, ignore taps for a moment, as if they had just appeared. Call it if a tap there now means
// something else.
void Renew(const SceneObject& control);

}

// Put it on the object of a button that takes money or a bet, gives away what can't be had back, or ends the show of a great win. If the
// player has just tapped something else there, the button ignores taps for `SecondsToNotice`.
class WeightyTap : public Component {
    FIELDS(WeightyTap, Component)
};

}
