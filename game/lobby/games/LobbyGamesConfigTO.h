#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// One game in the lobby's row of tiles. Its size, label and order replace those in the game's GameLauncherVO.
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

// The tile of one feature in the lobby. Its texts are shown as they are, not looked up as keys.
struct MenuTileConfigTO {
    Ptr<MenuTileSettingTO> GetSettingsTO(bool isSD) const { return isSD ? SD : HD; }

    std::string Id, Name;
    Ptr<MenuTileSettingTO> HD, SD;
    std::string Title, Description, ButtonText;

    FIELDS(MenuTileConfigTO, void, Id, Name, HD, SD, Title, Description, ButtonText)
};

// The tiles that the lobby shows to this player, in their order.
struct LobbyGamesConfigTO {
    Ptr<LobbyTileInfoTO> GameTile(std::string_view gameName) const {
        return GameTiles.Find([&](const Ptr<LobbyTileInfoTO>& tile) { return tile && tile->GameName == gameName; });
    }

    List<std::string> HRRExcludedGames, LobbyExcludedGames;
    List<Ptr<MenuTileConfigTO>> MenuTiles;
    List<Ptr<LobbyTileInfoTO>> GameTiles;

    FIELDS(LobbyGamesConfigTO, void, HRRExcludedGames, LobbyExcludedGames, MenuTiles, GameTiles)
};

struct LobbyGamesSlice {
    Ptr<LobbyGamesConfigTO> LobbyGamesConfig;

    FIELDS(LobbyGamesSlice, void, LobbyGamesConfig)
};

}
