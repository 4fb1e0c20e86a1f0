#include "rules/slots/Cell.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Rules::CellText {

namespace {

List<std::string> Pieces(std::string_view text) {
    return Text::Split(Text::Replace(Text::TrimView(text), ",", "&"), '&', Text::Empties::Drop);
}

std::optional<Cell> ReadOne(std::string_view piece) {
    const auto middle = piece.find_first_of("~@");
    if (middle == piece.npos) return {};
    const std::optional<int> col = Parse::Int(piece.substr(0, middle)), row = Parse::Int(piece.substr(middle + 1));
    if (col.value_or(-1) < 0 || row.value_or(-1) < 0) return {};
    return Cell{*col, *row};
}

}

std::optional<List<Cell>> TryRead(std::string_view text) {
    List<Cell> cells = Read(text);
    if (cells.Count() != Pieces(text).Count()) return {};
    return cells;
}

List<Cell> Read(std::string_view text) {
    List<Cell> cells;
    for (const std::string& piece : Pieces(text))
        if (const std::optional<Cell> cell = ReadOne(piece)) cells.Add(*cell);
    return cells;
}

std::string Write(const List<Cell>& cells, Form form) {
    std::string text;
    for (const Cell cell : cells) text += std::to_string(cell.col) + form.inner + std::to_string(cell.row) + form.outer;
    if (!form.closes && !text.empty()) text.pop_back();
    return text;
}

}
