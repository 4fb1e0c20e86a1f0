#include "game/features/puzzle/window/PuzzleUtils.h"

#include "engine/render/Sprite.h"

namespace Com::Velquor::Corvane::PuzzleUtils {

namespace {

// The sides on which a puzzle piece has a tab, which is the knob that fits into the next piece's gap.
struct ExtrusionSides {
    bool left = false, right = false, top = false, bottom = false;
};

constexpr ExtrusionSides EXTRUSION_LEFT{.left = true}, EXTRUSION_RIGHT{.right = true}, EXTRUSION_TOP{.top = true},
    EXTRUSION_BOTTOM{.bottom = true}, EXTRUSION_LEFT_RIGHT{.left = true, .right = true}, EXTRUSION_TOP_BOTTOM{.top = true, .bottom = true};

// The pieces' tabs, by rows from the top. Where two pieces meet, one of them has a tab and the other a gap.
constexpr ExtrusionSides EXTRUSION_MAP[NUM_OF_ROWS][NUM_OF_COLUMNS] = {
    {EXTRUSION_BOTTOM, EXTRUSION_LEFT_RIGHT, EXTRUSION_BOTTOM, EXTRUSION_LEFT_RIGHT, EXTRUSION_BOTTOM},
    {EXTRUSION_RIGHT, EXTRUSION_TOP_BOTTOM, EXTRUSION_LEFT_RIGHT, EXTRUSION_TOP_BOTTOM, EXTRUSION_LEFT},
    {EXTRUSION_TOP, EXTRUSION_LEFT_RIGHT, EXTRUSION_TOP, EXTRUSION_LEFT_RIGHT, EXTRUSION_TOP}};

// An edge of length 1 with a tab in the middle, made of three cubic curves. It is symmetrical, so that the tab fits the neighbour's gap.
constexpr Vec2 TabCurves[] = {{0, 0},          {0.3f, 0},      {0.5f, 0}, {0.41f, 0.11f}, {0.22f, 0.345f},
                              {0.78f, 0.345f}, {0.59f, 0.11f}, {0.5f, 0}, {0.7f, 0},      {1, 0}};
constexpr int StepsOfTabCurves[] = {7, 14, 7};

// The points of an edge with a tab. The last point is left out, as the next edge begins there.
List<Vec2> TabbedEdge() {
    List<Vec2> points;
    for (int curve = 0; curve < 3; ++curve)
        for (int step = 0; step < StepsOfTabCurves[curve]; ++step) {
            const Vec2* p = TabCurves + curve * 3;
            const float t = float(step) / float(StepsOfTabCurves[curve]), s = 1 - t;
            points.Add(p[0] * (s * s * s) + p[1] * (3 * s * s * t) + p[2] * (3 * s * t * t) + p[3] * (t * t * t));
        }
    return points;
}

int TextureRowOf(int piece) { return NUM_OF_ROWS - 1 - piece / NUM_OF_COLUMNS; }

ExtrusionSides SidesAt(int textureRow, int column) {
    if (textureRow < 0 || textureRow >= NUM_OF_ROWS || column < 0 || column >= NUM_OF_COLUMNS) Throw("There is no such piece");
    return EXTRUSION_MAP[NUM_OF_ROWS - 1 - textureRow][column];
}

}

Rect CalculateCellRectByExtrusionMap(int textureRow, int column, float cellWidth, float cellHeight) {
    const ExtrusionSides sides = SidesAt(textureRow, column);
    const Vec2 cell{cellWidth, cellHeight}, tab = cell * Vec2{CELL_EXTRUSION_X, CELL_EXTRUSION_Y},
                                            corner = cell * Vec2{float(column), float(textureRow)};
    return {corner - tab * Vec2{float(sides.left), float(sides.bottom)}, corner + cell + tab * Vec2{float(sides.right), float(sides.top)}};
}

List<Rect> GenerateRects(Vec2 pictureSize) {
    List<Rect> rects;
    for (int piece = 0; piece < NUM_OF_COLUMNS * NUM_OF_ROWS; ++piece)
        rects.Add(CalculateCellRectByExtrusionMap(TextureRowOf(piece), piece % NUM_OF_COLUMNS, pictureSize.x / NUM_OF_COLUMNS,
                                                  pictureSize.y / NUM_OF_ROWS));
    return rects;
}

List<Ptr<Sprite>> GenerateSprites(const Sprite& picture) {
    return GenerateRects({1, 1}).Select([&](const Rect& part) { return picture.Cut(part); });
}

Rect SpriteRectOf(int piece, Vec2 cellSize) {
    const int row = TextureRowOf(piece), column = piece % NUM_OF_COLUMNS;
    const Rect rect = CalculateCellRectByExtrusionMap(row, column, cellSize.x, cellSize.y);
    const Vec2 middle = cellSize * Vec2{float(column) + 0.5f, float(row) + 0.5f};
    return {rect.min - middle, rect.max - middle};
}

List<Vec2> OutlineOf(int piece, Vec2 cellSize) {
    const int row = TextureRowOf(piece), column = piece % NUM_OF_COLUMNS;
    const ExtrusionSides sides = SidesAt(row, column);
    const struct {
        Vec2 outwards;
        bool hasTab, isBorder;
    } edges[] = {{{0, -1}, sides.bottom, row == 0},
                 {{1, 0}, sides.right, column == NUM_OF_COLUMNS - 1},
                 {{0, 1}, sides.top, row == NUM_OF_ROWS - 1},
                 {{-1, 0}, sides.left, column == 0}};

    List<Vec2> outline;
    for (const auto& [outwards, hasTab, isBorder] : edges) {
        const Vec2 along{-outwards.y, outwards.x};
        for (const Vec2 point : isBorder ? List<Vec2>{Vec2()} : TabbedEdge())
            outline.Add((along * (point.x - 0.5f) + outwards * (0.5f + (hasTab ? point.y : -point.y))) * cellSize);
    }
    return outline;
}

}
