#pragma once
#include "framework/core/config/BaseGameConfigManager.h"
#include "framework/ui/popups/IModalPopupView.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Reads all tables of the game's configuration. Each table registers itself.
using GameConfigSerializer = BaseGameConfigSerializer;

// Loads the game's configuration: the one stored on the device or the built-in one. If the server requires another, downloads that and
// restarts the game. Register the manager before you call `Init`, as some tables look up rows of other tables while they load.
class GameConfigManager : public BaseGameConfigManager {
public:
    static constexpr const char* LastPlayedVersionKey = "GameConfigManager.LastPlayedVersion";
    // Stores the app's version at the time when the server last required another configuration. Until the app is updated, the game uses
    // that configuration, even if it is meant for an older app.
    static constexpr const char* RequiredOfAppKey = "GameConfigManager.RequiredOfApp";
    static constexpr int MinPopupDisplaySeconds = 5;

    using BaseGameConfigManager::BaseGameConfigManager;

    void Init(const std::string& bundledConfigPath, bool forceBundledConfig = false, std::string_view configText = {}) override;
    void OnNewConfigRequired(const std::string& configVersion, const std::string& localizationVersion) override;
    std::string PersistentConfigPath() const override;
    std::string ConfigFileCDNPath(const std::string& version) const override;
    void Destroy() override;

private:
    bool IsFirstStartOfThisBuild() const;
    Ptr<IGameConfigSerializer> GetConfigSerializerFromPersistent() const;
    Ptr<IGameConfigSerializer> GetBundledConfigSerializer(const std::string& resourceName) const;
    void OnRequiredConfigDownloaded();
    void OnNewLocalizationDownloaded();
    void OnRequiredFilesDownloadFailed();
    void OnFrameUpdate();

    // The earliest time at which the game restarts with its new files, on the clock `Clock::RealTime`. Until then the player can read the
    // popup about it.
    double restartAt = 0;
    Ref<IModalPopupView> newFilesPopup;
    bool isNewConfigDownloading = false, isNewLocalizationDownloading = false;
};

}
