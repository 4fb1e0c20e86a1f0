/*
 * Builds the file path of a sprite atlas row and logs an error with that path and the row's id if
 * no file is there.
 */
#include "framework/core/validation/ConfigValidators.h"

#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"

namespace Com::Velquor::Pelmont {

bool SpriteAtlasManifestConfigControllerCustomValidator::IsAssetFound(const ISpriteAtlasManifestVO& row) const {
    const std::string path = GetPath(row);
    if (Files::Exists(path)) return true;
    GameEngine::LogError("Missing Asset at path [{0}] in SpriteAtlasManifestVO [{1}]", path, row.VOId());
    return false;
}

std::string SpriteAtlasManifestConfigControllerCustomValidator::GetPath(const ISpriteAtlasManifestVO& row) const {
    constexpr std::string_view assets = "Assets/";
    const std::string path = Text::Replace(row.Path(), "\\", "/");
    // With the data folder "D", "Assets\UI\main" becomes "D/UI/main" and "UI\main" becomes
    // "D/Resources/UI/main", each followed by the row's extension.
    return dataFolder + "/" + (path.starts_with(assets) ? path.substr(assets.size()) : "Resources/" + path) + row.AssetExtension();
}

}
