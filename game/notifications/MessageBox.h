#pragma once
#include "framework/ui/popups/IModalPopupView.h"
#include "game/data/AssetsManifest.h"

namespace Com::Velquor::Corvane {

// A modal popup whose texts are given by their keys:
//
//     ShowMessageBox({.title = "LauncherFailedTitle", .content = "LauncherFailedContent", .confirmText = "Okay"});
Ref<IModalPopupView> ShowMessageBox(ModalPopupOptions keys, const std::string& assetId = AssetsManifest::ModalPopupAssetIdOrPath());
// The same with a `content` that is the text itself and no key, as it has a number or a name in it.
Ref<IModalPopupView> ShowMessageBox(std::string content, ModalPopupOptions keys,
                                    const std::string& assetId = AssetsManifest::ModalPopupAssetIdOrPath());

}
