#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// On a picture whose place a toast may take: it fades while one lies over it.
class GivesWayToToasts : public Component {
private:
    void OnUpdate() override;

    bool hasGivenWay = false;

    FIELDS(GivesWayToToasts, Component)
};

}
