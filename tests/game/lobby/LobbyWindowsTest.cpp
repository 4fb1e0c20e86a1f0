#include "game/lobby/windows/LobbyWindows.h"

#include "backend/players/Account.h"
#include "engine/platform/Device.h"
#include "game/features/deeplinks/DeepLinksContract.h"
#include "game/features/pushnotifications/PushNotificationsContract.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/rooms/SubLobbies.h"
#include "game/notifications/MessageBox.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

List<JsonValue> fills;
Delegate<void(bool)> pendingRefresh;

const LobbyWindow::Hooks NotingWindow{.fill = [](auto, auto, const JsonValue& parameters) { fills.Add(parameters); },
                                      .assetIds = [](const JsonValue&) { return List<std::string>{"LobbyBackground"}; }};

LobbyWindow::Hooks NotingResult() {
    LobbyWindow::Hooks hooks = *LobbyWindow::Of("TournamentResult");
    hooks.fill = NotingWindow.fill;
    hooks.assetIds = NotingWindow.assetIds;
    return hooks;
}

struct LobbyWindowsTest : LobbyScreenTest {
    LobbyWindowsTest() { fills.Clear(); }
    ~LobbyWindowsTest() override { pendingRefresh = {}; }

    static Ptr<ScriptedTournaments> AddTournaments() {
        const auto tournaments = ScriptedTournaments::Register();
        tournaments->active = ScriptedTournaments::Between("", -9, 3600);
        tournaments->byId = {{"running", tournaments->active}, {"over", ScriptedTournaments::Between("", -9, -1)}};
        tournaments->games = {GameOf("ScorchPepper")};
        return tournaments;
    }
};

TEST_F(LobbyWindowsTest, AWindowIsExplainedOnceHidesTheContentAndGivesItBack) {
    LobbyWindow::Hooks explained = NotingWindow;
    explained.firstUse = {"featurePopup", "$ClansFUEKey", FirstUse::AtAnyLevel};
    const LobbyWindow clans("Clans", explained), inbox("Inbox", NotingWindow);
    Start();
    Home()->OpenClansView();
    EXPECT_EQ(fills.Count(), 0);
    Press("continueButton");
    const Ref<BaseViewComponent> view = Home()->Windows().ViewOf("Clans");
    ASSERT_TRUE(view);
    EXPECT_FALSE(Home()->GamesListView()->IsVisible());

    Home()->OpenClansView();
    Step();
    EXPECT_EQ(Home()->Windows().ViewOf("Clans"), view) << "opened again, it is kept";
    Home()->OpenInboxView();
    Step();
    EXPECT_FALSE(view) << "one window at a time";
    Home()->CloseWindow("Inbox");
    EXPECT_TRUE(IsUsable());

    Restart();
    Home()->OpenClansView();
    EXPECT_EQ(fills.Count(), 4);
}

TEST_F(LobbyWindowsTest, AToastGivesWayToAWindowAndTheNextWaitsForItsEnd) {
    Start();
    const auto tellOfTier = [] { GameEngine::Dispatch<TournamentTierEvent>("Silver"); };
    tellOfTier();
    Play("expect TournamentTierNotification \n tap inboxButton \n wait for InboxView/closeButton");
    EXPECT_FALSE(IsShown("TournamentTierNotification"));
    tellOfTier();
    Play("wait 1s");
    EXPECT_FALSE(IsShown("TournamentTierNotification"));
    Press("InboxView/closeButton");
    Play("wait 1s \n expect TournamentTierNotification");
}

