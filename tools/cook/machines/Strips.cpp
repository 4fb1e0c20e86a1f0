/*
 * Turns the symbol counts of a machine file into reel strips and reads pictures off them.
 * `MakeStrips` lets a `StripMaker` make the first strips, then changes one random reel at a time:
 * first until the start faces show no win, then to get rid of promises without bringing a win
 * back. The shuffles, turns and choices of reel share one random generator, so an added or moved
 * draw changes the strips made after it. `MakeRespinStrip` involves no chance.
 */
#include "tools/cook/machines/Strips.h"

#include "engine/core/files/Digest.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Random.h"

namespace Com::Velquor::Cook {

namespace {

using Rules::SymbolNumber;

// A lower limit, for reel strips as well as for the respin strip.
constexpr int ShortestStrip = 16;
// Limits for the two searches in `MakeStrips`. Wins left after the first are a fault, promises
// left after the second are accepted.
constexpr int MaxShuffles = 4000, MaxTurns = 2000;

// One symbol, or a stack of it.
struct Piece {
    SymbolNumber symbol;
    int length;
    // Set for scatters and for symbols with "apart". Such pieces also stay away from other symbols
    // that have this flag.
    bool keepsApart;
};

// A symbol's number is its index in `machine.symbols`, so the pointer from `FindSymbol` must point
// into that list. `where` only gives the fault its place in the file.
SymbolNumber NumberOf(const MachineFile& machine, const std::string& name, const JsonValue& where) {
    const MachineSymbol* symbol = machine.FindSymbol(name);
    if (!symbol) where.Fail(Format("{0} has no symbol \"{1}\"", machine.title, name));
    return SymbolNumber(symbol - machine.symbols.data());
}

// Makes strips for one entry of "sets". It keeps references to its arguments, which must outlive
// it.
class StripMaker {
public:
    StripMaker(const MachineFile& machine, const MachineMode& mode, const std::string& name, const JsonValue& set)
        : machine(machine), mode(mode), set(set), random(Digest::Crc32(machine.title + name)) {
        AllowKeys(set, {"id", "counts", "only", "stacks", "between", "at", "length", "same"});
        // `Pieces` goes through the machine's symbols and would silently ignore a misspelt name
        // here.
        for (const char* key : {"counts", "stacks"})
            for (const auto& [symbol, value] : set[key].Members()) NumberOf(machine, symbol, value);
    }

    // With "same", the reels share one strip, so `MakeStrips` must not replace the strip of a
    // single reel.
    bool IsFixed() const { return set["same"] == true; }

    // Turns the strip by a random number of symbols, which doesn't change the odds. If "at" gives symbols fixed places, makes a new strip
    // instead.
    Strip Turn(Strip strip, int reel, int leastLength) {
        // A turn would move the symbols away from their fixed places.
        if (set.Contains("at")) return Make(reel, leastLength);
        std::rotate(strip.begin(), strip.begin() + random.Index(strip.Count()), strip.end());
        return strip;
    }

    Strip Make(int reel, int leastLength) {
        // "length" can raise the least length but not lower it, and the strip may get longer than
        // that.
        if (set.Contains("length")) leastLength = std::max(leastLength, ForReel(set["length"], reel).AsInt());
        const List<Piece> once = Pieces(reel);
        if (once.IsEmpty()) machine.json["symbols"].Fail(Format("no symbol has a count on reel {0}", reel + 1));

        // Adds whole copies of the pieces, which keeps the ratio of the counts: 10 symbols with a
        // least length of 16 become 20.
        List<Piece> pieces;
        while (Lay(pieces).Count() < leastLength) pieces.AddRange(once);
        // Pieces are mixed before they are laid out, so stacks stay whole. `Fix` comes last, as
        // mixing would undo its places.
        Mix(pieces, mode.rows[reel]);
        Strip strip = Lay(pieces);
        Fix(strip);
        return strip;
    }

    Random& Dice() { return random; }

private:
    Strip Written(const JsonValue& names) const {
        return Text::Split(names.AsText(), ' ', Text::Empties::Drop).Select([&](const std::string& name) {
            return NumberOf(machine, name, names);
        });
    }

    List<Piece> Pieces(int reel) const {
        // A value of the set goes before that of the symbol. With "only", the symbol's own value
        // is ignored, so a symbol missing from "counts" gets count 0 and stays off the strip.
        const auto number = [&](const JsonValue& ofSet, const JsonValue& ofSymbol, int otherwise) {
            const JsonValue& value = !ofSet.IsNull() || set["only"] == true ? ofSet : ofSymbol;
            return value.IsNull() ? otherwise : ForReel(value, reel).AsInt();
        };
        List<Piece> pieces;
        for (int i = 0; i < machine.symbols.Count(); ++i) {
            const std::string& name = machine.symbols[i].name;
            const JsonValue& symbol = mode.json["symbols"][name];
            const Piece piece{SymbolNumber(i), number(set["stacks"][name], symbol["stack"], 1),
                              symbol["scatter"] == true || symbol["apart"] == true};
            // The count is that of pieces, not symbols: count 3 with stack 2 fills 6 places.
            pieces.AddRange(List<Piece>::Filled(number(set["counts"][name], symbol["count"], 0), piece));
        }
        return pieces;
    }

