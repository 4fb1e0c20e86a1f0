/*
 * Builds the paths of the files kept in the device's data folder and picks the message box to
 * show.
 */
#include "game/data/AssetsManifest.h"
#include "engine/platform/Device.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/config/Settings.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"

namespace Com::Velquor::Corvane {

std::string AssetsManifest::PersistentPlayerStateFilePath() { return Device::DataFolder() + "/player_state.json"; }
std::string AssetsManifest::PersistentGameConfigFilePath() { return Device::DataFolder() + "/gc.bytes"; }
std::string AssetsManifest::PersistentAssetsManifestFilePath() { return Device::DataFolder() + "/assets_manifest.json"; }
// Ends with a slash, so that a file name can be appended as it is.
std::string AssetsManifest::LocalizationPersistentFolder() { return Device::DataFolder() + "/"; }

std::string AssetsManifest::ModalPopupAssetIdOrPath() {
    const std::string id = Settings::TextOr("ModalPopup1AssetId", "");
    // The id counts only if a manifest row has that name. An id without a row therefore also leads
    // to the built-in box.
    const auto row = RowNamed<IAssetManifestVO>(id);
    return row ? row->AssetId() : "ModalPopups/ModalCanvas";
}

}
