/*
 * Chooses one source for the configuration, fills the tables from it, and fetches other files when
 * the server requires them. `Init` prefers the given text, then the stored file, then the bundled
 * one. `OnNewConfigRequired` starts up to two downloads, whose callbacks each clear a flag, while
 * `OnFrameUpdate` waits for both flags and for the popup's time before it restarts the game.
 * `RequiredOfAppKey` links the two halves: a finished download writes it, and the next `Init`
 * reads it before judging the stored file by its age.
 */
#include "game/data/config/GameConfigManager.h"
#include "engine/core/Clock.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include "engine/platform/Preferences.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/localization/ILocalizationManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/IWhereabouts.h"
#include "game/data/AssetsManifest.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"

namespace Com::Velquor::Corvane {

namespace {

// In production and QA a new build is not noticed as such, and only the version decides whether
// the stored file is used.
bool TracksBuilds() { return !EnvironmentConfig::IsProdOrQA(BuildInfo::buildEnv); }

// Whether the configuration is for an older app. Its version begins with the version of its app: "9.6.0.12" belongs to 9.6.0.
bool IsOlderThanApp(const std::string& version) {
    const std::string& app = GameEngine::GameVersion();
    List<std::string> parts = Text::Split(version, '.');
    for (const int count = Text::Split(app, '.').Count(); parts.Count() > count;) parts.TakeLast();
    return MiscUtils::CompareVersionString(Text::Join(parts, "."), app) < 0;
}

// Whether the server has required the stored configuration for this app version. It is then used even if it is older than the app, or the
// server would require it again, and the game would restart for ever.
bool WasRequiredOfThisApp() { return Preferences::GetString(GameConfigManager::RequiredOfAppKey) == GameEngine::GameVersion(); }

}

std::string GameConfigManager::PersistentConfigPath() const { return AssetsManifest::PersistentGameConfigFilePath(); }

std::string GameConfigManager::ConfigFileCDNPath(const std::string& version) const {
    return Format("{0}ClientConfigs/game_config_{1}.bytes", GameEngine::AssetsManager()->CdnBaseURL(), Text::Replace(version, ".", "_"));
}

void GameConfigManager::Init(const std::string& bundledConfigPath, bool forceBundledConfig, std::string_view configText) {
    const DateTime start = DateTime::UtcNow();
    // Must be worked out before the build number is saved further down, or no start would ever
    // count as the first.
    const bool skipsStored = IsFirstStartOfThisBuild() || forceBundledConfig;

    Ptr<IGameConfigSerializer> document;
    try {
        if (!configText.empty()) document = GetConfigSerializer(configText);
        else if (!skipsStored) document = GetConfigSerializerFromPersistent();
        // The bundled file is the last resort. It is read if the stored one was skipped, does not
        // exist, gave no document or is too old.
        if (!document) document = GetBundledConfigSerializer(bundledConfigPath);
    } catch (const std::exception& exception) {
        GameEngine::LogError(exception);
    }
    if (!document) return GameEngine::LogError("Empty game config.  This is a fatal error.");

    const std::string version = document->GetVersion();
    CreateConfigFromSerializer(*document);
    // Saved only after the tables are filled. If filling them throws, the next start counts as the
    // first of this build again and skips the stored file.
    if (TracksBuilds()) Preferences::SetString(LastPlayedVersionKey, BuildInfo::buildNumber);
    GameEngine::LogEntry("Populated game config version [{0}] in [{1}ms]", version, (DateTime::UtcNow() - start).WholeMilliseconds());
}

// Only compares and logs; `Init` saves the new number. While that has not happened, each call
// gives the same answer.
bool GameConfigManager::IsFirstStartOfThisBuild() const {
    const std::string lastPlayed = Preferences::GetString(LastPlayedVersionKey).value_or("");
    if (!TracksBuilds() || lastPlayed == BuildInfo::buildNumber) return false;
    GameEngine::LogEntry("Found new game version, using bundled game config. Last played version [{0}]  Current build version [{1}].",
                         lastPlayed, BuildInfo::buildNumber);
    return true;
}

Ptr<IGameConfigSerializer> GameConfigManager::GetConfigSerializerFromPersistent() const {
    const std::string path = PersistentConfigPath();
    if (!Files::Exists(path)) return nullptr;
    GameEngine::LogEntry("Initializing game config from persistent disk [{0}]", path);
    const auto stored = ReadStoredConfig();
    // The null test comes first because `GetVersion` needs a document. A configuration that the
    // server required of this app version is accepted without comparing versions. Null, here as
    // below, sends `Init` on to the bundled file.
    if (!stored || WasRequiredOfThisApp() || !IsOlderThanApp(stored->GetVersion())) return stored;
    GameEngine::LogEntry("Initialized game config from persistent disk [{0}] is outdated {1} - falling back to bundled version", path,
                         stored->GetVersion());
    return nullptr;
}

Ptr<IGameConfigSerializer> GameConfigManager::GetBundledConfigSerializer(const std::string& resourceName) const {
    GameEngine::LogEntry("Initializing game config from bundle [{0}]", resourceName);
    return ReadBundledConfig(resourceName);
}

void GameConfigManager::OnNewConfigRequired(const std::string& configVersion, const std::string& localizationVersion) {
    // While the game is still starting, no popup is shown and `restartAt` is left alone, so a
    // restart need not wait for anyone to read.
    if (const auto* modules = GameEngine::FindService<IWhereabouts>(); modules && !modules->IsInitializing()) {
        // With the clock at 100, the restart comes at 105 at the earliest, even if the downloads
        // are done at 102.
        restartAt = Clock::RealTime() + MinPopupDisplaySeconds;
        newFilesPopup = GameEngine::UIManager()->ShowModalPopup(AssetsManifest::ModalPopupAssetIdOrPath(),
                                                                {.title = GameEngine::GetLocalizedString("GameConfigUpdateTitle"),
                                                                 .content = GameEngine::GetLocalizedString("GameConfigUpdateContent")});
    }
    // Both flags are set before either download starts. If one were set afterwards, a download
    // that finished at once would clear it too early, and the game would wait for ever.
    isNewConfigDownloading = !configVersion.empty();
    isNewLocalizationDownloading = !localizationVersion.empty();
    GameEngine::AddOnUpdateListener({this, &GameConfigManager::OnFrameUpdate});

    const Delegate<void()> onFail(this, &GameConfigManager::OnRequiredFilesDownloadFailed);
    if (isNewConfigDownloading) DownloadNewConfig(configVersion, {this, &GameConfigManager::OnRequiredConfigDownloaded}, onFail);
    if (isNewLocalizationDownloading)
        GameEngine::LocalizationManager()->DownloadNewLocalization(localizationVersion,
                                                                   {this, &GameConfigManager::OnNewLocalizationDownloaded}, onFail);
}

void GameConfigManager::OnRequiredConfigDownloaded() {
    GameEngine::LogEntry("Latest game config downloaded successfully.");
    // Written only after a successful download, and before the flag is cleared, since the cleared
    // flag allows the restart after which this entry is needed.
    Preferences::SetString(RequiredOfAppKey, GameEngine::GameVersion());
    isNewConfigDownloading = false;
}

void GameConfigManager::OnNewLocalizationDownloaded() {
    GameEngine::LogEntry("Latest localization file downloaded successfully.");
    isNewLocalizationDownloading = false;
}

// Shows the error popup instead of restarting the game at once: the download would fail again, over and over.
void GameConfigManager::OnRequiredFilesDownloadFailed() {
    // Closes the waiting popup, if one was shown, before the error appears. The flag of the failed
    // download stays set, so `OnFrameUpdate` keeps returning at its first check and does not
    // restart the game behind the error popup.
    if (newFilesPopup) newFilesPopup->Destroy();
    BackendGatewayErrorHandler::ShowServiceErrorPopup(nullptr, "GameConfigManager.OnRequiredFilesDownloadFailed",
                                                      "Fatal error, failed to download latest game config, restarting game.");
}

void GameConfigManager::OnFrameUpdate() {
    if (isNewConfigDownloading || isNewLocalizationDownloading) return;
    if (Clock::RealTime() < restartAt) return;
    // The listener goes first, so that later frames cannot ask for a second reload.
    GameEngine::RemoveOnUpdateListener({this, &GameConfigManager::OnFrameUpdate});
    GameEngine::Reload();
}

void GameConfigManager::Destroy() {
    // The listener points to this manager and must not be called after it is gone, for example
    // when the game is closed during a download.
    GameEngine::RemoveOnUpdateListener({this, &GameConfigManager::OnFrameUpdate});
    BaseGameConfigManager::Destroy();
}

}
