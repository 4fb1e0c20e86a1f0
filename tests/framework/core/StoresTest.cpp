#include "engine/assets/Resources.h"
#include "engine/core/files/Files.h"
#include "engine/core/files/Gzip.h"
#include "engine/core/values/DateTime.h"
#include "engine/platform/Device.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/Settings.h"
#include "framework/core/state/BasePlayerStateController.h"
#include "framework/core/state/BasePlayerStateManager.h"
#include "framework/core/storage/BackedUpFile.h"
#include "framework/core/validation/ConfigValidators.h"
#include "framework/core/validation/InternalBaseGameEngine.h"
#include "framework/ui/popups/BaseModalPopupView.h"
#include "tests/support/StaticHost.h"
#include "tests/support/UITest.h"

#include <csignal>
#include <random>
#include <sys/wait.h>

namespace Com::Velquor::Pelmont {

namespace {

struct IFruit : virtual IValueObject {};

struct FruitVO : BaseValueObject, IFruit {
    std::int64_t Price = 0;
    FIELDS(FruitVO, BaseValueObject, Price)
};

// Looks up a setting when the configuration has been read. The settings must be there by then, although the table "Fruits" comes before
// "Settings" by name.
struct FruitsController : BaseGameConfigController<IFruit> {
    void OnParentConfigParsed() override { favourite = GetVO<FruitVO>(Settings::TextOr("Favourite", "none")); }
    Ptr<FruitVO> favourite;
};

CONFIG_TABLE(Fruits, FruitVO, FruitsController)

std::string Document(std::string_view version, std::string_view fruits = "") {
    return Format(R"({{"Fruits": [{1}], "Settings": [{{"Id": "ConfigVersion", "Value": "{0}"}}]}})", version, fruits);
}

struct IPurse : virtual ITransferObject {};

struct PurseTO : IPurse {
    PurseTO(std::string id = {}, std::int64_t coins = 0) : Id(std::move(id)), Coins(coins) {}
    std::string TOId() const override { return Id; }
    void SetTOId(std::string_view id) override { Id = id; }

    std::string Id;
    std::int64_t Coins;
    FIELDS(PurseTO, void, Id, Coins)
};

struct PurseController : BasePlayerStateController {
    PurseController() : BasePlayerStateController(RecordTypes<IPurse>()) {}
};

struct PurseState : IPlayerStateSerializer {
    bool IsValidState() const override { return Purses.Count() == 1; }
    void Sync() override {
        Purses = GameEngine::GetAllTOs<IPurse>().Select([](const auto& purse) { return Cast<PurseTO>(purse); });
    }
    std::string Stringify(bool prettyJSON) const override { return ToJson(*this, prettyJSON); }

    List<Ptr<PurseTO>> Purses;
    FIELDS(PurseState, void, Purses)
};

struct PurseStore : BasePlayerStateManager {
    void OnCreated() override { RegisterStateContoller(Create<PurseController>()); }
    bool Init(const std::string&) override { return true; }
    std::string PersistentPlayerStatePath() const override { return Device::DataFolder() + "/state.json"; }
    Ptr<IPlayerStateSerializer> GetStateSerializer(std::string_view text) const override {
        if (!text.empty()) return FromJson<PurseState>(text);
        const auto state = Create<PurseState>();
        state->Sync();
        return state;
    }
    // The coins that the next start would find on disk; -1 if it would find no state.
    std::int64_t StoredCoins() const {
        const auto state = Cast<PurseState>(ReadStoredState());
        return state ? state->Purses.First()->Coins : -1;
    }
};

struct StoresTest : FrameworkTest {
    StoresTest() {
        GameEngine::RegisterService<IPlayerStateManager>(state);
        Resources::Add("text", "gc", Gzip::Compress(Document("built-in")));
    }

    void Commit(std::int64_t coins, bool immediate) {
        state->GetController<PurseController>()->UpdateData(Create<PurseTO>("me", coins));
        state->CommitState(immediate);
    }
    static std::string VersionAfterRestart() {
        const auto restarted = Create<TestConfigManager>();
        restarted->Init("gc");
        return restarted->GetVO<SettingVO>("ConfigVersion")->Value;
    }
    Delegate<void()> Note(const char* word) {
        return {this, [this, word] { outcome += word; }};
    }
    std::string DownloadConfig(const std::string& version) {
        config->DownloadNewConfig(version, Note("loaded"), Note("failed"));
        Step(2);
        return std::exchange(outcome, {});
    }
    std::string DownloadTexts(const std::string& version) {
        texts->DownloadNewLocalization(version, Note("loaded"), Note("failed"));
        Step(2);
        return std::exchange(outcome, {});
    }

