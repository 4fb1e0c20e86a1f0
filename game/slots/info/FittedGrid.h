#pragma once

#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Shows any number of equal tiles at once: it picks the columns that let them be largest, and scales them to fit.
class FittedGrid : public Component {
protected:
    void OnEnable() override { Arrange(); }
    void OnChildrenChanged() override { Arrange(); }
    void OnRectSizeChanged() override { Arrange(); }

private:
    void Arrange();

    float spacing = 20, maxScale = 1.25f;

    FIELDS(FittedGrid, Component, spacing, maxScale)
};

}