    // Shuffles the pieces, which are single symbols or stacks of one, so that equal pieces don't follow each other. Pieces with
    // `keepsApart`, such as scatters, get so far apart that a reel never shows two of them at once. If there are too many of a kind, some
    // still meet.
    void Mix(List<Piece>& pieces, int rows) {
        const int count = pieces.Count();
        // Treats the pieces as a ring, as the strip's end runs into its start. With 3 rows, a
        // piece that keeps apart looks 3 pieces to either side, others look 1.
        const auto clashes = [&](int at) {
            // In C++, -1 % 5 is -1; adding `count` before the second remainder gives 4, the last
            // piece.
            const auto around = [&](int step) -> const Piece& { return pieces[((at + step) % count + count) % count]; };
            for (int step = 1; step < (pieces[at].keepsApart ? rows + 1 : 2); ++step)
                for (const Piece* other : {&around(step), &around(-step)})
                    if (pieces[at].keepsApart ? other->keepsApart : other->symbol == pieces[at].symbol) return true;
            return false;
        };
        random.Shuffle(pieces);
        for (int at = 0; at < count; ++at) {
            // The limit is needed because there may be no place without a clash.
            for (int tries = 0; tries < 50 && clashes(at); ++tries) {
                const int other = random.Index(count);
                std::swap(pieces[at], pieces[other]);
                // Undoes a swap unless both places are then free of clashes, so that it doesn't
                // just move the trouble elsewhere.
                if (clashes(at) || clashes(other)) std::swap(pieces[at], pieces[other]);
            }
        }
    }

    Strip Lay(const List<Piece>& pieces) const {
        const Strip between = set.Contains("between") ? Written(set["between"]) : Strip();
        Strip strip;
        for (const Piece& piece : pieces) {
            strip.AddRange(Strip::Filled(piece.length, piece.symbol));
            // Follows the last piece, too, as that one meets the first when the reel goes round.
            strip.AddRange(between);
        }
        return strip;
    }

    // Puts symbols in the places that "at" gives them in the machine's file. For the first one the whole strip is turned, which keeps its
    // order; the others overwrite what is there.
    void Fix(Strip& strip) const {
        bool mayTurn = true;
        for (const auto& [place, name] : set["at"].Members()) {
            // A key that isn't a number becomes -1, which the check of the index below rejects.
            const int index = Parse::Int(place).value_or(-1);
            const SymbolNumber symbol = NumberOf(machine, name.AsText(), name);
            if (!strip.HasIndex(index)) name.Fail(Format("the strip has {0} places; give the set a \"length\"", strip.Count()));
            // Turns the symbol found first to `index`: from 1 to 4 on a strip of 20 is a turn by
            // (1 - 4 + 20) % 20 = 17.
            if (const int found = strip.IndexOf(symbol); found >= 0 && std::exchange(mayTurn, false))
                std::rotate(strip.begin(), strip.begin() + (found - index + strip.Count()) % strip.Count(), strip.end());
            strip[index] = symbol;
            // Holds even if the symbol wasn't on the strip and nothing turned, as a later turn
            // would carry away what was just placed.
            mayTurn = false;
        }
    }

