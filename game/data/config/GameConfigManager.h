#pragma once
#include "framework/core/config/BaseGameConfigManager.h"
#include "framework/ui/popups/IModalPopupView.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The tables declare themselves, so the game's document needs no class of its own.
using GameConfigSerializer = BaseGameConfigSerializer;

// The game's configuration: the stored one or the packed one at the start, and a download and a restart when the backend demands another.
// Register it before `Init`, so that the tables' hooks can read each other.
class GameConfigManager : public BaseGameConfigManager {
public:
    static constexpr const char* LastPlayedVersionKey = "GameConfigManager.LastPlayedVersion";
    // The app version for which the backend has last required a configuration.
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

    double restartAt = 0; // at the earliest, by the frames
    Ref<IModalPopupView> newFilesPopup;
    bool isNewConfigDownloading = false, isNewLocalizationDownloading = false;
};

}
