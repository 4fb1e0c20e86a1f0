/*
 * Lays out the words of a card as a JSON object of pictures that is fitted into a box. `PictureOf`
 * splits each line into words, and `PictureWord` turns a word into a template with a width in
 * symbols, but without a place. The widths then decide how large one symbol, the `unit`, can be.
 * The pictures get their "at" and "scale" after that, since both depend on the unit. In these
 * coordinates y grows upwards.
 */
#include "tools/cook/machines/WordPicture.h"

#include "engine/core/text/Format.h"
#include "engine/core/text/Text.h"

#include <cctype>

namespace Com::Velquor::Cook {

namespace {

constexpr double LargestUnit = 280;
// How much neighbouring pictures on a card of the info screen overlap, as a part of a symbol's size. `FrontOverlap` applies if the middle
// one of three pictures is larger and in front.
constexpr double Overlap = 0.04, FrontOverlap = 0.12;
// A card's first picture can be its "hero": it is much larger than the others, and reaches beyond the card's top. Otherwise, if a card
// shows three pictures and the outer two are the same, the middle one is larger and in front, provided that the card is high enough.
constexpr double HeroScale = 1.6, HeroRise = 30, FrontScale = 1.3, LeastFrontHeight = 0.45;

struct PictureWord {
    PictureWord(const MachineFile& machine, std::string word) {
        isLit = word.size() > 1 && word.ends_with("*");
        if (isLit) word.pop_back();
        // The tag is cut off before the value, so the value has to stand before the tag. For
        // example, "wild:50^new*" is lit, gives the tag "new" and then the value "50", and leaves
        // "wild".
        const std::string tag = CutOff(word, '^'), value = CutOff(word, ':');
        if (word == "-") return;

        const auto first = static_cast<unsigned char>(word[0]);
        keys = JsonValue::Object({{"base", "aimPiece"}});
        // The machine's own symbols are tried first, so one that is found as "spins" wins over the
        // keyword. A word such as "10" that fits no case is written out, with a width of 0.3 +
        // 0.34 * 2 = 0.98.
        if (const MachineSymbol* symbol = machine.FindSymbol(word)) keys.Set("sprite", symbol->id + "Image");
        else if (word == "spins") keys.Set("base", "aimSpins");
        else if (word == ">") keys.Set("base", "aimArrow"), width = 0.6;
        else if (std::isalpha(first)) keys.Set("sprite", std::isupper(first) ? machine.title + word : word);
        else keys = JsonValue::Object({{"base", "aimWriting"}, {"text", word}}), width = 0.3 + 0.34 * Text::Length(word);

        JsonValue marks = JsonValue::Object();
        if (!value.empty())
            marks.Set("value", JsonValue::Object({{"base", "aimValue"}, {"text", value}, {"at", WholePair(0, word == "spins" ? 0 : -26)}}));
        if (!tag.empty()) marks.Set("tag", JsonValue::Object({{"base", "aimTag"}, {"text", tag}}));
        keys.Set("children", marks);
    }

    void Grow(double times) { width *= times, scale *= times; }

    JsonValue keys; // the picture's template, as JSON; null for the word "-", which leaves a gap
    double width = 1, scale = 1;
    bool isLit = false;

private:
    static std::string CutOff(std::string& word, char mark) {
        // The search starts at the second character, so a word that begins with the mark keeps it.
        const std::size_t at = word.find(mark, 1);
        if (at == word.npos) return {};
        const std::string rest = word.substr(at + 1);
        word.resize(at);
        return rest;
    }
};

using Row = List<PictureWord>;

double BreadthOf(const Row& row, double overlap) {
    // Starts with one overlap because the loop subtracts one for each word, while n words overlap
    // in n - 1 places. Three words of width 1 give 0.04 + 3 * 0.96 = 2.92.
    double breadth = overlap;
    for (const PictureWord& word : row) breadth += word.width - overlap;
    return breadth;
}

}

JsonValue PictureOf(const MachineFile& machine, const JsonValue& card, const Box& box, bool hasHero) {
    const bool isOnReels = card.Contains("reels");
    const JsonValue& lines = isOnReels ? card["reels"] : card["show"];
    List<Row> rows;
    for (const JsonValue& line :
         lines.IsArray() ? lines.Items() : List<JsonValue>::Filled(card.Contains("rows") ? card["rows"].AsInt() : 1, lines))
        rows.Add(Text::Split(line.AsText(), ' ').Select([&](const std::string& word) { return PictureWord(machine, word); }));

    const bool isLoose = !isOnReels && rows.Count() == 1;
    const bool hasFront =
        isLoose && !hasHero && rows[0].Count() == 3 && rows[0][0].keys == rows[0][2].keys && box.height > LeastFrontHeight * box.width;
    if (isLoose && hasHero) rows[0][0].Grow(HeroScale);
    if (hasFront) rows[0][1].Grow(FrontScale);

    const double overlap = isOnReels ? 0 : hasFront ? FrontOverlap : Overlap;
    double widest = 0;
    for (const Row& row : rows) widest = std::max(widest, BreadthOf(row, overlap));
    // A hero's extra size counts in the breadth but not here, so it can reach beyond the box.
    const double height = hasFront ? FrontScale : rows.Count() * (1 - overlap) + overlap;
    // Three plain symbols in a box of 600 x 300 give 600 / 2.92 = 205 and 300 / 1, so here the
    // breadth decides.
    const double unit = std::min({LargestUnit, box.width / widest, box.height / height});

    JsonValue children = JsonValue::Object(), front = JsonValue::Object();
    const auto add = [&](const std::string& id, const std::string& sprite, double x, double y, double width, double rowsHigh) {
        children.Set(id, JsonValue::Object({{"sprite", sprite}, {"at", WholePair(x, y)}, {"size", WholePair(width, unit * rowsHigh)}}));
    };
    for (int reel = 0; isOnReels && reel < rows[0].Count(); ++reel)
        add(Format("reel{0}", reel), machine.title + "ReelBack", box.x + (reel - (rows[0].Count() - 1) / 2.0) * unit, box.y, unit - 4,
            rows.Count());
    for (int row = 0; row < rows.Count(); ++row) {
        double left = box.x - BreadthOf(rows[row], overlap) * unit / 2;
        const double y = box.y - (row - (rows.Count() - 1) / 2.0) * unit * (1 - overlap);
        for (int i = 0; i < rows[row].Count(); ++i) {
            PictureWord& word = rows[row][i];
            const double x = left + word.width * unit / 2;
            // Moves on before a gap is skipped, so that "-" takes up its width.
            left += (word.width - overlap) * unit;
            if (word.keys.IsNull()) continue;
            const std::string id = Format("piece{0}{1}", row, i);
            if (word.isLit) add(id + "Cell", "winCell", x, y, unit - 6, 0.97);
            word.keys.Set("at", WholePair(x, isLoose && hasHero && i == 0 ? y + HeroRise : y));
            // This is the size divided by 200, rounded to hundredths: a unit of 200 gives 1, and a
            // hero 1.6.
            word.keys.Set("scale", std::round(unit * word.scale / 2) / 100);
            (word.scale > 1 ? front : children).Set(id, word.keys);
        }
    }
    // The enlarged pictures are added last, to be in front of their neighbours.
    children.Merge(front);
    return children;
}

}
