#pragma once
#include "framework/ui/popups/IModalPopupView.h"
#include "game/data/AssetsManifest.h"

namespace Com::Velquor::Corvane {

// Opens a message box. Its texts are given by their keys:
//
//     ShowMessageBox({.title = "LauncherFailedTitle", .content = "LauncherFailedContent", .confirmText = "Okay"});
Ref<IModalPopupView> ShowMessageBox(ModalPopupOptions keys, const std::string& assetId = AssetsManifest::ModalPopupAssetIdOrPath());
// Opens a message box whose `content` is the text itself instead of a key, for a text with a number or a name in it.
Ref<IModalPopupView> ShowMessageBox(std::string content, ModalPopupOptions keys,
                                    const std::string& assetId = AssetsManifest::ModalPopupAssetIdOrPath());

}
