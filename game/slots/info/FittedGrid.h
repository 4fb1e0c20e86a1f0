#pragma once

#include "engine/scene/SceneObject.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Arranges any number of equal tiles so that all are visible at once. It chooses the number of columns with which the tiles can be largest.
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
