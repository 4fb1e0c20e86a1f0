#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/assets/AssetEnum.h"
#include "framework/services/audio/AudioChannelTypeEnum.h"

#include <cstdint>
#include <string>

namespace Com::Velquor::Pelmont {

// Says where the asset with this id lies.
class IAssetManifestVO : public virtual IValueObject {
public:
    virtual const std::string& AssetId() const = 0;
    // For a Local asset the name of the built-in resource, else the asset's name inside its bundle.
    virtual const std::string& Path() const = 0;
    virtual AssetTypeEnum AssetType() const = 0;
    virtual AssetStorageTypeEnum StorageType() const = 0;
    virtual const std::string& BundleId() const = 0;
    // What follows `Path` in the asset's name inside its bundle.
    virtual const std::string& AssetExtension() const = 0;
};

// Says where a sound lies and how it is played.
class IAudioManifestVO : public virtual IAssetManifestVO {
public:
    virtual AudioChannelTypeEnum Channel() const = 0;
    virtual float Volume() const = 0;
    virtual bool Loops() const = 0;
};

// Says where an atlas lies and when it is loaded. Its name is the last part of its path.
class ISpriteAtlasManifestVO : public virtual IAssetManifestVO {
public:
    virtual SpriteAtlasLoadingTypeEnum LoadingTypeEnum() const = 0;
    virtual bool LoadOnRequested() const = 0;
    virtual bool LoadWithBundle() const = 0;
};

// Says where a bundle comes from, when it is loaded and when it may be unloaded.
class IAssetBundleVO : public virtual IValueObject {
public:
    virtual AssetStorageTypeEnum StorageType() const = 0;
    virtual AssetLoadingTypeEnum LoadingTypeEnum() const = 0;
    virtual AssetDestructionTypeEnum DestructionTypeEnum() const = 0;
    virtual AssetLoadPriorityEnum LoadPriorityEnum() const = 0;
    virtual bool UnloadAllAssetsOnDestroy() const = 0;
    virtual const std::string& CacheId() const = 0;
};

// A disk cache for downloaded bundles.
class IAssetBundleCacheVO : public virtual IValueObject {
public:
    // The cache's folder, relative to the folder of all caches.
    virtual const std::string& Path() const = 0;
    // Seconds after which a bundle that was not used may be dropped.
    virtual int ExpireDelay() const = 0;
    // In bytes.
    virtual std::int64_t MaxSize() const = 0;
};

}