    Ptr<PurseStore> state = Create<PurseStore>();
    StaticHost cdn{"cdn.test"};
    std::string outcome;
};

using ConfigStoreTest = StoresTest;
using PlayerStateStoreTest = StoresTest;
using StorageFullTest = UITest;
using LocalizationTest = StoresTest;

}

TEST_F(ConfigStoreTest, RowsAreFoundByClassAndInterfaceAndHooksSeeAllTables) {
    config->Init("", true, R"({"Fruits": [{"Id": "plum", "Price": 9007199254740993, "Colour": 1}, {"Id": "fig"}], "Unowned": [{"Id": 1}],
                               "Settings": [{"Id": "Favourite", "Value": "fig"}]})");
    EXPECT_EQ(GameEngine::GetVO<FruitVO>("plum")->Price, 9007199254740993);
    EXPECT_EQ(Cast<FruitVO>(GameEngine::GetVO<IFruit>("fig")), GameEngine::GetConfigController<FruitsController>()->favourite);
    EXPECT_THAT(GameEngine::GetAllVOs<IFruit>().Keys(), testing::ElementsAre("plum", "fig"));
    EXPECT_FALSE(GameEngine::GetVO<FruitVO>("pear"));

    EXPECT_FALSE(GameEngine::GetVO<FruitVO>(""));
    ExpectError("Parameter name: id", 1);
    EXPECT_TRUE(GameEngine::GetVOList<BaseValueObject>().IsEmpty());
    ExpectError("There was no registered config controller found for VO [Com.Velquor.Pelmont.BaseValueObject]", 1);
}

TEST_F(ConfigStoreTest, ACommitIsReadBackWithItsRowsInOrder) {
    config->Init("", true, Document("1", R"({"Id": "plum", "Price": 3}, {"Id": "a \"fig\"\n"})"));
    config->CommitConfig();
    const auto restarted = Create<TestConfigManager>();
    restarted->Init("gc");
    EXPECT_EQ(ToJson(restarted->GetVOList<FruitVO>()), ToJson(config->GetVOList<FruitVO>()));
    EXPECT_EQ(restarted->GetConfigSerializer()->GetVersion(), "1");
}

TEST_F(ConfigStoreTest, LastingRowsAreReadAgainOnlyWhenTheirTableHasChanged) {
    const auto settingIn = [&](std::string_view fruits, std::string_view settings) {
        config->Init(
            "", true,
            Format(R"({{"Fruits": [{0}], "Settings": [{{"Id": "Favourite", "Value": "fig"}}{1}], "Other": []}})", fruits, settings));
        return GameEngine::GetVO<SettingVO>("Favourite");
    };
    const auto first = settingIn("", "");
    EXPECT_EQ(settingIn(R"({"Id": "plum"})", ""), first);
    EXPECT_TRUE(GameEngine::GetVO<FruitVO>("plum"));
    EXPECT_NE(settingIn("", R"(, {"Id": "ConfigVersion", "Value": "2"})"), first);
    EXPECT_EQ(config->GetVO<SettingVO>("ConfigVersion")->Value, "2");
}

TEST_F(ConfigStoreTest, ADownloadReplacesTheTablesAndIsStoredAsItCame) {
    config->Init("", true, Document("1", R"({"Id": "plum"})"));
    cdn.files.Set("/config_2", Gzip::Compress(Document("2"), 1));
    EXPECT_EQ(DownloadConfig("2"), "loaded");
    EXPECT_FALSE(GameEngine::GetVO<FruitVO>("plum"));
    EXPECT_EQ(Files::Read(config->PersistentConfigPath()), cdn.files["/config_2"]);
    EXPECT_EQ(VersionAfterRestart(), "2");
}

