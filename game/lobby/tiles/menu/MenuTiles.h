#pragma once
#include "game/lobby/tiles/menu/MenuTileInfo.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// Which features stand in front of the games, and where their tiles lead.
namespace MenuTiles {

// Answers an empty tile while the feature has nothing to show.
using Source = Ptr<MenuTileInfo> (*)(const MenuTileConfigTO& config);

// For a feature that makes its own tile, in its own file: `const bool hasTile = MenuTiles::Register(MenuTileType::Journey, …);`
bool Register(MenuTileType type, Source source);

// The player's, else those of the setting: "Loyalty~HighRoller&Battle" is two half tiles and a full one. A colon adds the tile's name:
// "Collections:GrandTour".
List<Ptr<MenuTileConfigTO>> Configs();
Ptr<MenuTileInfo> GetTileInfoForMenu(const Ptr<MenuTileConfigTO>& config);
void MenuTileClicked(PlayerHomeView& home, MenuTileType type, const std::string& contextId = {});

}

}
