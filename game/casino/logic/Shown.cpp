#include "game/casino/logic/Shown.h"

namespace Com::Velquor::Corvane {

void Shown::As(std::string_view newId) {
    if (!newId.empty()) id = newId;
}

void Shown::Symbol(std::string_view placeholder, std::string_view newId) {
    if (id == placeholder) As(newId);
}

void Shown::Symbols(const List<std::string>& placeholders, std::string_view newId) {
    if (placeholders.Contains(id)) As(newId);
}

void Shown::At(Rules::Cell place, std::string_view newId) {
    if (IsAt(place)) As(newId);
}

void Shown::Cells(std::string_view places, std::string_view newId) {
    if (cell.row >= 0 && Rules::CellText::Read(places).Contains(cell)) As(newId);
}

void Shown::Reel(int col, std::string_view newId) { At({col, cell.row}, newId); }

}
