#pragma once
#include "engine/core/Fields.h"

// The rules for what the symbols in a machine's window pay.
namespace Com::Velquor::Rules {

struct SymbolRule {
    std::string id;
    List<std::string> tags;
    // A wild stands for every symbol that pays on lines or ways, except other wilds.
    bool isWild = false;
    // A scatter pays by how many of it are in the window, wherever they are. A wild can't replace it.
    bool isScatter = false;
    // Multiplies every win in which this wild stands for another symbol.
    int multiplier = 1;
    // If this symbol pays like another one: the id of that symbol, and how many of it this one counts as, such as 2 for a double symbol.
    std::string like;
    int counts = 1;

    FIELDS(SymbolRule, void, id, tags, isWild, isScatter, multiplier, like, counts)
};

// How much the machine pays at the smallest bet, either for `count` symbols that have the id or tag `match`, or for a `combination`, which
// names a symbol, a tag or "*" (any symbol) for each reel.
struct PayRule {
    std::string id;
    std::string match;
    int count = 0;
    List<std::string> combination;
    std::int64_t amount = 0;

    FIELDS(PayRule, void, id, match, count, combination, amount)
};

struct PayLine {
    std::string id;
    List<int> rows;

    FIELDS(PayLine, void, id, rows)
};

struct PayRules {
    List<SymbolRule> symbols;
    List<PayRule> pays;
    // The lines that can win. If there are none, the machine pays ways: equal symbols on neighbouring reels from the left, in any row.
    List<PayLine> lines;

    FIELDS(PayRules, void, symbols, pays, lines)
};

}
