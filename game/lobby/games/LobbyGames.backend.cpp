// Gives every player a strip with all games of the launcher table.
#include "game/lobby/games/LobbyGames.backend.h"

#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "game/lobby/games/LobbyGamesConfigTO.h"

namespace Com::Velquor::Server {

namespace {

using namespace Corvane::Backend;

// What the strip needs of a launcher row.
struct ListedGame {
    std::string Id, CasinoGame, Label;
    int DisplayOrder = 0, UnlockLevel = 0;
    bool HalfSized = false;

    FIELDS(ListedGame, void, Id, CasinoGame, Label, DisplayOrder, UnlockLevel, HalfSized)
};

// What commands have changed in the player's strip.
struct ChangedTiles {
    Dictionary<std::string, std::string> Games; // by CasinoGame, the fields as JSON
    List<std::string> Menu;

    FIELDS(ChangedTiles, void, Games, Menu)
};

// Two half tiles share a column. So a full one goes before the pair that it would part, and a last one without a partner is full as well.
void PairHalfTiles(List<Ptr<LobbyTileInfoTO>>& tiles) {
    bool isAlone = false;
    for (int i = 0; i < tiles.Count(); ++i)
        if (tiles[i]->HalfSized) isAlone = !isAlone;
        else if (isAlone) std::swap(tiles[i - 1], tiles[i]);
    if (isAlone) tiles.Last()->HalfSized = false;
}

// A word on half of all tiles would stand out on none.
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

const PlayerPayloadHook lobbyGames([](Call& call, Corvane::FetchPlayerServiceResponse& payload) {
    const int level = Account(call).Stats().Level;
    const auto isLocked = [&](const Ptr<ListedGame>& game) { return level < game->UnlockLevel; };
    auto games = call.Config().Rows<ListedGame>("GamesLauncher").Values();
    games.Sort([](const auto& a, const auto& b) { return a->DisplayOrder < b->DisplayOrder; });

    // Locked games go last, where they part no pair.
    LobbyGamesConfigTO config;
    List<Ptr<LobbyTileInfoTO>> locked;
    for (const Ptr<ListedGame>& game : games) {
        (isLocked(game) ? locked : config.GameTiles)
            .Add(Create<LobbyTileInfoTO>(LobbyTileInfoTO{
                .GameName = game->CasinoGame, .Order = game->DisplayOrder, .HalfSized = game->HalfSized, .Label = game->Label}));
        if (isLocked(game)) config.LobbyExcludedGames.Add(game->CasinoGame);
    }
    PairHalfTiles(config.GameTiles);
    LabelFewAsNew(config.GameTiles);
    config.GameTiles.AddRange(locked);
    config.HRRExcludedGames = config.LobbyExcludedGames;
    ApplyCommands(call, config);
    payload.Shares.Add(LobbyGamesShare{Create<LobbyGamesConfigTO>(config)});
});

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
    auto games =
        call.Config().Rows<ListedGame>("GamesLauncher").Values().Where([&](const auto& game) { return game->UnlockLevel <= level; });
    games.Sort([](const auto& a, const auto& b) { return a->DisplayOrder < b->DisplayOrder; });
    return games.Select([](const Ptr<ListedGame>& game) { return game->CasinoGame; });
}

}
