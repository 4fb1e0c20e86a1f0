/*
 * Turns the values of one sprite into SVG text by filling in recipes. A Part picks a recipe, works
 * out its values, and writes the recipe's elements to the drawing's body, making further Parts for
 * nested parts and for icons that have recipes. All Parts of a drawing share a Sheet, which holds
 * the theme, the paints and the counter for ids. The constructor reads the sprite's settings
 * before it writes anything, and adds the paints' definitions last. Svg then completes the text
 * with the icons.
 */
#include "tools/cook/art/Drawing.h"

#include "tools/cook/art/Paints.h"

#include <algorithm>
#include <cmath>
#include <glib.h>
#include <random>

namespace Com::Velquor::Cook {

namespace {

using Kind = ArtValue::Kind;

constexpr int MaxDepth = 24, MaxRepeats = 5000, MaxPixels = 4096;
constexpr double OwnIconSize = 100;

bool IsAmong(std::string_view name, std::initializer_list<std::string_view> names) { return std::ranges::find(names, name) != names.end(); }

// Within double quotes, only these three characters need escaping. A quotation mark becomes
// "&#34;".
std::string Attribute(std::string_view name, std::string_view value) {
    std::string text = " " + std::string(name) + "=\"";
    if (value.find_first_of("&<\"") == value.npos) return text.append(value) + '"';
    for (char c : value) text += c == '&' || c == '<' || c == '"' ? "&#" + std::to_string(c) + ";" : std::string(1, c);
    return text + '"';
}

std::string Numbers(std::initializer_list<ArtValue> numbers) { return ArtValue(std::vector(numbers)).AsText(); }

Drawing::Edges EdgesOf(const ArtValue& value) {
    if (value.kind != Kind::List) return {value.AsNumber(), value.number, value.number, value.number};
    if (value.items.size() != 2 && value.items.size() != 4) throw ArtError("edges are one number, [x, y] or [left, bottom, right, top]");
    Drawing::Edges edges;
    // With two items the index wraps around, so [8, 4] gives left 8, bottom 4, right 8 and top 4.
    for (std::size_t i = 0; i < edges.size(); ++i) edges[i] = value.items[i % value.items.size()].AsNumber();
    return edges;
}

// What the parts of one drawing share.
struct Sheet {
    Studio& studio;
    Drawing& drawing;
    ArtValue theme;
    Paints paints;
    // Counts the parts begun so far. Each takes the next number as the suffix for its ids.
    int parts = 0;
};

// Draws one part of a picture: fills a recipe with the values that the art file gives for this part, and adds the result to the drawing.
class Part {
public:
    // Keeps a reference to `given`, which must outlive the part. The values are ready once this
    // returns, so Setting can be called before Write.
    Part(Sheet& sheet, const ArtValue& given, int depth) : sheet(sheet), out(sheet.drawing.body), given(given), depth(depth) {
        if (given.kind != Kind::Record) throw ArtError("a sprite or part is an object, not \"" + given.AsText() + "\"");
        if (depth > MaxDepth) throw ArtError("a recipe contains itself");
        const ArtValue* named = given.Find("recipe");
        // "recipe" wins over the other keys. Without it, "parts" makes a group, "icon" a sticker,
        // and anything else letters.
        std::string name = named ? named->AsText() : given.Find("parts") ? "group" : given.Find("icon") ? "sticker" : "letters";
        auto found = sheet.studio.recipes.find(name);
        if (found == sheet.studio.recipes.end()) throw ArtError("unknown recipe \"" + name + "\"");
        recipe = &found->second;
        suffix = "-" + std::to_string(++sheet.parts);
        TakeValues();
    }

    void Write() {
        std::string transform;
        // In art files y goes up and angles turn counterclockwise, while SVG has both the other
        // way, hence the minus signs: "at" [10, 20] moves by 10 and -20. SVG applies the last
        // transform first, so the part is scaled, then turned, then moved, and its scale doesn't
        // change "at".
        if (const ArtValue* at = given.Find("at")) transform += "translate(" + Numbers({at->At(0).AsNumber(), -at->At(1).AsNumber()}) + ")";
        if (double rotation = Given("rotation", 0)) transform += "rotate(" + Numbers({-rotation}) + ")";
        double scale = Given("scale", 1);
        // Only the horizontal scale changes its sign, which mirrors the part left to right.
        transform += "scale(" + Numbers({Given("flip", 0) ? -scale : scale, scale}) + ")";
        out += "<g" + Attribute("transform", transform) + Attribute("opacity", Numbers({Given("opacity", 1)})) + ">";

        // Recipes have their origin in the centre. A file from a drawing program has it in a corner, so it is moved. Only such files have a
        // `viewBox`.
        const std::string* viewBox = recipe->root.Find("viewBox");
        if (viewBox) {
            double width = Setting("width", 0.0).AsNumber(), height = Setting("height", 0.0).AsNumber();
            out += "<svg" + Attribute("x", Numbers({-width / 2})) + Attribute("y", Numbers({-height / 2})) +
                   Attribute("width", Numbers({width})) + Attribute("height", Numbers({height})) + Attribute("viewBox", *viewBox) + ">";
        }
        WriteChildren(recipe->root);
        out += viewBox ? "</svg></g>" : "</g>";
    }

