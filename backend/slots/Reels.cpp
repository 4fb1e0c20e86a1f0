#include "backend/slots/Reels.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/text/Text.h"

#include <numeric>

namespace Com::Velquor::Server {

namespace {

namespace CellText = Rules::CellText;

// The search for a face that a step asks for begins with random reels, up to `Starts` times. Each time it then turns single reels, and
// takes back what makes the face worse. It does so `TurnsPerStart` times, but twice as often after every second start, four times as often
// after every fourth, and so on: rare symbols need many turns, and large wins many starts.
constexpr int Starts = 256, TurnsPerStart = 150;
// If the wanted win may be impossible, the search accepts a face with another win, but only after it has begun this many times.
constexpr int StartsBesideCovers = 16;

struct Range {
    double least = 0, most = HUGE_VAL;

    static Range Of(const JsonValue& value) {
        return value.IsArray() ? Range{value[0].AsDouble(), value[1].AsDouble()} : Range{value.AsDouble(), value.AsDouble()};
    }
    double Miss(double value) const { return std::max({least - value, value - most, 0.0}); }
};

// The win that a step asks for, in coins, before the multipliers of the bet and the step are applied.
Range WinRange(const Spin& spin, const JsonValue& win) {
    if (win.IsNull()) return {};
    if (win.IsBool()) return win.AsBool() ? Range{1, HUGE_VAL} : Range{0, 0};
    const double bet = double(spin.Bet()) / double(spin.round.multiplier) / spin.step.multiplier;
    return {Range::Of(win).least * bet, Range::Of(win).most * bet};
}

// How far the won coins are from the wanted range: 0 if they are in it, and always less than 1. A missing symbol counts 1, so the search
// prefers a face with the right symbols to one with the right win.
double WinMiss(Range range, double coins) {
    const double miss = range.Miss(coins);
    return miss / (miss + std::min(coins, range.most) + 1);
}

struct Placed {
    Cell cell;
    SymbolNumber symbol;
};

// What one window, a set of reels, should show. `miss` says how far the window is from that: 0 if it shows all of it.
class Goal {
public:
    Goal(const Spin& spin, Window& window) : spin(&spin), window(&window) {
        shownAs.Resize(spin.evaluator.Rules().symbols.Count());
        std::iota(shownAs.begin(), shownAs.end(), 0);
        for (const auto& [id, most] : spin.mode.most) counts.Set(spin.Symbol(id), {0, double(most)});
        if (spin.step.jackpot.empty())
            jackpotSymbols = spin.machine.jackpotSymbols.Select([&](const std::string& id) { return spin.Symbol(id); });
    }

    void Add(const Wish& wish) {
        if (!wish.stops.IsEmpty()) {
            fixedStops = wish.stops;
            counts.Clear();
            jackpotSymbols.Clear();
        }
        if (wish.scatters) {
            scatters = wish.scatters;
            for (const SymbolNumber symbol : counts.Keys())
                if (spin->evaluator.Symbol(symbol).isScatter) counts.Remove(symbol);
        }
        if (!wish.line.IsNull()) {
            lineSymbol = spin->Symbol(wish.line[0].AsText());
            lineCount = wish.line[1].AsInt();
            counts.Remove(lineSymbol);
        }
        for (const auto& [id, wanted] : wish.see) {
            const SymbolNumber symbol = spin->Symbol(id);
            if (!wanted.IsText()) {
                counts.Set(symbol, Range::Of(wanted));
                continue;
            }
            const List<Cell> places = CellText::Read(wanted.AsText());
            for (const Cell cell : places) cells.Add({cell, symbol});
            if (counts.Contains(symbol)) counts.Set(symbol, {0, double(places.Count())});
        }
        for (const auto& [id, text] : wish.show) Cover(CellText::Read(text), id);
    }

    void Cover(const List<Cell>& places, const std::string& id) {
        for (const Cell cell : places) covers.Add({cell, spin->Symbol(id)});
    }

    // Makes sure that a new search for a face doesn't change how many sticky symbols the window shows. These symbols stay on the reels, and
    // so would change the following spins, too.
    void KeepSticky() {
        const std::string& sticky = spin->mode.sticky.symbol;
        if (sticky.empty()) return;
        const double count = window->face.Count(spin->Symbol(sticky));
        counts.Set(spin->Symbol(sticky), {count, count});
    }

