#include "engine/core/files/Files.h"
#include "game/casino/modules/CasinoGameModule.h"
#include "tests/game/lobby/LobbyScreenTest.h"

namespace Com::Velquor::Corvane {
namespace {

// Plays from the start of the game to a machine and back, only by taps.
struct LobbyJourneyTest : LobbyScreenTest {
    static void OpenLauncher() { Press("ScorchPepperTile"); }
    static void ChooseBet() { Press("betButton0"); }

    void SpinAndComeBack() {
        const int spins = backend.CountRequests("spinV2");
        Play("wait machine \n wait idle \n tap spinButton \n wait idle");
        EXPECT_EQ(backend.CountRequests("spinV2"), spins + 1);
        Press("homeButton");
        Play("wait lobby");
        EXPECT_TRUE(IsUsable());
        EXPECT_TRUE(IsInSync());
    }

    void PlayOnce() {
        OpenLauncher();
        ChooseBet();
        SpinAndComeBack();
    }

    // Expects a popup that says what is wrong. When the backend is back, the popup's button must lead to a game.
    void ExpectAWayOn() {
        Play("wait for primaryButton within 180s");
        EXPECT_THAT(PopupTitle(), testing::AnyOf(Localized("ConnectionErrorTitle"), Localized("CasinoLoadFailedPopupTitle")));
        backend.Start();
        Press("primaryButton");
        Play("wait lobby");
        EXPECT_FALSE(Errors().IsEmpty());
        ForgetErrors();
        EXPECT_TRUE(IsUsable());
        PlayOnce();
    }
};

TEST_F(LobbyJourneyTest, ANewPlayerSpinsAndComesBackAndSoDoesHeOnHisReturn) {
    Start();
    const std::string playerId = Stats()->PlayerId();
    PlayOnce();
    const std::int64_t coins = Stats()->RegularCurrency();

    Restart();
    EXPECT_EQ(Stats()->PlayerId(), playerId);
    EXPECT_EQ(Stats()->RegularCurrency(), coins);
    PlayOnce();
    PlayOnce();
}

TEST_F(LobbyJourneyTest, TheBackendIsCutAtEachStepOfTheStart) {
    Start();
    Kill();
    backend.ForgetRequests();
    Start();
    const int requestsOfAStart = backend.Requests().Count();
    int popups = 0;
    for (int answered = 0; answered < requestsOfAStart; ++answered) {
        SCOPED_TRACE(answered);
        Kill();
        backend.ForgetRequests();
        Launch();
        ASSERT_TRUE(StepUntil([&] { return backend.Requests().Count() >= answered; }));
        backend.Kill();
        // Without the backend, the client tries the address that comes with the app. This one lies outside the process, so it takes real
        // time until the connection is refused. Meanwhile the test steps many frames.
        ASSERT_TRUE(StepUntil([] { return CanTap("primaryButton") || CanTap("ScorchPepperTile"); }, 3600));
        if (CanTap("primaryButton")) ++popups, ExpectAWayOn();
        else backend.Start(), ForgetErrors(); // the lobby has opened, as only the request for push notifications was cut
    }
    EXPECT_GT(popups, 1);
}

TEST_F(LobbyJourneyTest, TheBackendIsCutWhileALauncherOpens) {
    Start();
    Play("wait for ScorchPepperTile");
    backend.Kill();
    OpenLauncher();
    ChooseBet();
    ExpectAWayOn();
}

TEST_F(LobbyJourneyTest, TheBackendIsCutWhileAGameIsEntered) {
    Start();
    OpenLauncher();
    backend.Command("delay 500");
    ChooseBet();
    ASSERT_TRUE(StepUntil([&] { return backend.CountRequests("requestNewGameV2") > 0; }));
    backend.Kill();
    ExpectAWayOn();
}

TEST_F(LobbyJourneyTest, AProfileThatCannotBeLoadedLeavesNoSpinner) {
    Start();
    Stats()->PlayerStatsTO()->IsProfileSet = 1;
    backend.Kill();
    Press("avatarButton");
    EXPECT_TRUE(GameEngine::UIManager()->HasBlockerSpinner());
    Play("wait for primaryButton within 180s");
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());
    ExpectAWayOn();
}

TEST_F(LobbyJourneyTest, TheTourPlaysThrough) {
    backend.Command("social on");
    Launch();
    Scene::Load("Splash");
    ScriptPlayer().Run(Files::Read("scripts/tour.play").value(), "tour.play");
    EXPECT_GT(CasinoGameModule::TotalEarned, 0);
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(LobbyJourneyTest, TheMomentsOfTheMixPlayThrough) {
    backend.Command("social on");
    Launch();
    Scene::Load("Splash");
    ScriptPlayer().Run(Files::Read("scripts/mix.play").value(), "mix.play");
    EXPECT_EQ(Stats()->PlayerLevel(), 2) << "the level-up is one of them";
    EXPECT_TRUE(IsInSync());
}

}
}
