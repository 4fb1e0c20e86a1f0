#pragma once
#include "engine/platform/Screen.h"
#include "engine/scene/Component.h"

namespace Com::Velquor {

// Makes its object fill the screen, and scales it so that at least `referenceResolution` of the object's own units are visible. By default
// that is `Screen::ReferenceSize`.
class CanvasScaler : public Component {
public:
    Vec2 ReferenceResolution() const;
    void SetReferenceResolution(Vec2 value);
    // Pixels per unit of this canvas.
    float ScaleFactor() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Fit();
    float UnitScale() const;

    Vec2 referenceResolution;

    FIELDS(CanvasScaler, Component, referenceResolution)
};

}
