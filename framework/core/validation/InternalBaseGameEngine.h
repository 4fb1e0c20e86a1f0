#pragma once
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

// A root for programs that check a configuration: no network, pools, camera or analytics, and a log that goes to a file.
// It waits for `InitEngine`. The game's subclass makes the game's two stores.
class InternalBaseGameEngine : public GameEngine {
public:
    // The text, when there is one, wins over the built-in resource at `configFilePath`.
    void InitEngine(const std::string& configFilePath, const std::string& resultLogFilePath, std::string_view configText = {});

protected:
    virtual Ptr<IGameConfigManager> CreateConfigManager() = 0;
    // Also registers it under its own class, if the game asks for it by that.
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
