// Tells each player's lobby in which order it shows the games. Each week others come first. The machines that he has played last also move
// to the front, but only once a day, so that the tiles don't change places while he plays.
#include "game/lobby/games/LobbyGames.backend.h"

#include "backend/Dates.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "game/lobby/games/LobbyGamesConfigTO.h"

namespace Com::Velquor::Server {

namespace {

using namespace Corvane::Backend;

// A row of the table of the lobby's games, with only the fields that are needed here.
struct ListedGame {
    std::string Id, CasinoGame, Label;
    int DisplayOrder = 0, UnlockLevel = 0;
    bool HalfSized = false;

    FIELDS(ListedGame, void, Id, CasinoGame, Label, DisplayOrder, UnlockLevel, HalfSized)
};

// The tiles that developer commands have changed for the player.
struct ChangedTiles {
    Dictionary<std::string, std::string> Games; // for each game, by its `CasinoGame`: the changed fields of its tile, as JSON
    List<std::string> Menu;

    FIELDS(ChangedTiles, void, Games, Menu)
};

// The machines at which the player has spun, the most recent first.
struct PlayedGames {
    List<std::string> Names;

    FIELDS(PlayedGames, void, Names)
};

// The machines that the lobby shows first. It is a copy of `PlayedGames`, made only once a day, so that tiles don't change places after
// every visit to a machine.
struct StripOfDay {
    std::int64_t Since = 0;
    List<std::string> PlayedGames;

