#pragma once
#include "engine/render/DrawList.h"
#include "engine/ui/graphics/RectMask.h"

namespace Com::Velquor {

// Clips what is below its object, for eye and pointer, to a closed line of any shape that does not cross itself. The cut is hard, so draw
// a rim over it. Of outlines inside each other the innermost counts, and of the others only their rectangles.
class OutlineMask : public RectMask {
public:
    // In the object's canvas units, inside its rectangle, either way round. Fewer than three points hide everything.
    void SetOutline(List<Vec2> points);

    // The area inside the line.
    std::span<const DrawList::Triangle> Triangles() const;
    bool Contains(Vec2 localPoint) const;

private:
    mutable std::vector<DrawList::Triangle> triangles; // made when they are first needed

    List<Vec2> outline;

    FIELDS(OutlineMask, RectMask, outline)
};

}
