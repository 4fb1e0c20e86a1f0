#pragma once
#include "engine/core/Enlisted.h"
#include "framework/core/GameEngine.h"
#include "game/lobby/tiles/menu/MenuTileInfo.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// A type of tile that leads to a feature. The feature declares it as a static object in its own file. The tile's template and the setting
// with the order of the tiles refer to it by name:
//     const MenuTileType tile("Journey", {.info = MenuTileType::InfoOf<JourneyManager>, .window = "Journey"});
struct MenuTileType : Enlisted<MenuTileType> {
    struct Hooks {
        // Returns what the tile shows, or null if there is nothing to show, which hides the tile.
        Ptr<MenuTileInfo> (*info)(const MenuTileConfigTO& config);
        // The lobby's window that a tap opens. Alternatively, `open` does something else.
        const char* window = nullptr;
        void (*open)(PlayerHomeView& home, const std::string& contextId) = nullptr;
        // Whether a gift waits for the player behind the tile. Only called while `info` returns a tile.
        bool (*hasGifts)(const MenuTileConfigTO& config) = nullptr;
    };

    // A function for the hook `info`, as in the example above. Returns what the feature's `Manager` says about the tile, or null if there
    // is no such manager.
    template <class Manager> static Ptr<MenuTileInfo> InfoOf(const MenuTileConfigTO&) {
        auto* manager = GameEngine::FindService<Manager>();
        return manager ? manager->ActiveMenuTileInfo() : nullptr;
    }

    MenuTileType(const char* name, const Hooks& hooks) : name(name), hooks(hooks) {}

    // The hooks of the tile type with that name, in any letter case. If no feature has declared it, logs a warning and returns null.
    static const Hooks* Of(std::string_view name);

    const char* name;
    Hooks hooks;
};

// The tiles of features, such as the high-roller room, that stand among the lobby's games. Also what a tap on them does.
namespace MenuTiles {

// The menu tiles that the server has sent for the player, or else those of the setting MenuTileOrder. In
// "HighRoller~Collections:SweetShop&Battle", the first two are half tiles, and Battle is a full one. What follows a colon is the tile's
// name: here it chooses the season SweetShop.
List<Ptr<MenuTileConfigTO>> Configs();
Ptr<MenuTileInfo> GetTileInfoForMenu(const Ptr<MenuTileConfigTO>& config);
void MenuTileClicked(PlayerHomeView& home, const std::string& type, const std::string& contextId = {});

}

}
