#include "game/lobby/screen/PlayerHomeController.h"

#include "framework/core/GameEngine.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/tiles/LobbyTiles.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

static Ptr<IPlayerHomeController> CreateController() {
    const auto controller = Create<PlayerHomeController>();
    GameEngine::RegisterService<PlayerHomeController>(controller);
    return controller;
}

[[maybe_unused]] const bool isLobby = Lobby::Register({CreateController, LobbyTiles::Assets, LobbyTiles::CreateSharedPools});

Ref<PlayerHomeView> PlayerHomeController::CurrentHomeView() {
    const auto* controller = GameEngine::FindService<PlayerHomeController>();
    return controller ? controller->homeView : nullptr;
}

void PlayerHomeController::Init(PlayerHomeControllerCallback onReady, PlayerHomeControllerCallback onFailure) {
    initLoadTime = GameEngine::PlayTimeMilliSeconds();
    onPlayerHomeReady = std::move(onReady);
    onPlayerHomeFailed = std::move(onFailure);
    const auto& settings = GameSettings();
    GameEngine::UIManager()->ShowUIScreen(GameEngine::IsPossiblyLowEndDevice() ? settings.LowEndDevicePlayerHomeScreenAssetId()
                                                                               : settings.PlayerHomeScreenAssetId(),
                                          {this, &PlayerHomeController::OnScreenLoaded}, {this, &PlayerHomeController::OnScreenFailed});
}

void PlayerHomeController::OnScreenLoaded(Ref<IUIScreen> screen) {
    homeView = Cast<PlayerHomeView>(screen);
    if (!homeView) GameEngine::LogError("Invalid PlayerHomeHUDViewComp component");
    // If Populate throws, onPlayerHomeFailed must be called, or the player would stay at the loading screen.
    if (!homeView || !Guarded([this] { homeView->Populate(); })) return onPlayerHomeFailed();
    initLoadTime = GameEngine::PlayTimeMilliSeconds() - initLoadTime;
    onPlayerHomeReady();
}

void PlayerHomeController::Suspend() {
    if (!homeView) return;
    homeView->OwnerSceneObject().SetActive(false);
    homeView->Suspend();
}

void PlayerHomeController::Resume() {
    if (!homeView) return;
    homeView->OwnerSceneObject().SetActive(true);
    homeView->Resume();
}

void PlayerHomeController::Destroy() {
    onPlayerHomeReady = onPlayerHomeFailed = {};
    if (const auto view = std::exchange(homeView, {}); view && GameEngine::HasService<IUIManager>())
        GameEngine::UIManager()->HideUIScreen(view, true);
}

bool PlayerHomeController::BlockAutoReload() const { return homeView && homeView->BlockAutoReload(); }

std::string PlayerHomeController::CurrentCategoryTitle() const { return homeView ? homeView->GamesListView()->CurrentCategoryTitle() : ""; }

}