    // From now on, computes a face's win as the player gets it, after the machine's `settle` hook has multiplied it. Does nothing if the
    // machine has no `worth` hook.
    void CountWorth() {
        for (const MachineHooks::Set& hooks : spin->machine.hooks)
            if (hooks.worth) worth = hooks.worth;
        Judge();
    }

    void Start() {
        const List<Rules::PayLine>& lines = spin->Payer().Rules().lines;
        if (lineCount > 0 && !lines.IsEmpty()) line = &lines[spin->random.Index(lines.Count())];
        window->stops.Resize(window->face.Reels());
        for (int col = 0; col < window->face.Reels(); ++col) Turn(col);
        Judge();
    }

    void Turn(int col) {
        const int length = (*window->strips)[col].Count();
        window->stops[col] = fixedStops.IsEmpty() ? spin->random.Index(length) : fixedStops[col] % length;
    }

    void Judge() {
        Face& face = window->face;
        for (int col = 0; col < face.Reels(); ++col)
            for (int row = 0; row < face.Rows(col); ++row) face[{col, row}] = shownAs[(*window->strips)[col][window->IndexAt({col, row})]];
        for (const Placed& cover : covers) face[cover.cell] = cover.symbol;
        for (const MachineHooks::Set& hooks : spin->machine.hooks)
            if (hooks.show) hooks.show(*spin, face);

        coins = double(worth ? worth(*spin, face) : spin->Payer().Total(face));
        miss = WinMiss(win, coins) + ScatterMiss() + LineMiss() + LostJackpots();
        for (const auto& [symbol, range] : counts) miss += range.Miss(face.Count(symbol));
        for (const Placed& wanted : cells) miss += face[wanted.cell] != wanted.symbol;
    }

    const Spin* spin;
    Window* window;
    List<SymbolNumber> shownAs;
    Range win;
    double coins = 0, miss = 0;

private:
    decltype(MachineHooks::Set::worth) worth = nullptr;

    // Whether the reel `col` has a fitting symbol on the line `on`, or anywhere if `on` is null, as on a machine without lines.
    template <class Fits> bool HasAny(const Rules::PayLine* on, int col, Fits fits) const {
        const Face& face = window->face;
        for (int row = 0; row < face.Rows(col); ++row)
            if ((!on || on->rows[col] == row) && fits(face[{col, row}])) return true;
        return false;
    }
    bool Has(const Rules::PayLine* on, int col, SymbolNumber symbol) const {
        return HasAny(on, col, [&](SymbolNumber shown) { return shown == symbol; });
    }
    bool HasWild(const Rules::PayLine* on, int col) const {
        return HasAny(on, col, [&](SymbolNumber shown) { return spin->evaluator.Symbol(shown).isWild; });
    }

    int ScatterMiss() const {
        if (!scatters) return 0;
        int count = 0;
        for (int symbol = 0; symbol < shownAs.Count(); ++symbol)
            if (spin->evaluator.Symbol(symbol).isScatter) count += window->face.Count(symbol);
        return std::abs(count - *scatters);
    }

    // Counts the reels on which `line` doesn't show what the step asks for. The first `lineCount` reels must show `lineSymbol` itself. The
    // next reel must show neither this symbol nor a wild, as either would make the win longer.
    int LineMiss() const {
        const Face& face = window->face;
        int missed = 0;
        for (int col = 0; lineCount > 0 && col < std::min(lineCount + 1, face.Reels()); ++col) {
            const bool isThere = Has(line, col, lineSymbol) || (col == lineCount && HasWild(line, col));
            missed += isThere != (col < lineCount);
        }
        return missed;
    }

