#pragma once
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

// Decides in which order its object's descendants are drawn: root canvases by their `sortingOrder`, equal ones as in the hierarchy. A
// canvas inside another one that overrides the sorting is drawn on top of the rest of its root canvas. A disabled canvas hides its
// descendants.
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