TEST_F(LobbyWindowsTest, AWindowThatCannotBeOpenedLeavesAUsableLobby) {
    const auto keep = [](const JsonValue&, Delegate<void(bool)> done) { pendingRefresh = done; };
    const auto [fill, assetIds] = std::pair(NotingWindow.fill, NotingWindow.assetIds);
    const struct {
        const char* what;
        LobbyWindow::Hooks hooks;
        void (*then)();
        bool isTold;
    } cases[] = {
        {"inactive", {.fill = fill, .isActive = [] { return false; }}, nullptr, false},
        {"no asset", {.fill = fill, .assetIds = [](const JsonValue&) { return List<std::string>{"unknown"}; }}, nullptr, true},
        {"refresh fails", {.fill = fill, .assetIds = assetIds, .refresh = keep}, [] { pendingRefresh(false); }, true},
        {"refresh is dropped", {.fill = fill, .assetIds = assetIds, .refresh = keep}, [] { pendingRefresh = {}; }, true},
        {"fill throws", {.fill = [](auto, auto, const JsonValue&) { Throw("unknown row"); }, .assetIds = assetIds}, nullptr, false}};
    Start();
    for (const auto& [what, hooks, then, isTold] : cases) {
        SCOPED_TRACE(what);
        const LobbyWindow inbox("Inbox", hooks);
        Home()->OpenInboxView();
        if (then) {
            EXPECT_TRUE(GameEngine::UIManager()->HasBlockerSpinner());
            then();
        }
        EXPECT_EQ(PopupTitle(), isTold ? Localized("LobbyWindowFailedTitle") : "");
        if (isTold) Press("primaryButton");
        EXPECT_TRUE(IsUsable());
    }
    EXPECT_EQ(fills.Count(), 0);
    ExpectError("unknown");
    EXPECT_FALSE(Home()->OpenWindow("Imbox"));
    ExpectError("Imbox");
}

