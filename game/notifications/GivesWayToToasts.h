#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Fades a picture out while it is covered by a toast, or by an object with CoversLikeAToast. Taps then go through the picture.
class GivesWayToToasts : public Component {
private:
    void OnUpdate() override;

    bool hasGivenWay = false;

    FIELDS(GivesWayToToasts, Component)
};

// Pictures with `GivesWayToToasts` fade out while this object covers them, as they do under a toast.
class CoversLikeAToast : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

    FIELDS(CoversLikeAToast, Component)
};

}
