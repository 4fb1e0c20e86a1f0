#pragma once
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

// For `createView` of a toast whose template may not be loaded yet. If it isn't, returns null, and dispatches the event again when the
// template is loaded. `loadError` is the text for the log if that fails, with {0} for the asset's id.
template <class View> Ref<BaseViewComponent> CreateToastOnceLoaded(const std::string& assetId, const Ptr<IGameEvent>& event,
                                                                   Delegate<void()> onDisappear, const char* loadError) {
    if (assetId.empty()) return nullptr;
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (assets->IsAssetLoaded(assetId)) {
        const Ref<View> view = assets->InstantiateComponentFromAvailableSources<View>(assetId);
        return view ? view->ShowNotification(*Cast<typename View::Event>(event), std::move(onDisappear)) : nullptr;
    }
    assets->LoadAsset(assetId, {assets.Get(), [event] { GameEngine::DispatchEvent(event); }},
                      {assets.Get(), [=] { GameEngine::LogError(loadError, assetId); }}, true, true);
    return nullptr;
}

}
