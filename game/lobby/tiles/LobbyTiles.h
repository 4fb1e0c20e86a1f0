#pragma once
#include "game/casino/modules/Lobby.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane::LobbyTiles {

// The assets that the tiles need, which are loaded before the lobby's screen is shown.
List<LobbyTileAssets> Assets();
void CreateSharedPools(int tileCount);

// Replaces the children of `anchor` by an instance of the asset.
void LoadAnimation(const std::string& assetId, Ref<SceneObject> anchor);

}
