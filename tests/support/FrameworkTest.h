#pragma once
#include "engine/core/text/Markup.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/BaseGameConfigManager.h"
#include "framework/core/localization/BaseLocalizationManager.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Pelmont {

// A configuration store without a game. Its files lie in the device's data folder, its versions at http://cdn.test/config_<version>.
class TestConfigManager : public BaseGameConfigManager {
public:
    using BaseGameConfigManager::BaseGameConfigManager;

    // The text, else the stored file, else the built-in resource.
    void Init(const std::string& bundledConfigPath, bool forceBundledConfig = false, std::string_view configText = {}) override;
    void OnNewConfigRequired(const std::string& configVersion, const std::string& localizationVersion) override;
    std::string PersistentConfigPath() const override;
    std::string ConfigFileCDNPath(const std::string& version) const override { return "http://cdn.test/config_" + version; }

    // Each as "<configuration version>|<localization version>".
    List<std::string> requiredVersions;
};

// Texts without a game; their versions are at http://cdn.test/texts_<version>.
class TestLocalizationManager : public BaseLocalizationManager {
public:
    TestLocalizationManager() { mainStringsSheetName = "Strings"; }

    std::string LocalizationFileCDNPath(const std::string& version) const override { return "http://cdn.test/texts_" + version; }
    void Set(std::string_view id, std::string text) { localizationDic.Ensure(mainStringsSheetName).Set(id, Markup(std::move(text))); }
};

// The framework's root without a game: no analytics or camera, an assets service only with the cooked content, and an environment that is
// ready at once.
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

// A booted root with time, events, pools, storages, local data, a logger, and a configuration and texts that start empty.
// A fixture adds further services in its constructor: `GameEngine::RegisterService<IUIManager>(Create<BaseUIManager>())`.
// A reload boots it again: rows, texts and local data stay, added services are gone.
class FrameworkTest : public EngineTest {
public:
    // The name of a COMPONENT that derives from TestRoot.
    explicit FrameworkTest(std::string_view rootClass = "TestRoot");
    ~FrameworkTest() override;

    // A piece of a configuration document, with comments if you like: R"({"EconomyItems": [{"Id": "Coins"}]})".
    // Its rows join those that are there, in place of any with their ids.
    void AddRows(std::string_view json);
    void SetSetting(std::string_view key, FormatArgument value) { SetSettings({{std::string(key), ToText(value)}}); }
    void SetSettings(const Dictionary<std::string, std::string>& settings);
    void SetText(std::string_view id, std::string text) { texts->Set(id, std::move(text)); }

    // Replaces all rows and texts by the cooked ones and mounts the built-in pack; with `mountBundles`, every bundle too.
    // From here on there is the real assets service; a bundle takes it a frame to load.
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
