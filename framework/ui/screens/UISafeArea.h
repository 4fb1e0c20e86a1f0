#pragma once
#include "engine/platform/Screen.h"
#include "engine/scene/Component.h"

namespace Com::Velquor::Pelmont {

// Keeps a panel clear of the notch and the corners on screens that are more than twice as long as they are wide.
class UISafeArea : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Apply();

    Orientation orientation = Orientation::Landscape;

    FIELDS(UISafeArea, Component, orientation)
};

}
