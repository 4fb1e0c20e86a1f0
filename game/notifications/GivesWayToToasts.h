#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// On a picture whose place a toast may take: it fades while one lies over it, and lets taps through. A button does so only for what the
// player opens there.
class GivesWayToToasts : public Component {
private:
    void OnUpdate() override;

    bool hasGivenWay = false;

    FIELDS(GivesWayToToasts, Component)
};

// Lets an object that is no toast make such pictures fade as a toast does.
class PassesLikeAToast : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

    FIELDS(PassesLikeAToast, Component)
};

}
