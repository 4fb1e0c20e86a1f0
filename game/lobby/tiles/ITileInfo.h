#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/values/DateTime.h"
#include "game/CasinoGamesEnum.h"
#include "game/lobby/games/LobbyGamesConfigTO.h"

namespace Com::Velquor::Corvane {

class BaseLobbyTile;

// A message that covers a menu tile for some time.
struct TileMessageInfo {
    bool HasStarted() const;
    bool HasEnded() const;
    bool IsActive() const { return HasStarted() && !HasEnded(); }
    friend bool operator==(const TileMessageInfo&, const TileMessageInfo&) = default;

    std::string MessageLocKey;
    bool EnableDimmer = false; // whether the tile is darkened and can't be pressed
    DateTime CountdownTimer;   // the end of the countdown that the message shows; the smallest date for none
    DateTime DisplayStart, DisplayEnd = DateTime::MaxValue();
};

// Describes one tile in the lobby: a game (GameLauncherVO) or a feature (MenuTileInfo).
class ITileInfo {
public:
    virtual ~ITileInfo() = default;

    virtual CasinoGamesEnum CasinoGameEnum() const = 0;
    virtual const std::string& TileId() const = 0;
    virtual const std::string& TileAssetId(bool isHalf) const = 0;
    virtual const std::string& TileAnimationV2AssetId() const = 0;
    virtual const std::string& ContextId() const = 0;
    virtual const std::string& FavoriteId() const = 0;
    // The asset id of the view that shows the game's jackpots on its tile. A half tile, which shares its column with another one, can have
    // a view of its own.
    virtual std::string TickerAssetId(bool /*isHalf*/) const { return {}; }
    virtual List<TileMessageInfo> MessageInfo() const { return {}; }
    virtual void SetMessageInfo(List<TileMessageInfo>) {}
    virtual Delegate<void(Ref<BaseLobbyTile>)> OnLoaded() const { return {}; }
    virtual bool Popular() const { return false; }
    virtual std::string Category() const { return {}; }
    virtual bool IsHighRoller() const { return false; }
    virtual bool IsHighRollerOnly() const { return false; }
};

// These functions read the player's LobbyGamesConfigTO. For a tile without an entry there, they use the tile's own data.
namespace ITileInfoExtensions {

// The player's tiles; empty until the server has sent them.
Ptr<LobbyGamesConfigTO> LobbyGamesConfig();
// Whether the tile has only half the usual height, so that two fit into a column. Weak devices (SD) have a setting of their own for this.
bool IsHalf(const MenuTileConfigTO& config);

bool IsLobbyHalfSized(const ITileInfo& tile);
std::int64_t ExpireAt(const ITileInfo& tile);
std::string LobbyLabel(const ITileInfo& tile);
bool RequiresUpdate(const ITileInfo& tile);

}

// A part of the lobby's row of tiles that shows its graphics only while it is on the screen.
class ICullible {
public:
    virtual ~ICullible() = default;
    virtual void RefreshVisibility() = 0;
};

}
