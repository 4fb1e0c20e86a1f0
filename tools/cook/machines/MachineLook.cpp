// Turns a machine's "theme", "views" and its symbols' "look" into art and templates.
#include "tools/cook/machines/SymbolLook.h"

#include <cctype>

namespace Com::Velquor::Cook {

namespace {

// As in the templates "symbol" and "machine".
constexpr double FigureSize = 200, FilmSize = 280, ReelGap = 8;
// A background lies behind everything and is soft anyway; this halves its cost in the cook, on the wire and in memory.
constexpr double BackgroundResolution = 0.7;

JsonValue Pair(double x, double y) { return JsonValue::Array({x, y}); }

// "ScorchPepper" reads SCORCH, PEPPER.
JsonValue WordsOf(const std::string& title) {
    List<std::string> words;
    for (const unsigned char letter : title) {
        if (words.IsEmpty() || std::isupper(letter)) words.Add();
        words.Last() += char(std::toupper(letter));
    }
    JsonValue lines = JsonValue::Array();
    for (const std::string& word : words) lines.Add(word);
    return lines;
}

class MachineLook {
public:
    MachineLook(Kitchen& kitchen, const MachineFile& machine) : kitchen(kitchen), machine(machine) {
        AllowKeys(theme, {"colors", "landscape", "scenery", "icons", "title", "drum", "cell", "symbolScale", "art"});
        AllowKeys(views, {"screen", "reel", "symbol", "animation"});
        if (theme.Contains("cell")) cellWidth = theme["cell"][0].AsDouble(), cellHeight = theme["cell"][1].AsDouble();
        if (theme.Contains("symbolScale")) symbolScale = theme["symbolScale"].AsDouble();
        if (theme.Contains("colors")) art.Set("theme", coverArt.Set("theme", theme["colors"]));
    }

    void Cook() {
        AddStage();
        AddCover();
        AddReels();
        for (const MachineSymbol& symbol : machine.symbols)
            if (symbol.isOwn) AddSymbol(symbol);
        AddScreen();

        for (const auto& [name, changes] : theme["art"].Members()) {
            const std::string id = machine.title + name;
            JsonValue& sprite = (coverArt.Contains(id) ? coverArt : art).Ensure(id);
            if (changes.Contains("recipe") || sprite.IsNull()) sprite = changes;
            else sprite.Merge(changes);
        }
        kitchen.AddSource(machine.source, machine.title + "Look.art.jsonc", art.ToText(true));

        Source cover = machine.source;
        cover.folder = CoversFolder + machine.title;
        kitchen.AddSource(cover, machine.title + "Cover.art.jsonc", coverArt.ToText(true));
        kitchen.AddSource(cover, machine.title + "Cover.bundle.jsonc", R"({ "loading": "OnDemand" })");
    }

private:
    const List<int>& Rows() const { return machine.modes.First().rows; }
    int MostRows() const { return *std::ranges::max_element(Rows()); }
    JsonValue Icons() const { return theme.Contains("icons") ? theme["icons"] : JsonValue::Array({"slot-machine"}); }

    // Gives the sprite those of the theme's values that it has.
    JsonValue& AddSprite(JsonValue& file, const char* name, JsonValue sprite,
                         std::initializer_list<std::pair<const char*, const char*>> fromTheme = {}) {
        for (const auto& [key, themeKey] : fromTheme)
            if (theme.Contains(themeKey)) sprite.Set(key, theme[themeKey]);
        return file.Set(machine.title + name, std::move(sprite));
    }

    // `own` is a class or keys of the template. A template that the machine has written itself wins.
    void AddTemplate(const std::string& id, JsonValue keys, std::initializer_list<JsonValue> own = {}, const char* classKey = "component") {
        const std::string name = id + ".template.jsonc";
        if (kitchen.FindSource(name)) return;
        for (const JsonValue& changes : own)
            if (changes.IsText()) keys.Set(classKey, changes);
            else if (!changes.IsNull()) keys.Merge(changes);
        kitchen.AddSource(machine.source, name, keys.ToText(true));
    }