    const MachineFile& machine;
    const MachineMode& mode;
    const JsonValue& set;
    Random random;
};

// Adds up the wins of the start faces. Without start faces this is 0, and `MakeStrips` skips its
// search.
int WinsAt(const JsonValue& startFaces, const List<Strip>& strips, const List<int>& rows, const Rules::WinEvaluator& evaluator) {
    int wins = 0;
    for (const JsonValue& face : startFaces.Items()) wins += evaluator.Wins(FaceAt(StopsOf(face, rows), strips, rows)).Count();
    return wins;
}

// Counts the symbols that show when the machine opens and that could start a feature. A placeholder counts, too, as it may turn into one.
int PromisesAt(const JsonValue& startFaces, const List<Strip>& strips, const MachineFile& machine, const List<int>& rows) {
    // The placeholders come from the machine's first mode, whichever mode the strips are for.
    const auto isPlaceholder = [&](SymbolNumber symbol) {
        for (const auto& [field, rule] : machine.modes[0].json["replaces"].Members())
            if (rule["placeholders"].Items().Contains(machine.symbols[symbol].name)) return true;
        return false;
    };
    int promises = 0;
    for (const JsonValue& stops : startFaces.Items()) {
        const Rules::Face face = FaceAt(StopsOf(stops, rows), strips, rows);
        promises += face.Cells().Count([&](Rules::Cell cell) { return IsPromise(machine, face[cell]) || isPlaceholder(face[cell]); });
    }
    return promises;
}

}

bool IsPromise(const MachineFile& machine, Rules::SymbolNumber number) {
    const JsonValue& symbol = machine.symbols[number].json;
    return symbol["wild"] == true || symbol["scatter"] == true || symbol.Contains("most");
}

List<int> StopsOf(const JsonValue& startFace, const List<int>& rows) {
    List<int> stops;
    for (int reel = 0; reel < rows.Count(); ++reel) stops.Add(ForReel(startFace, reel).AsInt());
    return stops;
}

// The remainder lets a picture run over the strip's end: stop 19 of 20 shows places 19, 0 and 1.
// Strips must not be empty.
Rules::Face FaceAt(const List<int>& stops, const List<Strip>& strips, const List<int>& rows) {
    Rules::Face face(rows);
    for (const auto cell : face.Cells()) face[cell] = strips[cell.col][(stops[cell.col] + cell.row) % strips[cell.col].Count()];
    return face;
}

List<Strip> MakeStrips(const MachineFile& machine, const MachineMode& mode, const std::string& name, const JsonValue& set,
                       const Rules::WinEvaluator& evaluator, const JsonValue& startFaces) {
    StripMaker maker(machine, mode, name, set);
    // Makes room for the start faces without running over the end: stop 18 with 3 rows needs 18 +
    // 3 + 1 = 22 places.
    int leastLength = ShortestStrip;
    for (const JsonValue& stops : startFaces.Items())
        for (int reel = 0; reel < mode.rows.Count(); ++reel)
            leastLength = std::max(leastLength, ForReel(stops, reel).AsInt() + mode.rows[reel] + 1);

    List<Strip> strips;
    for (int reel = 0; reel < mode.rows.Count(); ++reel) {
        strips.Add(reel > 0 && set["same"] == true ? strips[0] : maker.Make(reel, leastLength));
        if (strips.Last().Count() < (startFaces.Count() > 0 ? leastLength : mode.rows[reel]))
            set.Fail("a strip is too short for its reel or a start face");
    }

    int wins = WinsAt(startFaces, strips, mode.rows, evaluator);
    for (int tries = 0; wins > 0 && !maker.IsFixed() && tries < MaxShuffles; ++tries) {
        List<Strip> others = strips;
        const int reel = maker.Dice().Index(strips.Count());
        others[reel] = maker.Make(reel, leastLength);
        // Accepts an equal number of wins, too, so that the search can move on where no single
        // change helps.
        if (const int othersWins = WinsAt(startFaces, others, mode.rows, evaluator); othersWins <= wins)
            std::tie(strips, wins) = std::tie(others, othersWins);
    }
    if (wins > 0) startFaces.Fail("a start face shows a win");

    int promises = PromisesAt(startFaces, strips, machine, mode.rows);
    for (int tries = 0; promises > 0 && !maker.IsFixed() && tries < MaxTurns; ++tries) {
        List<Strip> others = strips;
        const int reel = maker.Dice().Index(strips.Count());
        // Turning keeps the order that `Mix` made, and so the distances between scatters.
        others[reel] = maker.Turn(strips[reel], reel, leastLength);
        const int othersPromises = PromisesAt(startFaces, others, machine, mode.rows);
        // The strips have no wins by now, and a change that brings one back is refused.
        if (othersPromises <= promises && WinsAt(startFaces, others, mode.rows, evaluator) == 0)
            std::tie(strips, promises) = std::tie(others, othersPromises);
    }
    return strips;
}

Strip MakeRespinStrip(const MachineFile& machine, const JsonValue& respins) {
    const JsonValue& fillers = respins["fillers"];
    const JsonValue* place = respins.Find("index");
    const int index = place ? place->AsInt() : 0;
    if (fillers.Count() == 0 || fillers.Items().Contains(respins["symbol"]))
        respins.Fail("respins need \"fillers\" other than their symbol");
    Strip strip;
    // Leaves one place for the respin symbol. The limits give room for each filler once and for a
    // filler after the symbol: index 20 with 3 fillers makes 21 fillers, 22 places in all.
    while (strip.Count() < std::max({index + 2, fillers.Count() + 1, ShortestStrip}) - 1) {
        const JsonValue& filler = fillers[strip.Count() % fillers.Count()];
        strip.Add(NumberOf(machine, filler.AsText(), filler));
    }
    strip.Insert(index, NumberOf(machine, respins["symbol"].AsText(), respins));
    return strip;
}

}
