#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/List.h"
#include "framework/services/assets/AssetEnum.h"

#include <string>
#include <variant>

namespace Com::Velquor {
class Material;
class SceneObject;
class Sound;
class Sprite;
class SpriteAtlas;
class Template;
class Texture;
}

namespace Com::Velquor::Pelmont {

class IAssetBundle;
class IAssetBundleVO;
class IAssetManifestVO;
class IGameAsset;
class IGameAssetsBatch;

using LoadAssetDelegate = Delegate<void(Ptr<IGameAsset>)>;
using LoadAssetBundleDelegate = Delegate<void(Ptr<IAssetBundle>)>;
using LoadAssetsBatchDelegate = Delegate<void(Ptr<IGameAssetsBatch>)>;

// The bytes of a text or binary asset.
struct TextAsset {
    std::string bytes;
};

// A loaded object of any type, or none.
using AssetObject =
    std::variant<std::monostate, Ptr<Template>, Ptr<Sprite>, Ptr<Texture>, Ptr<Material>, Ptr<SpriteAtlas>, Ptr<Sound>, Ptr<TextAsset>>;

// Returns an asset as a `T`, or null if it has another type. `take` must return the asset. It gets an empty AssetObject whose type is the
// wanted one.
template <class T, class Take> Ptr<T> TakeAssetAs(Take take) {
    const AssetObject object = take(AssetObject(std::in_place_type<Ptr<T>>));
    const auto* typed = std::get_if<Ptr<T>>(&object);
    return typed ? *typed : Ptr<T>();
}

// An asset that somebody has asked for by its id. Every object it hands out counts as one use; the last Unload frees it.
class IGameAsset {
public:
    virtual ~IGameAsset() = default;

    virtual const std::string& AssetId() const = 0;
    // The asset's row in the manifest; null if it has none.
    virtual Ptr<IAssetManifestVO> AssetManifestVO() const = 0;
    virtual const std::string& Path() const = 0;
    virtual AssetTypeEnum AssetType() const = 0;
    virtual bool IsLoaded() const = 0;
    virtual bool IsCached() const = 0;
    virtual int UseCount() const = 0;

    // Returns the loaded asset as a `T`. If it isn't loaded or has another type, logs an error and returns null.
    template <class T> Ptr<T> GetAsset() {
        return TakeAssetAs<T>([this](const AssetObject& wanted) { return GetObject(wanted); });
    }
    virtual AssetObject GetObject(const AssetObject& wanted) = 0;
    // A new instance named after the asset; empty when the asset is no template.
    virtual Ref<SceneObject> GetSceneObjectInstance(Ref<SceneObject> parent = {}) = 0;
    // If the asset is a texture, returns a sprite that shows the whole texture.
    virtual Ptr<Sprite> GetSprite() = 0;
    virtual Ptr<Material> GetMaterial() = 0;

    virtual void Load(LoadAssetDelegate onSuccess, LoadAssetDelegate onFail, bool asyncLoad = false, bool loadSpriteAtlas = false) = 0;
    virtual void Unload() = 0;
    virtual void CancelLoad(const LoadAssetDelegate& registeredOnSuccess, const LoadAssetDelegate& registeredOnFail) = 0;
    virtual void Destroy() = 0;
};

// A bundle of assets. It counts as loaded once all bundles that it depends on are loaded, too.
class IAssetBundle {
public:
    virtual ~IAssetBundle() = default;

    virtual const std::string& BundleId() const = 0;
    virtual Ptr<IAssetBundleVO> BundleVO() const = 0;
    virtual bool IsLoaded() const = 0;
    // Finds an asset by its name inside the bundle, such as "coin.sprite".
    virtual AssetObject GetAsset(const std::string& path) = 0;
    virtual void Load(LoadAssetBundleDelegate onSuccess, LoadAssetBundleDelegate onFail,
                      AssetLoadingTypeEnum loadingType = AssetLoadingTypeEnum::OnDemand) = 0;
    virtual void Destroy() = 0;
};

// Assets that are loaded together, with one callback for all. If one of them fails, all are unloaded.
class IGameAssetsBatch {
public:
    virtual ~IGameAssetsBatch() = default;

    virtual int BatchId() const = 0;
    virtual bool IsLoaded() const = 0;
    virtual const List<std::string>& AssetIds() const = 0;
    virtual void Load(LoadAssetsBatchDelegate onSuccess, LoadAssetsBatchDelegate onFail, bool loadSpriteAtlas = false) = 0;

    template <class T> Ptr<T> GetAsset(const std::string& assetId) {
        return TakeAssetAs<T>([&](const AssetObject& wanted) { return GetObject(assetId, wanted); });
    }
    virtual AssetObject GetObject(const std::string& assetId, const AssetObject& wanted) = 0;
    virtual Ref<SceneObject> GetSceneObjectInstance(const std::string& assetId) = 0;
    virtual void UnloadAllAssets() = 0;
    virtual void Destroy() = 0;
};

}
