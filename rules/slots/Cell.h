#pragma once
#include "engine/core/List.h"

#include <optional>

namespace Com::Velquor::Rules {

// A place in a machine's window: reels count from the left, rows from the top, both from 0.
struct Cell {
    int col = 0, row = 0;
    friend auto operator<=>(Cell, Cell) = default;
};

// Text formats for the lists of cells in the backend's replies.
namespace CellText {

struct Form {
    char inner, outer;
    bool closes = false;
};
inline constexpr Form Positions{'~', '&'};       // "2~1&3~0"
inline constexpr Form HeldCells{'@', ',', true}; // "2@1,3@0,"

// Reads both forms, with or without a separator at the end. Returns nothing if a piece isn't two whole numbers, neither below 0.
std::optional<List<Cell>> TryRead(std::string_view text);
// Reads both forms. Skips pieces that aren't two whole numbers, neither below 0.
List<Cell> Read(std::string_view text);
std::string Write(const List<Cell>& cells, Form form = Positions);

}

}
