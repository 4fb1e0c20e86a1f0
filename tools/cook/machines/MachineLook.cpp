// Turns a machine's "theme", "views" and its symbols' "look" into art and templates.
#include "engine/core/text/Text.h"
#include "tools/cook/machines/MachineAims.h"
#include "tools/cook/machines/MachineLivery.h"
#include "tools/cook/machines/SymbolLook.h"

#include <cctype>
#include <cmath>

namespace Com::Velquor::Cook {

namespace {

// Sizes in canvas units. The templates "symbol" and "machine" have the same ones: change them together.
constexpr double FigureSize = 200, FilmSize = 280, ReelGap = 8;
constexpr double TallestWindow = 750;
// The size of a winning symbol whose figure stands on a coloured plate. It is smaller than `FigureSize`, as the symbol grows while it moves
// and would otherwise hide the lit cell behind it.
constexpr double WinningPlateSize = 176;
// The resolution of backgrounds, as a part of the full one. They have only half of the pixels then, but nobody sees that, as backgrounds
// are soft.
constexpr double BackgroundResolution = 0.7;
// Two backgrounds are even softer, so they need still fewer pixels: that of a feature, which is dark and full of rays, and that of the
// loading screen, which is out of focus.
constexpr double SkyResolution = 0.5, CurtainResolution = 0.2;

// These icons look to the left. Most machines show their hero on the left side, where such an icon is mirrored, to look into the picture.
constexpr std::string_view FiguresLookingLeft[] = {"donkey",   "dragon",  "eagle",   "flamingo",       "gorilla", "hedgehog", "horse-face",
                                                   "kangaroo", "leopard", "mammoth", "moose",          "parrot",  "ram",      "rhinoceros",
                                                   "swan",     "t-rex",   "turkey",  "two-hump-camel", "unicorn", "zebra"};

JsonValue Pair(double x, double y) { return JsonValue::Array({x, y}); }

// The words of a machine's title in capitals: SCORCH and PEPPER for "ScorchPepper".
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

// Merges the changes into the sprite. If they name a recipe, they replace the whole sprite, as its other values belong to the old recipe.
JsonValue Changed(JsonValue sprite, const JsonValue& changes) {
    if (changes.Contains("recipe") || sprite.IsNull()) return changes;
    if (!changes.IsNull()) sprite.Merge(changes);
    return sprite;
}

// Returns where the things around the reels stand, as values for the template "machine": the logo, the large figure (`hero`), the button
// that sells features (`offer`) and the jackpot meters. `side` is their distance from the middle. If there are more than two jackpots, what
// stands below the meters moves down to make room.
JsonValue PlacesOf(const std::string& arrangement, double side, int jackpots) {
    const auto places = [&](JsonValue logo, JsonValue hero, double heroSize, JsonValue offer) {
        return JsonValue::Object({{"logoAt", logo},
                                  {"heroAt", hero},
                                  {"heroSize", Pair(heroSize, heroSize)},
                                  {"offerAt", offer},
                                  {"metersAt", Pair(arrangement == "right" ? -side : side, -140)}});
    };
    const double pushed = 112 * std::max(0, jackpots - 2);
    if (arrangement == "right") return places(Pair(side, -230), Pair(-side, 380), 470, Pair(side, -70));
    if (arrangement == "split") return places(Pair(-side, -230), Pair(side, 520 - pushed), 400, Pair(-side, -230));
    if (arrangement == "top") return places(Pair(0, -168), Pair(-side + 10, 400), 500, Pair(side, 10 - pushed));
    return pushed > 0 ? JsonValue::Object({{"offerAt", Pair(790, 10 - std::min(pushed, 280.0))}}) : JsonValue::Object();
}

class MachineLook {
public:
    MachineLook(Kitchen& kitchen, const MachineFile& machine) : kitchen(kitchen), machine(machine) {
        AllowKeys(theme,
                  {"colors",       "landscape",   "scenery", "icons",    "title",    "drum",       "cell",      "symbolScale", "art",
                   "frame",        "crest",       "letters", "plates",   "font",     "fill",       "logo",      "weather",     "featureSky",
                   "respinSky",    "arrangement", "message", "entrance", "light",    "heroSide",   "motion",    "landing",     "instrument",
                   "featureMusic", "winTunes",    "reelKit", "ambience", "material", "countsOver", "fifthAbove"});
        AllowKeys(views, {"screen", "reel", "cell", "symbol", "animation"});
        if (theme.Contains("cell")) cellWidth = theme["cell"][0].AsDouble(), cellHeight = theme["cell"][1].AsDouble();
        if (theme.Contains("symbolScale")) symbolScale = theme["symbolScale"].AsDouble();
        art.Set("theme", coverArt.Set("theme", choices.ForArt()));
        art.SetPlace(theme);
        coverArt.SetPlace(theme);
    }