    // Counts the lines that show a jackpot's symbol and otherwise only wilds. That looks like a won jackpot, so no line may show it if the
    // spin wins none.
    int LostJackpots() const {
        const auto isFull = [&](const Rules::PayLine* on, SymbolNumber symbol) {
            bool isSeen = false;
            for (int col = 0; col < window->face.Reels(); ++col) {
                if (Has(on, col, symbol)) isSeen = true;
                else if (!HasWild(on, col)) return false;
            }
            return isSeen;
        };
        const List<Rules::PayLine>& lines = spin->Payer().Rules().lines;
        int lost = 0;
        for (const SymbolNumber symbol : jackpotSymbols) {
            if (window->face.Count(symbol) == 0) continue;
            if (lines.IsEmpty()) lost += isFull(nullptr, symbol);
            else lost += lines.Count([&](const Rules::PayLine& line) { return isFull(&line, symbol); });
        }
        return lost;
    }

    List<Placed> covers, cells;
    List<SymbolNumber> jackpotSymbols; // no line may be full of one of these; empty if the spin wins a jackpot
    Dictionary<SymbolNumber, Range> counts;
    std::optional<int> scatters;
    SymbolNumber lineSymbol = 0;
    int lineCount = 0;
    const Rules::PayLine* line = nullptr;
    List<int> fixedStops;
};

Cell PlaceOf(const JsonValue& entry) {
    return entry.Contains("Location") ? CellText::Read(entry["Location"].AsText()).First()
                                      : Cell{entry["Col"].AsInt(), entry["Row"].AsInt()};
}

// The ids in a list, or in a text that joins them with "&".
List<std::string> ListedIds(const JsonValue& value) {
    return value.IsArray() ? value.Items().Select([](const JsonValue& id) { return id.AsText(); })
                           : Text::Split(value.AsText(), '&', Text::Empties::Drop);
}

void ApplyReplacements(Spin& spin, List<Goal>& goals) {
    Goal& main = goals.First();
    const auto showAs = [&](const std::string& id, const std::string& shownId) {
        for (Goal& goal : goals) goal.shownAs[spin.Symbol(id)] = spin.Symbol(shownId);
    };
    for (const auto& [field, rule] : spin.mode.replaces) {
        const JsonValue& value = spin.Fields()[field];
        if (value.IsNull() || value == "") continue;
        if (!rule.cells.empty()) main.Cover(CellText::Read(value.AsText()), rule.cells);
        else if (!rule.symbols.empty())
            for (const std::string& id : ListedIds(value)) showAs(id, rule.symbols);
        else if (rule.placeholders.IsEmpty())
            for (const JsonValue& entry : value.Items())
                if (entry.Contains("Id")) main.Cover({PlaceOf(entry)}, entry["Id"].AsText());
        for (const std::string& placeholder : rule.placeholders) showAs(placeholder, value.AsText());
    }
}

void OpenWindows(Spin& spin) {
    const WindowRules& extra = spin.mode.windows;
    const int count = 1 + std::min(spin.extraWindows.value_or(extra.bySideBet ? spin.round.sideBet : extra.count), extra.count);
    const std::string& mainSet = spin.step.reelSet.empty() ? spin.mode.reelSet : spin.step.reelSet;
    const List<int>& mainRows = spin.step.rows.IsEmpty() ? spin.mode.rows : spin.step.rows;
    for (int i = 0; i < count; ++i) {
        const std::string set = extra.reelSets.At(i - 1, mainSet);
        spin.windows.Add({.reelSet = set,
                          .strips = i == 0 && spin.ownStrips ? spin.ownStrips.get() : &spin.machine.plan.reelSets[set],
                          .face = Face(i == 0 || extra.rows.IsEmpty() ? mainRows : extra.rows)});
    }
}

// Turns single reels at random until the windows show what is wanted, at most `turns` times. If a turn makes the result worse, takes it
// back. Returns how far off the result still is: 0 if all is as wanted, and less than 1 if only the win differs.
double Search(List<Goal>& goals, Range total, int turns, Random& random) {
    const auto missOfAll = [&] {
        double coins = 0, miss = 0;
        for (const Goal& goal : goals) {
            coins += goal.coins;
            miss += goal.miss;
        }
        return miss + WinMiss(total, coins);
    };
    for (Goal& goal : goals) goal.Start();
    double best = missOfAll();
    while (best > 0 && turns-- > 0) {
        Goal& goal = goals[random.Index(goals.Count())];
        const int col = random.Index(goal.window->face.Reels());
        const auto before = std::tuple(goal.window->stops[col], goal.window->face, goal.coins, goal.miss);
        goal.Turn(col);
        goal.Judge();
        if (const double miss = missOfAll(); miss <= best) best = miss;
        else std::tie(goal.window->stops[col], goal.window->face, goal.coins, goal.miss) = before;
    }
    return best;
}

JsonValue ExtraWindow(const WindowRules& keys, const Window& window) {
    JsonValue json;
    for (int col = 0; col < window.face.Reels(); ++col) {
        JsonValue& indices = json.Ensure(keys.results).Add(JsonValue::Object()).Ensure(keys.indices);
        for (int row = 0; row < window.face.Rows(col); ++row) indices.Add(window.IndexAt({col, row}));
    }
    for (const std::string& key : keys.pays) json.Set(key, JsonValueOf(window.pays));
    return json;
}

// The wish as JSON, without its empty members: {"scatters":6}.
std::string Describe(const Wish& wish) {
    JsonValue wished = JsonValueOf(wish);
    wished.Members().RemoveAll([](const auto& member) {
        return member.value.IsNull() || ((member.value.IsArray() || member.value.IsObject()) && member.value.Count() == 0);
    });
    return wished.ToText();
}

}

void TurnReels(Spin& spin, std::int64_t least) {
    OpenWindows(spin);
    List<Goal> goals;
    for (Window& window : spin.windows) goals.Add(Goal(spin, window));
    goals.First().Add(spin.step);
    for (int i = 0; i < std::min(goals.Count(), spin.step.windows.Count()); ++i) {
        goals[i].Add(spin.step.windows[i]);
        goals[i].win = WinRange(spin, spin.step.windows[i].win);
    }
    ApplyReplacements(spin, goals);

    const auto search = [&](Range win, bool isAnyWinEnough) {
        for (int start = 1; start <= Starts; ++start) {
            const double miss = Search(goals, win, (start & -start) * TurnsPerStart, spin.random);
            if (miss == 0 || (miss < 1 && isAnyWinEnough && start >= StartsBesideCovers)) return true;
        }
        return false;
    };
    spin.isAsWished = search(WinRange(spin, spin.step.win), !spin.step.show.IsEmpty());
    double coins = 0;
    for (Goal& goal : goals) {
        if (least > 0) goal.CountWorth();
        coins += goal.coins;
    }
    const double needed = double(least) / double(spin.round.multiplier) / spin.step.multiplier / double(spin.boughtTimes);
    // This spin must win at least `needed`, so that its round pays the minimum that the machine promises. In a bought game it must also win
    // at most twice that, as the game would otherwise pay too much for its price.
    if (coins < needed || (spin.round.isBought && needed > 0)) {
        goals.First().KeepSticky();
        spin.isAsWished = search({needed, 2 * needed}, true);
    }
    // If no face shows what the step wants, only logs that. The last face is close to it, and pays what it shows.
    if (!spin.isAsWished) Log::Error(Format("The strips of {0} cannot show {1}", spin.mode.id, Describe(spin.step)));
    for (Window& window : spin.windows) window.pays = spin.Award(window.face);
}

void DescribeWindows(Spin& spin) {
    const Window& main = spin.Main();
    BaseSlotDataSTO& record = spin.record;
    record.ReelsSetId = main.reelSet;
    record.ResultIndices = main.stops;
    record.SlotPayResultInfos = main.pays;
    for (const Cell cell : main.face.Cells()) {
        if (cell != Cell()) record.SlotFace += cell.row == 0 ? '&' : '~';
        record.SlotFace += spin.IdOf(main.face[cell]);
    }
    if (spin.kind == Spin::Kind::Respin) return;

    for (const auto& [field, rule] : spin.mode.replaces)
        if (JsonValue* entries = spin.Fields().Find(field); entries && entries->IsArray())
            for (JsonValue& entry : entries->Items())
                if (entry.IsObject()) entry.Set("ResultIndex", main.IndexAt(PlaceOf(entry)));

    const WindowRules& keys = spin.mode.windows;
    if (keys.count == 0) return;
    JsonValue extra = JsonValue::Array();
    for (int i = 1; i < spin.windows.Count(); ++i) extra.Add(ExtraWindow(keys, spin.windows[i]));
    spin.Suggest(keys.field, keys.isList ? extra : extra.Items().At(0));
}

}
