#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/List.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Sprite;
}

// How a picture is cut. Pieces count from the top left, row by row; a texture's rows count from the bottom.
namespace Com::Velquor::Corvane::PuzzleUtils {

inline constexpr int NUM_OF_COLUMNS = 5, NUM_OF_ROWS = 3;
// How far a piece's sprite reaches into the next cell on a side with a tab.
inline constexpr float CELL_EXTRUSION_X = 0.4f, CELL_EXTRUSION_Y = 0.4f;

Rect CalculateCellRectByExtrusionMap(int textureRow, int column, float cellWidth, float cellHeight);
// Both lists are in the order of the pieces.
List<Rect> GenerateRects(Vec2 pictureSize);
List<Ptr<Sprite>> GenerateSprites(const Sprite& picture);

// Both from the middle of the piece's cell: where its sprite lies, and its outline, counterclockwise.
Rect SpriteRectOf(int piece, Vec2 cellSize);
List<Vec2> OutlineOf(int piece, Vec2 cellSize);

}
