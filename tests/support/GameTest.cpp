#include "tests/support/GameTest.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/CookedContent.h"
#include "engine/assets/Resources.h"
#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "framework/core/config/BaseGameConfigManager.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/AssetsManifest.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/features/store/StoreContract.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"

#include <filesystem>

namespace Com::Velquor::Corvane {

namespace {

// The cooked configuration, changed so that no welcome, login bonus, reminder or prompt interrupts a test that moves the clock to another
// day. It has no holidays, and no backend call is reported to analytics.
const Ptr<std::string>& UsualConfiguration() {
    static const auto usual = Create<std::string>([] {
        const auto set = [](const char* key, const char* value) { return JsonValue::Object({{"Id", key}, {"Value", value}}); };
        return WithRows(
            Server::GameConfig(Files::Combine(CookedContent::Folder(), CookedContent::CdnSubfolder)).Text(),
            JsonValue::Object(
                {{"Settings", JsonValue::Array({set("AllowDailyLoginBonusAutoCollect", "false"), set("EnableLocalNotifications", "false"),
                                                set("EmailSubscriptionDisplayPlayerAge", "0"), set("RateUsPopupMinPlayerAge", "100000"),
                                                set("FirstTimeFUEPopupAssetId", ""), set("AnalyticsServiceRequestSampleRate", "0")})},
                 {"HolidayEvents", JsonValue::Array()}}));
    }());
    return usual;
}

// Gives each start of the game the same configuration from memory, instead of a copy of its 6 MB.
class ConfigurationPack final : public ResourcePack {
public:
    explicit ConfigurationPack(Ptr<std::string> text) : text(std::move(text)) {}

