#pragma once
#include "engine/core/Geometry.h"
#include "engine/scene/Component.h"

namespace Com::Velquor {

// A button answers as soon as it could be seen (`SecondsToSee`). Only where the player has just tapped something else, one that costs
// something (`WeightyTap`) waits until `SecondsToNotice` after that tap.
//
// This holds for the whole game, so no view needs a lock against a second tap. But a button that changes its meaning says so with `Renew`.
namespace Taps {

constexpr double SecondsToSee = 0.3, SecondsToNotice = 0.7;
constexpr int FramesToReact = 5; // no hand is quicker

// Whether it has been there for `SecondsToSee`.
bool HasBeenSeen(const SceneObject& object);

// Whether a press there would count now.
bool Count(Vec2 screenPoint);

// Says that from now on a tap on this control, or on one in it, means something else: it answers as another that has just come.
void Renew(const SceneObject& control);

}

// Stands beside a control that takes money or a bet, gives away what can't be had back, or ends the show of a great win.
class WeightyTap : public Component {
    FIELDS(WeightyTap, Component)
};

}
