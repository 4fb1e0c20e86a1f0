#pragma once
#include "engine/core/Enum.h"

namespace Com::Velquor::Pelmont {

ENUM(AssetTypeEnum, None, AssetBundle, Audio, Binary, SceneObject, Sprite, Text, Texture2d, Texture3d, Material, SpriteAtlas)
// Local and Bundled assets come with the app. They are downloaded only if the app's copy fails or newer content needs another version.
ENUM(AssetStorageTypeEnum, None, Local, Bundled, CDN)
ENUM(AssetLoadingTypeEnum, None, PreLoad, LazyLoad, OnDemand)
// Who unloads an asset bundle: `UnloadAllAssetsBundles` unloads the `Auto` ones, and the others only if it is forced.
ENUM(AssetDestructionTypeEnum, None, Auto, Manual, Indestructible)
ENUM(AssetLoadPriorityEnum, None = 0, Low = 10, Mid = 20, High = 30, Highest = 40)
ENUM(SpriteAtlasLoadingTypeEnum, None, BundleOrRequested, OnRequested, WithBundle)

}
