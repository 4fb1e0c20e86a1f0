// Gives a machine its place in the lobby: its tiles, the page that a tile opens (the "launcher"), and the row that describes them.
#include "engine/core/text/Text.h"
#include "tools/cook/machines/MachineTheme.h"
#include "tools/cook/machines/SymbolLook.h"

namespace Com::Velquor::Cook {

namespace {

constexpr int DefaultOrder = 100, LauncherButtons = 4, FirstHighRollerLevel = 6;

// The bet levels for the buttons on the machine's page in the lobby: at most `LauncherButtons`, spread from the lowest to the highest.
std::string BetLevels(int firstLevel, int count) {
    const int shown = std::min(count, LauncherButtons);
    List<std::string> levels;
    for (int i = 0; i < shown; ++i) levels.Add(std::to_string(firstLevel + i * (count - 1) / std::max(shown - 1, 1)));
    return Text::Join(levels, "&");
}

JsonValue Or(const JsonValue& value, JsonValue otherwise) { return value.IsNull() ? otherwise : value; }

// Adds the pictures that show the machine in the lobby. The small tile is in the bundle with the machine's logo. The poster is four times
// as large and seldom needed, so it has a bundle of its own, which comes with the app but isn't loaded at the start.
void AddViews(Kitchen& kitchen, const MachineFile& machine, const JsonValue& glow) {
    const std::string& title = machine.title;
    const JsonValue& theme = machine.json["theme"];
    const MachineTheme choices(machine);
    Source cover = machine.source, poster = machine.source;
    cover.folder = CoversFolder + title;
    poster.folder = "game/posters/" + title;

    JsonValue sprite = JsonValue::Object(
        {{"recipe", "lobbyPoster"}, {"title", TitleLinesOf(machine)}, {"theme", choices.ForArt()}, {"landscape", choices.landscape}});
    if (theme.Contains("icons")) sprite.Set("icons", theme["icons"]);
    if (const JsonValue* changes = machine.own["lobby"].Find("poster")) sprite.Merge(*changes);
    JsonValue hero = TakeHero(sprite, 392, -6, 122);
    hero.Set("theme", choices.ForArt());
    kitchen.AddSource(poster, title + "Poster.art.jsonc", JsonValue::Object({{title + "Poster", sprite}, {title + "PosterHero", hero}}));
    kitchen.AddSource(poster, title + "Poster.bundle.jsonc", R"({ "storage": "Local", "loading": "OnDemand" })");

    const auto addTemplate = [&](const Source& folder, const char* name, JsonValue keys) {
        const std::string file = title + name + ".template.jsonc";
        if (!kitchen.FindSource(file)) kitchen.AddSource(folder, file, keys);
    };
    // The time of a hero's movement depends on the title, so that the heroes in the lobby don't all nod together.
    const std::string idle = Format("{0}Idle:{1}", choices.landing, 1.8 + double(title.size() % 7) / 4);
    const auto showing = [&](const char* base, const std::string& art) {
        return JsonValue::Object({{"base", base}, {"art", title + art}, {"hero", title + art + "Hero"}, {"idle", idle}});
    };
    addTemplate(cover, "HalfTile", showing("gameTile", "Tile"));
    addTemplate(poster, "FullTile", showing("fullGameTile", "Poster"));
    addTemplate(poster, "TileArt", showing("lightTileArt", "Poster"));
    JsonValue launcher = showing("gameLauncher", "Poster");
    launcher.Set("glow", glow);
    if (const JsonValue* changes = machine.own["lobby"].Find("launcher")) launcher.Merge(*changes);
    addTemplate(poster, "Launcher", launcher);
}

void CookLobby(Kitchen& kitchen, const MachineFile& machine) {
    // The lobby's keys are read from the machine's own file, without its bases, as each machine has its own place in the lobby.
    const JsonValue& lobby = machine.own["lobby"];
    AllowKeys(lobby, {"order", "tag", "featured", "comingSoon", "category", "unlockLevel", "battles", "poster", "launcher"});
    const std::string& title = machine.title;
    const std::string tag = Or(lobby["tag"], "").AsText();
    const bool isFeatured = Or(lobby["featured"], false).AsBool();
    const bool hasJackpots = machine.json["jackpots"].Count() > 0;
    const JsonValue glow = machine.json["theme"]["colors"].Items().At(1, "#FF9A2E");

    AddViews(kitchen, machine, glow);
    // Writes the machine's name for texts, such as "Iron Ram". The logo has it all in capitals.
    List<std::string> words;
    const JsonValue lines = TitleLinesOf(machine);
    for (const JsonValue& line : lines.Items())
        for (const std::string& word : Text::Split(line.AsText(), ' ')) words.Add(word.substr(0, 1) + Text::ToLower(word.substr(1)));
    // Adds the name under two keys. The one that ends in "Slots" is for the journey, a feature whose tasks name machines.
    for (const char* ending : {"GameTitle", "Slots"}) kitchen.AddText(machine.source, 1, title + ending, Text::Join(words, " "));
    // A machine in portrait can't be played in battles, as their top bar needs a landscape screen. Nor can one with a side bet, as all
    // players of a battle pay the same stake.
    const bool suitsBattles = machine.json["config"]["IsVertical"] != true && machine.json["sideBets"].IsNull();
    const bool isInBattles = suitsBattles && Or(lobby["battles"], true).AsBool();
    kitchen.AddRow(machine.source, 1, "CompetitiveGamesInfo",
                   JsonValue::Object({{"Id", title},
                                      {"CasinoGame", title + "Slots"},
                                      {"GameLogo", title + "Logo"},
                                      {"UnlockLevel", Or(lobby["unlockLevel"], 1)},
                                      {"DisplayOrder", isInBattles ? std::max(Or(lobby["order"], DefaultOrder).AsInt(), 1) : 0}}));
    kitchen.AddRow(
        machine.source, 1, "GamesLauncher",
        JsonValue::Object({{"Id", title},
                           {"Title", title + "GameTitle"},
                           {"CasinoGame", title + "Slots"},
                           {"BaseGameConfigId", machine.modes.First().id},
                           {"DisplayOrder", Or(lobby["order"], DefaultOrder)},
                           {"UnlockLevel", Or(lobby["unlockLevel"], 1)},
                           {"Category", Or(lobby["category"], machine.modes.First().rows.Count() <= 3 ? "Classic" : "Video")},
                           {"Label", tag.empty() ? "" : "LobbyTile" + tag},
                           {"Featured", isFeatured},
                           {"ComingSoon", Or(lobby["comingSoon"], false)},
                           {"HalfSized", !isFeatured},
                           {"HalfTileAssetId", title + "HalfTile"},
                           {"FullTileAssetId", title + "FullTile"},
                           {"HalfTickerAssetId", hasJackpots ? "HalfTicker" : "HalfMysteryTicker"},
                           {"FullTickerAssetId", hasJackpots ? "FullTicker" : "FullMysteryTicker"},
                           {"TickerType", hasJackpots ? "Standard" : "Mystery"},
                           {"TileAnimationV2AssetId", "TileGlints"},
                           {"LauncherAssetId", title + "Launcher"},
                           {"LobbyLauncherBetLevels", BetLevels(1, machine.json["multipliers"].Count())},
                           {"HighRollerLauncherBetLevels", BetLevels(FirstHighRollerLevel, machine.json["highRollerMultipliers"].Count())},
                           {"TileAssetId", title + "TileArt"},
                           {"TileAnimationAssetId", "TileGlints"},
                           {"TileGlowColor", glow},
                           {"TileJackpotText", "gold"},
                           {"TileTickerText", "goldNumber"}}));
}

const MachineCourse lobbyCourse(CookLobby, {"lobby"});

}

}
