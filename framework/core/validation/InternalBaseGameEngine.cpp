/*
 * Starts a reduced engine in a fixed order: the base engine, the player's local data, the
 * configuration and last the texts. Each manager is registered as a service before its own
 * initialization, so code that runs during it can already look the manager up.
 */
#include "framework/core/validation/InternalBaseGameEngine.h"

#include "engine/platform/Device.h"
#include "framework/core/localization/ILocalizationManager.h"
#include "framework/core/logging/BaseLogger.h"
#include "framework/core/storage/BaseLocalPlayerDataManager.h"
#include "framework/services/analytics/AnalyticsNullImplementation.h"

namespace Com::Velquor::Pelmont {

void InternalBaseGameEngine::InitEngine(const std::string& configFilePath, const std::string& resultLogFilePath,
                                        std::string_view configText) {
    // `SetupLogger` passes this path to the file logger, so it must be set before the engine
    // starts.
    testResultLogFilePath = resultLogFilePath;
    // This class overrides `Init` with an empty body, so the base's version must be called by its
    // qualified name.
    GameEngine::Init();

    SetLocalPlayerDataManager(Create<BaseLocalPlayerDataManager>());
    RegisterService<ILocalPlayerDataManager>(LocalPlayerDataManager());

    // Registered before `Init`, where each table's `OnParentConfigParsed` may look up rows of other tables.
    const auto config = CreateConfigManager();
    RegisterService<IGameConfigManager>(config);
    config->Init(configFilePath, true, configText);

    SetLocalizationManager(CreateLocalizationManager());
    RegisterService<ILocalizationManager>(LocalizationManager());
    // The result is known when the call returns. A failure is only logged, and the engine stays up
    // without the texts.
    if (LocalizationManager()->InitLocally("JSON/Localization/", Device::DataFolder() + "/")) OnLocalizationSuccess();
    else OnLocalizationFail();
}

Ptr<IAnalyticsManager> InternalBaseGameEngine::CreateAnalyticsManager() { return Create<AnalyticsNullImplementation>(); }

void InternalBaseGameEngine::SetupLogger() { SetGameLogger(Create<BaseLocalFileLogger>(testResultLogFilePath)); }

}
