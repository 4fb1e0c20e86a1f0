#include "game/lobby/tiles/ITileInfo.h"

#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/FeatureState.h"
#include "game/lobby/games/GameLauncherVO.h"

namespace Com::Velquor::Corvane {

bool TileMessageInfo::HasStarted() const { return ServerTime::UtcNow() > DisplayStart; }
bool TileMessageInfo::HasEnded() const { return ServerTime::UtcNow() > DisplayEnd; }

namespace ITileInfoExtensions {

static const GameLauncherVO* RowOf(const ITileInfo& tile) { return dynamic_cast<const GameLauncherVO*>(&tile); }

static LobbyTileInfoTO EntryOf(const ITileInfo& tile) {
    const GameLauncherVO* row = RowOf(tile);
    if (!row) return {};
    const auto entry = LobbyGamesConfig()->GameTile(row->CasinoGame);
    return entry ? *entry : LobbyTileInfoTO{.Order = row->DisplayOrder, .HalfSized = row->HalfSized, .Label = row->Label};
}

using LobbyGamesState = FeatureStateOf<LobbyGamesSlice>;
STATE_CONTROLLER(LobbyGamesState)

Ptr<LobbyGamesConfigTO> LobbyGamesConfig() {
    const bool hasPlayer = GameEngine::HasStateController<LobbyGamesState>();
    const auto config = hasPlayer ? GameEngine::GetStateController<LobbyGamesState>()->Records().LobbyGamesConfig : nullptr;
    return config ? config : Create<LobbyGamesConfigTO>();
}

bool IsHalf(const MenuTileConfigTO& config) {
    const auto setting = config.GetSettingsTO(GameEngine::IsPossiblyLowEndDevice());
    return setting && setting->Half;
}

bool IsLobbyHalfSized(const ITileInfo& tile) {
    if (RowOf(tile)) return EntryOf(tile).HalfSized;
    const auto config = LobbyGamesConfig();
    if (const auto entry = config->GameTile(tile.ContextId())) return entry->HalfSized;
    const auto slot = config->MenuTiles.Find([&](const Ptr<MenuTileConfigTO>& menu) { return menu && menu->Id == tile.TileId(); });
    return slot && IsHalf(*slot);
}

std::int64_t ExpireAt(const ITileInfo& tile) { return EntryOf(tile).ExpireAt; }
std::string LobbyLabel(const ITileInfo& tile) { return EntryOf(tile).Label; }
bool RequiresUpdate(const ITileInfo& tile) { return EntryOf(tile).UpdateToPlay; }

}

}
