#include "game/data/environment/EnvironmentConfig.h"
#include "engine/assets/CookedContent.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "tests/support/GameTest.h"
#include "tests/support/Meddler.h"

namespace Com::Velquor::Corvane {
namespace {

struct EnvironmentConfigTest : UnstartedGameTest {
    ~EnvironmentConfigTest() override { AppBuildSettings::Get() = {}; }

    // Loads a second environment description, beside that of the running game.
    Ptr<EnvironmentConfig> Obtain() {
        const auto environment = Create<EnvironmentConfig>();
        environment->Init({this, [this](bool isSuccess) { reports.Add(isSuccess); }});
        Step(20);
        return environment;
    }

    List<bool> reports;
};

TEST_F(EnvironmentConfigTest, AfterThreeFailedDownloadsThePackedCopyServes) {
    Start();
    // Waits until the lobby has read its tiles from the cooked folder, as the test takes this folder away below.
    ASSERT_TRUE(StepUntil([] { return Scene::Root().GetInChildren<BaseGamesListView>()->IsTilesLoadCompleted(); }, 15));
    backend.ForgetRequests();
    backend.Command("fail http Environment 9");
    const auto environment = Obtain();

    EXPECT_EQ(backend.CountRequests("Environment/9.6.0.json?d="), 3);
    ExpectError("Error downloading environment config [http://backend.test/Environment/9.6.0.json]", 3);
    EXPECT_TRUE(WasLogged("retry#[3]") && !WasLogged("retry#[4]"));
    EXPECT_EQ(environment->ActiveGateway(), "http://127.0.0.1:8080/gateway/");

    CookedContent::SetFolder(TemporaryFolder());
    EXPECT_EQ(Obtain()->ActiveCDNUrl(), "");
    ExpectError("Error downloading environment config", 3);
    ExpectError("Failed to download local environment config", 1);
    EXPECT_THAT(reports, testing::ElementsAre(true, false));
}

TEST_F(EnvironmentConfigTest, OnALineThatSaysNothingThePackedCopyServesAfterHalfAMinute) {
    Start();
    backend.Command("fail silence Environment 3");
    EnvironmentConfig::AskAhead();
    const auto environment = Obtain();
    StepSeconds(30);
    EXPECT_THAT(reports, testing::ElementsAre(true));
    ExpectError("Error downloading environment config", 3);
}

TEST_F(EnvironmentConfigTest, WhatIsAskedDuringTheSplashIsAskedAgainOnlyIfThatFails) {
    for (const bool fails : {false, true}) {
        backend.ForgetRequests();
        if (fails) backend.Command("fail http Environment 1");
        EnvironmentConfig::AskAhead();
        Start();
        EXPECT_EQ(backend.CountRequests("Environment/9.6.0.json?d="), fails ? 2 : 1);
        Kill();
    }
    ExpectError("Error downloading environment config", 1);
}

// Tells the game of a thousand servers to download from (CDNs). The player's id chooses one of them. Until it is known, the game uses the
// first, which is the backend's own. All others have another host name, by which the test knows them.
struct ManyCdns : Meddler {
    using Meddler::Meddler;

    HostReply OnRequest(const HttpRequest& request) override {
        HostReply reply = backend.OnRequest(request);
        if (!Text::Contains(request.url, "Environment/")) return reply;
        JsonValue description = JsonValue::Parse(reply.body);
        for (int i = 1; i < 1000; ++i) description.Ensure("Cdn").Add("http://other.test/cdn/");
        reply.body = description.ToText();
        return reply;
    }
};

TEST_F(EnvironmentConfigTest, OnceThePlayerIsKnownTheGameLoadsFromHisOwnCdn) {
    ManyCdns cdns(backend);
    cdns.StepIn();
    InProcess::Mount("other.test", &cdns);
    Start();
    EXPECT_EQ(GameEngine::AssetsManager()->CdnBaseURL(), "http://other.test/cdn/");
}

TEST_F(EnvironmentConfigTest, ADescriptionThatCannotBeReadStopsTheStartAtOnce) {
    backend.Command("fail damage Environment");
    Launch();
    StepSeconds(2);
    ExpectError("encountered and error serializing environment config", 1);
    ExpectError("CorvaneEngine.OnEnvironmentInitialized failed to init");
    ExpectError("GameConfig not being loaded yet");
    EXPECT_EQ(backend.Requests().Count(), backend.CountRequests("Environment/"));
    EXPECT_EQ(backend.CountRequests("Environment/"), 1);
    EXPECT_TRUE(CanTap("primaryButton"));
}

TEST_F(EnvironmentConfigTest, ADevelopersEnvironmentNeedsNoDownloadAndMayLogMore) {
    EnvironmentConfig::SetEnableDetailedSlotsLogs(true);
    EXPECT_FALSE(EnvironmentConfig::EnableDetailedSlotsLogs());

    AppBuildSettings::Get().ActiveEnvironment = "dev2";
    const auto environment = Obtain();
    EXPECT_THAT(reports, testing::ElementsAre(true));
    EXPECT_EQ(environment->LoggerGateway(), EnvironmentConfig::GetGatewayFromEnvironment("DEV2"));
    EXPECT_TRUE(EnvironmentConfig::EnableDetailedSlotsLogs());
}

TEST_F(EnvironmentConfigTest, APlayersCdnNumberNeverChanges) {
    EXPECT_EQ(EnvironmentConfig::CdnNumberOf("a"), 372029373u);
    EXPECT_EQ(EnvironmentConfig::CdnNumberOf("player-1234"), 307396934u);
    EXPECT_EQ(EnvironmentConfig::CdnNumberOf("zoë🎰"), 2113330866u);
}

}
}