TEST_F(LobbyWindowsTest, AQueuedWindowThatFailsIsNotTriedAgain) {
    const LobbyWindow card("Scratcher", {.fill = NotingWindow.fill,
                                         .assetIds = NotingWindow.assetIds,
                                         .refresh = [](const JsonValue&, Delegate<void(bool)> done) { done(false); }});
    const LobbyPopupCheck check(LobbyCheck::PendingScratcher, [](PlayerHomeView& lobby) { return lobby.OpenWindow("Scratcher"); });
    Start();
    Press("primaryButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(LobbyWindowsTest, TheFeatureChoosesItsExplanationAStepAfterItAndItsViewAfterTheRefresh) {
    static Delegate<void()> goOn;
    static bool isFresh;
    isFresh = false;
    const LobbyWindow journey(
        "Journey", {.fill = NotingWindow.fill,
                    .assetIds = [](const JsonValue&) { return List<std::string>{isFresh ? "featureWindow" : "LobbyBackground"}; },
                    .chooseFirstUse =
                        [] {
                            return FirstUse{"featurePopup", "ChosenIntro"};
                        },
                    .afterFirstUse = [](Delegate<void()> done) { goOn = done; },
                    .refresh = [](const JsonValue&, Delegate<void(bool)> done) { pendingRefresh = done; },
                    .needsRefresh = [] { return !isFresh; }});
    SetSetting("FeaturePopupMinimumLevel", 1);
    Start();
    Home()->OpenJourneyView();
    Press("continueButton");
    EXPECT_TRUE(Stats()->WasOneTimePopupDisplayed("ChosenIntro"));
    EXPECT_FALSE(pendingRefresh);
    std::exchange(goOn, {})();
    Step();
    isFresh = true;
    std::exchange(pendingRefresh, {})(true);

    Press("featureWindow/helpButton");
    Press("continueButton");
    Press("featureWindow/closeButton");
    EXPECT_TRUE(IsUsable());

    Home()->OpenJourneyView();
    EXPECT_EQ(fills.Count(), 2) << "no explanation, step or refresh is due now";
}

TEST_F(LobbyWindowsTest, AStepOnClosingMayShowMoreAndTheOpenerIsToldOnceInTheEnd) {
    LobbyWindow::Hooks hooks = NotingWindow;
    hooks.closed = [](PlayerHomeView& lobby, const JsonValue& cardsLeft) { return cardsLeft.AsInt() > 0 && lobby.OpenWindow("Scratcher"); };
    const LobbyWindow card("Scratcher", hooks);
    Start();
    int told = 0;
    Home()->OpenWindow("Scratcher", {}, {this, [&] { told += Home()->GamesListView()->IsVisible(); }});
    Home()->CloseWindow("Scratcher", 1);
    EXPECT_EQ(std::pair(fills.Count(), told), std::pair(2, 0));
    Home()->CloseWindow("Scratcher", 0);
    EXPECT_EQ(told, 1);

    Home()->OpenWindow("Scratcher");
    Home()->CloseWindow("Scratcher", 0);
    EXPECT_EQ(told, 1);
}

TEST_F(LobbyWindowsTest, AnInvitationKeepsALongPauseFromRestartingTheGame) {
    const LobbyWindow invitational("Invitational", NotingWindow);
    SetSetting("ReloadAppIfBackgroundedForMs", 60'000);
    Start();
    const Ref<PlayerHomeView> home = Home();
    const auto stayAway = [] {
        PutAwayFor(TimeSpan::FromHours(1));
        StepSeconds(3);
    };
    Device::OpenLink("corvane-vq://invitational"), Step();
    stayAway();
    ASSERT_TRUE(home && home->Windows().ViewOf("Invitational"));
    home->CloseWindow("Invitational");
    stayAway();
    EXPECT_FALSE(home);
}

TEST_F(LobbyWindowsTest, AMiniResultIsShownOnceAndItsRemovalSparesTheOthers) {
    const LobbyWindow result("TournamentResult", NotingResult());
    Start();
    AddTournaments()->SetWonMiniTournaments("5#100,,odd,15#2#5#100,15#100,25#3#700");
    ASSERT_TRUE(Home()->PopupQueue().Show(LobbyCheck::WonTournament));
    Home()->ContinueQueueOrShowContent(); // as the store does when it is closed
    EXPECT_EQ(fills.Count(), 1) << "he hasn't collected the first";
    EXPECT_FALSE(Home()->GamesListView()->IsVisible());
    for (int i = 0; i < 3; ++i) Home()->CloseWindow("TournamentResult");
    const auto told = fills.Select(
        [](const JsonValue& won) { return Format("{0} {1} {2}", won["TID"].AsText(), won["RANK"].AsInt(), won["REWARD"].AsInt()); });
    EXPECT_THAT(told, testing::ElementsAre("5 -1 100", "15 -1 100", "25 3 700"));
    EXPECT_TRUE(IsUsable());
}

TEST_F(LobbyWindowsTest, ACupsPrizeWaitsForTheEndOfAWindowOverTheGames) {
    LobbyWindow::Hooks bankOverGames = NotingWindow;
    bankOverGames.traits = LobbyWindow::OverContent | LobbyWindow::NothingAfter;
    const LobbyWindow result("TournamentResult", NotingResult()), bank("PiggyBank", bankOverGames);
    Start();
    const auto tournaments = AddTournaments();
    Home()->OpenPiggyBankView(true);
    tournaments->won = "over@1";
    GameEngine::DispatchEvent(TournamentEvents::OnTournamentEnded);
    StepSeconds(3);
    EXPECT_TRUE(Home()->Windows().ViewOf("PiggyBank"));
    EXPECT_FALSE(Home()->Windows().ViewOf("TournamentResult"));
    Home()->CloseWindow("PiggyBank");
    StepSeconds(2);
    EXPECT_TRUE(Home()->Windows().ViewOf("TournamentResult"));
}

// On a weak phone, the lobby's bars are hidden while he chooses a bet.
TEST_F(LobbyWindowsTest, TheBarsComeBackWhateverTakesALauncherAway) {
    const LobbyWindow result("TournamentResult", NotingResult()), invitational("Invitational", NotingWindow);
    Start();
    GameEngine::SetIsSdPerformance(true);
    const auto tournaments = AddTournaments();
    const auto open = [] {
        Play("tap SharedTileFrame/selectButton \n wait for betButton0");
        EXPECT_FALSE(CanTap("settingsButton"));
    };
    {
        SCOPED_TRACE("cup");
        open();
        tournaments->won = "over@1";
        GameEngine::DispatchEvent(TournamentEvents::OnTournamentEnded);
        StepSeconds(1);
        EXPECT_EQ(fills.Count(), 0) << "he is choosing";
        Press("launcherListView/closeButton"), StepSeconds(1);
        EXPECT_EQ(fills.Count(), 1);
        EXPECT_TRUE(CanTap("settingsButton")) << "where the coins fly";
        tournaments->won = "";
        Home()->CloseWindow("TournamentResult");
        EXPECT_TRUE(IsUsable());
    }
    {
        SCOPED_TRACE("link");
        open();
        Device::OpenLink("corvane-vq://invitational"), StepSeconds(1);
        Press("launcherListView/closeButton"), StepSeconds(1);
        EXPECT_EQ(fills.Count(), 2);
        Home()->CloseWindow("Invitational");
        EXPECT_TRUE(IsUsable());
    }
}

TEST_F(LobbyWindowsTest, AResultThatCannotBeShownLeavesAUsableLobby) {
    const auto fill = [](auto, auto, const JsonValue&) { Throw("broken"); };
    const auto unknown = [](const JsonValue&) { return List<std::string>{"unknown"}; };
    Start();
    AddTournaments()->won = "over@1,";
    for (const bool hasAsset : {true, false}) {
        LobbyWindow::Hooks hooks = NotingResult();
        hooks.fill = fill;
        if (!hasAsset) hooks.assetIds = unknown;
        const LobbyWindow result("TournamentResult", hooks);
        Home()->MakeDue(LobbyCheck::WonTournament), StepSeconds(1);
        if (!hasAsset) Press("primaryButton");
        EXPECT_TRUE(IsUsable());
    }
    ExpectError("broken");
    ExpectError("unknown");
}

TEST_F(LobbyWindowsTest, TheInvitationalRoomIsLeftForItsWindowAndAPrizeComesAfterThat) {
    const LobbyWindow result("TournamentResult", NotingResult());
    Start();
    const auto tournaments = AddTournaments();
    tournaments->active->IsBlackjack = true;
    Home()->OpenInvitationalLobby();
    Play("wait idle \n wait for tableButton0");
    tournaments->won = "over@2";
    Play("tap backButton \n wait idle \n wait gone Curtains \n expect InvitationalInactiveModal");
    EXPECT_EQ(fills.Count(), 0);
    EXPECT_FALSE(ScriptPlayer::FindShown("tableButton0")) << "the choice of tables belongs to the room";
    Press("InvitationalInactiveModal/closeButton");
    EXPECT_EQ(fills.Count(), 1);
}

TEST_F(LobbyWindowsTest, TournamentsOpenUnexplainedWhileTheyAreSwitchedOff) {
    Start();
    SetSetting("AllowTournament", false);
    Home()->OpenTournamentsView();
    Press("TournamentView/closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(LobbyWindowsTest, TheDaysLoginIsReportedOnceWithWhatLedToIt) {
    Start();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    const auto follow = [](const char* id) {
        return [id] { GameEngine::Dispatch<DeepLinksManagerEvent>(DeepLinkEvents::OnDeepLinkReceived, id); };
    };
    const std::pair<std::function<void()>, const char*> days[] = {
        {[] {}, "organic"},
        {follow("email-spring-1"), "email"},
        {follow("spring"), "DeepLink"},
        {[] { GameEngine::DispatchEvent(CorvanePushNotificationsEvent::OnPushNotificationClicked); }, "PushNotification"},
        {[] { GameEngine::DispatchEvent(CorvanePushNotificationsEvent::OnLocalNotificationClicked); }, "LocalNotification"}};
    for (const auto& [open, source] : days) {
        WallClock::Advance(TimeSpan::FromHours(25));
        open();
        analytics->Take();
        for (int i = 0; i < 2; ++i) Home()->ContinueQueueOrShowContent();
        EXPECT_EQ(analytics->Take(), Format("daily_login_event source='{0}'", source));
    }
}

TEST_F(LobbyWindowsTest, AWonTournamentWaitsUntilItHasEnded) {
    const LobbyWindow result("TournamentResult", NotingResult());
    for (const auto& [entries, isShown] : {std::pair{"running@1,over@2", false}, {"odd, over @ 3", true}}) {
        Restart();
        AddTournaments()->won = entries;
        EXPECT_EQ(Home()->PopupQueue().Show(LobbyCheck::WonTournament), isShown) << entries;
    }
    ASSERT_EQ(fills.Count(), 1);
    EXPECT_EQ(fills[0].ToText(), R"({"TID":"over","RANK":3,"TIER":"","REWARD":-1})");
}

TEST_F(LobbyWindowsTest, ARoomIsEnteredBehindCurtainsKeptOverAGameAndLeftByItsButton) {
    Start();
    GameEngine::GameServicesManager()->UnregisterService<ITournaments>(false);
    Home()->OpenBattleLobby();
    Play("wait 2s");
    EXPECT_TRUE(CorvaneEngine::IsStandard()) << "there are no tournaments";

    AddTournaments();
    for (const GameMode room : {GameMode::HighRoller, GameMode::Invitational, GameMode::TeamMiniTournaments}) {
        SCOPED_TRACE(NameOf(room));
        Home()->Rooms().Open(room);
        Step(3);
        EXPECT_TRUE(CorvaneEngine::IsStandard()) << "until the curtains have closed";
        Play("wait idle");
        EXPECT_EQ(CorvaneEngine::GameMode(), room);
        EXPECT_FALSE(ScriptPlayer::FindShown("LobbyBottomBar"));

        Play("enter ScorchPepper \n leave \n wait idle");
        EXPECT_EQ(CorvaneEngine::GameMode(), room);
        Play("tap backButton \n wait idle \n wait gone Curtains");
        if (room == GameMode::Invitational) Press("InvitationalInactiveModal/closeButton");
        Play("expect LobbyBottomBar");
        EXPECT_TRUE(CorvaneEngine::IsStandard());
        EXPECT_TRUE(IsUsable());
    }
}

TEST_F(LobbyWindowsTest, CurtainsOpenOnARoomBehindAPopupAndDoNotFallWhenThatHasClosed) {
    Start();
    Home()->OpenHighRollerLobby();
    Play("wait idle \n enter ScorchPepper \n wait idle");
    static int asked;
    asked = 0;
    const LobbyPopupCheck popup(LobbyCheck::UnfinishedGame, [](PlayerHomeView&) { return asked++ == 0; });
    Play("leave \n wait idle");
    ASSERT_EQ(asked, 1);
    Home()->ContinueQueueOrShowContent();
    EXPECT_FALSE(StepUntil([] { return Home()->Rooms().AreCurtainsMoving(); }, 2));
    EXPECT_TRUE(IsUsable());
    Play("tap backButton \n wait idle \n wait gone Curtains \n expect LobbyBottomBar");
}

TEST_F(LobbyWindowsTest, ARoomWhoseTournamentEndedDuringTheGameIsLeft) {
    Start();
    const auto tournaments = AddTournaments();
    Home()->OpenInvitationalLobby();
    Play("wait idle \n enter ScorchPepper");
    tournaments->active = ScriptedTournaments::Between("", -9, -1);
    Play("leave \n wait idle \n expect LobbyBottomBar");
    EXPECT_TRUE(CorvaneEngine::IsStandard());
}

TEST_F(LobbyWindowsTest, WhatIsOpenOverARoomGoesWithItAndAMessageStays) {
    Start();
    for (const auto& [isProfileSet, window] : {std::pair(0, "NewProfile"), {1, "ProfilePopup_v2"}}) {
        SCOPED_TRACE(window);
        Stats()->PlayerStatsTO()->IsProfileSet = isProfileSet;
        Home()->OpenPlayerProfile();
        Play(Format("wait for {0}/closeButton", window));
        ShowMessageBox({.title = "LauncherFailedTitle", .content = "LauncherFailedContent", .confirmText = "Okay"});
        // This machine turns the picture upright. If the window stayed open, its closeButton would lie outside the picture, and he could
        // never close it.
        Play("enter PepperFiesta \n wait idle");
        EXPECT_FALSE(IsShown(window));
        Press("primaryButton");
        Play("wait 1s \n tap bingoButton \n wait for BingoView/closeButton \n leave");
        EXPECT_TRUE(IsUsable());
    }
}

}
}
