#include "game/machines/kit/sidebet/LevelWilds.backend.h"

#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {

void ShowLevelWilds(const Spin& spin, Face& face) {
    const auto first = SymbolNumber(spin.evaluator.Rules().symbols.FindIndex([](const auto& symbol) { return symbol.isWild; }));
    for (const Cell cell : face.CellsOf(first)) face[cell] = SymbolNumber(first + spin.round.sideBet);
}

int LevelMultiplier(const Spin& spin) { return spin.NumbersIn("WildMultipliers")[spin.round.sideBet]; }

void MultiplyWinsOfLevelWild(Spin& spin, std::string_view wild) {
    const SymbolNumber symbol = spin.Symbol(wild);
    const auto isWild = [&](Cell cell) { return spin.Main().face[cell] == symbol; };
    spin.MultiplyWins([&](const Rules::Win& win) { return win.cells.Any(isWild) ? LevelMultiplier(spin) : 1; });
}

std::int64_t WorthWithLevelWild(const Spin& spin, const Face& face, std::string_view wild) {
    const SymbolNumber symbol = spin.Symbol(wild);
    std::int64_t worth = 0;
    for (const Rules::Win& win : spin.Payer().Wins(face)) {
        const bool isMultiplied = win.cells.Any([&](Cell cell) { return face[cell] == symbol; });
        worth = Saturate::Add(worth, Saturate::Multiply(win.Amount(), isMultiplied ? LevelMultiplier(spin) : 1));
    }
    return worth;
}

void NameLevelWild(Spin& spin, std::string_view wild, std::string_view shownAs) {
    spin.record.SlotFace = Text::Replace(spin.record.SlotFace, wild, Format(shownAs, LevelMultiplier(spin)));
}

}
