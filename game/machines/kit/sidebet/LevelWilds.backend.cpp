#include "game/machines/kit/sidebet/LevelWilds.backend.h"

namespace Com::Velquor::Server {

void ShowLevelWilds(const Spin& spin, Face& face) {
    const auto first = SymbolNumber(spin.evaluator.Rules().symbols.FindIndex([](const auto& symbol) { return symbol.isWild; }));
    for (const Cell cell : face.CellsOf(first)) face[cell] = SymbolNumber(first + spin.round.sideBet);
}

}