    FIELDS(StripOfDay, void, Since, PlayedGames)
};

void RememberGame(Call& call, const Spin& spin, JsonValue&) {
    const std::string game = spin.machine.plan.title + "Slots";
    if (call.Player().Peek<PlayedGames>().Names.At(0) == game) return;
    List<std::string>& names = call.Player().Get<PlayedGames>()->Names;
    names.Remove(game);
    names.Insert(0, game);
}

// After how many weeks the lobby shows its games in the same order again. Each week begins with other games: every 13th one of the table,
// as similar machines are neighbours there. Only a player's first week has the table's own order.
constexpr int WeeksUntilTheSameGames = 13;

List<Ptr<ListedGame>> TurnedTo(std::int64_t week, const List<Ptr<ListedGame>>& games) {
    if (week <= 0) return games;
    List<Ptr<ListedGame>> turned;
    for (int turn = 0; turn < WeeksUntilTheSameGames; ++turn)
        for (std::int64_t i = (week + turn) % WeeksUntilTheSameGames; i < games.Count(); i += WeeksUntilTheSameGames) turned.Add(games[i]);
    return turned;
}

// Returns the lobby's tiles for that week. Each place keeps its size and its label, whichever game is there; but the label "New" is left
// out for a game that the player knows.
List<Ptr<LobbyTileInfoTO>> TilesOfWeek(std::int64_t week, const List<Ptr<ListedGame>>& places, const PlayedGames& played) {
    const List<Ptr<ListedGame>> games = TurnedTo(week, places);
    List<Ptr<LobbyTileInfoTO>> tiles;
    for (int i = 0; i < games.Count(); ++i) {
        const bool isOldNews = places[i]->Label == "LobbyTileNew" && played.Names.Contains(games[i]->CasinoGame);
        tiles.Add(Create<LobbyTileInfoTO>(LobbyTileInfoTO{
            .GameName = games[i]->CasinoGame, .HalfSized = places[i]->HalfSized, .Label = isOldNews ? "" : places[i]->Label}));
    }
    return tiles;
}

// The two machines that the player has played last come right after the first tile.
void BringBackLastPlayed(List<Ptr<LobbyTileInfoTO>>& tiles, const List<std::string>& playedGames) {
    int place = 1;
    for (const std::string& game : playedGames) {
        const int index = tiles.FindIndex([&](const auto& tile) { return tile->GameName == game; });
        if (index < 1) continue;
        const Ptr<LobbyTileInfoTO> tile = tiles.TakeAt(index);
        tile->HalfSized = true;
        tiles.Insert(place, tile);
        if (++place > 2) return;
    }
}

// Two half tiles share a column. If there are full tiles between them, the first half tile moves past these. A last half tile without a
// partner becomes a full one.
void PairHalfTiles(List<Ptr<LobbyTileInfoTO>>& tiles) {
    bool isAlone = false;
    for (int i = 0; i < tiles.Count(); ++i)
        if (tiles[i]->HalfSized) isAlone = !isAlone;
        else if (isAlone) std::swap(tiles[i - 1], tiles[i]);
    if (isAlone) tiles.Last()->HalfSized = false;
}

// Keeps the label "New" only on the first tiles, as it wouldn't stand out if many had it.
void LabelFewAsNew(List<Ptr<LobbyTileInfoTO>>& tiles) {
    constexpr int Most = 12;
    int labelled = 0;
    for (const Ptr<LobbyTileInfoTO>& tile : tiles)
        if (tile->Label == "LobbyTileNew" && ++labelled > Most) tile->Label.clear();
}

void ApplyCommands(Call& call, LobbyGamesConfigTO& config) {
    const Ptr<ChangedTiles> changed = call.Player().Get<ChangedTiles>();
    for (Ptr<LobbyTileInfoTO>& tile : config.GameTiles) {
        const std::string* fields = changed->Games.Find(tile->GameName);
        if (!fields) continue;
        JsonValue json = JsonValueOf(*tile);
        json.Merge(JsonValue::Parse(*fields));
        tile = FromJsonValue<LobbyTileInfoTO>(json);
    }
    const auto whole = Create<MenuTileSettingTO>(MenuTileSettingTO{.Enabled = true});
    for (const std::string& id : changed->Menu)
        config.MenuTiles.Add(Create<MenuTileConfigTO>(MenuTileConfigTO{.Id = id, .HD = whole, .SD = whole}));
}

List<Ptr<ListedGame>> ListedGames(Call& call) {
    auto games = call.Config().Rows<ListedGame>("GamesLauncher").Values();
    games.Sort([](const auto& a, const auto& b) { return a->DisplayOrder < b->DisplayOrder; });
    return games;
}

const PlayerPayloadHook lobbyGames([](Call& call, Corvane::FetchPlayerServiceResponse& payload) {
    const Corvane::PlayerStatsTO& player = Account(call).Stats();
    const auto isOpen = [&](const Ptr<ListedGame>& game) { return player.Level >= game->UnlockLevel; };
    const List<Ptr<ListedGame>> games = ListedGames(call);
    const PlayedGames played = call.Player().Peek<PlayedGames>();
    const Ptr<StripOfDay> strip = call.Player().Get<StripOfDay>();
    if (strip->Since / Dates::DayMs != call.Now() / Dates::DayMs) *strip = {call.Now(), played.Names};

    LobbyGamesConfigTO config;
    config.GameTiles = TilesOfWeek((strip->Since - Dates::FromText(player.Created)) / (7 * Dates::DayMs), games.Where(isOpen), played);
    BringBackLastPlayed(config.GameTiles, strip->PlayedGames);
    PairHalfTiles(config.GameTiles);
    LabelFewAsNew(config.GameTiles);
    // Locked games come last, so that none gets between two small tiles that stand one above the other.
    for (const Ptr<ListedGame>& game : games) {
        if (isOpen(game)) continue;
        config.GameTiles.Add(Create<LobbyTileInfoTO>(LobbyTileInfoTO{.GameName = game->CasinoGame, .HalfSized = game->HalfSized}));
        config.LobbyExcludedGames.Add(game->CasinoGame);
    }
    config.HRRExcludedGames = config.LobbyExcludedGames;
    for (int i = 0; i < config.GameTiles.Count(); ++i) config.GameTiles[i]->Order = i + 1;
    ApplyCommands(call, config);
    payload.Slices.Add(LobbyGamesSlice{Create<LobbyGamesConfigTO>(config)});
});
const SpinHook playedGames({.answer = RememberGame});

const DevCommand tileCommands[] = {{"tile <game> [JSON]",
                                    [](Call& call, const DevCommand::Words& words) -> std::string {
                                        const auto& row = call.Config().Row<ListedGame>("GamesLauncher", words[0]);
                                        DevCommand::Words fields = words;
                                        fields.RemoveAt(0);
                                        call.Player().Get<ChangedTiles>()->Games.Set(row.CasinoGame, Text::Join(fields, " "));
                                        return "ok";
                                    }},
                                   {"menutiles [type]…", [](Call& call, const DevCommand::Words& words) -> std::string {
                                        call.Player().Get<ChangedTiles>()->Menu = words;
                                        return "ok";
                                    }}};

}

List<std::string> OpenGames(Call& call) {
    const int level = Account(call).Stats().Level;
    return ListedGames(call)
        .Where([&](const Ptr<ListedGame>& game) { return game->UnlockLevel <= level; })
        .Select([](const Ptr<ListedGame>& game) { return game->CasinoGame; });
}

}
