#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// For a picture that a toast may cover. While one does, the picture fades out and lets taps through. A button only does so for windows that
// the player has opened there.
class GivesWayToToasts : public Component {
private:
    void OnUpdate() override;

    bool hasGivenWay = false;

    FIELDS(GivesWayToToasts, Component)
};

// Lets pictures with GivesWayToToasts fade out for this object as well, though it isn't a toast.
class PassesLikeAToast : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

    FIELDS(PassesLikeAToast, Component)
};

}