    void AddStage() {
        AddSprite(art, "Background", JsonValue::Object({{"recipe", "backdrop"}, {"resolution", BackgroundResolution}}),
                  {{"landscape", "landscape"}, {"parts", "scenery"}});
        AddSprite(art, "Hero", JsonValue::Object({{"recipe", "heroGroup"}, {"icons", Icons()}}));
        AddSprite(art, "ReelBack", JsonValue::Object({{"recipe", "drum"}}), {{"color", "drum"}});
        const double width = Rows().Count() * (cellWidth + ReelGap) - ReelGap;
        for (const auto& [name, recipe] : {std::pair{"Frame", "bulbFrame"}, {"Bulbs", "frameBulbs"}})
            AddSprite(art, name, JsonValue::Object({{"recipe", recipe}, {"width", width}, {"height", MostRows() * cellHeight}}));
    }

    void AddCover() {
        const JsonValue title = TitleLinesOf(machine);
        JsonValue helpers = Icons();
        if (helpers.Count() > 1) helpers.Items().RemoveAt(0);
        // The loading screen shows the logo half as large again.
        AddSprite(coverArt, "Logo",
                  JsonValue::Object({{"recipe", "titleLogo"}, {"title", title}, {"icons", helpers}, {"resolution", 1.5}}));
        AddSprite(coverArt, "Tile", JsonValue::Object({{"recipe", "lobbyTile"}, {"title", title}, {"icons", Icons()}}));
    }

    void AddReels() {
        const JsonValue drum = JsonValue::Object({{"drum", JsonValue::Object({{"sprite", machine.title + "ReelBack"}})}});
        List<int> heights;
        for (const MachineMode& mode : machine.modes)
            for (const int rows : mode.rows)
                if (!heights.Contains(rows)) heights.Add(rows);
        for (const int rows : heights)
            AddTemplate(machine.ReelTemplateId(rows),
                        JsonValue::Object({{"base", "reel"},
                                           {"size", Pair(cellWidth, rows * cellHeight)},
                                           {"numberOfDisplayedSymbols", rows},
                                           {"children", drum}}),
                        {views["reel"]});
    }

    void AddSymbol(const MachineSymbol& symbol) {
        SymbolLook look(machine, symbol);
        const std::string image = symbol.id + "Image", animation = symbol.id + "Animation";
        look.sprite.Set("resolution", look.isEmpty ? 0.05 : std::max(1.0, symbolScale));
        art.Set(image, look.sprite);

        const double scale = symbolScale * std::min(1.0, cellHeight / FigureSize);
        const JsonValue shared = JsonValue::Object({{"image", image},
                                                    {"figure", Pair(FigureSize * scale, FigureSize * scale)},
                                                    {"film", Pair(FilmSize * scale, FilmSize * scale)}});
        AddTemplate(animation, JsonValue::Object({{"base", "symbolAnimation"}, {"target", animation}, {"motion", look.motion}}),
                    {shared, views["animation"]});
        AddTemplate(symbol.id + "Symbol",
                    JsonValue::Object(
                        {{"base", look.hasValue ? "valueSymbol" : "symbol"}, {"animation", animation}, {"alwaysOnTop", look.isSpecial}}),
                    {shared, views["symbol"], symbol.json["view"]});
    }

    void AddScreen() {
        const JsonValue window = JsonValue::Object({{"ReelWindow", JsonValue::Object({{"cell", Pair(cellWidth, cellHeight)}})}});
        AddTemplate(machine.title + "Screen",
                    JsonValue::Object({{"base", "machine"},
                                       {"title", machine.title},
                                       {"reels", Rows().Count()},
                                       {"rows", MostRows()},
                                       {"children", JsonValue::Object({{"baseMachine/reelWindow", window}})}}),
                    {views["screen"]}, "view");
    }

    Kitchen& kitchen;
    const MachineFile& machine;
    const JsonValue &theme = machine.json["theme"], &views = machine.json["views"];
    double cellWidth = 222, cellHeight = 210, symbolScale = 1;
    JsonValue art = JsonValue::Object(), coverArt = JsonValue::Object();
};

const MachineCourse look([](Kitchen& kitchen, const MachineFile& machine) { MachineLook(kitchen, machine).Cook(); }, {"theme", "views"},
                         {"look", "view"});

}

JsonValue TitleLinesOf(const MachineFile& machine) {
    const JsonValue& theme = machine.json["theme"];
    return theme.Contains("title") ? theme["title"] : WordsOf(machine.title);
}

}
