#pragma once
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

// A root for programs that only check a configuration: it has no network, pools, camera or analytics, and logs to a file. Nothing starts
// until `InitEngine` is called. The game's subclass creates the managers of the configuration and of the texts.
class InternalBaseGameEngine : public GameEngine {
public:
    // Starts everything with the configuration in `configText` or, if that is empty, in the built-in file `configFilePath`.
    void InitEngine(const std::string& configFilePath, const std::string& resultLogFilePath, std::string_view configText = {});

protected:
    virtual Ptr<IGameConfigManager> CreateConfigManager() = 0;
    // Creates the manager of the game's texts. If the game's code also looks for this service under the manager's own class, register it
    // under that class here.
    virtual Ptr<ILocalizationManager> CreateLocalizationManager() = 0;

    void Init() override {}
    void SetupLogger() override;
    Ptr<IAnalyticsManager> CreateAnalyticsManager() override;
    std::string CdnBaseURL() const override { return {}; }
    void CreatePoolManager() override {}
    void CreateCameraManager() override {}
    void SetUpEnvironment() override { OnEnvironmentInitialized(true); }

private:
    void OnLocalizationSuccess() { LogEntry("ILocalizationManager initialized."); }
    void OnLocalizationFail() { LogEntry("ILocalizationManager initialization failed."); }

    std::string testResultLogFilePath;

    FIELDS(InternalBaseGameEngine, GameEngine)
};

}
