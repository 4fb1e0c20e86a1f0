#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The lobby's controller as the modules see it. It is made on the first entry, registered under this key, and kept for the whole run.
class IPlayerHomeController : public virtual IGameService {
public:
    virtual void Init(Delegate<void()> onReady, Delegate<void()> onFailure) = 0;
    virtual void Resume() = 0;
    virtual void Suspend() = 0;
    // In milliseconds.
    virtual std::int64_t InitLoadTime() const = 0;
    // Whether something is open that a restart after a long pause would lose.
    virtual bool BlockAutoReload() const = 0;
    // Empty unless the games are listed by category.
    virtual std::string CurrentCategoryTitle() const = 0;
};

// What a machine's tile in the lobby will show; an id is empty where it has none.
struct LobbyTileAssets {
    std::string animationAssetId;
    std::string tickerAssetId; // of the size that the tile has in the lobby
};

// What the lobby gives its module. It registers itself: `const bool isLobby = Lobby::Register({…});`
struct Lobby {
    // Makes the controller, and also registers it under its own class.
    Ptr<IPlayerHomeController> (*createController)() = nullptr;
    // One for each launcher row.
    List<LobbyTileAssets> (*tiles)() = nullptr;
    // Calls PlayerHomeModule::CreateSceneObjectPool for each class of view that the tiles share.
    void (*createSharedTilePools)(int tileCount) = nullptr;

    static bool Register(const Lobby& lobby);
    static const Lobby& Registered();
};

}
