#include "game/lobby/tiles/menu/MenuTileInfo.h"

#include "framework/core/GameEngine.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

Ptr<MenuTileInfo> Tile(const char* id, std::string halfAssetId, std::string fullAssetId, bool isAllowed = true) {
    const auto tile = Create<MenuTileInfo>(id, std::move(halfAssetId), std::move(fullAssetId));
    if (!isAllowed) tile->messages = {MenuTileInfo::Unavailable()};
    return tile;
}

}

Ptr<MenuTileInfo> MenuTileInfo::BlackjackTile() {
    const auto tile =
        Tile("Blackjack", GameSettings().BlackjackHalfTileId(), GameSettings().BlackjackFullTileId(), GameSettings().AllowBlackjack());
    tile->contextId = "Blackjack";
    return tile;
}

Ptr<MenuTileInfo> MenuTileInfo::HighRollerTile() {
    return Tile("HighRoller", GameSettings().HighRollerTileId(), GameSettings().HighRollerTileId(), GameSettings().AllowHighRollerRoom());
}

Ptr<MenuTileInfo> MenuTileInfo::LoyaltyTile() {
    return Tile("Loyalty", GameSettings().LoyaltyHalfTileId(), GameSettings().LoyaltyFullTileId(), GameSettings().AllowLoyaltyRewards());
}

Ptr<MenuTileInfo> MenuTileInfo::InvitationalTile() {
    return Tile("Invitational", GameSettings().InvitationalTileId(), GameSettings().InvitationalTileId(),
                GameSettings().IsInvitationalEnabled());
}

Ptr<MenuTileInfo> MenuTileInfo::NewVersionTile() {
    return Tile("NewVersion", GameSettings().NewVersionHalfTileId(), GameSettings().NewVersionFullTileId());
}

Ptr<MenuTileInfo> MenuTileInfo::TeamMiniTournamentTile() {
    return Tile("TeamMiniTournament", GameSettings().TeamTournamentHalfTileId(), {});
}

bool MenuTileInfo::LooksLike(const MenuTileInfo& other) const {
    const auto looks = [](const MenuTileInfo& tile) {
        return std::tie(tile.id, tile.halfTileAssetId, tile.fullTileAssetId, tile.contextId, tile.messages);
    };
    return looks(*this) == looks(other);
}

const std::string& MenuTileInfo::TileAssetId(bool isHalf) const {
    if (const std::string& asked = isHalf ? halfTileAssetId : fullTileAssetId; !asked.empty()) return asked;
    GameEngine::LogWarning(isHalf ? "Game Tile is marked has half but has no half asset id. Using full"
                                  : "Game Tile is marked has full but has no full asset id. Using half");
    return isHalf ? fullTileAssetId : halfTileAssetId;
}

}
