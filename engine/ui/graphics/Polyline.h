#pragma once
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

// One of the strokes that are drawn over each other, such as the dark edge and the bright core of a win line. If `tinted`, its colour is
// mixed with that of the whole line.
struct PolylineStroke {
    float width = 12;
    Color color{1, 1, 1, 1};
    bool tinted = true;

    FIELDS(PolylineStroke, void, width, color, tinted)
};

// A line with round joins and ends through points in its object's canvas units.
class Polyline : public Graphic {
public:
    const List<Vec2>& Points() const { return points; }
    void SetPoints(List<Vec2> value) { Change(points, value); }
    // The part of its length that is drawn, from 0 to 1.
    void SetProgress(float value) { Change(progress, value); }

    void Draw(DrawList& list) override;

private:
    void DrawStroke(DrawList& list, float width, float length) const;

    List<Vec2> points;
    List<PolylineStroke> strokes{PolylineStroke{}};
    float progress = 1;

    FIELDS(Polyline, Graphic, points, strokes, progress)
};

}
