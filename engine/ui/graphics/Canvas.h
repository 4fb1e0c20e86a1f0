#pragma once
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

// Decides in which order graphics are drawn. Canvases that lie in no other one are drawn by their `sortingOrder`, and if that is equal, in
// the order of the hierarchy. The `sortingOrder` of a canvas inside another one only counts with `overrideSorting`: the inner canvas is
// then drawn on top of the rest of the outer one. A disabled canvas hides all that is in it.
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
