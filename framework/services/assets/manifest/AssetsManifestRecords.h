#pragma once
#include "engine/assets/Hash128.h"
#include "engine/core/Json.h"

namespace Com::Velquor::Pelmont {

// The current version of one bundle.
struct BaseAssetManifestEntry {
    Velquor::Hash128 Hash128() const { return Velquor::Hash128::Parse(Hash); }

    std::string AssetId; // "AssetBundles/<platform>/<the bundle's id>"
    std::string Version; // 32 hexadecimal digits
    std::uint32_t CRC = 0;
    std::string Hash;

    FIELDS(BaseAssetManifestEntry, void, AssetId, Version, CRC, Hash)
};

// The manifest file: every bundle that the client may load.
struct BaseAssetsManifestSerializer {
    void Sync(const Dictionary<std::string, Ptr<BaseAssetManifestEntry>>& entries) { AssetsManifestEntriesList = entries.Values(); }
    std::string Stringify(bool prettyFormatting) const { return ToJson(*this, prettyFormatting); }

    std::string Version = "0.0.0";
    List<Ptr<BaseAssetManifestEntry>> AssetsManifestEntriesList;

    FIELDS(BaseAssetsManifestSerializer, void, Version, AssetsManifestEntriesList)
};

}
