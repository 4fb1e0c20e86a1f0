#include "engine/core/files/Files.h"
#include "engine/core/files/Gzip.h"
#include "engine/platform/Device.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/gateway/GameLaunchRecords.h"
#include "framework/ui/popups/BaseModalPopupView.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/services/SlotsState.h"
#include "game/data/player/PlayerStateManager.h"
#include "game/features/quests/QuestsManager.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/StaticHost.h"
#include "tests/support/Traces.h"

#include <filesystem>

// Errors of the backend and the connection while a player is at a machine. He must be able to play on.
namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;

struct TroubleInPlayTest : MachineFixture {
    void SitDown() { Enter("SavannaHunt"); }

    static List<std::string> PopupTitles() {
        return Scene::Root().GetAllInChildren<BaseModalPopupView>().Select(
            [](const Ref<BaseModalPopupView>& popup) { return popup->OwnerSceneObject().Find("window/title")->Get<Label>()->Text(); });
    }
    static std::string Localized(std::string_view key) { return GameEngine::GetLocalizedString(key); }
    static void AwaitPopup() { Play("wait for window/primaryButton \n wait 1s"); }

    static void RestartWith(std::string_view button) {
        const auto run = Stats();
        Tap(button);
        if (!StepUntil([&] { return !run; }, 2)) Throw("The button did not restart the game");
    }

    testing::AssertionResult PlaysOn() {
        AwaitStart();
        if (const auto agrees = IsInSync(); !agrees) return agrees;
        SitDown();
        PlayOutcome("lose");
        return IsInSync();
    }
};

TEST_F(TroubleInPlayTest, ARequiredConfigurationTakesBackTheOpenSpinAndCountsAfterTheRestart) {
    SitDown();
    const std::string tables = WithRows(backend.Core().Config().Text(), JsonValue::Parse(R"({"Settings": [
        {"Id": "ConfigVersion", "Value": "9.6.1.0"}, {"Id": "XPCoinsConversion", "Value": "1"}]})"));
    StaticHost cdn("cdn.test");
    cdn.files.Set("/ClientConfigs/game_config_9_6_1_0.bytes", Gzip::Compress(tables));
    GameEngine::AssetsManager()->UpdateCdnUrl("http://cdn.test/");
    backend.Core().Config().Use(tables);
    backend.Core().Faults().requiredConfigVersion = "9.6.1.0";

    const auto run = Stats();
    Spin();
    StepSeconds(4);
    EXPECT_THAT(PopupTitles(), ElementsAre(Localized("GameConfigUpdateTitle")));
    WallClock::Advance(TimeSpan::FromHours(-1)); // corrects the device's clock, which must not delay the restart
    ASSERT_TRUE(StepUntil([&] { return !run; }, 2));
    AwaitStart();
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins);

    ASSERT_TRUE(PlaysOn());
    ASSERT_EQ(replies.Count(), 1);
    EXPECT_EQ(Stats()->XP(), replies[0].cost);
}

TEST_F(TroubleInPlayTest, ASmallCallThatIsRefusedCostsNeitherTheSpinNorTheWayHomeThatLeaveWithIt) {
    const auto askInVain = [&] {
        backend.Command("fail 1 checkForNewQuest");
        Quests().CheckForNewQuest({});
    };
    SitDown();
    askInVain();
    PlayOutcome("lose");
    askInVain();
    const auto modules = GameEngine::GetService<CorvaneGameModulesManger>();
    modules->LoadPlayerHome();
    EXPECT_TRUE(StepUntil([&] { return modules->IsInLobby(); }));
    EXPECT_TRUE(IsInSync());
    ExpectError("A service in the batch returned an error", 2);
}

TEST_F(TroubleInPlayTest, AForcedResultCodeShowsItsPopupWhichLeadsBackIntoTheGame) {
    const struct {
        const char *fault, *title, *restartButton, *supportButton;
    } cases[] = {{"13", "ServerMaintanenceTitle", "primaryButton"},
                 {"213", "PlayerBannedTitle", "secondaryButton", "primaryButton"},
                 {"2005 spinV2", "MultipleDeviceDetectedTitle", "primaryButton"},
                 {"1 4", "ConnectionErrorTitle", "primaryButton", "secondaryButton"}};
    SetSetting("CustomerSupportURL", "https://support.example/");
    SitDown();
    for (const auto& [fault, title, restartButton, supportButton] : cases) {
        SCOPED_TRACE(fault);
        const std::int64_t coins = Stats()->RegularCurrency();
        backend.Command(Format("fail {0}", fault));
        Spin();
        AwaitPopup();
        EXPECT_THAT(PopupTitles(), ElementsAre(Localized(title)));
        ForgetErrors();
        if (supportButton) Tap(supportButton), AwaitPopup();

        RestartWith(restartButton);
        AwaitStart();
        EXPECT_EQ(Stats()->RegularCurrency(), coins);
        ASSERT_TRUE(PlaysOn());
    }
}

