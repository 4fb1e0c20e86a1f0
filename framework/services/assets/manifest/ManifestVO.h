#pragma once
#include "framework/services/assets/manifest/IAssetManifestVO.h"

namespace Com::Velquor::Pelmont {

// What the rows of assets, sounds and atlases have in common. Rows hold enums as text. So if a name is unknown, only that value is lost,
// and not the whole row.
struct BaseAssetManifestVO : BaseValueObject, virtual IAssetManifestVO {
    const std::string& AssetId() const override { return Id; }
    const std::string& Path() const override { return Path_; }
    AssetStorageTypeEnum StorageType() const override;
    const std::string& BundleId() const override { return BundleId_; }
    const std::string& AssetExtension() const override { return AssetExtension_; }

    std::string Path_, StorageType_, BundleId_, AssetExtension_;

    FIELDS(BaseAssetManifestVO, BaseValueObject, Path_, StorageType_, BundleId_, AssetExtension_)
};

// Says where a template, a sprite or a material is stored: a row of the table "AssetsManifest".
struct AssetManifestVO : BaseAssetManifestVO {
    AssetTypeEnum AssetType() const override;

    std::string AssetType_;

    FIELDS(AssetManifestVO, BaseAssetManifestVO, AssetType_)
};

// How a sound is stored and played: a row of the table "AudioManifest".
struct AudioManifestVO : BaseAssetManifestVO, virtual IAudioManifestVO {
    AssetTypeEnum AssetType() const override { return AssetTypeEnum::Audio; }
    AudioChannelTypeEnum Channel() const override;
    float Volume() const override { return Volume_; }
    bool Loops() const override { return Loops_; }

    std::string Channel_;
    float Volume_ = 0;
    bool Loops_ = false;

    FIELDS(AudioManifestVO, BaseAssetManifestVO, Channel_, Volume_, Loops_)
};

struct SpriteAtlasManifestVO : BaseAssetManifestVO, virtual ISpriteAtlasManifestVO {
    AssetTypeEnum AssetType() const override { return AssetTypeEnum::SpriteAtlas; }
    SpriteAtlasLoadingTypeEnum LoadingTypeEnum() const override;
    bool LoadOnRequested() const override;
    bool LoadWithBundle() const override;

    std::string LoadingType;

    FIELDS(SpriteAtlasManifestVO, BaseAssetManifestVO, LoadingType)
};

// A row of the table "AssetsBundles".
struct AssetBundleVO : BaseValueObject, virtual IAssetBundleVO {
    AssetStorageTypeEnum StorageType() const override;
    AssetLoadingTypeEnum LoadingTypeEnum() const override;
    AssetDestructionTypeEnum DestructionTypeEnum() const override;
    AssetLoadPriorityEnum LoadPriorityEnum() const override;
    bool UnloadAllAssetsOnDestroy() const override { return UnloadAllAssetsOnDestroy_; }
    const std::string& CacheId() const override { return CacheId_; }

    std::string StorageType_, LoadingType, DestructionType, LoadPriority;
    bool UnloadAllAssetsOnDestroy_ = false;
    std::string CacheId_;

    FIELDS(AssetBundleVO, BaseValueObject, StorageType_, LoadingType, DestructionType, LoadPriority, UnloadAllAssetsOnDestroy_, CacheId_)
};

struct AssetBundleCacheVO : BaseValueObject, virtual IAssetBundleCacheVO {
    const std::string& Path() const override { return Path_; }
    int ExpireDelay() const override;
    std::int64_t MaxSize() const override;

    std::string Path_;
    std::int64_t ExpireDelayInDays = 0;
    std::int64_t MaxSizeInMB = 0;

    FIELDS(AssetBundleCacheVO, BaseValueObject, Path_, ExpireDelayInDays, MaxSizeInMB)
};

}
