#include "framework/services/assets/views/AssetsUtils.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/screens/IUIManager.h"

namespace Com::Velquor::Pelmont {

void AssetsUtils::LoadAsset(const std::string& assetId, bool showSpinner, Delegate<void()> callback, LoadAssetDelegate onFail) {
    const auto assets = GameEngine::AssetsManager();
    if (assets->IsAssetLoaded(assetId)) return callback();

    if (showSpinner)
        GameEngine::UIManager()->ShowBlockerSpinner(Settings::Text("CommonBlockerSpinner1AssetId"),
                                                    GameEngine::GetLocalizedString("Loading"));
    // The assets service owns this callback, so the spinner is hidden even if the caller is gone by then.
    const auto onLoaded = [callback] {
        GameEngine::UIManager()->HideBlockerSpinner();
        callback();
    };
    assets->LoadAsset(assetId, {assets.Get(), onLoaded}, std::move(onFail));
}

}
