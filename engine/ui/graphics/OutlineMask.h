#pragma once
#include "engine/render/DrawList.h"
#include "engine/ui/graphics/RectMask.h"

namespace Com::Velquor {

// Clips its object's descendants, in the picture and for the pointer, to a closed line of any shape that does not cross itself. The cut has
// no smooth edge, so draw a rim over it. If such masks lie inside each other, only the innermost clips to its line, and the others to their
// rectangles.
class OutlineMask : public RectMask {
public:
    // Sets the corners of the line to which this mask clips, in the object's canvas units. They must lie inside the object's rectangle.
    // With fewer than three, nothing is visible.
    void SetOutline(List<Vec2> points);

    // The area inside the outline, as triangles.
    std::span<const DrawList::Triangle> Triangles() const;
    bool Contains(Vec2 localPoint) const;

private:
    mutable std::vector<DrawList::Triangle> triangles; // made when they are first needed

    List<Vec2> outline;

    FIELDS(OutlineMask, RectMask, outline)
};

}
