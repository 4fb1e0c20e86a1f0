#pragma once
#include "game/casino/modules/Lobby.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane::LobbyTiles {

// What the lobby's module readies before the screen shows.
List<LobbyTileAssets> Assets();
void CreateSharedPools(int tileCount);

// Puts an instance of the asset into the anchor, in place of what that holds.
void LoadAnimation(const std::string& assetId, Ref<SceneObject> anchor);

}