    std::optional<ResourceBytes> Find(std::string_view kind, std::string_view id) const override {
        if (kind != CookedContent::TextKind || id != AssetsManifest::DefaultGameConfigLocalPath) return {};
        return ResourceBytes{*text, text.GetKeeper()};
    }
    List<std::string> Ids(std::string_view) const override { return {}; }

private:
    Ptr<std::string> text;
};

// A folder for bundles that are copied or downloaded only once, for all tests of this process.
struct SharedBundles {
    std::filesystem::path folder;
    explicit SharedBundles(const std::string& parent) : folder(parent + "/corvane-bundles-" + Digest::NewGuid()) {
        std::filesystem::create_directory(folder);
    }
    ~SharedBundles() {
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
    }
};

}

UnstartedGameTest::UnstartedGameTest()
    : backend(CookedContent::Folder(), TemporaryFolder()), dataFolder(TemporaryFolder() + "/client"), configuration(UsualConfiguration()) {
    static const SharedBundles copies(FolderOfTests());
    Bundle::KeepOpen();
    Files::CreateFolder(dataFolder);
    std::filesystem::create_directory_symlink(copies.folder, dataFolder + "/recompressed_bundled_assets");
    for (const char* first : {"SavannaHunt", "ScorchPepper"}) ShareDownload(first); // the lobby downloads these bundles
    AppBuildSettings::Get() = {.ProdDescriptionBase = backend.Core().RootUrl()};
    PrepareDevice();
    Preferences::SetBool(IStore::MoreRewardsPopupKey, true); // no popup about the first purchase's bonus
    Preferences::SetBool(LobbyPopupQueue::ShowAllKey, true); // otherwise a newcomer's lobby shows only the games
    backend.Command("jackpot still");                        // nobody wins a jackpot by chance
    backend.Command("features off");                         // no popup, toast or widget comes by itself
    backend.Command("clan still");                           // bots neither answer nor play in a clan
}

void UnstartedGameTest::ShareDownload(const std::string& bundle) {
    static const SharedBundles downloads(FolderOfTests());
    const std::filesystem::path shared = downloads.folder / bundle, own = dataFolder + "/bundle_cache/" + bundle;
    if (std::filesystem::exists(own)) return;
    std::filesystem::create_directories(shared);
    std::filesystem::create_directories(own.parent_path());
    std::filesystem::create_directory_symlink(shared, own);
}

void UnstartedGameTest::OutdateApp() {
    Kill();
    const std::string rest = TemporaryFolder() + "/outdated";
    Files::CreateFolder(rest);
    for (const char* part : {"builtin.pack", "cooked.json", "cdn"})
        std::filesystem::create_symlink(CookedContent::Folder() + "/" + part, rest + "/" + part);
    std::filesystem::remove(dataFolder + "/recompressed_bundled_assets");
    CookedContent::SetFolder(rest);
}

void UnstartedGameTest::PutAwayFor(TimeSpan time) {
    Device::SetPaused(true), Step();
    WallClock::Advance(time);
    Device::SetPaused(false);
}

void UnstartedGameTest::PrepareDevice() {
    Device::SetDataFolder(dataFolder);
    Device::Facts().id = "test-device";
    CookedContent::MountBuiltIn();
}

void UnstartedGameTest::Launch() {
    Resources::Mount(Create<ConfigurationPack>(configuration));
    Scene::Load(CorvaneEngine::SceneName);
    FrameLoop::Run(FramePhase::Cleanup);
}

bool UnstartedGameTest::HasStarted() {
    const auto* modules = GameEngine::FindService<CorvaneGameModulesManger>();
    return !Scene::IsLoadPending() && modules && !modules->IsInitializing() &&
           !GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible();
}

void UnstartedGameTest::Start() {
    Launch();
    AwaitStart();
}

void UnstartedGameTest::AwaitStart() {
    if (!StepUntil(HasStarted, 20))
        Throw("The game did not start.\n" + Text::Join(Errors(), "\n") + "\n" + Text::Join(FrameLoop::Report(), "\n"));
}

void UnstartedGameTest::Kill() {
    const DateTime now = DateTime::UtcNow();
    FrameLoop::Restore();
    WallClock::Set(now);
    PrepareDevice();
}

void UnstartedGameTest::AddRows(std::string_view json) {
    configuration = Create<std::string>(WithRows(*configuration, JsonValue::ParseFile(json, "test")));
    backend.Core().Config().Use(*configuration);
    if (auto* store = dynamic_cast<BaseGameConfigManager*>(GameEngine::FindService<IGameConfigManager>()))
        store->CreateConfigFromSerializer(*store->GetConfigSerializer(*configuration), true);
}

void UnstartedGameTest::SetSetting(std::string_view key, FormatArgument value) {
    AddRows(JsonValue::Object({{"Settings", JsonValue::Array({JsonValue::Object({{"Id", key}, {"Value", ToText(value)}})})}}).ToText());
}

void UnstartedGameTest::Give(std::string_view itemId, std::int64_t amount) {
    backend.Core().Command(Format("give {0} {1}", itemId, amount), Stats()->PlayerId());
    TakeServerBalances();
}

void UnstartedGameTest::SetLevel(int level) {
    backend.Core().Command(Format("level {0}", level), Stats()->PlayerId());
    TakeServerBalances();
}

bool UnstartedGameTest::IsCoinCounterLive() {
    Stats()->AppendRegularCurrency(-1);
    Step();
    const bool isShown = PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency() == Stats()->RegularCurrency();
    Stats()->AppendRegularCurrency(1);
    return isShown;
}

void UnstartedGameTest::TakeServerBalances() {
    static_cast<Rules::Balances&>(*Stats()->PlayerStatsTO()) = ServerStats();
    GameEngine::Dispatch<PlayerStatsEvent>(PlayerStatsEvent::OnRequestForcePlayerStatsRefresh);
}

PlayerStatsTO UnstartedGameTest::ServerStats() {
    Server::Player* player = backend.Core().Store().Find(Stats()->PlayerId());
    if (!player) Throw("The backend does not know the player");
    return *player->Get<PlayerStatsTO>();
}

testing::AssertionResult UnstartedGameTest::IsInSync() {
    const PlayerStatsTO server = ServerStats(), &client = *Stats()->PlayerStatsTO();
    if (client.IsEqualTO(server)) return testing::AssertionSuccess();
    return testing::AssertionFailure() << Format("\nclient: level {0} {1}\nserver: level {2} {3}", client.Level, client.EconomyVals(),
                                                 server.Level, server.EconomyVals());
}

}
