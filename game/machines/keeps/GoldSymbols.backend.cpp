#include "game/machines/keeps/GoldSymbols.backend.h"

namespace Com::Velquor::Server {

void ShowGold(const Spin& spin, Face& face, std::string_view ending, int count) {
    const auto& symbols = spin.evaluator.Rules().symbols;
    for (int number = 1; number < symbols.Count() && count > 0; ++number) {
        if (!symbols[number].id.ends_with(ending)) continue;
        --count;
        for (const Cell cell : face.CellsOf(SymbolNumber(number - 1))) face[cell] = SymbolNumber(number);
    }
}

void ShowGoldSymbols(const Spin& spin, Face& face) { ShowGold(spin, face, "_G", spin.round.sideBet); }

}
