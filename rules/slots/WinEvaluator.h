#pragma once
#include "rules/slots/Cell.h"
#include "rules/slots/PayRecords.h"

#include <array>

namespace Com::Velquor::Rules {

// A symbol's place in PayRules::symbols.
using SymbolNumber = std::uint8_t;

// The symbols in a machine's window. They are kept in one array, which is fast, as the backend tries many faces for one spin.
class Face {
public:
    static constexpr int MaxReels = 10, MaxRows = 12;

    Face() = default;
    // The number of rows of each reel.
    explicit Face(const List<int>& rows);

    int Reels() const { return reels; }
    int Rows(int col) const { return rows[col]; }
    bool Has(Cell cell) const { return cell.col >= 0 && cell.col < reels && cell.row >= 0 && cell.row < rows[cell.col]; }
    SymbolNumber operator[](Cell cell) const { return cells[Checked(cell)]; }
    SymbolNumber& operator[](Cell cell) { return cells[Checked(cell)]; }

    // All cells, reel by reel from the left, and each reel from the top.
    List<Cell> Cells() const;
    List<Cell> CellsOf(SymbolNumber symbol) const;
    int Count(SymbolNumber symbol) const;

private:
    friend class WinEvaluator;
    int Checked(Cell cell) const;
    const SymbolNumber* Column(int col) const { return cells.data() + col * MaxRows; }

    int reels = 0;
    std::array<std::uint8_t, MaxReels> rows{};
    std::array<SymbolNumber, MaxReels * MaxRows> cells{};
};

struct Win {
    const PayRule* pay = nullptr;
    const PayLine* line = nullptr; // null for scatters, and for machines that pay without lines
    bool isScatter = false;
    int matchCount = 0; // how many reels from the left have a winning symbol, or how many scatters there are
    // How often `pay` is paid: the product of the wilds' multipliers. On a machine that pays without lines, this is also multiplied by the
    // number of ways to choose one winning symbol on each reel.
    std::int64_t multiplier = 1;
    List<Cell> cells;

    std::int64_t Amount() const;
};

// Works out what the symbols of a face win at the smallest bet. Each line pays only its highest win. More equal symbols than the pay table
// lists pay the same as the largest number that it lists.
class WinEvaluator {
public:
    // Throws if the rules use a symbol or tag that they don't define.
    explicit WinEvaluator(PayRules rules);
    WinEvaluator(const WinEvaluator&) = delete;

    const PayRules& Rules() const { return rules; }
    // The number that stands for the symbol in faces and rules. Throws if the id is unknown.
    SymbolNumber NumberOf(std::string_view id) const;
    const SymbolRule& Symbol(SymbolNumber number) const { return rules.symbols[number]; }

    // The wins on lines, in the lines' order, or on ways, in the pay table's order; then those of scatters.
    List<Win> Wins(const Face& face) const;
    // The sum of the wins. Allocates nothing.
    std::int64_t Total(const Face& face) const;

private:
    using Kinds = std::uint64_t;
    // Something that the pay table names: a symbol, or a tag that several symbols share.
    struct Kind {
        std::string name;
        List<const PayRule*> byCount;
        bool isScatter = false;
    };
    // `is` has the kinds to which a symbol belongs. `fits` has these and, for a wild, also the kinds that it can replace.
    struct Matches {
        Kinds is = 0, fits = 0;
        bool paysItself = false;
    };
    struct Combination {
        const PayRule* pay;
        List<int> kinds; // for each reel from the left, the index of the symbol or tag (`Kind`) that must be there; -1 if any may
    };
    // A win without the list of its cells, which would take memory. `Wins` adds it, and `Total` doesn't need it.
    struct Found {
        const PayRule* pay = nullptr;
        const PayLine* line = nullptr;
        int kind = -1, matchCount = 0;
        std::int64_t multiplier = 1;
        std::int64_t Amount() const;
    };

    int KindOf(const std::string& name);
    void MatchSymbols();
    int LeastRun() const;
    const PayRule* PayFor(int kind, int count) const;
    int MultiplierOf(SymbolNumber symbol, int kind) const;
    Found BestOnLine(const Face& face, const PayLine& line) const;
    Kinds OpenOnWays(const Face& face) const;
    Found OnWays(const Face& face, int kind) const;
    Found Scattered(const Face& face, int kind) const;
    template <class Take> void Find(const Face& face, Take take) const;

    PayRules rules;
    Dictionary<std::string, SymbolNumber> numbers;
    List<Kind> kinds;
    List<Matches> matches;
    List<Combination> combinations;
    int leastRun = 0; // the fewest reels from the left for which anything pays
};

}