TEST_F(ConfigStoreTest, OfTwoRowsWithOneIdTheFirstIsKeptAndTheDownloadCounts) {
    config->Init("", true, Document("1"));
    cdn.files.Set("/config_2", Gzip::Compress(Document("2", R"({"Id": "fig", "Price": 1}, {"Id": "fig", "Price": 2}, {"Id": "plum"})")));
    EXPECT_EQ(DownloadConfig("2"), "loaded");
    EXPECT_EQ(GameEngine::GetVO<FruitVO>("fig")->Price, 1);
    EXPECT_TRUE(GameEngine::GetVO<FruitVO>("plum"));
    EXPECT_EQ(VersionAfterRestart(), "2");
    ExpectError("Two rows have the id [fig] in table [Fruits]");
}

TEST_F(ConfigStoreTest, ABadDownloadChangesNothingAndLeavesCommitsSuspended) {
    config->Init("", true, Document("1"));
    cdn.files = {{"/config_empty", ""},
                 {"/config_plain", Document("2")},
                 {"/config_blank", Gzip::Compress("")},
                 {"/config_cut", Gzip::Compress(Document("2").substr(0, 40))},
                 {"/config_list", Gzip::Compress("[]")},
                 {"/config_row", Gzip::Compress(Document("2", R"(["fig"])"))}};
    for (const char* version : {"missing", "empty", "plain", "blank", "cut", "list", "row"}) {
        EXPECT_EQ(DownloadConfig(version), "failed") << version;
        EXPECT_EQ(Settings::Text("ConfigVersion"), "1") << version;
        ExpectError("Error downloading game config version", 1);
        ForgetErrors();
    }
    config->CommitConfig(true);
    EXPECT_EQ(VersionAfterRestart(), "built-in");
}

TEST_F(ConfigStoreTest, ADownloadThatCannotBeStoredFailsAndReloads) {
    cdn.files.Set("/config_2", Gzip::Compress(Document("2")));
    const Files::SimulatedFullDisk fullDisk;
    EXPECT_EQ(DownloadConfig("2"), "failed");
    EXPECT_EQ(Reloads(), 1);
    ExpectError("gc.bytes");
    ForgetErrors(); // the full disk also prevents the count of launches from being stored
}

TEST_F(ConfigStoreTest, SettingsConvertByTheirKind) {
    SetSettings({{"blanks", " 42 "}, {"commas", "1,500"}, {"real", "1,000.5"}, {"shout", "TRUE"}, {"one", "1"}, {"list", "5&& 7&"}});
    EXPECT_EQ(Settings::Int("blanks"), 42);
    EXPECT_EQ(Settings::Float("real"), 1000.5f);
    EXPECT_TRUE(Settings::Flag("shout"));
    EXPECT_THAT(Settings::Texts("list"), testing::ElementsAre("5", " 7"));
    EXPECT_EQ(Settings::IntOr("missing", 3), 3);

    EXPECT_EQ(Settings::IntOr("commas", 3), 0);
    EXPECT_FALSE(Settings::Flag("one"));
    ExpectError("Attempting to convert", 2);
    EXPECT_ANY_THROW(Settings::Text("missing"));
}

TEST_F(ConfigStoreTest, TheCheckingRootLoadsAConfigurationAndLogsToItsFile) {
    struct CheckingRoot : InternalBaseGameEngine {
        Ptr<IGameConfigManager> CreateConfigManager() override { return Create<TestConfigManager>(); }
        Ptr<ILocalizationManager> CreateLocalizationManager() override { return Create<TestLocalizationManager>(); }
        Ptr<IAssetsManager> CreateAssetsManager() override { return nullptr; }
    };
    using Validator = BaseConfigControllerValidator<FruitsController>;
    FrameLoop::Reset();
    Resources::Add("text", "JSON/Localization/EN-US", "{}");
    const std::string log = TemporaryFolder() + "/results/log.txt";
    SceneObject::Create("root")->Add<CheckingRoot>()->InitEngine("gc", log, Document("7", R"({"Id": "fig"})"));

    EXPECT_FALSE(Validator::HasOrphanElements<FruitsController>({"fig"}));
    EXPECT_TRUE(Validator::HasOrphanElements<FruitsController>({"fig", "pear"}));
    EXPECT_TRUE(Validator::HasNullElements({"fig", ""}));
    EXPECT_THAT(Files::Read(log).value(), testing::HasSubstr("\nILocalizationManager initialized.\n"));
}

