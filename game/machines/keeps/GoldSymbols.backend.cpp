#include "game/machines/keeps/GoldSymbols.backend.h"

namespace Com::Velquor::Server {

void ShowGoldSymbols(const Spin& spin, Face& face) {
    const auto& symbols = spin.evaluator.Rules().symbols;
    int level = 0;
    for (int number = 1; number < symbols.Count() && level < spin.round.sideBet; ++number) {
        if (!symbols[number].id.ends_with("_G")) continue;
        ++level;
        for (const Cell cell : face.CellsOf(SymbolNumber(number - 1))) face[cell] = SymbolNumber(number);
    }
}

}
