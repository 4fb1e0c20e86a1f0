#include "framework/ui/screens/BaseUIManager.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "framework/ui/screens/BaseBlockerSpinnerView.h"
#include <algorithm>

namespace Com::Velquor::Pelmont {
namespace {

bool HasManifestRow(const std::string& assetId) {
    const auto* config = GameEngine::FindService<IGameConfigManager>();
    if (config && config->FindOwner(KeyOfType<IAssetManifestVO>())) return bool(GameEngine::GetVO<IAssetManifestVO>(assetId));
    GameEngine::LogError("Unable to get AssetVO for ShowModalPopup - this is probably due to GameConfig not being loaded yet");
    return false;
}

bool IsGone(const Ref<IUIScreen>& screen) { return !screen; }

void Number(List<Ref<IUIScreen>>& screens, int firstOrder) {
    screens.RemoveAll(IsGone); // screens that were destroyed without being closed
    std::ranges::stable_sort(screens, {}, [](const Ref<IUIScreen>& screen) { return screen->StaysOnTop(); });
    for (int i = 0; i < screens.Count(); ++i) screens[i]->SetSortOrder(firstOrder + i);
}

}

void BaseUIScreenEntry::InvokeUILoadCallbacks(const Ref<IUIScreen>& screen) const {
    if (screen) onSuccess(screen);
    else onFail(Path);
}

void BaseUIManager::OnCreated() {
    GameEngine::AddEventListener(BaseUIScreenEvent::OnScreenClosed, {this, &BaseUIManager::OnScreenClosedEvent});
    GameEngine::AddEventListener(BaseUIScreenEvent::OnScreenShown, {this, &BaseUIManager::OnScreenShownEvent});
}

void BaseUIManager::Destroy() {
    GameEngine::RemoveEventListener(BaseUIScreenEvent::OnScreenClosed, {this, &BaseUIManager::OnScreenClosedEvent});
    GameEngine::RemoveEventListener(BaseUIScreenEvent::OnScreenShown, {this, &BaseUIManager::OnScreenShownEvent});
    uiScreensList.Clear();
    for (const Ref<IUIScreen>& screen : std::exchange(currentDisplayedScreensList, {}))
        if (screen) screen->Destroy();
}

void BaseUIManager::ShowUIScreen(const std::string& assetId, UIReadyDelegate onSuccess, UIFailureDelegate onFail, bool displayOnTop) {
    uiScreensList.Add({assetId, std::move(onSuccess), std::move(onFail), displayOnTop});
    // Fails at once for an empty id, as the assets service would never call back.
    if (assetId.empty()) return FailLoad(assetId);
    GameEngine::AssetsManager()->LoadAsset(assetId, {this, &BaseUIManager::OnUILoadSuccess}, {this, &BaseUIManager::OnUILoadFail});
}

void BaseUIManager::ShowUIScreen(const std::string& assetId, Ref<SceneObject> screenAsset, UIReadyDelegate onSuccess,
                                 UIFailureDelegate onFail, bool displayOnTop) {
    PrepareScreenAsset({assetId, std::move(onSuccess), std::move(onFail), displayOnTop}, screenAsset);
}

void BaseUIManager::HideUIScreen(Ref<IUIScreen> screen, bool destroy) {
    if (!screen) return;
    const std::string assetId = screen->AssetID();
    screen->Hide(destroy);
    if (!GameEngine::HasService<IAssetsManager>()) return;
    GameEngine::AssetsManager()->UnloadAsset(assetId, {this, &BaseUIManager::OnUILoadSuccess}, {this, &BaseUIManager::OnUILoadFail});
    // Fails the requests that still wait for the asset, as `UnloadAsset` has removed the callbacks that would answer them.
    FailEntries(assetId);
}

Ref<IModalPopupView> BaseUIManager::ShowModalPopup(const std::string& popupAssetIdOrPath, const ModalPopupOptions& options) {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    const Ref<SceneObject> object = HasManifestRow(popupAssetIdOrPath)
                                        ? assets->InstantiateSceneObjectFromAvailableSources(popupAssetIdOrPath)
                                        : assets->InstantiateSceneObjectFromResources(popupAssetIdOrPath);
    const Ref<IModalPopupView> popup = object ? object->Get<IModalPopupView>() : nullptr;
    if (!popup) {
        GameEngine::LogError("Invalid UIScreen with asset ID [{0}]", popupAssetIdOrPath);
        if (object) object->Destroy();
        return {};
    }

    popup->Populate(options);
    if (popup->ForceHorizontal()) GameEngine::ChangeOrientation(GameEngine::GameOrientation::Horizontal);
    ShowUIScreen(popupAssetIdOrPath, object, {}, {}, options.placeOnTop);
    return popup;
}

bool BaseUIManager::ShowBlockerSpinner(const std::string& assetId, const std::string& text) {
    if (!blockerSpinnerView) {
        const Ref<SceneObject> object = GameEngine::AssetsManager()->InstantiateSceneObjectFromAvailableSources(assetId);
        blockerSpinnerView = object ? object->Get<BaseBlockerSpinnerView>() : nullptr;
        if (!blockerSpinnerView) {
            GameEngine::LogError("Could not find [BaseBlockerSpinnerView] component on [{0}]", assetId);
            if (object) object->Destroy();
            return false;
        }
    }
    blockerSpinnerView->SetSpinnerText(text);
    return isSpinnerWanted = true;
}

Latch::Hold BaseUIManager::HoldBlockerSpinner(const std::string& textKey) {
    const bool wasWanted = isSpinnerWanted;
    ShowBlockerSpinner(Settings::Text("CommonBlockerSpinner1AssetId"), textKey.empty() ? "" : GameEngine::GetLocalizedString(textKey));
    isSpinnerWanted = wasWanted;
    if (!spinnerHolds) spinnerHolds = Create<Latch>(Delegate<void()>(this, &BaseUIManager::OnSpinnerReleased));
    return spinnerHolds->Take();
}

void BaseUIManager::OnSpinnerReleased() {
    if (!isSpinnerWanted) HideBlockerSpinner();
}

void BaseUIManager::HideBlockerSpinner() {
    isSpinnerWanted = false;
    spinnerHolds = nullptr;
    if (const auto spinner = std::exchange(blockerSpinnerView, {})) spinner->Destroy();
}

List<BaseUIScreenEntry> BaseUIManager::TakeEntries(const std::string& path) {
    const auto isOfAsset = [&](const BaseUIScreenEntry& entry) { return entry.Path == path; };
    List<BaseUIScreenEntry> taken = uiScreensList.Where(isOfAsset);
    uiScreensList.RemoveAll(isOfAsset);
    return taken;
}

void BaseUIManager::FailEntries(const std::string& path) {
    for (const BaseUIScreenEntry& entry : TakeEntries(path)) entry.InvokeUILoadCallbacks({});
}

// Makes a screen for each request that has waited for this asset.
void BaseUIManager::OnUILoadSuccess(Ptr<IGameAsset> asset) {
    for (const BaseUIScreenEntry& entry : TakeEntries(asset->AssetId())) PrepareScreenAsset(entry, asset->GetSceneObjectInstance());
}

void BaseUIManager::OnUILoadFail(Ptr<IGameAsset> asset) { FailLoad(asset->AssetId()); }

void BaseUIManager::FailLoad(const std::string& assetId) {
    GameEngine::LogError("Failed to load UI with asset ID [{0}]", assetId);
    FailEntries(assetId);
}

void BaseUIManager::PrepareScreenAsset(const BaseUIScreenEntry& entry, Ref<SceneObject> object) {
    const Ref<IUIScreen> screen = object ? object->Get<IUIScreen>() : nullptr;
    if (!screen || screen->ScreenName().empty()) {
        GameEngine::LogError("Invalid UIScreen with asset ID [{0}]", entry.Path);
        return entry.InvokeUILoadCallbacks({});
    }
    screen->SetAssetID(entry.Path);
    if (entry.IsOnTop) currentOnTopScreensList.Add(screen);
    screen->Show();
    ResortDisplayedScreens();
    entry.InvokeUILoadCallbacks(screen);
}

void BaseUIManager::ResortDisplayedScreens() {
    Number(currentDisplayedScreensList, QueueSortIndex);
    Number(currentOnTopScreensList, OnTopSortOrder);
}

void BaseUIManager::OnScreenShownEvent(const Ptr<IUIScreenEvent>& event) {
    if (event && event->Screen()) currentDisplayedScreensList.Add(event->Screen());
}

void BaseUIManager::OnScreenClosedEvent(const Ptr<IUIScreenEvent>& event) {
    if (!event || !event->Screen()) return;
    currentDisplayedScreensList.Remove(event->Screen());
    currentOnTopScreensList.Remove(event->Screen());
}

std::string BaseUIManager::ServiceReport() const {
    std::string report = "--------------------- BaseUIManager Service Report Start ---------------------\n";
    AppendFormat(report, "--- Current Loading UI Screens: {0} \n", uiScreensList.Count());
    for (const BaseUIScreenEntry& entry : uiScreensList) AppendFormat(report, "-------- Path: [{0}]\n", entry.Path);
    const auto addScreens = [&](const char* title, List<Ref<IUIScreen>> screens) {
        screens.RemoveAll(IsGone);
        AppendFormat(report, "--- {0}: {1} \n", title, screens.Count());
        for (const Ref<IUIScreen>& screen : screens)
            AppendFormat(report, "-------- Screen Name: [{0}] | Asset ID: [{1}] | Sort Order: [{2}] | Visible: [{3}]\n",
                         screen->ScreenName(), screen->AssetID(), screen->SortOrder(), screen->IsVisible());
    };
    addScreens("Current Displayed Screens", currentDisplayedScreensList);
    addScreens("Current On Top Screens", currentOnTopScreensList);
    return report + "--------------------- BaseUIManager Service Report End ---------------------\n";
}

}