TEST_F(PlayerStateStoreTest, ARecordIsKeptUnderItsInterfaceAndCanChangeItsId) {
    const auto owner = GameEngine::GetStateController<PurseController>();
    owner->UpdateData(Create<PurseTO>("guest", 1));
    owner->UpdateData(Create<PurseTO>("me", 2), "guest");
    EXPECT_FALSE(GameEngine::GetTO<IPurse>("guest"));
    EXPECT_TRUE(GameEngine::GetTO<IPurse>("me"));
    EXPECT_FALSE(GameEngine::GetTO<PurseTO>("me"));
    ExpectError("There was no registered state controller found for TO", 1);
}

TEST_F(PlayerStateStoreTest, DeferredCommitsWriteOnceAtTheEndOfTheInterval) {
    Commit(1, false);
    Commit(2, false);
    Commit(3, false);
    StepSeconds(9.9);
    EXPECT_EQ(state->StoredCoins(), 1);
    StepSeconds(0.2);
    EXPECT_EQ(state->StoredCoins(), 3);

    Commit(4, false);
    Commit(5, false);
    WallClock::Advance(TimeSpan::FromHours(-1));
    Step(3);
    EXPECT_EQ(state->StoredCoins(), 5) << "the clock was set back";

    Commit(6, false);
    Commit(7, false);
    Device::SetPaused(true);
    Step();
    EXPECT_EQ(state->StoredCoins(), 7);
}

TEST_F(PlayerStateStoreTest, ACommitSoonAfterADeferredOneDoesNotWaitForItsDisk) {
    Commit(1, false);
    Commit(2, false);
    Step();
    ASSERT_TRUE(StepUntil([] { return !storeWrites.IsIdle(); }, 11));
    Commit(3, false);
    EXPECT_THAT(*Files::Read(state->PersistentPlayerStatePath()), testing::HasSubstr(R"("Coins": 1)"));
    Step(3);
    EXPECT_EQ(state->StoredCoins(), 3);
}

TEST_F(PlayerStateStoreTest, AnInvalidStateEndsAllWritesEvenOneThatWaits) {
    Commit(1, true);
    Commit(2, false);
    state->ClearAllControllersData();
    state->CommitState(true);
    ExpectError("Invalid state, aborting state write", 1);
    Commit(3, true);
    StepSeconds(11);
    EXPECT_EQ(state->StoredCoins(), 1);
}

TEST_F(PlayerStateStoreTest, ACommitInPlayDoesNotWaitForTheDiskAndTellsOfItsFailure) {
    Commit(1, false);
    EXPECT_EQ(state->StoredCoins(), 1);
    StepSeconds(11);
    const Files::SimulatedFullDisk fullDisk;
    Commit(2, false);
    EXPECT_TRUE(Errors().IsEmpty());
    Step(3);
    ExpectError("state.json");
    ForgetErrors(); // the restart that follows cannot store anything either
    EXPECT_EQ(state->StoredCoins(), 1);
}

TEST_F(PlayerStateStoreTest, ADamagedFileFallsBackToTheBackupAndNeverReplacesIt) {
    Commit(1, true);
    Commit(2, true);
    for (const char* damage : {"{\"Purses\": [", "", "{}"}) {
        Files::Write(state->PersistentPlayerStatePath(), damage);
        EXPECT_EQ(state->StoredCoins(), 1) << damage;
        Commit(3, true);
        EXPECT_EQ(state->StoredCoins(), 3);
    }
    Files::Delete(state->PersistentPlayerStatePath());
    EXPECT_EQ(state->StoredCoins(), 1);
}

