#pragma once
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

// Clips its object's descendants, in the picture and for the pointer, to the upright box around its rectangle.
class RectMask : public Visual {
public:
    RectMask() : Visual(Role::Mask) {}

    // How far the edges of the clipping box lie inside the object's rectangle. If negative, they lie outside, so that glow and shadow show
    // there.
    Vec2 Padding() const { return padding; }

private:
    Vec2 padding;

    FIELDS(RectMask, Visual, padding)
};

}
