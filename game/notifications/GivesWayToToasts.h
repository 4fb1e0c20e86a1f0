#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// For a picture that a toast may cover. While one does, the picture fades out and lets taps through. A toast never covers a button, but an
// object with PassesLikeAToast may cover a button with this component.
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
