#pragma once
#include "engine/core/text/Markup.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/BaseGameConfigManager.h"
#include "framework/core/localization/BaseLocalizationManager.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Pelmont {

// The configuration for tests without a game. The stored file lies in the device's data folder, new versions at
// http://cdn.test/config_<version>.
class TestConfigManager : public BaseGameConfigManager {
public:
    using BaseGameConfigManager::BaseGameConfigManager;

    // Reads `configText`, else the stored file, else the built-in resource.
    void Init(const std::string& bundledConfigPath, bool forceBundledConfig = false, std::string_view configText = {}) override;
    void OnNewConfigRequired(const std::string& configVersion, const std::string& localizationVersion) override;
    std::string PersistentConfigPath() const override;
    std::string ConfigFileCDNPath(const std::string& version) const override { return "http://cdn.test/config_" + version; }

    // The arguments of all calls of `OnNewConfigRequired`, each as "<configuration version>|<localization version>".
    List<std::string> requiredVersions;
};

// The texts for tests without a game. New versions lie at http://cdn.test/texts_<version>.
class TestLocalizationManager : public BaseLocalizationManager {
public:
    TestLocalizationManager() { mainStringsSheetName = "Strings"; }

    std::string LocalizationFileCDNPath(const std::string& version) const override { return "http://cdn.test/texts_" + version; }
    void Set(std::string_view id, std::string text) { localizationDic.Ensure(mainStringsSheetName).Set(id, Markup(std::move(text))); }
};

// The `GameEngine` for tests without a game. It has no analytics or camera, and an assets service only after `UseCookedContent`.
class TestRoot : public GameEngine {
protected:
    void SetupLogger() override;
    Ptr<IAnalyticsManager> CreateAnalyticsManager() override { return nullptr; }
    std::string CdnBaseURL() const override { return "http://cdn.test/"; }
    Ptr<IAssetsManager> CreateAssetsManager() override;
    void CreateCameraManager() override {}
    void OnEngineCoreReady() override;
    void SetUpEnvironment() override { OnEnvironmentInitialized(true); }

    FIELDS(TestRoot, GameEngine)
};

// Starts a `TestRoot` with time, events, pools, storages, local data, a logger, and a configuration and texts that are empty at first.
// A fixture adds further services in its constructor: `GameEngine::RegisterService<IUIManager>(Create<BaseUIManager>())`.
// A reload starts it again: rows, texts and local data stay, added services are gone.
class FrameworkTest : public EngineTest {
public:
    // `rootClass` names a COMPONENT that derives from TestRoot.
    explicit FrameworkTest(std::string_view rootClass = "TestRoot");
    ~FrameworkTest() override;

    // Adds rows to the configuration: R"({"EconomyItems": [{"Id": "Coins"}]})". A row replaces the one with its id.
    void AddRows(std::string_view json);
    void SetSetting(std::string_view key, FormatArgument value) { SetSettings({{std::string(key), ToText(value)}}); }
    void SetSettings(const Dictionary<std::string, std::string>& settings);
    void SetText(std::string_view id, std::string text) { texts->Set(id, std::move(text)); }

    // Replaces all rows and texts by the cooked ones. The test can then use the templates, art and sounds that are built into the app, and
    // with `mountBundles` also those of all bundles. From then on the real assets service is registered, which takes a frame to load a
    // bundle.
    void UseCookedContent(bool mountBundles = true);

    // How often the game was reloaded. A reload takes place at the end of the frame that asks for it.
    int Reloads() const { return boots - 1; }

protected:
    Ptr<TestConfigManager> config;
    Ptr<TestLocalizationManager> texts;

private:
    friend class TestRoot;

    int boots = 0;
    bool usesCookedContent = false;
};

}