TEST_F(PlayerStateStoreTest, AProcessKilledWhileItCommitsLeavesWholeFiles) {
    const auto commitBoth = [&](std::int64_t number) {
        Commit(number, true);
        SetSetting("ConfigVersion", number);
        config->CommitConfig(true);
    };
    std::int64_t finished = 0;
    commitBoth(finished);
    std::mt19937 random(7);

    for (int round = 0; round < 200; ++round) {
        int progress[2];
        ASSERT_EQ(pipe(progress), 0);
        const pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0) {
            close(progress[0]);
            for (std::int64_t number = finished + 1;; ++number) {
                commitBoth(number);
                if (write(progress[1], &number, sizeof number) < 0) _exit(1);
            }
        }
        close(progress[1]);
        ASSERT_EQ(read(progress[0], &finished, sizeof finished), ssize_t{sizeof finished});
        usleep(random() % 4000);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (read(progress[0], &finished, sizeof finished) > 0) {
        }
        close(progress[0]);

        ASSERT_THAT(state->StoredCoins(), testing::AnyOf(finished, finished + 1));
        ASSERT_THAT(VersionAfterRestart(), testing::AnyOf(ToText(finished), ToText(finished + 1)));
        ++finished;
    }
    EXPECT_FALSE(WasLogged("Could not read")) << "a backup was needed";
}

TEST_F(StorageFullTest, FailedWritesShareOnePopupWhoseButtonReloads) {
    const auto state = Create<PurseStore>();
    GameEngine::RegisterService<IPlayerStateManager>(state);
    state->GetController<PurseController>()->UpdateData(Create<PurseTO>("me", 1));
    {
        const Files::SimulatedFullDisk fullDisk;
        state->CommitState(true);
        state->CommitState(true);
    }
    ExpectError("state.json", 2);
    StepSeconds(1);
    EXPECT_EQ(Reloads(), 0);

    const auto popups = Scene::Root().GetAllInChildren<BaseModalPopupView>();
    ASSERT_EQ(popups.Count(), 1);
    for (const auto& label : popups.First()->DynamicsTexts()) EXPECT_THAT(label->Text(), testing::Not(testing::HasSubstr("NOT_FOUND")));
    popups.First()->OwnerSceneObject().Find("primaryButton")->Get<Button>()->Click();
    Step();
    EXPECT_EQ(Reloads(), 1);
}

TEST_F(LocalizationTest, ADownloadedVersionIsLiveAtOnceAndOutlivesARestart) {
    const auto document = [](const char* version) {
        return Format(R"({{"Strings": [{{"Id": "LocalizationVersion", "Value": "{0}"}}]}})", version);
    };
    const auto versionAfterRestart = [&] {
        texts->InitLocally("texts/", TemporaryFolder() + "/");
        return texts->Version();
    };
    Resources::Add("text", "texts/EN-US", document("1"));
    cdn.files = {{"/texts_2", Gzip::Compress(document("2"))}, {"/texts_3", Gzip::Compress("{\"Strings\": [{")}};
    EXPECT_EQ(versionAfterRestart(), "1");
    EXPECT_EQ(texts->GetString("Spin"), "Spin_NOT_FOUND");

    EXPECT_EQ(DownloadTexts("2"), "loaded");
    EXPECT_EQ(DownloadTexts("3"), "failed");
    ExpectError("Error downloading localization version [3]");
    ForgetErrors();
    EXPECT_EQ(texts->GetString("LocalizationVersion"), "2");
    EXPECT_EQ(versionAfterRestart(), "2");
    const std::string app = std::exchange(Device::Facts().appVersion, "99.0.0");
    EXPECT_EQ(versionAfterRestart(), "1") << "an updated app begins with its own words";
    Device::Facts().appVersion = app;

    Files::Write(texts->PersistentLocalizationPath(), "{");
    EXPECT_EQ(versionAfterRestart(), "1");
}

TEST_F(LocalizationTest, LabelsShowTheirKeysTextOrKeepTheirOwn) {
    SetText("Spin", "SPIN!");
    const auto panel = Instantiate(R"({"children": {
        "bound":   { "text": "-", "BaseLocalizedText": { "localizationKey": "Spin" } },
        "inline":  { "text": "@Spin" },
        "dynamic": { "text": "-", "BaseLocalizedText": { "isDynamicText": true } },
        "unknown": { "text": "-", "BaseLocalizedText": { "localizationKey": "Stop" } } }})");
    Step();
    EXPECT_THAT(panel->GetAllInChildren<Label>().Select([](const auto& label) { return label->Text(); }),
                testing::ElementsAre("SPIN!", "SPIN!", "-", "-"));
    ExpectError("unknown</color> Localization Key Stop was not found");
}

}