    void Cook() {
        AddStage();
        AddCover();
        AddReels();
        if (HasRespins()) AddCell();
        for (const MachineSymbol& symbol : machine.symbols)
            if (symbol.isOwn) AddSymbol(symbol);
        AddScreen();
        AddScene();

        // The backgrounds of features and respins are the ordinary background under another sky. The machine's theme can change them
        // further, which the loop below does.
        const JsonValue background = Changed(art[machine.title + "Background"], theme["art"]["Background"]);
        AddSky("FeatureBackground", background, machine.modes.Count() > 1 ? choices.featureSky : "none");
        if (machine.json.Contains("respins") || theme.Contains("respinSky")) AddSky("RespinBackground", background, choices.respinSky);
        for (const auto& [name, changes] : theme["art"].Members()) {
            const std::string id = machine.title + name;
            JsonValue& sprite = (coverArt.Contains(id) ? coverArt : art).Ensure(id);
            sprite = Changed(sprite, changes);
        }
        AddCurtain(background);
        const JsonValue tileHero = TakeHero(coverArt.Ensure(machine.title + "Tile"), 197, -6, 47);
        coverArt.Set(machine.title + "TileHero", tileHero);
        // The logo gets an atlas page of its own, so that the lobby, which shows only the tiles, needn't load it.
        coverArt.Ensure(machine.title + "Logo").Set("apart", true);
        kitchen.AddSource(machine.source, machine.title + "Look.art.jsonc", art);

        Source cover = machine.source;
        cover.folder = CoversFolder + machine.title;
        kitchen.AddSource(cover, machine.title + "Cover.art.jsonc", coverArt);
        kitchen.AddSource(cover, machine.title + "Cover.bundle.jsonc", R"({ "loading": "OnDemand" })");
    }

private:
    const List<int>& Rows() const { return machine.modes.First().rows; }
    int MostRows() const { return *std::ranges::max_element(Rows()); }
    JsonValue Icons() const { return theme.Contains("icons") ? theme["icons"] : JsonValue::Array({"slot-machine"}); }
    JsonValue Helpers() const {
        JsonValue helpers = Icons();
        if (helpers.Count() > 1) helpers.Items().RemoveAt(0);
        return helpers;
    }

    // Adds a sprite to an art file. `fromTheme` lists what the sprite copies from the machine's theme: the name of a key in the sprite, and
    // its name in the theme. Keys that the theme lacks are left out.
    JsonValue& AddSprite(JsonValue& file, const char* name, JsonValue sprite,
                         std::initializer_list<std::pair<const char*, const char*>> fromTheme = {}) {
        for (const auto& [key, themeKey] : fromTheme)
            if (theme.Contains(themeKey)) sprite.Set(key, theme[themeKey]);
        return file.Set(machine.title + name, std::move(sprite));
    }

    // Writes a template, unless the machine's folder has a file for it. Each item of `own` is the name of the template's class, or keys
    // that are merged into `keys`.
    void AddTemplate(const std::string& id, JsonValue keys, std::initializer_list<JsonValue> own = {}, const char* classKey = "component") {
        const std::string name = id + ".template.jsonc";
        if (kitchen.FindSource(name)) return;
        for (const JsonValue& changes : own)
            if (changes.IsText()) keys.Set(classKey, changes);
            else if (!changes.IsNull()) keys.Merge(changes);
        kitchen.AddSource(machine.source, name, keys);
    }

