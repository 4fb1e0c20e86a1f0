#pragma once
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

// The `CreateView` of a toast whose template may still have to be fetched. Then there is no toast for now, and the event is dispatched
// again when the template has come; `loadError` gets the id of one that doesn't.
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
