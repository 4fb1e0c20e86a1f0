/*
 * Binds the manifest tables to their row types and adds the atlas lookups, by name and by bundle.
 * The lookup by bundle uses an index that is built on demand and thrown away when new rows arrive.
 */
#include "framework/services/assets/manifest/ManifestConfigControllers.h"

#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/services/assets/IGameAsset.h"
#include "framework/services/assets/manifest/ManifestVO.h"

namespace Com::Velquor::Pelmont {

LASTING_CONFIG_TABLE(AssetsManifest, AssetManifestVO, AssetsManifestConfigController)
LASTING_CONFIG_TABLE(AudioManifest, AudioManifestVO, AudioManifestConfigController)
LASTING_CONFIG_TABLE(AssetsBundles, AssetBundleVO, AssetsBundlesConfigController)
CONFIG_TABLE(AssetBundleCache, AssetBundleCacheVO, AssetBundleCacheConfigController)
LASTING_CONFIG_TABLE(SpriteAtlasManifest, SpriteAtlasManifestVO, SpriteAtlasManifestConfigController)

Ptr<ISpriteAtlasManifestVO> SpriteAtlasManifestConfigController::GetSpriteAtlasManifestVOFromName(std::string_view name) const {
    return GetVOList().Find([name](const auto& row) {
        const auto path = Text::TrimView(row->Path(), "/");
        // For "/ui/icons/" the trimmed path is "ui/icons" and the name "icons". Without a slash,
        // rfind gives npos, and adding 1 wraps to 0, so the whole path is the name.
        return !path.empty() && path.substr(path.rfind('/') + 1) == name;
    });
}

List<Ptr<ISpriteAtlasManifestVO>> SpriteAtlasManifestConfigController::SpriteAtlasesInBundle(const IAssetBundle& bundle) const {
    // An empty index means "not built yet". Rows without a bundle id are left out.
    if (byBundle.IsEmpty())
        for (const auto& row : GetVOList())
            if (!row->BundleId().empty()) byBundle.Ensure(row->BundleId()).Add(row);
    return byBundle.Get(bundle.BundleId());
}

void SpriteAtlasManifestConfigController::UpdateData(RowsById rows) {
    // Without this, SpriteAtlasesInBundle would go on returning rows of the replaced table.
    byBundle.Clear();
    BaseGameConfigController::UpdateData(std::move(rows));
}

}
