#include "engine/ui/graphics/OutlineMask.h"

#include <algorithm>

namespace Com::Velquor {
namespace {

// Positive when the way from a over b to c turns left.
float TurnOf(Vec2 a, Vec2 b, Vec2 c) { return Affine{b - a, c - a}.Determinant(); }

bool IsInTriangle(Vec2 point, const DrawList::Triangle& corners) {
    const auto& [a, b, c] = corners;
    return TurnOf(a, b, point) >= 0 && TurnOf(b, c, point) >= 0 && TurnOf(c, a, point) >= 0;
}

// Cuts the shape into triangles: snips off one corner after another that has no other point inside it. The triangles run counterclockwise.
std::vector<DrawList::Triangle> Triangulated(List<Vec2> points) {
    float area = 0;
    for (int i = 0; i < points.Count(); ++i) area += TurnOf({}, points[i], points[(i + 1) % points.Count()]);
    if (area < 0) points.Reverse();

    std::vector<DrawList::Triangle> snipped;
    for (int at = 0, misses = 0; points.Count() >= 3 && misses < points.Count(); ++at) {
        const int count = points.Count();
        at %= count;
        const DrawList::Triangle corner{points[(at + count - 1) % count], points[at], points[(at + 1) % count]};
        const auto isInTheWay = [&](Vec2 point) { return std::ranges::count(corner, point) == 0 && IsInTriangle(point, corner); };
        const float turn = TurnOf(corner[0], corner[1], corner[2]);
        if (turn < 0 || (turn > 0 && points.Any(isInTheWay))) {
            ++misses;
            continue;
        }
        if (turn > 0) snipped.push_back(corner);
        points.RemoveAt(at);
        misses = 0;
    }
    return snipped;
}

}

COMPONENT(OutlineMask)

void OutlineMask::SetOutline(List<Vec2> points) {
    outline = std::move(points);
    triangles.clear();
    SetDirty();
}

std::span<const DrawList::Triangle> OutlineMask::Triangles() const {
    if (triangles.empty()) triangles = Triangulated(outline);
    return triangles;
}

bool OutlineMask::Contains(Vec2 localPoint) const {
    return std::ranges::any_of(Triangles(), [&](const DrawList::Triangle& triangle) { return IsInTriangle(localPoint, triangle); });
}

}
