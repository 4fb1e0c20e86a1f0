#include "rules/slots/WinEvaluator.h"

#include "engine/core/text/Format.h"
#include "engine/core/values/Saturate.h"

#include <bit>
#include <numeric>

namespace Com::Velquor::Rules {

namespace {

constexpr int MaxSymbols = 255, MaxKinds = 64;

constexpr std::uint64_t Bit(int kind) { return std::uint64_t(1) << kind; }
bool Is(const SymbolRule& symbol, const std::string& name) {
    return symbol.id == name || symbol.like == name || symbol.tags.Contains(name);
}

}

Face::Face(const List<int>& rowsOfReels) : reels(rowsOfReels.Count()) {
    if (reels > MaxReels || rowsOfReels.Any([](int count) { return count < 1 || count > MaxRows; }))
        Throw(Format("A window has up to {0} reels of 1 to {1} rows", MaxReels, MaxRows));
    std::ranges::copy(rowsOfReels, rows.begin());
}

int Face::Checked(Cell cell) const {
    if (!Has(cell)) Throw(Format("The window has no cell {0}~{1}", cell.col, cell.row));
    return cell.col * MaxRows + cell.row;
}

List<Cell> Face::Cells() const {
    List<Cell> all;
    all.Reserve(std::accumulate(rows.begin(), rows.end(), 0));
    for (int col = 0; col < reels; ++col)
        for (int row = 0; row < rows[col]; ++row) all.Add({col, row});
    return all;
}

List<Cell> Face::CellsOf(SymbolNumber symbol) const {
    List<Cell> found;
    for (int col = 0; col < reels; ++col)
        for (int row = 0; row < rows[col]; ++row)
            if (Column(col)[row] == symbol) found.Add({col, row});
    return found;
}

int Face::Count(SymbolNumber symbol) const {
    int count = 0;
    for (int col = 0; col < reels; ++col) count += int(std::count(Column(col), Column(col) + rows[col], symbol));
    return count;
}

std::int64_t Win::Amount() const { return Saturate::Multiply(pay->amount, multiplier); }
std::int64_t WinEvaluator::Found::Amount() const { return pay ? Saturate::Multiply(pay->amount, multiplier) : -1; }

WinEvaluator::WinEvaluator(PayRules payRules) : rules(std::move(payRules)) {
    if (rules.symbols.Count() > MaxSymbols) Throw(Format("A machine has {0} symbols at most", MaxSymbols));
    for (const SymbolRule& symbol : rules.symbols) numbers.Set(symbol.id, SymbolNumber(numbers.Count()));
    for (const PayRule& pay : rules.pays) {
        if (!pay.combination.IsEmpty()) {
            combinations.Add({&pay, pay.combination.Select([&](const std::string& name) { return name == "*" ? -1 : KindOf(name); })});
            continue;
        }
        List<const PayRule*>& byCount = kinds[KindOf(pay.match)].byCount;
        byCount.Resize(std::max(byCount.Count(), pay.count + 1));
        byCount[pay.count] = &pay;
    }
    for (Kind& kind : kinds)
        for (int count = 1; count < kind.byCount.Count(); ++count)
            if (!kind.byCount[count]) kind.byCount[count] = kind.byCount[count - 1];
    MatchSymbols();
    leastRun = LeastRun();
}

int WinEvaluator::KindOf(const std::string& name) {
    if (const int known = kinds.FindIndex([&](const Kind& kind) { return kind.name == name; }); known >= 0) return known;
    const List<SymbolRule> members = rules.symbols.Where([&](const SymbolRule& symbol) { return Is(symbol, name); });
    if (members.IsEmpty()) Throw(Format("\"{0}\" is no symbol and no tag", name));
    if (kinds.Count() == MaxKinds) Throw(Format("{0} symbols and tags can pay at most", MaxKinds));
    kinds.Add({.name = name, .isScatter = members.All([](const SymbolRule& symbol) { return symbol.isScatter; })});
    return kinds.Count() - 1;
}

void WinEvaluator::MatchSymbols() {
    Kinds ordinary = 0;
    for (const SymbolRule& symbol : rules.symbols) {
        Matches& own = matches.Add();
        for (int kind = 0; kind < kinds.Count(); ++kind) {
            if (!Is(symbol, kinds[kind].name)) continue;
            own.is |= Bit(kind);
            own.paysItself |= !kinds[kind].byCount.IsEmpty();
        }
        if (!symbol.isWild && !symbol.isScatter) ordinary |= own.is;
    }
    for (int i = 0; i < matches.Count(); ++i) matches[i].fits = matches[i].is | (rules.symbols[i].isWild ? ordinary : 0);
}

int WinEvaluator::LeastRun() const {
    int mostCounts = 1, leastCount = Face::MaxReels;
    for (const SymbolRule& symbol : rules.symbols) mostCounts = std::max(mostCounts, symbol.counts);
    for (const PayRule& pay : rules.pays)
        if (pay.combination.IsEmpty()) leastCount = std::min(leastCount, pay.count);
    return std::max((leastCount + mostCounts - 1) / mostCounts, 1);
}

SymbolNumber WinEvaluator::NumberOf(std::string_view id) const {
    const SymbolNumber* number = numbers.Find(id);
    if (!number) Throw(Format("The machine has no symbol \"{0}\"", id));
    return *number;
}

const PayRule* WinEvaluator::PayFor(int kind, int count) const {
    const List<const PayRule*>& byCount = kinds[kind].byCount;
    return byCount.At(std::min(count, byCount.Count() - 1));
}

int WinEvaluator::MultiplierOf(SymbolNumber symbol, int kind) const {
    return matches[symbol].is & Bit(kind) ? 1 : rules.symbols[symbol].multiplier;
}

WinEvaluator::Found WinEvaluator::BestOnLine(const Face& face, const PayLine& line) const {
    // Reads the symbols on the line from the left, up to a reel that doesn't have the line's row. Gives up once no win is possible.
    std::array<SymbolNumber, Face::MaxReels> symbols;
    int length = 0;
    Kinds open = ~Kinds(0);
    for (; length < line.rows.Count() && face.Has({length, line.rows[length]}); ++length) {
        symbols[length] = face.Column(length)[line.rows[length]];
        if (length < leastRun) open &= matches[symbols[length]].fits;
        if (!open && combinations.IsEmpty()) return {};
    }
    if (length < leastRun) open = 0;

    Found best;
    for (; open; open &= open - 1) {
        Found run{.line = &line, .kind = std::countr_zero(open)};
        int count = 0;
        bool isSeen = false, hasOwnPay = false;
        for (; run.matchCount < length && matches[symbols[run.matchCount]].fits & Bit(run.kind); ++run.matchCount) {
            const SymbolNumber symbol = symbols[run.matchCount];
            count += rules.symbols[symbol].counts;
            run.multiplier = Saturate::Multiply(run.multiplier, MultiplierOf(symbol, run.kind));
            isSeen |= bool(matches[symbol].is & Bit(run.kind));
            hasOwnPay |= matches[symbol].paysItself;
        }
        // Wilds alone pay as wilds, and not as a symbol that they can replace. If the pay table has nothing for wilds, they pay as the
        // best such symbol.
        if (kinds[run.kind].isScatter || (!isSeen && hasOwnPay)) continue;
        run.pay = PayFor(run.kind, count);
        if (run.Amount() > best.Amount()) best = run;
    }
    for (const Combination& combination : combinations) {
        Found run{.pay = combination.pay, .line = &line};
        for (; run.matchCount < std::min(length, combination.kinds.Count()); ++run.matchCount) {
            const int kind = combination.kinds[run.matchCount];
            if (kind < 0) continue;
            if (!(matches[symbols[run.matchCount]].fits & Bit(kind))) break;
            run.multiplier = Saturate::Multiply(run.multiplier, MultiplierOf(symbols[run.matchCount], kind));
        }
        if (run.matchCount == combination.kinds.Count() && run.Amount() > best.Amount()) best = run;
    }
    return best;
}

// Returns the symbols and tags that can win on a machine that pays ways (see `PayRules`). Each of the first `leastRun` reels must show
// them, or a wild that replaces them.
WinEvaluator::Kinds WinEvaluator::OpenOnWays(const Face& face) const {
    Kinds open = face.Reels() >= leastRun ? ~Kinds(0) : 0;
    for (int col = 0; open && col < leastRun; ++col) {
        Kinds onReel = 0;
        for (int row = 0; row < face.Rows(col); ++row) onReel |= matches[face.Column(col)[row]].fits;
        open &= onReel;
    }
    return open;
}

WinEvaluator::Found WinEvaluator::OnWays(const Face& face, int kind) const {
    Found run{.kind = kind};
    bool isSeen = false;
    for (; run.matchCount < face.Reels(); ++run.matchCount) {
        int ways = 0;
        for (int row = 0; row < face.Rows(run.matchCount); ++row) {
            const SymbolNumber symbol = face.Column(run.matchCount)[row];
            if (matches[symbol].fits & Bit(kind)) ways += rules.symbols[symbol].counts * MultiplierOf(symbol, kind);
            isSeen |= bool(matches[symbol].is & Bit(kind));
        }
        if (ways == 0) break;
        run.multiplier = Saturate::Multiply(run.multiplier, ways);
    }
    if (isSeen) run.pay = PayFor(kind, run.matchCount);
    return run;
}

WinEvaluator::Found WinEvaluator::Scattered(const Face& face, int kind) const {
    int count = 0;
    for (int col = 0; col < face.Reels(); ++col)
        for (int row = 0; row < face.Rows(col); ++row)
            if (const SymbolNumber symbol = face.Column(col)[row]; matches[symbol].is & Bit(kind)) count += rules.symbols[symbol].counts;
    return {.pay = PayFor(kind, count), .kind = kind, .matchCount = count};
}

template <class Take> void WinEvaluator::Find(const Face& face, Take take) const {
    const auto offer = [&](const Found& found) {
        if (found.pay) take(found);
    };
    for (const PayLine& line : rules.lines) offer(BestOnLine(face, line));
    for (Kinds open = rules.lines.IsEmpty() ? OpenOnWays(face) : 0; open; open &= open - 1)
        if (const int kind = std::countr_zero(open); !kinds[kind].isScatter) offer(OnWays(face, kind));
    for (int kind = 0; kind < kinds.Count(); ++kind)
        if (kinds[kind].isScatter) offer(Scattered(face, kind));
}

List<Win> WinEvaluator::Wins(const Face& face) const {
    List<Win> wins;
    Find(face, [&](const Found& found) {
        const bool isScatter = !found.line && kinds[found.kind].isScatter;
        const auto takesPart = [&](Cell cell) {
            if (!isScatter && cell.col >= found.matchCount) return false;
            return found.line ? cell.row == found.line->rows[cell.col] : bool(matches[face[cell]].fits & Bit(found.kind));
        };
        wins.Add({found.pay, found.line, isScatter, found.matchCount, found.multiplier, face.Cells().Where(takesPart)});
    });
    return wins;
}

std::int64_t WinEvaluator::Total(const Face& face) const {
    std::int64_t total = 0;
    Find(face, [&](const Found& found) { total = Saturate::Add(total, found.Amount()); });
    return total;
}

}
