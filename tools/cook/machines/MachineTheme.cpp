/*
 * Reads a machine's theme into plain values, so that the code for art and sound needs no checks or
 * defaults of its own. The constructor settles each choice once: a missing one gets a default, and
 * an unknown one fails with the list of known names. Some choices depend on earlier ones, so their
 * order matters. ForArt then passes on the part that drawings need, and UnderSky pairs a sky with
 * its colours.
 */
#include "tools/cook/machines/MachineTheme.h"

#include "engine/core/text/Text.h"

namespace Com::Velquor::Cook {

namespace {

using Options = List<std::string_view>;

// The order counts: the first name is the default where a theme names no sky.
const Options Skies{"night", "moonlit", "storm", "blaze", "dawn", "magic", "none"};

struct FrameOption {
    std::string_view name;
    std::string_view material; // what the reels are made of, unless the theme names another material
};

// "wood" must stay first, as it is the frame of a theme that names none.
const List<FrameOption> Frames{{"wood", "wood"},    {"bamboo", "wood"}, {"bulb", "metal"},   {"candy", "jelly"},  {"ice", "ice"},
                               {"lacquer", "wood"}, {"lava", "stone"},  {"marble", "stone"}, {"mosaic", "stone"}, {"neon", "light"},
                               {"rope", "jelly"},   {"royal", "metal"}, {"steel", "metal"},  {"stone", "stone"},  {"vine", "jelly"}};

// Each text is a JSON array of five colours, which UnderSky parses when it is called. "none" has
// no row.
constexpr std::pair<std::string_view, const char*> SkyColors[] = {
    {"night", R"(["#B8D4FF", "#3050C8", "#141E6E", "#2A3C96", "#060A2A"])"},
    {"moonlit", R"(["#C8FFF0", "#14A0A8", "#0A3A66", "#0E6068", "#04142E"])"},
    {"storm", R"(["#D8E4F8", "#566C9C", "#232C52", "#3A5068", "#0A0E20"])"},
    {"blaze", R"(["#FFD060", "#F0401A", "#6A0A22", "#8A2018", "#1E0410"])"},
    {"dawn", R"(["#FFF4C0", "#FF8A8A", "#8A3AA8", "#D8608A", "#34104A"])"},
    {"magic", R"(["#A0FFE8", "#B038E0", "#38108A", "#4A28A8", "#12042E"])"},
};

}

// The colours are taken over unchecked, and stay null if the theme gives none, which ForArt relies
// on.
MachineTheme::MachineTheme(const MachineFile& machine) : colors(machine.json["theme"]["colors"]) {
    const JsonValue& theme = machine.json["theme"];
    // Returns the theme's value for `what`, which must be one of the options. The first option is the default.
    const auto choose = [&](std::string_view what, const Options& options) {
        // A missing key returns before the check, so only names written in the file can fail.
        // Without "light", for example, the result is "rays".
        if (!theme.Contains(what)) return std::string(options.First());
        const std::string name = theme[what].AsText();
        if (!options.Contains(name))
            theme[what].Fail(Format("\"{0}\" cannot be \"{1}\"; known are {2}", what, name, Text::Join(options, ", ")));
        return name;
    };
    // Unlike the other choices, this one isn't checked here, as every drawing of the project can be a landscape.
    landscape = theme.Contains("landscape") ? theme["landscape"].AsText() : "fields";
    // Must come before the material, which is looked up by the frame's name.
    frame = choose("frame", Frames.Select([](const FrameOption& option) { return option.name; }));
    // A "candy" frame without a material gets "jelly", while one with "material": "ice" gets
    // "ice". The search always finds a row, as the frame's name was itself chosen from this list.
    material = theme.Contains("material") ? choose("material", {"wood", "stone", "metal", "jelly", "ice", "light"})
                                          : Frames.Find([&](const FrameOption& option) { return option.name == frame; }).material;
    // "drum" says what the reels are lined with: dark lacquer if it is a colour, otherwise one of these materials.
    if (theme.Contains("drum") && !theme["drum"].AsText().starts_with('#'))
        lining = choose("drum", {"clay", "honey", "ice", "leaf", "lilac", "marble", "mint", "parchment", "rose", "sand", "sea", "silver",
                                 "sky", "velvet"});
    letters = choose("letters", {"bright", "inlaid", "tinted", "tiles", "neon", "suits", "gems"});
    // Needs the lining from above. It is empty if the theme has no "drum" or gives a colour such
    // as "#101020", and neon letters are then accepted.
    if (!lining.empty() && letters == "neon") theme["drum"].Fail("neon letters shine only on a dark drum");
    plates = choose("plates", {"square", "round", "shield", "hexagon", "arch", "none"});
    font = choose("font", {"display", "block", "comic", "fiesta", "future", "gothic", "roman", "script", "slab", "tale", "uncial"});
    fill = choose("fill", {"gold", "candy", "chrome", "fire", "ice", "ivory", "jade", "neon", "ruby", "stone"});
    logo = choose("logo", {"stacked", "arched", "slanted", "plaque", "seal"});
    weather =
        choose("weather", {"none", "bubbles", "confetti", "dust", "embers", "fireflies", "glints", "leaves", "petals", "rain", "snow"});
    featureSky = choose("featureSky", Skies);
    // Respins have their own default, "blaze". Calling `choose` without the check would give
    // "night", the first of the skies.
    respinSky = theme.Contains("respinSky") ? choose("respinSky", Skies) : "blaze";
    arrangement = choose("arrangement", {"left", "right", "split", "top"});

    message = choose("message", {"plaque", "scroll", "shield", "seal", "cloud", "arch", "gem", "marquee", "sign", "flag"});
    entrance = choose("entrance", {"pop", "drop", "rise", "slam", "spin", "flip", "swing", "unroll"});
    light = choose("light", {"rays", "beams", "swirl", "petals", "rings", "stars", "bubbles", "bolts"});
    heroSide = choose("heroSide", {"left", "right", "both", "above", "none"});
    motion = choose("motion", {"throb", "flip", "shine", "squash", "swing", "burst"});
    landing = choose("landing", {"thud", "bounce", "spin", "flash"});

    // MachineSound looks this name up among the leads of its bands. "piano", "trumpet" and
    // "xylophone" have no band there, so their win tunes keep the usual other voices.
    instrument = choose("instrument", {"piano", "accordion", "banjo", "celesta", "flute",      "guitar",   "harp",
                                       "horn",  "kalimba",   "koto",  "marimba", "organ",      "panFlute", "sax",
                                       "sitar", "steelDrum", "synth", "trumpet", "vibraphone", "xylophone"});
    featureMusic = choose("featureMusic", {"bright", "dark"});
    winTunes = choose("winTunes", {"major", "eastern"});
    // The name becomes the beginning of sound ids: "glass" leads to "glassReelStart",
    // "glassReelLoop" and "glassReelStop1" to "glassReelStop5". A new kit needs sounds with all
    // these names.
    reelKit = choose("reelKit", {"classic", "bubble", "drum", "electric", "glass", "metal", "wood"});
    // "none" leaves the ambient sound out of the mode's audio, and "rain" gives "rainAmbience".
    ambience = choose("ambience", {"none", "birds", "cave", "crickets", "fire", "rain", "sea", "wind"});
}

// Colours and lining are left out if the theme doesn't set them, so a reader must expect either to
// be missing. The other fields are always there, as each has a default.
JsonValue MachineTheme::ForArt() const {
    JsonValue theme =
        JsonValue::Object({{"frame", frame}, {"letters", letters}, {"plates", plates}, {"font", font}, {"fill", fill}, {"logo", logo}});
    if (!colors.IsNull()) theme.Set("colors", colors);
    if (!lining.empty()) theme.Set("lining", lining);
    return theme;
}

// `sky` must be a name with a row in SkyColors, as the search result is used directly. Callers
// therefore have to deal with "none" themselves.
JsonValue MachineTheme::UnderSky(const std::string& sky) {
    const auto entry = std::ranges::find(SkyColors, sky, [](const auto& pair) { return pair.first; });
    return JsonValue::Object({{"sky", sky}, {"colors", JsonValue::Parse(entry->second)}});
}

}
