#pragma once
#include "engine/scene/SceneObject.h"

// The variants of assets for the current theme, such as the lobby's winter background.
namespace Com::Velquor::Pelmont::ThemeHelper {

std::string ThemeAssetId(const std::string& assetId);
// The child replaces all that the parent held.
void ParentThemeAsset(Ref<SceneObject> parent, Ref<SceneObject> child);

// Empty when there is no such asset; the parent then keeps what it has.
Ref<SceneObject> InstantiateThemeAsset(Ref<SceneObject> parent, const std::string& assetId);
template <class T> Ref<T> InstantiateThemeAsset(Ref<SceneObject> parent, const std::string& assetId) {
    const auto instance = InstantiateThemeAsset(std::move(parent), assetId);
    return instance ? instance->Get<T>() : nullptr;
}

}