    void AddStage() {
        AddSprite(art, "Background",
                  JsonValue::Object({{"recipe", "backdrop"}, {"landscape", choices.landscape}, {"resolution", BackgroundResolution}}),
                  {{"parts", "scenery"}});
        JsonValue& hero = AddSprite(art, "Hero", JsonValue::Object({{"recipe", "heroGroup"}, {"icons", Icons()}}));
        const bool isAtTheRight = choices.arrangement == "split";
        if (!isAtTheRight && std::ranges::count(FiguresLookingLeft, Icons()[0].AsText())) hero.Set("turned", 1);
        AddSprite(art, "ReelBack", JsonValue::Object({{"recipe", "drum"}}), {{"color", "drum"}});
        if (HasRespins()) AddSprite(art, "CellBack", JsonValue::Object({{"recipe", "cellBack"}}), {{"color", "drum"}});
        const double width = Rows().Count() * (cellWidth + ReelGap) - ReelGap;
        const char* light = choices.frame == "bulb" ? "frameBulbs" : "frameGlints";
        for (const auto& [name, recipe] : {std::pair{"Frame", choices.frame + "Frame"}, {"Bulbs", light}}) {
            const auto around = [&, recipe = recipe](int rows) {
                return JsonValue::Object({{"recipe", recipe}, {"width", width}, {"height", rows * cellHeight}});
            };
            AddSprite(art, name, around(MostRows()));
            // A window with more rows is shown smaller, so its picture needs fewer pixels.
            for (const int rows : machine.FurtherHeights())
                AddSprite(art, Format("{0}Of{1}", name, rows).c_str(), around(rows))
                    .Set("resolution", std::min(1.0, TallestWindow / (rows * cellHeight)));
        }
        AddSprite(art, "Rod", JsonValue::Object({{"recipe", "frameRod"}}));
        if (!choices.lining.empty()) AddSprite(art, "DrumPatch", JsonValue::Object({{"recipe", "drumPatch"}}));
    }

    void AddSky(const char* name, JsonValue background, const std::string& sky) {
        if (sky == "none") background = JsonValue::Object({{"recipe", "group"}, {"width", 16}, {"height", 9}});
        else background.Merge(JsonValue::Object({{"theme", MachineTheme::UnderSky(sky)}, {"resolution", SkyResolution}}));
        AddSprite(art, name, background);
    }

    // Adds what the loading screen shows while the machine's own bundle is being downloaded.
    void AddCurtain(JsonValue background) {
        background.Set("resolution", CurtainResolution);
        const JsonValue curtainArt = JsonValue::Object({{"theme", choices.ForArt()},
                                                        {machine.title + "Curtain", background},
                                                        {machine.title + "CurtainHero", std::as_const(art)[machine.title + "Hero"]}});
        Source curtain = machine.source;
        curtain.folder = "game/curtains/" + machine.title;
        kitchen.AddSource(curtain, machine.title + "Curtain.art.jsonc", curtainArt);
        kitchen.AddSource(curtain, machine.title + "Curtain.bundle.jsonc",
                          R"({ "storage": "Local", "loading": "OnDemand", "destruction": "Auto" })");
    }

    void AddCover() {
        const JsonValue title = TitleLinesOf(machine);
        // The logo gets 1.5 times the usual number of pixels in each direction, as the loading screen enlarges it by that much.
        AddSprite(coverArt, "Logo",
                  JsonValue::Object({{"recipe", "titleLogo"}, {"title", title}, {"icons", Helpers()}, {"resolution", 1.5}}));
        AddSprite(coverArt, "Tile", JsonValue::Object({{"recipe", "lobbyTile"}, {"title", title}, {"icons", Icons()}}));
    }