    // Returns a setting of the sprite, such as its width. If the sprite itself doesn't have it, looks at the outermost element of its
    // recipe, and then at the defaults in the recipe's element "values".
    ArtValue Setting(std::string_view name, ArtValue otherwise) {
        if (const ArtValue* value = given.Find(name)) return *value;
        if (const std::string* attribute = recipe->root.Find(name)) return Fill(recipe->root, *attribute);
        return values.Find(name) ? *values.Find(name) : otherwise;
    }

private:
    double Given(std::string_view name, double otherwise) const {
        const ArtValue* value = given.Find(name);
        return value ? value->AsNumber() : otherwise;
    }

    // Takes each value that the recipe declares from `given`, or else from the default. Defaults
    // are filled in one after another, so one can use those before it. Then any key is refused
    // that the recipe doesn't declare and that isn't a general one, which catches misspelt names.
    void TakeValues() {
        for (const RecipeElement& element : recipe->root.children) {
            if (element.name != "values") continue;
            for (const auto& [name, standard] : element.attributes)
                values.Add(name, given.Find(name) ? *given.Find(name) : Fill(element, standard));
        }
        for (const std::string& name : given.names) {
            if (values.Find(name) || IsAmong(name, {"recipe", "at", "rotation", "scale", "flip", "opacity"})) continue;
            // These keys concern the whole sprite, so a nested part may have them only if its
            // recipe declares them.
            if (depth == 0 &&
                IsAmong(name, {"width", "height", "overhang", "border", "detail", "resolution", "theme", "each", "apart", "smeared"}))
                continue;
            std::string known;
            for (const std::string& value : values.names) known += " " + value;
            throw ArtError("unknown key \"" + name + "\": " + recipe->file + " takes" + (known.empty() ? " none" : known));
        }
        // The step through a signed integer lets a negative seed wrap around, as converting a
        // negative double straight to an unsigned type is undefined. Without a seed, `dice` starts
        // in its fixed default state, so the picture is the same each time, which the cache keys
        // rely on.
        if (const ArtValue* seed = values.Find("seed")) dice.seed(std::uint32_t(std::int64_t(seed->AsNumber())));
    }

    void WriteChildren(const RecipeElement& parent) {
        // A "let" holds for the siblings after it and for what they contain. Forgetting down to
        // this count ends its scope.
        std::size_t known = values.items.size();
        for (const RecipeElement& child : parent.children) {
            if (child.name == "let")
                for (const auto& [name, formula] : child.attributes) values.Add(name, Fill(child, formula));
            else if (child.name != "values") Repeat(child);
        }
        Forget(known);
    }

    void Repeat(const RecipeElement& element) {
        const std::string* repeat = element.Find("repeat");
        if (!repeat) return WriteElement(element);
        // Worked out once, before `i` exists. A count of 2.5 gives the turns 0, 1 and 2, and a
        // count of zero or less gives none.
        ArtValue over = Fill(element, *repeat);
        bool isList = over.kind == Kind::List;
        double count = isList ? double(over.items.size()) : over.AsNumber();
        if (count > MaxRepeats) throw ArtError(recipe->file + " repeats an element too often");
        for (double i = 0; i < count; ++i) {
            std::size_t known = values.items.size();
            values.Add("i", i);
            if (isList) values.Add("item", over.At(i));
            WriteElement(element);
            Forget(known);
        }
    }

