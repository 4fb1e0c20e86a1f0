#include "framework/services/assets/views/AssetExtensions.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/features/tournaments/WonList.h"
#include "game/features/tournaments/mini/MiniTournamentManager.h"
#include "game/features/tournaments/window/TournamentView.h"
#include "game/lobby/rooms/SubLobbies.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/tournaments/TournamentsTest.h"
#include "tests/support/OtherDevice.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::HasSubstr;

struct TournamentScreenTest : TournamentsTest {
    static void Open() {
        Stats()->OnOneTimePopupDisplayed("TournamentsIntro");
        Press("LobbyBottomBarTournamentTimer/leaderboardButton");
    }
    static void CloseRules() { Press("TournamentInfoPopup/continueButton"), Play("wait for rulesButton"); }
    static std::string Prize(std::string_view view, int tile) {
        const std::string path = Format("{0}/rewardTiles{1}/", view, tile);
        return TextOf(path + "rankText") + " " + TextOf(path + "progressiveValueText");
    }
};

TEST_F(TournamentScreenTest, ACupRunsFromItsCountdownToAPrizeThatIsPaidOnce) {
    StartIn("Big Hit", "starts 20");
    Open();
    Play("wait for rulesButton \n expect tournamentInfoTimerView/titleText ENDED");
    EXPECT_FALSE(IsShown("TournamentInfoPopup")) << "the last one has ended";
    Press("TournamentView/closeButton");

    Skip("tournament starts 2");
    Play("wait for TournamentTierNotification/dismissButton \n expect TournamentTierNotification/message You play in the Bronze league.");
    Press("TournamentTierNotification/dismissButton");
    Skip("tournament ends 600");
    backend.Command("tournament rank 2");
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Open();
    Play("wait for TournamentInfoPopup/continueButton \n expect excludedText Mystery jackpots • Bought bonuses");
    EXPECT_EQ(Prize("TournamentInfoPopup", 0), Prize("quickInfoView", 0)) << "where it has grown to";
    StepSeconds(60);
    EXPECT_EQ(Prize("TournamentInfoPopup", 0) + "|" + Prize("TournamentInfoPopup", 3),
              "1<sup>st</sup> 150,000|4<sup>th</sup> – 5<sup>th</sup> 75,000");
    CloseRules();
    EXPECT_FALSE(IsShown("TournamentInfoPopup"));
    EXPECT_THAT(analytics->Take(), HasSubstr("open_tournaments tournament_type='LargestWinInRegularSpin'"));

    const std::int64_t before = Coins();
    const std::string id = Cup()->Id();
    Skip("tournament ends 12");
    backend.ForgetRequests();
    Play("wait 15s \n tap TournamentView/closeButton \n wait for collectButton \n expect rankText 2nd PLACE \n expect rewardText 125,000 "
         "\n wait 500ms");
    EXPECT_EQ(backend.CountRequests("checkForPlayerWin"), 1);
    EXPECT_EQ(backend.CountRequests("getTournamentLeaderBoard"), 1) << "the open board, every ten seconds";
    const Ref<Button> collect = ScriptPlayer::FindShown("collectButton")->Get<Button>();
    collect->Click(), collect->Click();
    StepSeconds(5);
    EXPECT_EQ(ShownCoins(), before + 125'000);
    EXPECT_THAT(analytics->Take(), HasSubstr(Format("tournament_id='{0}' reward_type='Coins' reward_amount=125000L", id)));
    EXPECT_TRUE(IsInSync());
    EXPECT_TRUE(IsUsable());
}

TEST_F(TournamentScreenTest, WhoPlaysElsewhereReadsWhichMachineCounts) {
    StartIn("Pepper Party", "starts 20");
    Play("enter SavannaHunt \n wait idle");
    Skip("tournament starts 1");
    Play("wait for TournamentTierNotification/dismissButton \n expect TournamentTierNotification/title Tournament at Scorch Pepper");
}

TEST_F(TournamentScreenTest, ASlowBoardIsExplainedButNoWaitIsFromTheStart) {
    StartIn("Big Hit");
    for (const char* next : {"TournamentInfoPopup/continueButton", "currentButton"}) {
        backend.Command("fail silence getTournamentLeaderBoard");
        if (IsShown("previousButton")) Press("previousButton");
        else Open();
        Play("wait 3s \n expect loading/wheel");
        EXPECT_FALSE(IsShown("loading/notice"));
        Play("wait 4s \n expect loading/notice/label " + GameEngine::GetLocalizedString("LoadingSlowly"));
        Play(Format("wait for {0} within 60s", next));
        EXPECT_FALSE(IsShown("loading/wheel"));
        if (!IsShown("TournamentInfoPopup")) continue;
        backend.Command("delay 2000");
        Press("TournamentInfoPopup/continueButton");
        Play("wait 1s \n expect rulesButton \n wait 3s");
        EXPECT_TRUE(IsShown("rulesButton")) << "the board stays until the next one is there";
        backend.Command("heal");
    }
    ForgetErrors();
}

TEST_F(TournamentScreenTest, AKillDuringTheClaimNeitherLosesThePrizeNorPaysItTwice) {
    StartIn("Big Hit");
    for (const char* fault : {"fail silence claimTournamentReward", "fail lose claimTournamentReward"}) {
        SCOPED_TRACE(fault);
        backend.Command("tournament win 1");
        Restart();
        const std::int64_t before = Coins();
        Play("wait for collectButton");
        backend.Command(fault);
        Press("collectButton"), StepSeconds(1);
        Restart();
        if (Text::Contains(fault, "silence")) Press("collectButton");
        StepSeconds(1);
        EXPECT_FALSE(IsShown("collectButton"));
        EXPECT_EQ(Coins(), before + 150'000);
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(TournamentScreenTest, APrizeThatHisOtherDeviceHasCollectedIsNotCountedOnceMore) {
    StartIn("Big Hit");
    const struct {
        const char *command, *service;
        char separator;
    } cases[] = {{"tournament", "tournamentsService", WonList::Scheduled}, {"mini", "miniTournamentsService", WonList::Mini}};
    for (const auto& [command, service, separator] : cases) {
        SCOPED_TRACE(command);
        for (const char* change : {"on", "win 1"}) backend.Command(Format("{0} {1}", command, change));
        Restart();
        Play("wait for collectButton");
        const std::int64_t before = Coins();
        const std::string won = GameEngine::GetService<ITournaments>()->WonTournaments() + MiniTournaments().WonMiniTournaments();
        OtherDevice(backend).Play(Format("{0}/claimTournamentReward", service), won.substr(0, won.find(separator)) + "/1/null");
        Play("fetch \n wait 3s");
        const std::int64_t paid = Coins();
        EXPECT_GT(paid, before);
        Tap("collectButton");
        for (int look = 0; look < 15; ++look, StepSeconds(0.3)) EXPECT_LE(ShownCoins(), paid);
        EXPECT_EQ(ShownCoins(), paid);
        EXPECT_FALSE(IsShown("collectButton"));
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(TournamentScreenTest, WhosePhoneSleepsAtACupsEndGetsItsPrizeWhenItWakes) {
    StartIn("Big Hit", "ends 30");
    backend.Command("tournament rank 1");
    PutAwayFor(TimeSpan::FromMinutes(1));
    Play("wait for collectButton within 15s \n expect rankText 1st PLACE");
}

TEST_F(TournamentScreenTest, WhoRunsOutOfCoinsIsToldOfThePrizeThatWaitsForHim) {
    SetSetting("LowCoinsThreashold", 0); // otherwise the piggy bank's offer would come first
    StartIn("Coin Rush");
    Play("enter ScorchPepper \n wait idle");
    backend.Command("tournament rank 1");
    backend.Command("offers HappyHour");
    Skip("tournament ends 12");
    StepSeconds(12);
    SetCoins(1);
    Play("tap spinButton \n wait 1s \n expect LowCoinsPopup/Tournaments/amountText 150,000 \n tap LowCoinsPopup/Tournaments \n "
         "wait for collectButton \n expect descriptionText The Coin Rush is over, and nobody was better!");
}

TEST_F(TournamentScreenTest, WhoIsCalledAwayAtACupsEndIsToldOfItsPrizeTooWhenHisCoinsRunOut) {
    SetSetting("LowCoinsThreashold", 0);
    StartIn("Coin Rush", "ends 30");
    Play("enter ScorchPepper \n wait idle");
    backend.Command("tournament rank 1");
    PutAwayFor(TimeSpan::FromMinutes(5));
    StepSeconds(4);
    SetCoins(1);
    Play("tap spinButton \n wait 1s \n expect LowCoinsPopup/Tournaments/amountText 150,000");
}

TEST_F(TournamentScreenTest, ACupThatEndsDuringFreeGamesWaitsInTheLobby) {
    StartIn("Coin Rush", "ends 25");
    backend.Command("tournament rank 1");
    Play("enter SavannaHunt \n wait idle \n backend next freeGames \n tap spinButton \n wait 2s");
    Skip("tournament ends 3");
    Play("wait idle within 300s");
    ASSERT_TRUE(Cup()->TournamentTO()->HasEnded() || Tournaments().PreviousTournament()->TournamentTO()->HasEnded());
    Play("leave \n wait lobby \n wait for collectButton \n expect rankText 1st PLACE");
    Press("collectButton"), StepSeconds(1);
    EXPECT_TRUE(IsInSync());
}

TEST_F(TournamentScreenTest, ASprintsPrizeWaitsForWhoHasLookedAtTheBattlesBoardAndFightsWhileACupEnds) {
    StartIn("Coin Rush");
    backend.Command("mini on");
    Stats()->PlayerStatsTO()->IsProfileSet = 1;
    Stats()->OnOneTimePopupDisplayed("BattleIntro");
    Home()->OpenBattleLobby();
    Play("wait for leaderboardButton \n wait 2s \n tap leaderboardButton \n wait 1s \n enter ScorchPepper \n wait idle");
    backend.Command("mini win 1");
    ASSERT_TRUE(StepUntil([] { return !MiniTournaments().WonMiniTournaments().empty(); }, 5));
    GameEngine::DispatchEvent(TournamentEvents::OnTournamentEnded);
    Play("leave \n wait lobby \n wait for collectButton");
}

TEST_F(TournamentScreenTest, NoCurtainsFallOnTheRoomToWhichHeComesBackWithAPrize) {
    StartIn("Big Hit");
    Home()->OpenHighRollerLobby();
    Play("wait idle \n enter ScorchPepper \n wait idle");
    backend.Command("tournament win 1");
    Play("leave");
    Press("collectButton");
    ASSERT_TRUE(StepUntil([] { return !AreCoinsFlying(); }, 10));
    EXPECT_FALSE(StepUntil([] { return Home()->Rooms().AreCurtainsMoving(); }, 3));
    EXPECT_TRUE(IsUsable());
}

TEST_F(TournamentScreenTest, TheBoardShowsHisNeighboursThePreviousCupAndProfiles) {
    StartIn("Big Hit", "ends 100");
    SetCoins(600'000'000);
    backend.Command("tournament rank 30");
    Open(), CloseRules();
    const auto me = Scene::Root().GetAllInChildren<LeaderboardTileView>().Where([](const auto& tile) {
        return tile->OwnerSceneObject().FindChild("nameText")->template Get<Label>()->Text() == Stats()->CallSign();
    });
    EXPECT_EQ(me.Count(), 1);
    EXPECT_EQ(Scene::Root().GetAllInChildren<LeaderboardTileView>().Count(), 10 + 7);
    EXPECT_EQ(ScriptPlayer::FindShown("tierImage")->Get<AssetIdTracker>()->AssetId, "TournamentTierDiamondIcon");
    EXPECT_EQ(TournamentManager::GetAssetIdForTierSprite("wood"), "TournamentTierBronzeIcon");
    Press("tierButton");
    Play("expect tierText Diamond \n expect tierTooltip/message You play in the Diamond league, for the richest prizes of all!");

    // He taps so fast that the replies come together. Only the board for which he asked last is shown.
    const auto view = Scene::Root().GetInChildren<TournamentView>();
    for (int i = 0; i < 3; ++i) view->OnNavigationButtonClick();
    Play("wait for currentButton \n expect leaderboardSeparator/labelText PREVIOUS TOURNAMENT \n wait 1s");
    EXPECT_EQ(Scene::Root().GetAllInChildren<LeaderboardListView>().Count(), 1);
    EXPECT_EQ(Prize("quickInfoView", 1), "2<sup>nd</sup> 3,125,000");

    const std::string leader = TextOf("rank1/nameText");
    Press("rank1");
    Play(Format("wait for ProfilePopup_v2/closeButton \n expect primaryStatsView/name {0}", leader));
    EXPECT_TRUE(IsShown("tierStatsViews0/parentTransforms2") || IsShown("tierStatsViews1/parentTransforms2"));
    Home()->CloseWindow("Tournaments"), Step();
    EXPECT_FALSE(IsShown("ProfilePopup_v2"));
}

TEST_F(TournamentScreenTest, AnOpenBoardFollowsTheRaceWhileItsPrizesGrowOn) {
    StartIn("Coin Rush");
    Open(), CloseRules();
    const std::string prize = Prize("quickInfoView", 0);
    backend.Command("tournament rank 1");
    StepSeconds(11);
    EXPECT_EQ(TextOf("rank1/nameText"), Stats()->CallSign());
    EXPECT_GT(Prize("quickInfoView", 0), prize);
}

TEST_F(TournamentScreenTest, WhoBuysHisWayIntoAHigherLeagueOverAnOpenBoardReadsItsNameAndItsPrizes) {
    StartIn("Coin Rush");
    Open(), CloseRules();
    Play("expect tierText Bronze");
    SetCoins(20'000'000);
    StepSeconds(11);
    Play("expect tierText Gold");
    Press("rulesButton");
    StepSeconds(60);
    EXPECT_EQ(Prize("TournamentInfoPopup", 0), "1<sup>st</sup> 600,000");
}

TEST_F(TournamentScreenTest, ThePrizesOfABoardGrowNoMoreOnceItsCupIsOver) {
    StartIn("Coin Rush", "ends 5");
    Open(), CloseRules();
    EXPECT_NE(Prize("quickInfoView", 0), "1<sup>st</sup> 150,000");
    Play("wait 5s \n expect tournamentInfoTimerView/titleText ENDED");
    EXPECT_EQ(Prize("quickInfoView", 0), "1<sup>st</sup> 150,000");
}

TEST_F(TournamentScreenTest, ACupKeepsItsPrizesAndItsBoardWhenOthersBeginWhileHeLooksAtIt) {
    StartIn("Coin Rush", "ends 5");
    SetCoins(600'000'000);
    Open(), CloseRules();
    WallClock::Advance(TimeSpan::FromMinutes(4));
    StepSeconds(15);
    ASSERT_NE(Cup()->TournamentTO()->Title, "Coin Rush");
    Press("rulesButton");
    Play("wait for TournamentInfoPopup/continueButton");
    EXPECT_EQ(Prize("TournamentInfoPopup", 0), "1<sup>st</sup> 3,750,000");

    // Hours later this cup is no longer on the schedule. Its board must stay.
    WallClock::Advance(TimeSpan::FromHours(3));
    StepSeconds(15);
    CloseRules();
    Play("expect rank1");
}

TEST_F(TournamentScreenTest, ABetterRankAfterASpinBringsItsToast) {
    StartIn("Coin Rush", "ends 200");
    backend.Command("tournament rank 40");
    Play("enter ScorchPepper \n wait idle \n backend next lose lose \n tap spinButton \n wait 1s \n wait idle");
    EXPECT_FALSE(IsShown("TournamentRankNotification"));
    backend.Command("tournament rank 1");
    Play("tap spinButton \n wait for TournamentRankNotification/dismissButton \n expect TournamentRankNotification/value 1 \n expect "
         "TournamentRankNotification/title Coin Rush \n expect congratulationsText");
    EXPECT_FALSE(IsShown("TournamentRankNotification/keepSpinningText"));

    // A toast announces a rank only if it is better than the last one that was announced. He was first in this tournament, but this must
    // not count in the next one, where he climbs from rank 40 to rank 4.
    Play("tap TournamentRankNotification/dismissButton \n wait idle");
    Skip("tournament ends 0");
    Play("backend next lose lose lose \n tap spinButton \n wait 1s \n wait idle");
    Skip("tournament ends 200");
    for (const char* rank : {"40", "4"}) {
        backend.Command(Format("tournament rank {0}", rank));
        Play("tap spinButton \n wait 1s \n wait idle");
    }
    Play("wait for TournamentRankNotification/dismissButton \n expect TournamentRankNotification/value 4");
}

TEST_F(TournamentScreenTest, WhoClimbsTwiceInFreeGamesReadsHisLatestPlaceAfterThem) {
    StartIn("Coin Rush");
    Play("enter SavannaHunt \n wait idle \n backend next freeGames \n tap spinButton \n wait 2s");
    for (const int rank : {20, 1}) GameEngine::Dispatch<TournamentRankEvent>(rank, "");
    Play("wait for TournamentRankNotification/dismissButton within 300s \n expect TournamentRankNotification/value 1");
}

}
}
