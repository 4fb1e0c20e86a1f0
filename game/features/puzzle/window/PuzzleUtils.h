#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/List.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Sprite;
}

// Cuts a picture into pieces. Pieces are numbered by rows from the top left, but a texture's rows are numbered from the bottom.
namespace Com::Velquor::Corvane::PuzzleUtils {

inline constexpr int NUM_OF_COLUMNS = 5, NUM_OF_ROWS = 3;
// How far the tab of a puzzle piece reaches into the neighbouring cell, as a share of the cell's size.
inline constexpr float CELL_EXTRUSION_X = 0.4f, CELL_EXTRUSION_Y = 0.4f;

Rect CalculateCellRectByExtrusionMap(int textureRow, int column, float cellWidth, float cellHeight);
// The part of the picture that each piece shows.
List<Rect> GenerateRects(Vec2 pictureSize);
List<Ptr<Sprite>> GenerateSprites(const Sprite& picture);

// The place of a piece's sprite, and the piece's outline counterclockwise. Both are relative to the middle of its cell.
Rect SpriteRectOf(int piece, Vec2 cellSize);
List<Vec2> OutlineOf(int piece, Vec2 cellSize);

}