TEST_F(TroubleInPlayTest, AShortBreakOnlyDelaysTheSpinWhichIsPaidOnce) {
    SitDown();
    for (const std::string fault : {"http", "silence", "lose", "cut", "damage", "echo"}) {
        SCOPED_TRACE(fault);
        replies.Clear();
        const std::int64_t coins = Stats()->RegularCurrency();
        backend.Command("fail " + fault + " spinV2");
        Spin();
        WaitIdle();
        ExpectError("Retrying execution", 1);
        ForgetErrors();
        ASSERT_EQ(replies.Count(), 1);
        EXPECT_EQ(Stats()->RegularCurrency(), coins - replies[0].cost + replies[0].won);
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(TroubleInPlayTest, ALongBreakEndsInThePopupAndLosesNoWin) {
    SitDown();
    const std::string id = Stats()->PlayerId();
    Ask("bigWin");
    backend.Command("delay 1000");
    Spin();
    ASSERT_TRUE(StepUntil([&] { return !replies.IsEmpty(); }, 1));
    backend.Kill();
    AwaitPopup();
    EXPECT_THAT(PopupTitles(), ElementsAre(Localized("ConnectionErrorTitle")));

    // The next start fails before the player is loaded. The link to the support must still name him.
    Kill();
    backend.Start();
    backend.Command("fail damage Environment");
    Launch();
    AwaitPopup();
    Tap("secondaryButton");
    EXPECT_THAT(Device::OpenedAddresses(), ElementsAre(testing::HasSubstr("?PID=" + id)));
    ForgetErrors();

    Tap("primaryButton");
    AwaitStart();
    EXPECT_GT(replies[0].won, 0);
    EXPECT_EQ(Stats()->RegularCurrency(), StartCoins - replies[0].cost + replies[0].won);
    EXPECT_TRUE(PlaysOn());
}

// He resumes a game whose machine must be downloaded first. What the game fetches meanwhile still lists the round as unfinished. When he
// has played it to its end, the lobby must not offer it again.
TEST_F(TroubleInPlayTest, AResumedGameThatIsOverIsNotOfferedAgainWhateverWasFetchedDuringItsLoad) {
    EnterAndSpin("MoonLamp", "freeGames");
    PlayUntil([&] { return replies.Count() == 3; });
    Kill();
    std::filesystem::remove(DataFolder() + "/bundle_cache/MoonLamp");
    Start();
    ASSERT_TRUE(SlotsState::Get().HasUnfinishedGame());

    backend.ForgetRequests();
    backend.Command("delay 1000");
    GameEngine::GetService<CorvaneGameModulesManger>()->ResumeCasinoGame();
    ASSERT_TRUE(StepUntil([&] { return backend.CountRequests("MoonLamp") > 0; }));
    backend.Command("delay 0");
    ASSERT_TRUE(StepUntil([] { return !SlotsState::Get().HasUnfinishedGame(); }, 0.5));
    Stats()->RequestFetchStateIfInLobby();
    Play("wait machine");
    WaitIdle();
    Play("leave \n wait 2s");
    EXPECT_THAT(PopupTitles(), ElementsAre());
    EXPECT_TRUE(IsInSync());
}

TEST_F(TroubleInPlayTest, ASpinThatArrivesAfterItsGameWasKilledIsNotPlayed) {
    SitDown();
    backend.Command("fail silence spinV2");
    Spin();
    ASSERT_TRUE(StepUntil([&] { return backend.CountRequests("spinV2") == 1; }));
    HttpRequest late = backend.Requests().Last();
    Restart();
    SitDown();
    Ask("lose");
    backend.Core().OnRequest(late);
    EXPECT_TRUE(IsInSync());

    for (HttpHeader& header : late.headers)
        if (header.name == GameLaunchesHeader) header.value = "tablet";
    backend.Core().OnRequest(late);
    EXPECT_FALSE(IsInSync()) << "his other device can't play";
}

TEST_F(TroubleInPlayTest, AReloadAtAnyStageOfASpinLeavesNoTrace) {
    const auto reload = [&] {
        GameEngine::Reload();
        AwaitStart();
        StepSeconds(3);
    };
    SitDown();
    reload();
    const List<std::string> ofAFreshLobby = Traces();

    // Reloads before the request is sent, before its reply, while the reels turn, and while the win is celebrated.
    for (const int frames : {0, 1, 12, 100}) {
        SCOPED_TRACE(frames);
        SitDown();
        Ask("bigWin");
        Spin();
        Step(frames);
        ASSERT_FALSE(Machine()->IsAtRest());
        reload();
        EXPECT_THAT(TracesSince(ofAFreshLobby), ElementsAre());
        EXPECT_TRUE(IsInSync());
    }
}

// Covers the backend as well: it runs in this process, so its messages come into the same log.
TEST_F(TroubleInPlayTest, ThePlayersSecretReachesNoLogReportOrFile) {
    const std::string secret = ToText(Stats()->PlayerSecret());
    SitDown();
    for (const char* fault : {"http", "cut", "damage", "echo"}) {
        backend.Command(Format("fail {0} spinV2", fault));
        PlayOutcome("lose");
    }
    ++Stats()->PlayerStatsTO()->RegularCurrency;
    GameEngine::GetService<PlayerStateManager>()->ValidateStateWithServer({}, CasinoGamesEnum::None, true, "");
    StepSeconds(5);
    ExpectError("out of sync.\nServer TO");
    backend.Command("fail damage fetchPlayerState");
    backend.Command("fail cut fetchPlayerState");
    Restart();
    StepSeconds(60);
    ForgetErrors();

    EXPECT_FALSE(WasLogged(secret));
    EXPECT_GT(backend.CountRequests("clientLogger/log"), 0);
    for (const HttpRequest& request : backend.Requests().Where([](const auto& each) { return !Text::Contains(each.url, "executeBatch"); }))
        EXPECT_FALSE(Text::Contains(request.url + request.body, secret)) << request.url;
    ASSERT_TRUE(Files::Exists(DataFolder() + "/analytics.jsonl"));
    for (const auto& file : std::filesystem::recursive_directory_iterator(DataFolder()))
        EXPECT_FALSE(Text::Contains(file.path().string() + Files::Read(file.path()).value_or(""), secret)) << file.path();
}

}
}
