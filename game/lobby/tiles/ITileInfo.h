#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/values/DateTime.h"
#include "game/CasinoGamesEnum.h"
#include "game/lobby/games/LobbyGamesConfigTO.h"

namespace Com::Velquor::Corvane {

class BaseLobbyTile;

// A notice that lies over a menu tile for a time.
struct TileMessageInfo {
    bool HasStarted() const;
    bool HasEnded() const;
    bool IsActive() const { return HasStarted() && !HasEnded(); }
    friend bool operator==(const TileMessageInfo&, const TileMessageInfo&) = default;

    std::string MessageLocKey;
    bool EnableDimmer = false; // which also disables the tile
    DateTime CountdownTimer;   // the smallest date: none
    DateTime DisplayStart, DisplayEnd = DateTime::MaxValue();
};

// What one tile of the lobby's strip stands for: a game's launcher row, or a feature.
class ITileInfo {
public:
    virtual ~ITileInfo() = default;

    virtual CasinoGamesEnum CasinoGameEnum() const = 0;
    virtual const std::string& TileId() const = 0;
    virtual const std::string& TileAssetId(bool isHalf) const = 0;
    virtual const std::string& TileAnimationV2AssetId() const = 0;
    virtual const std::string& ContextId() const = 0;
    virtual const std::string& FavoriteId() const = 0;
    // A half tile without a ticker of its own has the full one's.
    virtual std::string TickerAssetId(bool /*isHalf*/) const { return {}; }
    virtual List<TileMessageInfo> MessageInfo() const { return {}; }
    virtual void SetMessageInfo(List<TileMessageInfo>) {}
    virtual Delegate<void(Ref<BaseLobbyTile>)> OnLoaded() const { return {}; }
    virtual bool Popular() const { return false; }
    virtual std::string Category() const { return {}; }
    virtual bool IsHighRoller() const { return false; }
    virtual bool IsHighRollerOnly() const { return false; }
};

// A tile as the player's lobby configuration has it; without an entry there, as its row has it.
namespace ITileInfoExtensions {

// An empty one while the backend has sent none.
Ptr<LobbyGamesConfigTO> LobbyGamesConfig();
// Whether the tile is half as high, by the settings for this class of device.
bool IsHalf(const MenuTileConfigTO& config);

bool IsLobbyHalfSized(const ITileInfo& tile);
std::int64_t ExpireAt(const ITileInfo& tile);
int LobbyDisplayOrder(const ITileInfo& tile);
std::string LobbyLabel(const ITileInfo& tile);
bool RequiresUpdate(const ITileInfo& tile);

}

// A part of the strip that shows its graphics only while it is on the screen.
class ICullible {
public:
    virtual ~ICullible() = default;
    virtual void RefreshVisibility() = 0;
};

}
