#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor::Pelmont {

ENUM(AssetTypeEnum, None, AssetBundle, Audio, Binary, SceneObject, Sprite, Text, Texture2d, Texture3d, Material, SpriteAtlas)
// Local and Bundled assets come with the app. They are downloaded only if the app's copy fails or newer content needs another version.
ENUM(AssetStorageTypeEnum, None, Local, Bundled, CDN)
ENUM(AssetLoadingTypeEnum, None, PreLoad, LazyLoad, OnDemand)
// Whether `UnloadAllAssetsBundles` unloads an asset bundle: it does so with `Auto` ones, and with all others only if `forceAllBundles` is
// set. `Manual` and `Indestructible` mean the same.
ENUM(AssetDestructionTypeEnum, None, Auto, Manual, Indestructible)
ENUM(AssetLoadPriorityEnum, None = 0, Low = 10, Mid = 20, High = 30, Highest = 40)
ENUM(SpriteAtlasLoadingTypeEnum, None, BundleOrRequested, OnRequested, WithBundle)

}
