#pragma once
#include "engine/ui/graphics/Graphic.h"

namespace Com::Velquor {

// One pass of a line. A pass that is not tinted keeps its own colour: the dark edge and the bright core of a win line.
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
    // The share of its length that is drawn.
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
