#include "engine/assets/CookedContent.h"
#include "engine/core/values/Random.h"
#include "engine/platform/Device.h"
#include "engine/script/ScriptPlayer.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/lobby/popups/ScriptedLobby.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ProjectFolder.h"
#include "tests/support/TestBackend.h"

#include <filesystem>

namespace Com::Velquor::Corvane {
namespace {

List<std::string> FeatureScripts() {
    List<std::string> scripts;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(ProjectFolder() + "/game/features"))
        if (entry.path().extension() == ".play" && entry.path().parent_path().filename() != "parts") scripts.Add(entry.path());
    scripts.Sort();
    return scripts;
}

// Runs each feature's script as scripts/pictures does: in the whole game, with a new player.
struct ScriptsOfFeatures : EngineTest, testing::WithParamInterface<std::string> {
    ScriptsOfFeatures() {
        WallClock::Set(DateTime(2026, 1, 15, 12));
        Random::SeedAll(1);
        Device::SetDataFolder(TemporaryFolder());
        Device::Facts().id = "test-device";
        AppBuildSettings::Get() = {.ProdDescriptionBase = backend.Core().RootUrl()};
        PrepareLobbyForScripts();
        CookedContent::MountBuiltIn();
        Scene::Load("Splash");
    }

    TestBackend backend{CookedContent::Folder()};
};
INSTANTIATE_TEST_SUITE_P(, ScriptsOfFeatures, testing::ValuesIn(FeatureScripts()),
                         [](const auto& test) { return std::filesystem::path(test.param).stem().string(); });

TEST_P(ScriptsOfFeatures, PlayToTheirEnds) { EXPECT_NO_THROW(ScriptPlayer().RunFile(GetParam())); }

}
}
