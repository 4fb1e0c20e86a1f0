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
inline constexpr Form Positions{'~', '&'};       // "2~1&3~0" is column 2, row 1 and column 3, row 0
inline constexpr Form HeldCells{'@', ',', true}; // the same cells are "2@1,3@0,"

// Reads cells from a text in the form `Positions` or `HeldCells`, with or without a separator at the end. Returns nothing if the text has
// anything but pairs of whole numbers from 0 on.
std::optional<List<Cell>> TryRead(std::string_view text);
// Reads cells from a text in the form `Positions` or `HeldCells`. Skips all that isn't a pair of whole numbers from 0 on.
List<Cell> Read(std::string_view text);
std::string Write(const List<Cell>& cells, Form form = Positions);

}

}
