#include "tools/cook/machines/MachineTheme.h"

#include "engine/core/text/Text.h"

#include <span>

namespace Com::Velquor::Cook {

namespace {

struct ThemeOption {
    std::string_view name;
    std::string_view hints = ""; // words of a title, or landscapes, that suggest it
    bool isByLot = true;         // it suits any machine
};

constexpr bool OnlyIfApt = false;

constexpr ThemeOption LandscapeOptions[] = {
    {"aurora", "Frost Ice", OnlyIfApt},
    {"bambooGrove", "Bamboo", OnlyIfApt},
    {"bazaar", "Caravan Silk Nights", OnlyIfApt},
    {"beach", "Isle Island Lagoon Palm Cove", OnlyIfApt},
    {"candyland", "Sugar", OnlyIfApt},
    {"castle", "Knight Crest"},
    {"circus", "Harlequin Zany", OnlyIfApt},
    {"cloudBanks", "Cloud Sky"},
    {"columns", "Olympus Shrine Chimera", OnlyIfApt},
    {"fields", "Fields Sunny"},
    {"forest", "Moose"},
    {"frontier", "Dusty Lasso Outlaw", OnlyIfApt},
    {"glade", "Pixie Garden Bough", OnlyIfApt},
    {"graveyard", "Undead Count Cauldron", OnlyIfApt},
    {"hall", "Hall Throne Crown King"},
    {"mine", "Shaft Hoard", OnlyIfApt},
    {"neonBay", "Neon", OnlyIfApt},
    {"pyramids", "Sphinx Nile Obelisk Falcon Sand", OnlyIfApt},
    {"ruins", "Idol Ziggurat Quetzal Serpent", OnlyIfApt},
    {"savanna", "Savanna Veld Tusk", OnlyIfApt},
    {"sea", "Reef Coral", OnlyIfApt},
    {"stage", "Jazz Diva Prize Dial"},
    {"temple", "Jade Taiko Lotus", OnlyIfApt},
    {"volcano", "Magma Eruption", OnlyIfApt},
};
constexpr ThemeOption FrameOptions[] = {
    {"bulb", "Dial Wheel circus stage"},
    {"bamboo", "bambooGrove beach jungle", OnlyIfApt},
    {"candy", "candyland", OnlyIfApt},
    {"ice", "Frost aurora", OnlyIfApt},
    {"lacquer", "temple", OnlyIfApt},
    {"lava", "volcano", OnlyIfApt},
    {"marble", "columns cloudBanks"},
    {"mosaic", "pyramids bazaar"},
    {"neon", "Neon Arc skyline space", OnlyIfApt},
    {"rope", "sea Captain", OnlyIfApt},
    {"royal", "Carat hall"},
    {"steel", "Iron vault forge"},
    {"stone", "Stone ruins castle graveyard cavern"},
    {"vine", "glade", OnlyIfApt},
    {"wood", "frontier savanna fields mine"},
};
// What the reels are made of, by the frame.
constexpr ThemeOption MaterialOptions[] = {
    {"wood", "wood bamboo lacquer"}, {"stone", "stone marble mosaic lava"},  {"metal", "steel royal bulb"},
    {"jelly", "candy vine rope"},    {"ice", "Carat Prism Opal Mirror ice"}, {"light", "neon"},
};
constexpr ThemeOption LiningOptions[] = {{"clay"},      {"honey"}, {"ice"},  {"leaf"}, {"lilac"},  {"marble"}, {"mint"},
                                         {"parchment"}, {"rose"},  {"sand"}, {"sea"},  {"silver"}, {"sky"},    {"velvet"}};
constexpr ThemeOption LetterOptions[] = {
    {"bright"}, {"inlaid"}, {"tinted"}, {"tiles"}, {"neon", "Neon Arc", OnlyIfApt}, {"suits"}, {"gems", "Carat Prism Opal"}};
constexpr ThemeOption PlateOptions[] = {{"square"}, {"round"}, {"shield", "Knight Valor"}, {"hexagon"}, {"arch"}, {"none"}};
constexpr ThemeOption FontOptions[] = {
    {"display"},
    {"block"},
    {"comic"},
    {"fiesta", "circus beach"},
    {"future", "Neon Arc space", OnlyIfApt},
    {"gothic", "graveyard castle", OnlyIfApt},
    {"roman", "columns pyramids"},
    {"script", "candyland stage"},
    {"slab", "frontier mine"},
    {"tale", "glade bazaar"},
    {"uncial", "Spell Wyrm", OnlyIfApt},
};
constexpr ThemeOption FillOptions[] = {
    {"gold"},
    {"candy", "candyland", OnlyIfApt},
    {"chrome", "Iron"},
    {"fire", "Blaze Ember Magma Eruption", OnlyIfApt},
    {"ice", "Frost Carat", OnlyIfApt},
    {"ivory"},
    {"jade", "Jade Bamboo", OnlyIfApt},
    {"neon", "Neon Arc", OnlyIfApt},
    {"ruby", "Crimson"},
    {"stone", "Stone", OnlyIfApt},
};
constexpr ThemeOption LogoOptions[] = {{"stacked"}, {"arched"}, {"slanted"}, {"plaque"}, {"seal"}};
constexpr ThemeOption WeatherOptions[] = {
    {"none", "", OnlyIfApt},
    {"bubbles", "sea", OnlyIfApt},
    {"confetti", "circus candyland", OnlyIfApt},
    {"dust", "desert frontier pyramids savanna mine"},
    {"embers", "volcano forge", OnlyIfApt},
    {"fireflies", "glade jungle ruins graveyard", OnlyIfApt},
    {"glints"},
    {"leaves", "forest fields bambooGrove", OnlyIfApt},
    {"petals", "temple", OnlyIfApt},
    {"rain", "Storm", OnlyIfApt},
    {"snow", "aurora mountains", OnlyIfApt},
};
constexpr ThemeOption SkyOptions[] = {{"none", "", OnlyIfApt},  {"night"}, {"moonlit"}, {"storm", "Storm Bolt"},
                                      {"blaze", "", OnlyIfApt}, {"dawn"},  {"magic"}};
// Only the first leaves the right side to the machine's own counters, so the others are asked for.
constexpr ThemeOption ArrangementOptions[] = {{"left"}, {"right", "", OnlyIfApt}, {"split", "", OnlyIfApt}, {"top", "", OnlyIfApt}};
constexpr ThemeOption MessageOptions[] = {{"plaque"},
                                          {"scroll", "pyramids"},
                                          {"shield", "Knight Valor"},
                                          {"seal"},
                                          {"cloud", "cloudBanks candyland", OnlyIfApt},
                                          {"arch", "bazaar"},
                                          {"gem", "Carat Prism Opal"},
                                          {"marquee", "circus stage"},
                                          {"sign", "frontier mine"},
                                          {"flag", "castle"}};
constexpr ThemeOption EntranceOptions[] = {{"pop"}, {"drop"}, {"rise"}, {"slam"}, {"spin"}, {"flip"}, {"swing"}, {"unroll"}};
constexpr ThemeOption LightOptions[] = {{"rays"},
                                        {"beams"},
                                        {"swirl"},
                                        {"petals"},
                                        {"rings"},
                                        {"stars", "space"},
                                        {"bubbles", "sea", OnlyIfApt},
                                        {"bolts", "Storm Bolt Arc", OnlyIfApt}};
constexpr ThemeOption HeroSideOptions[] = {{"left"}, {"right"}, {"both"}, {"above", "", OnlyIfApt}, {"none", "", OnlyIfApt}};
constexpr ThemeOption MotionOptions[] = {{"throb", "", OnlyIfApt}, {"flip"},         {"shine", "Carat Prism Opal"},
                                         {"squash", "candyland"},  {"swing", "sea"}, {"burst", "volcano"}};
constexpr ThemeOption LandingOptions[] = {{"thud"}, {"bounce"}, {"spin"}, {"flash"}};
constexpr ThemeOption InstrumentOptions[] = {
    {"accordion", "town"},
    {"banjo", "frontier mine fields"},
    {"celesta", "Frost aurora candyland"},
    {"flute", "glade"},
    {"guitar", "desert"},
    {"harp", "columns cloudBanks"},
    {"horn", "castle mountains"},
    {"kalimba", "savanna"},
    {"koto", "temple bambooGrove", OnlyIfApt},
    {"marimba", "jungle"},
    {"organ", "graveyard", OnlyIfApt},
    {"panFlute", "ruins"},
    {"piano"},
    {"sax", "Jazz skyline"},
    {"sitar", "bazaar pyramids", OnlyIfApt},
    {"steelDrum", "beach sea", OnlyIfApt},
    {"synth", "Neon Arc neonBay space", OnlyIfApt},
    {"trumpet", "circus"},
    {"vibraphone", "vault"},
    {"xylophone"},
};
// By lot, only keys near that of the stock sounds.
constexpr ThemeOption KeyOptions[] = {{"C"},  {"Db", "", OnlyIfApt}, {"D"}, {"Eb", "", OnlyIfApt}, {"E", "", OnlyIfApt},
                                      {"F"},  {"Gb", "", OnlyIfApt}, {"G"}, {"Ab", "", OnlyIfApt}, {"A", "", OnlyIfApt},
                                      {"Bb"}, {"B", "", OnlyIfApt}};
constexpr ThemeOption MusicOptions[] = {
    {"adventure", "castle ruins savanna jungle volcano mountains"},
    {"bazaar", "bazaar pyramids desert", OnlyIfApt},
    {"cheerful", "fields beach candyland"},
    {"eastern", "temple bambooGrove", OnlyIfApt},
    {"lounge", "stage skyline neonBay vault"},
    {"mystic", "glade sea aurora space cloudBanks"},
    {"saloon", "frontier mine circus"},
    {"spooky", "graveyard", OnlyIfApt},
};
constexpr ThemeOption FeatureMusicOptions[] = {{"bright"}, {"dark", "Spell Hoard Iron Coffer Bolt Eruption Magma Orb Talon", OnlyIfApt}};
constexpr ThemeOption WinTunesOptions[] = {{"major"}, {"eastern", "Ziggurat Nile Opal Sphinx Obelisk Road Falcon", OnlyIfApt}};
constexpr ThemeOption ReelKitOptions[] = {
    {"classic"},
    {"bubble", "sea candyland", OnlyIfApt},
    {"drum", "savanna jungle ruins volcano"},
    {"electric", "Neon Arc neonBay space", OnlyIfApt},
    {"glass", "Frost Carat Prism aurora"},
    {"metal", "Iron vault forge mine"},
    {"wood", "frontier forest bambooGrove"},
};
constexpr ThemeOption AmbienceOptions[] = {
    {"none"},
    {"birds", "forest jungle fields bambooGrove temple ruins", OnlyIfApt},
    {"cave", "cavern mine", OnlyIfApt},
    {"crickets", "glade savanna graveyard bazaar", OnlyIfApt},
    {"fire", "volcano forge hall", OnlyIfApt},
    {"rain", "Storm", OnlyIfApt},
    {"sea", "sea beach neonBay", OnlyIfApt},
    {"wind", "aurora mountains desert frontier pyramids cloudBanks castle columns", OnlyIfApt},
};

constexpr std::pair<std::string_view, const char*> SkyColors[] = {
    {"night", R"(["#B8D4FF", "#3050C8", "#141E6E", "#2A3C96", "#060A2A"])"},
    {"moonlit", R"(["#C8FFF0", "#14A0A8", "#0A3A66", "#0E6068", "#04142E"])"},
    {"storm", R"(["#D8E4F8", "#566C9C", "#232C52", "#3A5068", "#0A0E20"])"},
    {"blaze", R"(["#FFD060", "#F0401A", "#6A0A22", "#8A2018", "#1E0410"])"},
    {"dawn", R"(["#FFF4C0", "#FF8A8A", "#8A3AA8", "#D8608A", "#34104A"])"},
    {"magic", R"(["#A0FFE8", "#B038E0", "#38108A", "#4A28A8", "#12042E"])"},
};

// The same on every platform, unlike std::hash.
std::uint32_t LotOf(std::string_view text) {
    std::uint32_t lot = 2166136261;
    for (const unsigned char letter : text) lot = (lot ^ letter) * 16777619;
    return lot >> 8;
}

// "Top" is a word of BigTopRing, but "Arc" is none of Archer.
bool HasWord(std::string_view title, std::string_view word) {
    const std::size_t at = title.find(word), end = at + word.size();
    return at != title.npos && (end == title.size() || std::isupper(static_cast<unsigned char>(title[end])));
}

std::string DefaultOption(std::span<const ThemeOption> options, std::string_view key, const std::string& title,
                          std::string_view landscape) {
    const ThemeOption* forLandscape = nullptr;
    List<std::string> lots;
    for (const ThemeOption& option : options) {
        for (const std::string& hint : Text::Split(option.hints, ' ')) {
            if (hint.empty()) continue;
            if (HasWord(title, hint)) return std::string(option.name);
            if (hint == landscape) forLandscape = &option;
        }
        if (option.isByLot) lots.Add(std::string(option.name));
    }
    return forLandscape ? std::string(forLandscape->name) : lots[int(LotOf(title + std::string(key)) % lots.size())];
}

}

MachineTheme::MachineTheme(const MachineFile& machine) : colors(machine.json["theme"]["colors"]) {
    const JsonValue& theme = machine.json["theme"];
    // Any recipe can be a landscape.
    landscape = theme.Contains("landscape") ? theme["landscape"].AsText() : DefaultOption(LandscapeOptions, "landscape", machine.title, "");

    const auto choose = [&](std::string_view what, std::span<const ThemeOption> options, std::string_view hint = {}) {
        if (!theme.Contains(what)) return DefaultOption(options, what, machine.title, hint.empty() ? landscape : hint);
        List<std::string> names;
        for (const ThemeOption& option : options) names.Add(std::string(option.name));
        const std::string name = theme[what].AsText();
        if (!names.Contains(name))
            theme[what].Fail(Format("\"{0}\" cannot be \"{1}\"; known are {2}", what, name, Text::Join(names, ", ")));
        return name;
    };
    frame = choose("frame", FrameOptions);
    material = choose("material", MaterialOptions, frame);
    // Any other drum is dark lacquer of that colour.
    if (theme.Contains("drum") && !theme["drum"].AsText().starts_with('#')) lining = choose("drum", LiningOptions);
    letters = choose("letters", LetterOptions);
    if (!lining.empty() && letters == "neon") theme["drum"].Fail("neon letters shine only on a dark drum");
    plates = choose("plates", PlateOptions);
    font = choose("font", FontOptions);
    fill = choose("fill", FillOptions);
    logo = choose("logo", LogoOptions);
    weather = choose("weather", WeatherOptions);
    featureSky = choose("featureSky", SkyOptions);
    respinSky = theme.Contains("respinSky") ? choose("respinSky", SkyOptions) : "blaze";
    arrangement = choose("arrangement", ArrangementOptions);

    message = choose("message", MessageOptions);
    entrance = choose("entrance", EntranceOptions);
    light = choose("light", LightOptions);
    const bool isUpright = machine.json["config"]["IsVertical"] == true;
    heroSide = isUpright && !theme.Contains("heroSide") ? "above" : choose("heroSide", HeroSideOptions);
    motion = choose("motion", MotionOptions);
    landing = choose("landing", LandingOptions);

    instrument = choose("instrument", InstrumentOptions);
    key = choose("key", KeyOptions);
    music = choose("music", MusicOptions);
    featureMusic = choose("featureMusic", FeatureMusicOptions);
    winTunes = choose("winTunes", WinTunesOptions);
    reelKit = choose("reelKit", ReelKitOptions);
    ambience = choose("ambience", AmbienceOptions);
}

int MachineTheme::KeyAboveC() const { return int(std::ranges::find(KeyOptions, key, &ThemeOption::name) - KeyOptions); }

JsonValue MachineTheme::ForArt() const {
    JsonValue theme =
        JsonValue::Object({{"frame", frame}, {"letters", letters}, {"plates", plates}, {"font", font}, {"fill", fill}, {"logo", logo}});
    if (!colors.IsNull()) theme.Set("colors", colors);
    if (!lining.empty()) theme.Set("lining", lining);
    return theme;
}

JsonValue MachineTheme::UnderSky(const std::string& sky) {
    const auto entry = std::ranges::find(SkyColors, sky, [](const auto& pair) { return pair.first; });
    return JsonValue::Object({{"sky", sky}, {"colors", JsonValue::Parse(entry->second)}});
}

}
