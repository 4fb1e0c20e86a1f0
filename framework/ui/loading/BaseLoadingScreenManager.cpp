/*
 * Takes one current loading screen from request to destruction. A request goes to the UI manager,
 * which answers through `OnLoadingScreenShown` or `OnLoadingScreenFailed`, so `currentScreen`
 * stays as it was until the new screen arrives. Hiding runs through events: the view raises
 * `OnHidden`, and `OnLoadingScreenHidden` then lets go of the screen and destroys it. `isWanted`
 * joins the two paths, as the request to hide may come before the screen does.
 */
#include "framework/ui/loading/BaseLoadingScreenManager.h"

#include "engine/script/ScriptPlayer.h"
#include "engine/ui/graphics/Afterimage.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/loading/BaseLoadingScreenView.h"
#include "framework/ui/screens/IUIManager.h"

namespace Com::Velquor::Pelmont {

// A game without a loading screen manager counts as idle too.
static const ScriptCondition hasNoLoadingScreen("idle", [] {
    const auto* loading = GameEngine::FindService<ILoadingScreenManager>();
    return !loading || !loading->IsLoadingScreenVisible();
});

void BaseLoadingScreenManager::OnCreated() {
    GameEngine::AddEventListener(BaseLoadingScreenEvent::OnHidden, {this, &BaseLoadingScreenManager::OnLoadingScreenHidden});
}

void BaseLoadingScreenManager::Destroy() {
    GameEngine::RemoveEventListener(BaseLoadingScreenEvent::OnHidden, {this, &BaseLoadingScreenManager::OnLoadingScreenHidden});
    // With the listener gone, `OnLoadingScreenHidden` no longer destroys the screen, so it has to
    // happen here.
    const Ref<ILoadingScreenView> screen = std::exchange(currentScreen, {});
    if (!screen) return;
    // The UI service may be gone: when the game ends, it is destroyed first.
    if (GameEngine::HasService<IUIManager>()) GameEngine::UIManager()->HideUIScreen(screen, true);
    else screen->Destroy();
}

void BaseLoadingScreenManager::ShowLoadingScreen(const std::string& assetId) {
    if (currentScreen) return;
    isWanted = true;
    Afterimage::LeaveWholeScreen();
    awaited = Afterimage::AwaitNext();
    GameEngine::UIManager()->ShowUIScreen(assetId, {this, &BaseLoadingScreenManager::OnLoadingScreenShown},
                                          {this, &BaseLoadingScreenManager::OnLoadingScreenFailed}, true);
}

void BaseLoadingScreenManager::ShowLoadingScreen(const std::string& assetId, Ref<SceneObject> asset) {
    isWanted = true;
    Afterimage::LeaveWholeScreen();
    GameEngine::UIManager()->ShowUIScreen(assetId, asset, {this, &BaseLoadingScreenManager::OnLoadingScreenShown},
                                          {this, &BaseLoadingScreenManager::OnLoadingScreenFailed}, true);
}

void BaseLoadingScreenManager::HideLoadingScreen(bool immediately) {
    // Cleared even if nothing is visible yet, so that `OnLoadingScreenShown` can turn away a
    // screen that is still on its way.
    isWanted = false;
    if (!IsLoadingScreenVisible()) return;
    // `Hide(false)` leaves the destroying to `OnLoadingScreenHidden`. Otherwise progress 1 is
    // sent, on which the view hides itself.
    if (immediately) currentScreen->Hide(false);
    else GameEngine::Dispatch<BaseLoadingScreenEvent>(BaseLoadingScreenEvent::LoadProgress, 1.0f);
}

void BaseLoadingScreenManager::OnLoadingScreenShown(Ref<IUIScreen> screen) {
    awaited = nullptr;
    currentScreen = Cast<BaseLoadingScreenView>(screen);
    if (!currentScreen) GameEngine::LogError("Invalid loading screen [{0}], missing BaseLoadingScreenView", screen->AssetID());
    // Hides a screen that arrives only after `HideLoadingScreen` was called. It would cover the game for ever.
    else if (!isWanted) HideLoadingScreen(true);
}

void BaseLoadingScreenManager::OnLoadingScreenFailed(const std::string& path) {
    awaited = nullptr;
    GameEngine::LogError("Loading screen asset [{0}] could not be loaded.", path);
}

void BaseLoadingScreenManager::OnLoadingScreenHidden(const Ptr<BaseLoadingScreenEvent>& event) {
    if (!event || !event->LoadingScreen()) return;
    // After the overload with an asset has replaced a screen, the older one may still report here.
    // It is destroyed, and the current one stays.
    if (event->LoadingScreen() == currentScreen) currentScreen = {};
    event->LoadingScreen()->Destroy();
}

}
