#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Fades a picture out while it is covered by a toast, or by an object with PassesLikeAToast. Taps then go through the picture.
class GivesWayToToasts : public Component {
private:
    void OnUpdate() override;

    bool hasGivenWay = false;

    FIELDS(GivesWayToToasts, Component)
};

// Lets this object cover pictures with GivesWayToToasts as a toast does, though it isn't one.
class PassesLikeAToast : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

    FIELDS(PassesLikeAToast, Component)
};

}