    bool HasRespins() const { return !respins.IsNull(); }
    bool IsHeld(const MachineSymbol& symbol) const { return respins["symbol"] == symbol.name || respins["also"].Contains(symbol.name); }

    void AddReels() {
        const JsonValue parts = JsonValue::Object({{"drum", JsonValue::Object({{"sprite", machine.title + "ReelBack"}})},
                                                   {"rod", JsonValue::Object({{"sprite", machine.title + "Rod"}})}});
        List<int> heights = machine.FurtherHeights();
        for (const MachineMode& mode : machine.modes)
            for (const int rows : mode.rows)
                if (!heights.Contains(rows)) heights.Add(rows);
        for (const int rows : heights) {
            JsonValue keys = JsonValue::Object(
                {{"base", "reel"}, {"size", Pair(cellWidth, rows * cellHeight)}, {"numberOfDisplayedSymbols", rows}, {"children", parts}});
            if (HasRespins()) keys.Set("component", "BaseRespinReelView");
            AddTemplate(machine.ReelTemplateId(rows), keys, {views["reel"]});
        }
    }

    void AddCell() {
        const JsonValue drum = JsonValue::Object({{"sprite", machine.title + "CellBack"}});
        AddTemplate(machine.title + "Cell",
                    JsonValue::Object({{"base", "respinCell"},
                                       {"size", Pair(cellWidth, cellHeight)},
                                       {"reelIdPrefix", machine.CellReelPrefix()},
                                       {"children", JsonValue::Object({{"drum", drum}})}}),
                    {views["cell"]});
    }

