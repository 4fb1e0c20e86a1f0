#pragma once
#include "engine/platform/Screen.h"
#include "engine/scene/Component.h"

namespace Com::Velquor {

// Makes its object cover the picture, scaled so that the reference resolution just fits in. If none is set, that is
// `Screen::ReferenceSize`.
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
