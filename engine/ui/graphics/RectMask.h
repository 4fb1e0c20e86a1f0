#pragma once
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

// Clips its object's descendants, in the picture and for the pointer, to the upright box around its rectangle.
class RectMask : public Visual {
public:
    RectMask() : Visual(Role::Mask) {}

    // How much smaller than the rectangle the box is. If negative, it is larger, and glow and shadow show beyond the rectangle.
    Vec2 Padding() const { return padding; }

private:
    Vec2 padding;

    FIELDS(RectMask, Visual, padding)
};

}
