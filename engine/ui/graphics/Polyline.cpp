/*
 * Draws a line as stretched pieces of one disc texture, with a whole disc at both ends and at each
 * corner. Draw turns the progress into a length and lays the strokes over each other in list
 * order; DrawStroke then follows the points until that length is used up.
 */
#include "engine/ui/graphics/Polyline.h"

#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <cmath>

namespace Com::Velquor {
namespace {

// The size of the texture that draws the lines: a white disc with a smooth edge. The disc makes the corners, and its middle column is
// stretched to make the straight parts.
constexpr int DiscSide = 24;
constexpr float DiscDiameter = DiscSide - 2;

Texture* Disc() {
    static const Ptr<Texture> disc = [] {
        List<Color> pixels;
        for (int y = 0; y < DiscSide; ++y)
            for (int x = 0; x < DiscSide; ++x) {
                const float distance = std::hypot(x + 0.5f - DiscSide / 2, y + 0.5f - DiscSide / 2);
                // Alpha falls from 1 to 0 within one pixel: at 10.5 from the centre it is 1, at 11
                // it is 0.5, at 11.5 it is 0.
                pixels.Add({1, 1, 1, std::clamp(DiscDiameter / 2 + 0.5f - distance, 0.f, 1.f)});
            }
        Ptr<Texture> made = Create<Texture>(DiscSide, DiscSide, "disc");
        made->SetPixels(0, 0, DiscSide, DiscSide, pixels);
        return made;
    }();
    return disc.Get();
}

}

COMPONENT(Polyline)

void Polyline::Draw(DrawList& list) {
    float length = 0;
    for (int i = 1; i < points.Count(); ++i) length += (points[i] - points[i - 1]).Length();
    // With fewer than two points the length is 0, so DrawStroke can rely on a first point.
    if (!(length * progress > 0)) return;
    const Color tint = list.Tint();
    for (const PolylineStroke& stroke : strokes) {
        list.SetTint(stroke.color * (stroke.tinted ? tint : Color{1, 1, 1, tint.a}));
        DrawStroke(list, stroke.width, length * progress);
    }
}

void Polyline::DrawStroke(DrawList& list, float width, float length) const {
    // Makes up for the texture's rim of one pixel on each side: a width of 22 needs a radius of
    // 12.
    const float radius = width / 2 * DiscSide / DiscDiameter;
    const auto drawJoin = [&](Vec2 at) {
        list.AddRect(Disc(), {at - Vec2{radius, radius}, at + Vec2{radius, radius}}, DrawList::WholeTexture);
    };
    drawJoin(points.First());
    for (int i = 1; i < points.Count() && length > 0; ++i) {
        const Vec2 from = points[i - 1], way = points[i] - from;
        const float distance = way.Length();
        // A repeated point has no direction, and its length would be a divisor below.
        if (distance == 0) continue;
        // The last piece may be cut short: with 30 left of 100, it ends at 0.3 of the way.
        const Vec2 to = from + way * std::min(length / distance, 1.f), side = Vec2{-way.y, way.x} * (radius / distance);
        const DrawList::Corner corners[] = {
            {from - side, {0.5f, 0}}, {from + side, {0.5f, 1}}, {to + side, {0.5f, 1}}, {to - side, {0.5f, 0}}};
        list.AddPolygon(Disc(), corners);
        drawJoin(to);
        length -= distance;
    }
}

}
