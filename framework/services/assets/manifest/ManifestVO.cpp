/*
 * Turns the raw text and numbers of manifest rows into the enums, seconds and bytes that the row
 * interfaces promise. Nothing is stored: each call converts the row's field anew.
 */
#include "framework/services/assets/manifest/ManifestVO.h"

#include "engine/core/values/Saturate.h"

namespace Com::Velquor::Pelmont {

namespace {

// An empty field counts as None without a lookup, so a row may leave the value out.
template <class E> E Named(const std::string& name) { return name.empty() ? E::None : ValueOf<E>(name); }

}

AssetStorageTypeEnum BaseAssetManifestVO::StorageType() const { return Named<AssetStorageTypeEnum>(StorageType_); }

AssetTypeEnum AssetManifestVO::AssetType() const { return Named<AssetTypeEnum>(AssetType_); }

AudioChannelTypeEnum AudioManifestVO::Channel() const { return Named<AudioChannelTypeEnum>(Channel_); }

SpriteAtlasLoadingTypeEnum SpriteAtlasManifestVO::LoadingTypeEnum() const { return Named<SpriteAtlasLoadingTypeEnum>(LoadingType); }

bool SpriteAtlasManifestVO::LoadOnRequested() const {
    const auto type = LoadingTypeEnum();
    // BundleOrRequested is accepted here and in LoadWithBundle, so such an atlas answers true to
    // both.
    return type == SpriteAtlasLoadingTypeEnum::BundleOrRequested || type == SpriteAtlasLoadingTypeEnum::OnRequested;
}

bool SpriteAtlasManifestVO::LoadWithBundle() const {
    const auto type = LoadingTypeEnum();
    return type == SpriteAtlasLoadingTypeEnum::BundleOrRequested || type == SpriteAtlasLoadingTypeEnum::WithBundle;
}

AssetStorageTypeEnum AssetBundleVO::StorageType() const { return Named<AssetStorageTypeEnum>(StorageType_); }
AssetLoadingTypeEnum AssetBundleVO::LoadingTypeEnum() const { return Named<AssetLoadingTypeEnum>(LoadingType); }
AssetDestructionTypeEnum AssetBundleVO::DestructionTypeEnum() const { return Named<AssetDestructionTypeEnum>(DestructionType); }
AssetLoadPriorityEnum AssetBundleVO::LoadPriorityEnum() const { return Named<AssetLoadPriorityEnum>(LoadPriority); }

// Days become seconds: 2 days give 172,800. The result must fit an int, which 24,855 days still do
// and 24,856 don't, so larger values are held at the limit instead of wrapping round.
int AssetBundleCacheVO::ExpireDelay() const { return Saturate::ToInt(Saturate::Multiply(ExpireDelayInDays, 86'400)); }
// Counts a megabyte as 1,024 * 1,024 bytes, so 512 gives 536,870,912.
std::int64_t AssetBundleCacheVO::MaxSize() const { return Saturate::Multiply(MaxSizeInMB, 1'048'576); }

}