    void WriteElement(const RecipeElement& element) {
        // Checked in each turn of a repeat, so the condition can use `i` and `item` to leave out
        // single turns.
        if (const std::string* condition = element.Find("if"); condition && !Fill(element, *condition).IsTrue()) return;
        if (element.name == "part") return WritePart(element);
        if (element.name == "icon") return WriteIcon(element);
        out += "<" + element.name;
        for (const auto& [name, value] : element.attributes)
            if (!IsAmong(name, {"if", "repeat"})) out += Attribute(name, Fill(element, WithOwnIds(name, value)).AsText());
        out += ">";
        WriteChildren(element);
        out += "</" + element.name + ">";
    }

    void WritePart(const RecipeElement& element) {
        ArtValue part;
        std::string wrapper;
        for (const auto& [name, value] : element.attributes) {
            // This replaces the whole part, so "from" must stand before the attributes that add to
            // it.
            if (name == "from") part = Fill(element, value);
            else if (IsAmong(name, {"transform", "clip-path", "filter"}))
                wrapper += Attribute(name, Fill(element, WithOwnIds(name, value)).AsText());
            else if (!IsAmong(name, {"if", "repeat"})) part.Add(name, Fill(element, value));
        }
        out += "<g" + wrapper + ">";
        // The new part has its own values and sees none of this one's. Whatever it needs must be
        // passed as an attribute.
        Part(sheet, part, depth + 1).Write();
        out += "</g>";
    }

    void WriteIcon(const RecipeElement& element) {
        const std::string *name = element.Find("name"), *size = element.Find("size");
        if (!name || !size) throw ArtError(recipe->file + ": an icon has a name and a size");
        std::string icon = Fill(element, *name).AsText();
        // If there is a recipe for this icon, it is drawn instead of the one from the icon set.
        if (const auto own = sheet.studio.recipes.find("icon-" + icon); own != sheet.studio.recipes.end() && &own->second != recipe) {
            ArtValue use;
            use.Add("recipe", "icon-" + icon);
            // Recipes for icons are drawn 100 units large, so a size of 50 gives a scale of 0.5.
            use.Add("scale", Fill(element, *size).AsNumber() / OwnIconSize);
            return Part(sheet, use, depth + 1).Write();
        }
        sheet.studio.icons.Require(icon);
        sheet.drawing.icons.insert(icon);
        // Refers to an image that Svg defines later. That image is one unit large, so the scale is
        // the icon's size. The reference gets no suffix, because all parts share the image.
        out += "<use" + Attribute("href", "#icon:" + icon) + Attribute("transform", "scale(" + Fill(element, *size).AsText() + ")") + "/>";
    }

    // Adds this part's suffix to an id, or to references to ids. A drawing may use the same recipe twice, and its ids must not clash.
    std::string WithOwnIds(std::string_view name, std::string value) const {
        if (name == "id" || (name == "href" && value.starts_with('#'))) return value + suffix;
        // Puts the suffix before each closing bracket. With "-3", "url(#a) url(#b)" becomes
        // "url(#a-3) url(#b-3)".
        for (std::size_t at = 0; (at = value.find("url(#", at)) != value.npos && (at = value.find(')', at)) != value.npos;)
            value.insert(at, suffix);
        return value;
    }

    // Drops the values added since there were `known` of them. Names and items belong together by
    // index, so both lists are cut.
    void Forget(std::size_t known) {
        values.names.resize(known);
        values.items.resize(known);
    }

    // Adds the recipe's file and line to an error, since formulas don't know where they stand.
    ArtValue Fill(const RecipeElement& element, std::string_view attribute) {
        try {
            return FillIn(attribute, scope);
        } catch (const ArtError& error) {
            throw ArtError(std::string(error.what()) + " (" + recipe->file + ":" + std::to_string(element.line) + ")");
        }
    }

    // The part's own values come first, so a recipe can use a name that the palette has too. The
    // reference may point into `values`, so it must be used before that list changes.
    const ArtValue& LookUp(std::string_view name) const {
        if (const ArtValue* value = values.Find(name)) return *value;
        if (name == "theme") return sheet.theme;
        if (const ArtValue* value = sheet.studio.palette.Find(name)) return *value;
        throw ArtError("unknown name \"" + std::string(name) + "\"");
    }

    ArtValue Call(std::string_view name, const std::vector<ArtValue>& a) {
        // The draw is divided by its maximum, so both ends can occur, and a draw of half the
        // maximum gives 15 for random(10, 20). The numbers of mt19937 are fixed by the C++
        // standard, which those of its distributions are not.
        if (name == "random" && a.size() == 2) return std::lerp(a[0].AsNumber(), a[1].AsNumber(), double(dice()) / double(dice.max()));
        if (name == "breadth" && a.size() == 2) return sheet.studio.lettering.Breadth(a[0].AsText(), a[1].AsText());
        if (name == "outline" && (a.size() == 4 || a.size() == 5))
            return sheet.studio.lettering.Outline(a[0].AsText(), a[1].AsText(), a[2].AsNumber(), a[3].AsNumber(),
                                                  a.size() == 5 ? a[4].AsNumber() : 0);
        // A call with another number of arguments ends up here as well, even if its name is one of
        // those above.
        return sheet.paints.Call(name, a);
    }

