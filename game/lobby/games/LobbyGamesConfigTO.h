#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// One game of the strip. It replaces the size, label and order of that game's launcher row.
struct LobbyTileInfoTO {
    std::string GameName;
    int Order = 0;
    bool HalfSized = false;
    std::int64_t ExpireAt = 0; // Unix seconds; 0 for a game that stays
    std::string Label;
    bool UpdateToPlay = false;

    FIELDS(LobbyTileInfoTO, void, GameName, Order, HalfSized, ExpireAt, Label, UpdateToPlay)
};

struct MenuTileSettingTO {
    bool Enabled = false, Half = false;

    FIELDS(MenuTileSettingTO, void, Enabled, Half)
};

// The place of one feature's tile in front of the games. Its texts are shown as they are.
struct MenuTileConfigTO {
    Ptr<MenuTileSettingTO> GetSettingsTO(bool isSD) const { return isSD ? SD : HD; }

    std::string Id, Name;
    Ptr<MenuTileSettingTO> HD, SD;
    std::string Title, Description, ButtonText;

    FIELDS(MenuTileConfigTO, void, Id, Name, HD, SD, Title, Description, ButtonText)
};

// What the lobby's strip offers this player, in its order.
struct LobbyGamesConfigTO {
    // The entry with exactly that name; empty when there is none.
    Ptr<LobbyTileInfoTO> GameTile(std::string_view gameName) const {
        return GameTiles.Find([&](const Ptr<LobbyTileInfoTO>& tile) { return tile && tile->GameName == gameName; });
    }

    List<std::string> HRRExcludedGames, LobbyExcludedGames;
    List<Ptr<MenuTileConfigTO>> MenuTiles;
    List<Ptr<LobbyTileInfoTO>> GameTiles;

    FIELDS(LobbyGamesConfigTO, void, HRRExcludedGames, LobbyExcludedGames, MenuTiles, GameTiles)
};

// The lobby's share of the player's payload.
struct LobbyGamesShare {
    Ptr<LobbyGamesConfigTO> LobbyGamesConfig;

    FIELDS(LobbyGamesShare, void, LobbyGamesConfig)
};

}
