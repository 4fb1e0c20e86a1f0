#include "game/machines/kit/sidebet/LevelWilds.backend.h"

#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {
namespace {

// Returns a function that says by what a win on the face is multiplied: by the level's multiplier if the win contains the wild, and
// otherwise by 1.
auto FactorOfWins(const Spin& spin, const Face& face, std::string_view wild) {
    return [&spin, &face, symbol = spin.Symbol(wild)](const Rules::Win& win) {
        return win.cells.Any([&](Cell cell) { return face[cell] == symbol; }) ? LevelMultiplier(spin) : 1;
    };
}

}

void ShowLevelWilds(const Spin& spin, Face& face) {
    const auto first = SymbolNumber(spin.evaluator.Rules().symbols.FindIndex([](const auto& symbol) { return symbol.isWild; }));
    for (const Cell cell : face.CellsOf(first)) face[cell] = SymbolNumber(first + spin.round.sideBet);
}

int LevelMultiplier(const Spin& spin) { return spin.NumbersIn("WildMultipliers")[spin.round.sideBet]; }

void MultiplyWinsOfLevelWild(Spin& spin, std::string_view wild) { spin.MultiplyWins(FactorOfWins(spin, spin.Main().face, wild)); }

std::int64_t WorthWithLevelWild(const Spin& spin, const Face& face, std::string_view wild) {
    const auto factorOf = FactorOfWins(spin, face, wild);
    std::int64_t worth = 0;
    for (const Rules::Win& win : spin.Payer().Wins(face)) worth = Saturate::Add(worth, Saturate::Multiply(win.Amount(), factorOf(win)));
    return worth;
}

void NameLevelWild(Spin& spin, std::string_view wild, std::string_view shownAs) {
    spin.record.SlotFace = Text::Replace(spin.record.SlotFace, wild, Format(shownAs, LevelMultiplier(spin)));
}

}
