#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"

namespace Com::Velquor::Pelmont {

class IAssetBundle;

using AssetsManifestConfigController = BaseGameConfigController<IAssetManifestVO>;
using AudioManifestConfigController = BaseGameConfigController<IAudioManifestVO>;
using AssetsBundlesConfigController = BaseGameConfigController<IAssetBundleVO>;
using AssetBundleCacheConfigController = BaseGameConfigController<IAssetBundleCacheVO>;

class SpriteAtlasManifestConfigController : public BaseGameConfigController<ISpriteAtlasManifestVO> {
public:
    // Returns the first row whose atlas has this name, which is the last part of the row's path.
    Ptr<ISpriteAtlasManifestVO> GetSpriteAtlasManifestVOFromName(std::string_view name) const;
    List<Ptr<ISpriteAtlasManifestVO>> SpriteAtlasesInBundle(const IAssetBundle& bundle) const;

    void UpdateData(RowsById rows) override;

private:
    // The rows of each bundle, by its id. `SpriteAtlasesInBundle` fills this when it is first called.
    mutable Dictionary<std::string, List<Ptr<ISpriteAtlasManifestVO>>> byBundle;
};

}
