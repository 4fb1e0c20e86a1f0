#pragma once
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

// Clips what is below its object, for eye and pointer, to the upright box around its rectangle.
class RectMask : public Visual {
public:
    RectMask() : Visual(Role::Mask) {}

    // Inwards; a negative one lets glow and shadow out.
    Vec2 Padding() const { return padding; }

private:
    Vec2 padding;

    FIELDS(RectMask, Visual, padding)
};

}
