#pragma once
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

// Makes a toast that tells of `event`. Null if its template can't be loaded.
template <class View, class Event>
Ref<BaseViewComponent> CreateToast(const std::string& assetId, const Event& event, Delegate<void()> onDisappear) {
    const Ref<View> view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<View>(assetId);
    return view ? view->ShowNotification(event, std::move(onDisappear)) : nullptr;
}

// Creates a toast. If its template isn't loaded yet, returns null, loads the template, and then dispatches the event again. `loadError` is
// the text for the log if that fails, with {0} for the asset's id.
template <class View> Ref<BaseViewComponent> CreateToastOnceLoaded(const std::string& assetId, const Ptr<IGameEvent>& event,
                                                                   Delegate<void()> onDisappear, const char* loadError) {
    if (assetId.empty()) return nullptr;
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (assets->IsAssetLoaded(assetId)) return CreateToast<View>(assetId, *Cast<typename View::Event>(event), std::move(onDisappear));
    assets->LoadAsset(assetId, {assets.Get(), [event] { GameEngine::DispatchEvent(event); }},
                      {assets.Get(), [=] { GameEngine::LogError(loadError, assetId); }}, true, true);
    return nullptr;
}

}
