#pragma once
#include "game/Corvane.h"

#include <string>

namespace Com::Velquor::Corvane {

// The names of the game's files on the device, and of the resources that are built in.
struct AssetsManifest {
    static std::string PersistentPlayerStateFilePath();
    static std::string PersistentGameConfigFilePath();
    static std::string PersistentAssetsManifestFilePath();
    static std::string LocalizationPersistentFolder();
    // The message box that the settings name, or the built-in one while there are no settings yet.
    static std::string ModalPopupAssetIdOrPath();

    static constexpr const char* LocalizationBundledFolder = "JSON/Localization/";
    static constexpr const char* ResourceAssetBundlesRootFolder = "AssetBundles/";
    static constexpr const char* DefaultGameConfigLocalPath = "gc";
    static constexpr const char* DefaultPlayerStateLocalPath = "JSON/PlayerState/default_player_state";
    static constexpr const char* DefaultAssetsManifestPath = "JSON/AssetsManifest/default_assets_manifest";
    static constexpr const char* DefaultLoadingScreenAssetId = "LoadingDefault";
    static constexpr const char* DefaultLoadingScreenAssetPath = "LoadingScreens/LoadingDefault";
    static constexpr const char* AudioManagerAssetId = "AudioManager";
    static constexpr const char* DebugConsoleViewPath = "DebugConsole/DebugConsoleCanvas";
    static constexpr const char* SymbolsAnimationViewPath = "DebugConsole/SymbolsAnimationCanvas";
};

}
