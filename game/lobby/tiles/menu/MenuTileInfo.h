#pragma once
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor::Corvane {

// Describes a tile that leads to a feature. It has an asset for half tiles, one for full tiles, or both.
class MenuTileInfo : public ITileInfo {
public:
    // These functions make the tiles whose pictures are named in the settings. If its feature is switched off, a tile has the message
    // `Unavailable`.
    static Ptr<MenuTileInfo> BlackjackTile();
    static Ptr<MenuTileInfo> HighRollerTile();
    static Ptr<MenuTileInfo> LoyaltyTile();
    static Ptr<MenuTileInfo> InvitationalTile();
    static Ptr<MenuTileInfo> NewVersionTile();
    static Ptr<MenuTileInfo> TeamMiniTournamentTile();
    static TileMessageInfo Unavailable() { return {"ClosedTemporarily", true}; }

    MenuTileInfo(std::string id, std::string halfAssetId, std::string fullAssetId)
        : id(std::move(id)), halfTileAssetId(std::move(halfAssetId)), fullTileAssetId(std::move(fullAssetId)) {}

    CasinoGamesEnum CasinoGameEnum() const override { return CasinoGamesEnum::None; }
    const std::string& TileId() const override { return id; }
    const std::string& TileAssetId(bool isHalf) const override;
    const std::string& TileAnimationV2AssetId() const override { return animationAssetId; }
    const std::string& ContextId() const override { return contextId; }
    const std::string& FavoriteId() const override { return id; }
    List<TileMessageInfo> MessageInfo() const override { return messages; }
    void SetMessageInfo(List<TileMessageInfo> value) override { messages = std::move(value); }
    Delegate<void(Ref<BaseLobbyTile>)> OnLoaded() const override { return onLoaded; }
    bool LooksLike(const MenuTileInfo& other) const;

    std::string id, halfTileAssetId, fullTileAssetId, animationAssetId, contextId;
    List<TileMessageInfo> messages;
    Delegate<void(Ref<BaseLobbyTile>)> onLoaded;
    Ptr<MenuTileConfigTO> ConfigTO;
};

}
