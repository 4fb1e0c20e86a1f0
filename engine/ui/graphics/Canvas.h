#pragma once
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

// Sorts what is below it. Root canvases are drawn by their order. A nested one with an order of its own stays inside its root
// canvas, above all content that has none. Equal orders keep the order of the hierarchy. A disabled canvas hides what is below it.
class Canvas : public Visual {
public:
    Canvas() : Visual(Role::Canvas) {}

    int SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int value) { sortingOrder = value, SetDirty(); }
    bool OverridesSorting() const { return overrideSorting; }
    void SetOverrideSorting(bool value) { overrideSorting = value, SetDirty(); }
    // Pixels per unit of this canvas.
    float ScaleFactor() const;

private:
    int sortingOrder = 0;
    bool overrideSorting = false;

    FIELDS(Canvas, Visual, sortingOrder, overrideSorting)
};

}
