/*
 * Adds double symbols to a game mode by wrapping its logic. Comparisons reduce ids to their single
 * form, and pay table lookups go through the single symbol, so doubles need no pay entries of
 * their own. Only the counting keeps the difference.
 */
#pragma once
#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "game/casino/logic/GameModeLogicControllers.h"

namespace Com::Velquor::Corvane::StripeFang {

// A mode in which a symbol with "_2" in its id counts and pays as two of the one with "_1" there.
template <class Logic> class DoubleSymbols : public Logic {
    using Symbol = Ptr<SlotSymbolVO>;

public:
    using Logic::Logic;

    bool IsMatchingSymbol(const Symbol& symbol1, const Symbol& symbol2, int col, int row) const override {
        if (this->IsWildSymbol(symbol1, col, row) || this->IsWildSymbol(symbol2, col, row))
            return Logic::IsMatchingSymbol(symbol1, symbol2, col, row);
        // "X_1" and "X_2" both become "X_1" here, so they match. Wilds never get this far, as the
        // wrapped logic decides what they match.
        return SingleId(symbol1) == SingleId(symbol2);
    }
    int IncrementMatchesInReel(int count, const Ptr<BaseSlotSymbol>& symbol, int col, int row) const override {
        // A double takes a count of 1 to 3 without asking the wrapped logic.
        return IsDouble(symbol->SymbolVO()) ? count + 2 : Logic::IncrementMatchesInReel(count, symbol, col, row);
    }
    bool ExistsInPayTable(const Symbol& target) const override { return Logic::ExistsInPayTable(Single(target)); }
    PayEntriesByCount GetPayTableEntriesForTargetSymbol(const Symbol& target) const override {
        return Logic::GetPayTableEntriesForTargetSymbol(Single(target));
    }
    Ptr<SlotsPayTableEntryVO> GetMatchPayVO(const Symbol& target, int count) const override {
        return Logic::GetMatchPayVO(Single(target), count);
    }

private:
    // Looks anywhere in the id, so a symbol that isn't a double mustn't contain "_2".
    static bool IsDouble(const Symbol& symbol) { return Text::Contains(symbol->Id, "_2"); }
    static std::string SingleId(const Symbol& symbol) { return Text::Replace(symbol->Id, "_2", "_1"); }
    static Symbol Single(const Symbol& symbol) { return IsDouble(symbol) ? GameEngine::GetVO<SlotSymbolVO>(SingleId(symbol)) : symbol; }
};

using StripeFangBaseGameLogicController = DoubleSymbols<BaseGameLogicController>;
using StripeFangFreeGameLogicController = DoubleSymbols<BaseFreeGameLogicController>;

}
