#include "framework/services/assets/views/ThemeHelper.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/services/assets/IAssetsManager.h"

namespace Com::Velquor::Pelmont {

std::string ThemeHelper::ThemeAssetId(const std::string& assetId) { return assetId + Settings::TextOr("CurrentThemeSuffix", ""); }

void ThemeHelper::ParentThemeAsset(Ref<SceneObject> parent, Ref<SceneObject> child) {
    parent->RemoveAllChildren();
    child->SetParentAndResetTransform(parent);
}

Ref<SceneObject> ThemeHelper::InstantiateThemeAsset(Ref<SceneObject> parent, const std::string& assetId) {
    const auto instance = GameEngine::AssetsManager()->InstantiateSceneObjectFromAvailableSources(ThemeAssetId(assetId));
    if (instance) ParentThemeAsset(parent, instance);
    else GameEngine::LogError("There is no theme asset [{0}]", ThemeAssetId(assetId));
    return instance;
}

}
