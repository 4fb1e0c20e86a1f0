#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The lobby's controller, for code that doesn't know the lobby itself. It is made when the lobby is first entered, and kept until the game
// ends.
class IPlayerHomeController : public virtual IGameService {
public:
    virtual void Init(Delegate<void()> onReady, Delegate<void()> onFailure) = 0;
    virtual void Resume() = 0;
    virtual void Suspend() = 0;
    // How many milliseconds the lobby took to load.
    virtual std::int64_t InitLoadTime() const = 0;
    // Whether a restart after a long time in the background would lose something that is open now.
    virtual bool BlockAutoReload() const = 0;
    // The key of the chosen category's title; empty if no category is chosen.
    virtual std::string CurrentCategoryTitle() const = 0;
};

// What must be loaded for a machine's tile in the lobby. An id is empty if the tile has no such part.
struct LobbyTileAssets {
    std::string animationAssetId;
    std::string tickerAssetId; // the template of the tile's jackpot display, in the tile's size
};

// What PlayerHomeModule needs from the lobby. The lobby registers itself: `const bool isLobby = Lobby::Register({…});`
struct Lobby {
    // Makes the controller, and registers it under its own class.
    Ptr<IPlayerHomeController> (*createController)() = nullptr;
    // Returns one entry for each row of GameLauncherVO, that is for each tile.
    List<LobbyTileAssets> (*tiles)() = nullptr;
    // Calls PlayerHomeModule::CreateSceneObjectPool for each class of view that the tiles share.
    void (*createSharedTilePools)(int tileCount) = nullptr;

    static bool Register(const Lobby& lobby);
    static const Lobby& Registered();
};

}
