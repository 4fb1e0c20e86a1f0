#pragma once
#include "engine/scene/SceneObject.h"

// The variants of assets for the current theme, such as the lobby's winter background.
namespace Com::Velquor::Pelmont::ThemeHelper {

std::string ThemeAssetId(const std::string& assetId);
// Removes all children of `parent`, and makes `child` its only one.
void ParentThemeAsset(Ref<SceneObject> parent, Ref<SceneObject> child);

// Makes the asset's object and puts it into `parent` in place of its children. If there is no such asset, returns null and leaves them.
Ref<SceneObject> InstantiateThemeAsset(Ref<SceneObject> parent, const std::string& assetId);
template <class T> Ref<T> InstantiateThemeAsset(Ref<SceneObject> parent, const std::string& assetId) {
    const auto instance = InstantiateThemeAsset(std::move(parent), assetId);
    return instance ? instance->Get<T>() : nullptr;
}

}
