#pragma once
#include "game/casino/modules/Lobby.h"

namespace Com::Velquor::Pelmont {
class IUIScreen;
}

namespace Com::Velquor::Corvane {

class PlayerHomeView;

using PlayerHomeControllerCallback = Delegate<void()>;

// Creates the lobby's screen once, and hides it while a game runs.
class PlayerHomeController : public Object, public virtual IPlayerHomeController {
public:
    // The lobby's view; null until the lobby has been entered for the first time.
    static Ref<PlayerHomeView> CurrentHomeView();

    void Init(PlayerHomeControllerCallback onReady, PlayerHomeControllerCallback onFailure) override;
    void Suspend() override;
    void Resume() override;
    void Destroy() override;

    std::int64_t InitLoadTime() const override { return initLoadTime; }
    bool BlockAutoReload() const override;
    std::string CurrentCategoryTitle() const override;

private:
    void OnScreenLoaded(Ref<IUIScreen> screen);
    void OnScreenFailed() { onPlayerHomeFailed(); }

    Ref<PlayerHomeView> homeView;
    std::int64_t initLoadTime = 0;
    PlayerHomeControllerCallback onPlayerHomeReady, onPlayerHomeFailed;
};

}
