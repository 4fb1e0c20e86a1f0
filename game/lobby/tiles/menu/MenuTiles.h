#pragma once
#include "engine/core/Enlisted.h"
#include "game/lobby/tiles/menu/MenuTileInfo.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// A kind of tile in front of the games, as a static object in its feature's file. The tile's template and the order of the tiles know it
// by its name:
//     const MenuTileType tile("Journey", {.info = JourneyTile, .window = "Journey"});
struct MenuTileType : Enlisted<MenuTileType> {
    struct Hooks {
        // Answers an empty tile while the feature has nothing to show.
        Ptr<MenuTileInfo> (*info)(const MenuTileConfigTO& config);
        // The lobby's window behind the tile; or what else a tap does.
        const char* window = nullptr;
        void (*open)(PlayerHomeView& home, const std::string& contextId) = nullptr;
        // Whether something waits there that the player has found or earned. Asked only while `info` answers a tile.
        bool (*hasGifts)(const MenuTileConfigTO& config) = nullptr;
    };

    MenuTileType(const char* name, const Hooks& hooks) : name(name), hooks(hooks) {}

    // Ignores case. Null, with a warning, for a name that no feature has given.
    static const Hooks* Of(std::string_view name);

    const char* name;
    Hooks hooks;
};

// Which features stand in front of the games, and where their tiles lead.
namespace MenuTiles {

// The player's, else those of the setting: "Loyalty~HighRoller&Battle" is two half tiles and a full one. A colon adds the tile's name:
// "Collections:GrandTour".
List<Ptr<MenuTileConfigTO>> Configs();
Ptr<MenuTileInfo> GetTileInfoForMenu(const Ptr<MenuTileConfigTO>& config);
void MenuTileClicked(PlayerHomeView& home, const std::string& type, const std::string& contextId = {});

}

}