    Sheet& sheet;
    std::string& out;
    const ArtValue& given;
    int depth;
    const Recipe* recipe = nullptr;
    std::string suffix;
    ArtValue values;
    // Each part has its own, so a change to one part doesn't shift the random numbers of the
    // others.
    std::mt19937 dice;
    // The lambda's return type is written out because it would otherwise return a copy, and the
    // reference would outlive it. Both lambdas hold `this`, so a part must not be copied or moved.
    FormulaScope scope{[this](std::string_view name) -> const ArtValue& { return LookUp(name); },
                       [this](std::string_view name, const std::vector<ArtValue>& arguments) { return Call(name, arguments); }};
};

}

Drawing::Drawing(Studio& studio, const ArtValue& sprite, const ArtValue* theme) {
    Sheet sheet{studio, *this};
    // The palette's "theme" goes in before the sprite's own. Either may be missing.
    for (const ArtValue* layer : {studio.palette.Find("theme"), theme})
        for (std::size_t i = 0; layer && i < layer->names.size(); ++i) sheet.theme.Add(layer->names[i], layer->items[i]);
    Part part(sheet, sprite, 0);
    width = part.Setting("width", 0.0).AsNumber();
    height = part.Setting("height", 0.0).AsNumber();
    overhang = EdgesOf(part.Setting("overhang", 0.0));
    border = EdgesOf(part.Setting("border", 0.0));

    double resolution = part.Setting("resolution", 1.0).AsNumber();
    double across = (width + overhang[0] + overhang[2]) * resolution, down = (height + overhang[1] + overhang[3]) * resolution;
    // Written as a negated list of demands, so that a size that is not a number is refused too.
    if (!(width > 0 && height > 0 && across > 0 && down > 0 && across <= MaxPixels && down <= MaxPixels))
        throw ArtError("a sprite needs a width and a height, and has at most " + std::to_string(MaxPixels) + " pixels either way");
    if (border[0] + border[2] > width || border[1] + border[3] > height) throw ArtError("the borders are wider than the sprite");
    // Rounds up to an even number, as AtlasLayout needs for halving its pages: 201 becomes 202.
    pixelWidth = 2 * int(std::ceil(across / 2));
    pixelHeight = 2 * int(std::ceil(down / 2));
    double area = across * down;
    // Small pictures are drawn in finer detail by default: 4 for 100 by 100 pixels, 2 for 500 by
    // 500, and 1 from 700 by 700 on.
    detail = int(std::clamp(part.Setting("detail", area < 160 * 160 ? 4.0 : area < 700 * 700 ? 2.0 : 1.0).AsNumber(), 1.0, 4.0));

    part.Write();
    // Parts have their origin in the sprite's centre, and y goes down here, so the top overhang
    // moves the start. A sprite of 200 by 100 with the overhang [10, 20, 30, 40] begins at -110,
    // -90 and is 240 by 160.
    std::string viewBox = Numbers(
        {-width / 2 - overhang[0], -height / 2 - overhang[3], width + overhang[0] + overhang[2], height + overhang[1] + overhang[3]});
    // Rounding to even pixels can change the proportions slightly, so the aspect ratio isn't kept
    // and the picture fills its whole area. Definitions must come after Write, which is when
    // formulas ask for paints. The text ends inside "defs", which Svg closes.
    body = "<svg xmlns=\"http://www.w3.org/2000/svg\" preserveAspectRatio=\"none\" stroke-linejoin=\"round\"" +
           Attribute("viewBox", viewBox) + ">" + body + "<defs>" + sheet.paints.Definitions();
}

// Each icon becomes an image of one unit around the origin, with the icon's name as its link.
// `body` stays as it is, so cache keys made from it are the same before and after.
std::string Drawing::Svg() const {
    std::string svg = body;
    for (const std::string& icon : icons)
        svg += "<image" + Attribute("id", "icon:" + icon) + R"( x="-.5" y="-.5" width="1" height="1")" + Attribute("href", icon) + "/>";
    return svg + "</defs></svg>";
}

}