    void AddSymbol(const MachineSymbol& symbol) {
        SymbolLook look(machine, symbol);
        const std::string image = symbol.id + "Image", animation = symbol.id + "Animation";
        look.sprite.Set("resolution", look.isEmpty ? 0.05 : std::max(1.0, symbolScale));
        look.sprite.Set("smeared", !look.isEmpty);
        look.sprite.SetPlace(symbol.json);
        art.Set(image, look.sprite);

        const double scale = symbolScale * std::min(1.0, cellHeight / FigureSize);
        const auto sized = [&](double figure) {
            return JsonValue::Object(
                {{"image", image}, {"figure", Pair(figure * scale, figure * scale)}, {"film", Pair(FilmSize * scale, FilmSize * scale)}});
        };
        AddTemplate(animation, JsonValue::Object({{"base", "symbolAnimation"}, {"target", animation}, {"motion", look.motion}}),
                    {sized(look.hasPlate ? WinningPlateSize : FigureSize), views["animation"]});
        const bool isHeld = IsHeld(symbol);
        const char* base = isHeld ? "heldSymbol" : look.hasValue ? "valueSymbol" : "symbol";
        JsonValue keys = JsonValue::Object({{"base", base},
                                            {"animation", animation},
                                            {"landing", choices.landing + "Landing"},
                                            {"impact", look.isEmpty ? "" : choices.material + "Impact"}});
        keys.SetPlace(symbol.json);
        // The next two keys are set only if they are true. The template on which the symbol is based may already have them, and false would
        // undo that.
        if (look.isSpecial || isHeld) keys.Set("alwaysOnTop", true);
        if (look.isSpecial) keys.Set("playsLanding", true);
        if (HasRespins()) keys.Set("component", "BaseRespinReelSymbolView"), keys.Set("isDimmable", !isHeld);
        if (!choices.lining.empty()) keys.Set("patch", machine.title + "DrumPatch"), keys.Set("patchColor", "#FFFFFF");
        else if (theme.Contains("drum")) keys.Set("patchColor", theme["drum"]);
        AddTemplate(symbol.id + "Symbol", keys, {sized(FigureSize), views["symbol"], symbol.json["view"]});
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

    // Adds the template of the machine's whole screen. It is based on the one from `AddScreen`, and adds what the theme in the machine file
    // chooses: where the parts stand, rain or falling leaves, an icon above the reels, and the look of buttons and meters.
    void AddScene() {
        const std::string screen = machine.title + "Screen";
        JsonValue scene = JsonValue::Object({{"base", screen}, {"name", screen}}), children = JsonValue::Object();
        scene.Merge(PlacesOf(choices.arrangement, Rows().Count() > 3 ? 790 : 735, machine.json["jackpots"].Count()));
        if (choices.weather != "none")
            children.Set("./weather", JsonValue::Object({{"base", choices.weather + "Weather"}, {"before", "safeArea"}}));
        if (choices.arrangement == "top") {
            const std::string title =
                Text::Join(TitleLinesOf(machine).Items().Select([](const JsonValue& line) { return line.AsText(); }), " ");
            AddSprite(
                art, "WideLogo",
                JsonValue::Object({{"recipe", "titleLogo"}, {"title", JsonValue::Array({title})}, {"icons", Helpers()}, {"wide", true}}));
            children.Set("logo", JsonValue::Object({{"sprite", machine.title + "WideLogo"}, {"size", Pair(760, 130)}}));
            children.Set("baseMachine/reelWindow",
                         JsonValue::Object({{"at", Pair(0, -22)}, {"ReelWindow", JsonValue::Object({{"room", Pair(1142, 580)}})}}));
        }
        if (const JsonValue icon = CrestIcon(); icon.IsText()) {
            AddSprite(art, "FrameCrest", JsonValue::Object({{"recipe", "frameCrest"}, {"icon", icon}}));
            children.Set("baseMachine/reelWindow/crest",
                         JsonValue::Object({{"base", "frameCrest"}, {"sprite", machine.title + "FrameCrest"}}));
        }
        CookAims(kitchen, machine, children);
        scene.Set("Livery", CookLivery(kitchen, machine, choices, art));
        scene.Set("children", children);
        AddTemplate(machine.title + "Scene", scene);
    }

    // The icon above the reels. The theme can name it. If it doesn't, there is an icon only if there is room for it: above a single, wide
    // window with nothing else over it.
    JsonValue CrestIcon() const {
        if (theme.Contains("crest")) return theme["crest"];
        const bool hasRoom = Rows().Count() > 3 && MostRows() == 3 && choices.arrangement != "top" && !machine.json.Contains("windows") &&
                             !machine.json.Contains("respins") && !machine.json.Contains("jackpots");
        return hasRoom ? Helpers()[0] : JsonValue();
    }

    Kitchen& kitchen;
    const MachineFile& machine;
    const MachineTheme choices{machine};
    const JsonValue &theme = machine.json["theme"], &views = machine.json["views"], &respins = machine.json["respins"];
    double cellWidth = 222, cellHeight = 210, symbolScale = 1;
    JsonValue art = JsonValue::Object(), coverArt = JsonValue::Object();
};

const MachineCourse look([](Kitchen& kitchen, const MachineFile& machine) { MachineLook(kitchen, machine).Cook(); },
                         {"theme", "views", "aims", "materials"}, {"look", "view"});

}

JsonValue TakeHero(JsonValue& cover, double size, double x, double y) {
    JsonValue parts = JsonValue::Array();
    if (const JsonValue& icons = std::as_const(cover)["icons"]; icons.Count() > 0) {
        parts.Add(JsonValue::Object({{"icon", icons[0]}, {"size", size}, {"at", Pair(x, y)}}));
        for (const JsonValue& part : std::as_const(cover)["parts"].Items()) parts.Add(part);
        cover.Remove("parts");
    }
    const JsonValue centred = JsonValue::Object({{"recipe", "group"}, {"at", Pair(-x, -y)}, {"parts", parts}});
    return JsonValue::Object({{"recipe", "group"},
                              {"width", std::round(size * 1.3)},
                              {"height", std::round(size * 1.4)},
                              {"detail", size > 256 ? 1 : 2},
                              {"parts", JsonValue::Array({centred})}});
}

JsonValue TitleLinesOf(const MachineFile& machine) {
    const JsonValue& theme = machine.json["theme"];
    return theme.Contains("title") ? theme["title"] : WordsOf(machine.title);
}

}
