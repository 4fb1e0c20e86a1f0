#include "game/lobby/tiles/menu/MenuTileInfo.h"

#include "game/CorvaneEngine.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

SettingsConfigController& Config() { return *CorvaneEngine::SettingsConfigController(); }

Ptr<MenuTileInfo> Tile(const char* id, std::string halfAssetId, std::string fullAssetId, bool isAllowed = true) {
    const auto tile = Create<MenuTileInfo>(id, std::move(halfAssetId), std::move(fullAssetId));
    if (!isAllowed) tile->messages = {MenuTileInfo::Unavailable()};
    return tile;
}

}

Ptr<MenuTileInfo> MenuTileInfo::BlackjackTile() {
    const auto tile = Tile(BLACKJACK_ID, Config().BlackjackHalfTileId(), Config().BlackjackFullTileId(), Config().AllowBlackjack());
    tile->contextId = BLACKJACK_ID;
    return tile;
}

Ptr<MenuTileInfo> MenuTileInfo::HighRollerTile() {
    return Tile(HIGHROLLER_ID, Config().HighRollerTileId(), Config().HighRollerTileId(), Config().AllowHighRollerRoom());
}

Ptr<MenuTileInfo> MenuTileInfo::LoyaltyTile() {
    return Tile(LOYALTY_ID, Config().LoyaltyHalfTileId(), Config().LoyaltyFullTileId(), Config().AllowLoyaltyRewards());
}

Ptr<MenuTileInfo> MenuTileInfo::InvitationalTile() {
    return Tile(CIVT_ID, {}, Config().InvitationalTileId(), Config().IsInvitationalEnabled());
}

Ptr<MenuTileInfo> MenuTileInfo::NewVersionTile() {
    return Tile(NEW_VERSION_ID, Config().NewVersionHalfTileId(), Config().NewVersionFullTileId());
}

Ptr<MenuTileInfo> MenuTileInfo::TeamMiniTournamentTile() { return Tile(TEAM_TOURNAMENT_ID, Config().TeamTournamentHalfTileId(), {}); }

const std::string& MenuTileInfo::TileAssetId(bool isHalf) const {
    if (const std::string& asked = isHalf ? halfTileAssetId : fullTileAssetId; !asked.empty()) return asked;
    GameEngine::LogWarning(isHalf ? "Game Tile is marked has half but has no half asset id. Using full"
                                  : "Game Tile is marked has full but has no full asset id. Using half");
    return isHalf ? fullTileAssetId : halfTileAssetId;
}

}
