/*
 * Boots a small game engine from a scene with one component, and feeds it configuration and texts.
 * The engine object is created from a template, so it finds its fixture through `running`, which
 * allows for one fixture at a time. The fixture owns `config` and `texts`, and `OnEngineCoreReady`
 * registers the same two at each start, so their contents outlast a reload.
 */
#include "tests/support/FrameworkTest.h"

#include "engine/assets/CookedContent.h"
#include "engine/core/Json.h"
#include "engine/platform/Device.h"
#include "framework/core/logging/BaseLogger.h"
#include "framework/core/storage/BaseLocalPlayerDataManager.h"
#include "framework/services/assets/BaseAssetsManager.h"

namespace Com::Velquor::Pelmont {

namespace {

FrameworkTest* running = nullptr;

Ptr<IAssetsManager> NewAssetsManager() {
    return Create<BaseAssetsManager>("http://cdn.test/", "AssetBundles/", "JSON/AssetsManifest/default_assets_manifest",
                                     Device::DataFolder() + "/assets_manifest.json");
}

}

COMPONENT(TestRoot)

void TestConfigManager::Init(const std::string& bundledConfigPath, bool forceBundledConfig, std::string_view configText) {
    // A source that yields no document falls through to the built-in resource, even if
    // `configText` was given.
    auto document = !configText.empty() ? GetConfigSerializer(configText) : forceBundledConfig ? nullptr : ReadStoredConfig();
    if (!document) document = ReadBundledConfig(bundledConfigPath);
    if (document) CreateConfigFromSerializer(*document, true);
    else GameEngine::LogError("There is no configuration [{0}]", bundledConfigPath);
}

void TestConfigManager::OnNewConfigRequired(const std::string& configVersion, const std::string& localizationVersion) {
    requiredVersions.Add(configVersion + "|" + localizationVersion);
}

std::string TestConfigManager::PersistentConfigPath() const { return Device::DataFolder() + "/gc.bytes"; }

void TestRoot::SetupLogger() { SetGameLogger(Create<BaseLogger>()); }

// Null at the first start, when no test can have asked for cooked content yet. A reload after
// `UseCookedContent` gets its service here.
Ptr<IAssetsManager> TestRoot::CreateAssetsManager() { return running->usesCookedContent ? NewAssetsManager() : nullptr; }

void TestRoot::OnEngineCoreReady() {
    const auto storage = Create<BaseLocalPlayerDataManager>();
    SetLocalPlayerDataManager(storage);
    RegisterService<ILocalPlayerDataManager>(storage);
    RestoreIsSdPerformance();

    SetLocalizationManager(running->texts);
    RegisterService<ILocalizationManager>(running->texts);
    RegisterService<IGameConfigManager>(running->config);
    // The first start makes this 1, for which `Reloads` returns 0.
    ++running->boots;
}

FrameworkTest::FrameworkTest(std::string_view rootClass) : config(Create<TestConfigManager>()), texts(Create<TestLocalizationManager>()) {
    // Must be set before the scene is loaded, since the engine reads it as it starts.
    running = this;
    Device::SetDataFolder(TemporaryFolder());
    Device::Facts().id = "test-device";
    AddTemplate("TestGame", Format(R"({{ "component": "{0}" }})", rootClass));
    Scene::Load("TestGame");
    FrameLoop::Run(FramePhase::Cleanup);
}

FrameworkTest::~FrameworkTest() { running = nullptr; }

void FrameworkTest::AddRows(std::string_view json) {
    const auto added = config->GetConfigSerializer(ToJson(JsonValue::Parse(json)));
    const auto all = config->GetConfigSerializer();
    // The tables are paired by position, as both serializers come from the same manager. A row is
    // replaced as a whole: the old one's other fields are not kept.
    for (int i = 0; i < all->Tables().Count(); ++i)
        for (const auto& [id, row] : added->Tables()[i].rows) all->Tables()[i].rows.Set(id, row);
    config->CreateConfigFromSerializer(*all, true);
}

void FrameworkTest::SetSettings(const Dictionary<std::string, std::string>& settings) {
    List<SettingVO> rows;
    for (const auto& [key, value] : settings) {
        SettingVO& row = rows.Add();
        row.Id = key;
        row.Value = value;
    }
    AddRows(Format(R"({{ "Settings": {0} }})", ToJson(rows)));
}

void FrameworkTest::UseCookedContent(bool mountBundles) {
    if (!(mountBundles ? CookedContent::MountAll() : CookedContent::MountBuiltIn())) return;
    // `true` passes over a configuration stored in the data folder.
    config->Init("gc", true);
    texts->InitLocally("JSON/Localization/", Device::DataFolder() + "/");
    usesCookedContent = true;
    // The running engine started without this service; after a reload `CreateAssetsManager` has
    // already provided it.
    if (!GameEngine::HasService<IAssetsManager>()) GameEngine::RegisterService<IAssetsManager>(NewAssetsManager());
}

}
