#include "game/casino/config/SlotsConfigVO.h"
#include "game/features/tournaments/mini/MiniTournamentsState.h"
#include "game/features/tournaments/mini/widgets/MiniTournamentView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/tournaments/TournamentsTest.h"
#include "tests/game/features/tournaments/WidgetCheck.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(MiniTournamentRecordsTest, ThePoolIsSharedByRank) {
    const auto prizes = [](const char* json, const List<int>& ranks) {
        return ranks.Select([&](int rank) { return FromJson<MiniTournamentDetailsTO>(json)->RewardAmountForRank(rank, 1'000'000); });
    };
    EXPECT_THAT(prizes(R"({"MiniTournamentTO": {"MiniTournamentType": "solo", "Prizes": [30, 20, 10]}, "NumberOfWinners": 10})",
                       {0, 1, 3, 4, 10, 11}),
                ElementsAre(0, 300'000, 100'000, 57'142, 57'142, 0));
    EXPECT_THAT(prizes(R"({"MiniTournamentTO": {"MiniTournamentType": "Team"}, "TeamRewards": {"Top3Rewards": [500, 300, 100]}})", {2, 4}),
                ElementsAre(300, 0));
    EXPECT_FALSE(FromJson<MiniTournamentDetailsTO>(R"({"MiniTournamentTO": {"Id": "mt10@1_2"}})")->IsOf("mt1"));
}

TEST(MiniTournamentRecordsTest, TheWidgetShowsTheLeaderWhomToPassAndThePlayer) {
    const auto row = [](int rank) {
        const auto made = Create<LeaderboardPlayerTO>();
        made->Rank = rank;
        return rank > 0 ? made : nullptr;
    };
    for (const auto& [rank, shown] : {std::pair{0, "1 2 3"}, {2, "1 2 3"}, {7, "1 6 7"}, {10, "1 9 10"}, {12, "1 10 12"}}) {
        const MiniTournamentDetailsTO details{.NumberOfWinners = 10,
                                              .TopThreePlayers = {row(1), row(2), row(3)},
                                              .MyEntity = row(rank),
                                              .PrevEntity = row(rank - 1),
                                              .LowestRankedWinner = row(10)};
        EXPECT_EQ(Text::Join(MiniTournamentView::PlayersToShow(details)->Select([](const auto& each) { return each->Rank; }), " "), shown);
    }
}

struct MiniTournamentsTest : TournamentsTest {
    void StartWith(std::string_view when) {
        backend.Command("mini on");
        backend.Command(Format("mini {0}", when));
        Start();
    }
    // Moves the backend's clock as the command `mini` says: "ends 470" moves it to 470 seconds before the end of the mini tournaments. The
    // client's clock follows with the next reply.
    void Skip(std::string_view when) {
        backend.Command(Format("mini {0}", when));
        TournamentCheckForWinService.Send("none");
        StepSeconds(1);
    }
    static void EnterTeamRoom() { Home()->OpenMiniTournamentTeamLobby(), StepSeconds(3); }
    static Ref<BaseSlotsMachineView> Machine() { return Scene::Root().GetInChildren<BaseSlotsMachineView>(); }
    static std::int64_t Win() {
        Play("wait idle \n backend next win \n tap spinButton \n wait 1s \n wait idle \n wait 1s");
        return Machine()->Data()->AllWinnings();
    }
    static Ptr<MiniTournamentDetailsTO> Standings(const char* id) {
        return MiniTournaments().GetDetails(MiniTournaments().GetConfig(id)->CurrentDetailsId());
    }
    int Polls() const { return backend.CountRequests("getMiniTournamentLeaderBoard"); }
};

TEST_F(MiniTournamentsTest, CyclesAreCountedFromTheEpochAndTheTeamRoomHasItsOwnBets) {
    Start();
    backend.Core().Clock().Set(1'704'110'850'000); // 12:07:30
    TournamentCheckForWinService.Send("none");
    StepSeconds(1);
    GameEngine::GetStateController<MiniTournamentsState>()->Records().MiniTournamentsConfigTO = FromJson<MiniTournamentsConfigTO>(R"({
        "MinGapInMinutes": 5, "Tournaments": [
        {"Id": "mt1", "TimeInMinutes": 10, "MiniTournamentType": "Team", "CasinoGames": ["ScorchPepperSlots"], "BetLevels": [8, 2, 1]},
        {"Id": "gap", "TimeInMinutes": 5, "MiniTournamentType": "Team", "CasinoGames": ["ScorchPepperSlots"], "BetLevels": [2, 3, 5]},
        {"Id": "later", "StartEpochSecond": 1804110400, "TimeInMinutes": 10, "MiniTournamentType": "Solo",
         "CasinoGames": ["ScorchPepperSlots"], "BetLevels": [1]}]})");
    MiniTournamentManager& minis = MiniTournaments();
    minis.RefreshConfig();
    EXPECT_EQ(minis.GetConfig("mt1")->CurrentDetailsId(), "mt1@1704110400_1704111000");
    EXPECT_TRUE(minis.GetConfig("mt1")->Live());
    EXPECT_FALSE(minis.GetConfig("gap")->Live());
    EXPECT_EQ(minis.GetConfig("gap")->NextStartTime(), DateTime::FromUnixMilliseconds(1'704'111'000'000));
    EXPECT_FALSE(minis.FindActiveConfigForGameId("ScorchPepperSlots", 1, MiniTournamentTypeEnum::Solo));
    EXPECT_EQ(MiniTournament(Create<MiniTournamentTO>(), 0).CurrentStartTime(), DateTime::UnixEpoch());

    const SlotsConfigVO& game = *GameEngine::GetVO<SlotsConfigVO>("ScorchPepper");
    const auto multipliersOf = [&](const List<int>& levels) {
        return levels.Select([&](int level) { return game.GetMultiplierFromBetLevel(level); });
    };
    EXPECT_EQ(minis.FindBetMultipliersForGame(game), multipliersOf({1, 2, 3, 5, 8}));
    EXPECT_EQ(minis.FindBetMultipliersForLauncher(game.CasinoGamesEnum()), multipliersOf({1, 2, 3, 5}));
    EXPECT_THAT((List<std::pair<int, int>>{{7, 3}, {8, 3}, {24, 4}, {25, 4}, {1, 5}}.Select(
                    [&](const auto& asked) { return minis.IsBetLevelUnlocked(asked.first, asked.second, game); })),
                ElementsAre(false, true, false, true, true));
}

TEST_F(MiniTournamentsTest, SpinsMoveTheStandingsTheNextCycleResetsThemAndThePrizeWaitsInTheLobby) {
    StartWith("ends 200");
    Play("enter ScorchPepper \n wait idle \n wait 1s \n expect placeText LIVE \n tap tabButton \n wait 1s \n"
         "expect MiniTournamentView/statusText LIVE");
    Play("expect entryViewContainers2/titleText 3rd");
    const std::int64_t won = Win();
    EXPECT_EQ(Standings("sprint")->MyEntity->Score, won);
    Play("expect entryViewContainers1/titleText 3rd \n expect entryViewContainers2/isPlayerTransforms0");

    SCOPED_TRACE("climbing to the first rank");
    backend.Command("mini rank 1");
    Play("tap foldButton \n wait 1s \n backend next lose \n tap spinButton \n wait 300ms \n tap tabButton \n wait 700ms");
    EXPECT_FALSE(IsShown("entryViewContainers0/isPlayerTransforms0")) << "the reels still turn";
    Play("wait idle \n wait 1s \n expect entryViewContainers0/isPlayerTransforms0 \n"
         "tap foldButton \n wait 1s \n expect placeText 1st \n tap tabButton \n wait 1s");
    Standings("sprint")->NumberOfWinners = 6; // those after the third share a line
    Play("tap prizeButton \n wait 1s");
    EXPECT_EQ(TextOf("remainderRangeText"), "4th – 6th");
    Press("MiniTournamentInfoView/continueButton");

    SCOPED_TRACE("from cycle to cycle");
    const std::string cycle = Standings("sprint")->Id();
    Skip("ends 2");
    Play("wait 2s \n expect MiniTournamentView/statusText NEXT IN");
    EXPECT_THAT(MiniTournaments().WonMiniTournaments(), testing::StartsWith(cycle + "#1#")) << "the socket has told it";
    Skip("starts 3");
    backend.ForgetRequests();
    Play("wait 1s \n expect MiniTournamentView/statusText NEXT IN \n wait 4s");
    EXPECT_EQ(Polls(), 1);
    EXPECT_FALSE(IsShown("isPlayerTransforms0"));
    StepSeconds(4);
    EXPECT_EQ(Polls(), 2);

    SCOPED_TRACE("collecting the prize");
    Play("leave \n wait lobby \n wait for collectButton \n expect rankText 1st PLACE");
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    const std::int64_t before = Coins();
    Press("collectButton"), StepSeconds(1);
    EXPECT_GT(Coins(), before);
    EXPECT_THAT(analytics->Take(),
                HasSubstr(Format("win_amount={0}L mini_tournament_team='' mini_tournament_type='Solo'", Coins() - before)));
    MiniTournaments().Claim(cycle, 1, 0), StepSeconds(1);
    EXPECT_TRUE(IsInSync());
    EXPECT_TRUE(IsUsable());
}

TEST_F(MiniTournamentsTest, WhoIsBackInTheLobbyWhenHisSprintEndsGetsItsPrizeThere) {
    StartWith("ends 100");
    Play("enter ScorchPepper \n wait idle");
    Win();
    backend.Command("mini rank 1");
    Restart();
    Play("enter ScorchPepper \n wait idle \n leave \n wait lobby \n wait 12s");
    Skip("ends 1");
    Play("wait for collectButton within 15s \n expect rankText 1st PLACE");
}

TEST_F(MiniTournamentsTest, APrizeIsToldAtTheMachineThoughARequestComesJustAsTheSprintEnds) {
    StartWith("ends 100");
    Play("enter ScorchPepper \n wait idle");
    Win();
    for (const char* change : {"rank 1", "ends 0"}) backend.Command(Format("mini {0}", change));
    backend.Command("mini score 0"); // settles what is due, as any request does
    StepSeconds(1);
    EXPECT_NE(MiniTournaments().WonMiniTournaments(), "");
}

TEST_F(MiniTournamentsTest, WhatHeHasWonInAnHourAtAMachineIsOnePrizeInTheLobby) {
    StartWith("ends 100");
    Play("enter ScorchPepper \n wait idle");
    for (int cycle = 0; cycle < 6; ++cycle) {
        backend.Command("mini rank 1");
        Skip("ends 1");
        StepSeconds(2);
        Skip("starts 0");
    }
    Play("leave \n wait lobby \n wait for collectButton \n expect descriptionText You've won prizes in several mini tournaments!");
    const std::int64_t before = Coins();
    Press("collectButton"), StepSeconds(2);
    EXPECT_GT(Coins() - before, 6 * 3000);
    EXPECT_FALSE(IsShown("TournamentResultPopup"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(MiniTournamentsTest, AMysteryJackpotIsAWinInASprint) {
    StartWith("ends 400");
    Play(
        "enter ScorchPepper \n wait idle \n tap betUpButton \n backend jackpot next MysteryLobby \n backend next lose \n tap spinButton \n "
        "wait 6s");
    ASSERT_GT(Machine()->Data()->MysteryProgressivesWins, 0);
    ASSERT_TRUE(Standings("sprint")->MyEntity);
    EXPECT_EQ(Standings("sprint")->MyEntity->Score, Machine()->Data()->MysteryProgressivesWins);
}

TEST_F(MiniTournamentsTest, TheChoiceOfAutoSpinsLiesAboveTheOpenStandings) {
    StartWith("ends 400");
    Play("enter StripeFang \n wait idle \n wait 1s \n tap tabButton \n wait 1s \n hold spinButton 1s \n wait 1s \n "
         "tap autoSpinSelector/buttonsArr2 \n wait 1s");
    EXPECT_GT(Machine()->NumberOfAutoSpins(), 0);
}

TEST_F(MiniTournamentsTest, AnotherBetLeadsToItsOwnTournamentAndOneThatIsGoneTakesItsWidgetAlong) {
    StartWith("ends 400");
    SetLevel(10);
    Play("enter ScorchPepper 25 \n wait idle");
    EXPECT_FALSE(Standings("sprintPlus"));
    Press("betUpButton"), StepSeconds(1);
    EXPECT_TRUE(Standings("sprintPlus"));

    backend.Command("fail 6004 getMiniTournamentLeaderBoard");
    Press("betDownButton"), StepSeconds(1);
    EXPECT_FALSE(MiniTournaments().GetConfig("sprint"));
    EXPECT_FALSE(IsShown("MiniTournamentView"));
    ForgetErrors();
}

TEST_F(MiniTournamentsTest, TheTeamRoomNamesTheChestsThatItsBetsMayDrop) {
    AddRows(R"({"SlotSpinChestDrop": [{"Id": "GrandTour3", "CollectionSeasonId": "GrandTour", "SlotBetLevel": 3, "TotalWeight": 1000,
        "RewardDropWeight": "CardChest1~1&CardChest2~1&CardChest3~1&CardChest4~1&CardChest5~1&CardChest6~1"}]})");
    StartWith("ends 400");
    EnterTeamRoom();
    Play("enter ScorchPepper 25 \n wait idle \n tap betUpButton \n wait 1s");
    EXPECT_GE(ScriptPlayer::FindShown("economyItemTooltip/economyItemParent")->ChildCount(), 6);
}

TEST_F(MiniTournamentsTest, WhoRunsOutOfCoinsInARaceIsLedToTheLobbyWhereFreeOnesWait) {
    SetSetting("LowCoinsThreashold", 0); // otherwise the piggy bank's offer would come first
    StartWith("ends 400");
    EnterTeamRoom();
    Play("enter ScorchPepper 25 \n wait idle");
    SetCoins(1);
    Play("tap spinButton \n wait 1s \n tap LowCoinsPopup/lobbyButton \n wait lobby \n wait for inboxButton/face");
}

TEST_F(MiniTournamentsTest, HisWinsCarryATeamToItsGoalWhichEndsTheContestAndPaysHisShare) {
    StartWith("ends 400");
    EnterTeamRoom();
    Play("enter ScorchPepper 25 \n wait idle \n wait 1s \n expect TeamTournamentView/titleText SCORCH PEPPER RELAY \n "
         "expect goalAmountText 900K");
    EXPECT_FALSE(IsShown("visibleWhenAssignedTeam0"));
    EXPECT_EQ(Machine()->ActiveController()->MiniTournamentTeam(), "") << "he has none yet";
    Win();
    const std::string team = Standings("relay")->MyTeam;
    const std::string row = Format("entryViews{0}", List<std::string>{"Red", "Blue", "Yellow"}.IndexOf(team));
    EXPECT_TRUE(IsShown(row + "/visibleWhenAssignedTeam0"));
    EXPECT_EQ(Machine()->ActiveController()->MiniTournamentTeam(), Text::ToLower(team));

    backend.Command("mini score 900000 relay");
    Win();
    const Ptr<MiniTournamentDetailsTO> atGoal = Standings("relay");
    Play(Format("expect {0}/positionText 1<sup>st</sup> \n expect resultShare/amount +{1}", row, FormatCount(atGoal->MyCurrentWinnings())));
    const std::string winners = TextOf("result/sign/label");
    Skip("ends 30");
    Win();
    EXPECT_EQ(ToJson(*Standings("relay")), ToJson(*atGoal)) << "neither he nor the bots score on";

    Skip("starts 1");
    StepSeconds(1);
    EXPECT_FALSE(IsShown("TeamTournamentView/result"));
    EXPECT_FALSE(IsShown("visibleWhenAssignedTeam0"));
    Restart();
    Play("wait lobby \n wait for collectButton \n wait 1s \n expect TournamentResultPopup/title " + winners);
    const std::int64_t before = Coins();
    Press("collectButton"), StepSeconds(1);
    EXPECT_EQ(Coins() - before, atGoal->MyCurrentWinnings());
    EXPECT_TRUE(IsInSync());
}

TEST_F(MiniTournamentsTest, WhoLeavesAWonRaceBeforeItsTimeIsOverGetsHisShareAtOnceAndOnlyOnce) {
    StartWith("ends 400");
    EnterTeamRoom();
    Play("enter ScorchPepper 25 \n wait idle");
    Win();
    backend.Command("mini score 900000 relay");
    Win();
    const std::int64_t share = Standings("relay")->MyCurrentWinnings();
    EXPECT_THAT(MiniTournaments().WonMiniTournaments(), testing::EndsWith(Format("#{0},", share))) << "for when he runs out of coins";
    Play("leave \n wait lobby \n wait for collectButton");
    const std::int64_t before = Coins();
    Press("collectButton"), StepSeconds(1);
    EXPECT_EQ(Coins() - before, share);
    Skip("ends 0");
    StepSeconds(15);
    EXPECT_FALSE(IsShown("TournamentResultPopup"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(MiniTournamentsTest, AnUprightMachineTellsAWonRaceAndItsPrizeToo) {
    StartWith("ends 400");
    SetLevel(100);
    EnterTeamRoom();
    Play("enter PepperFiesta 25 \n wait idle");
    Win();
    backend.Command("mini score 9000000 derby");
    Skip("ends 1");
    StepSeconds(3);
    EXPECT_GT(Standings("derby")->MyCurrentWinnings(), 0);
    Play("expect resultShare/amount +" + FormatCount(Standings("derby")->MyCurrentWinnings()));
}

TEST_F(MiniTournamentsTest, WhoOnlyWatchesARaceSeesItsResultBeforeItEnds) {
    StartWith("ends 77");
    EnterTeamRoom();
    Play("enter SavannaHunt 25 \n wait idle");
    const auto scores = [] { return Standings("derby")->LeaderBoardTeamTOList.Select([](const auto& team) { return team->Score; }); };
    List<std::int64_t> lastSeen;
    ASSERT_TRUE(StepUntil(
        [&] {
            const bool isOver = !MiniTournaments().GetConfig("derby")->Live();
            if (!isOver) lastSeen = scores();
            return isOver;
        },
        80));
    backend.ForgetRequests();
    StepSeconds(3);
    EXPECT_EQ(Polls(), 1);
    EXPECT_EQ(scores(), lastSeen);
}

TEST_F(MiniTournamentsTest, ASprintsSmallestPrizeIsWorthMoreThanASpin) {
    StartWith("ends 1");
    const SlotsConfigVO& game = *GameEngine::GetVO<SlotsConfigVO>("ScorchPepper");
    for (int cycle = 0; cycle < 30; ++cycle) {
        for (const char* id : {"sprint", "sprintPlus", "sprintHigh", "sprintGrand", "sprintTop", "sprintCrown"}) {
            const auto details = FromJson<MiniTournamentDetailsTO>(backend.Command(Format("mini score 0 {0}", id)));
            const std::int64_t highestBet = game.MinBet * game.GetMultiplierFromBetLevel(details->MiniTournamentTO->BetLevels.Last());
            EXPECT_GT(details->RewardAmountForRank(details->NumberOfWinners, details->PoolSize), highestBet) << id;
        }
        backend.Command("mini starts 0");
        backend.Command("mini ends 1");
    }
}

TEST_F(MiniTournamentsTest, AWonTeamRaceIsWorthAboutABetToWhoHasSpunAFewTimes) {
    StartWith("ends 470");
    for (const auto& [race, bet] : {std::pair{"relay", 5'000}, {"derby", 5'000}, {"relayPlus", 25'000}, {"derbyPlus", 25'000}}) {
        const auto details = FromJson<MiniTournamentDetailsTO>(backend.Command(Format("mini score {0} {1}", 13 * bet, race)));
        EXPECT_NEAR(double(details->TeamRewards->MyRewardAmount) / bet, 1, 0.5) << race;
    }
}

TEST_F(MiniTournamentsTest, WhileAWheelWaitsTheWidgetIsLockedAndKeepsItsPrizeSecret) {
    StartWith("ends 400");
    const auto isOn = [] { return IsOn("MiniTournamentView/prizeButton"); };
    Play("enter SnapBlaze \n wait idle \n backend next wheelCoins \n tap spinButton \n wait 12s \n wait for wheelSpinButton \n "
         "tap tabButton \n wait 1s");
    EXPECT_FALSE(isOn());
    EXPECT_FALSE(IsShown("isPlayerTransforms0")) << "he has won nothing yet";
    Play("tap wheelSpinButton \n wait idle within 120s \n wait 1s");
    EXPECT_TRUE(isOn());
    EXPECT_TRUE(IsShown("isPlayerTransforms0"));
}

// RestlessPlayerTest checks on every machine that the widget of a mini tournament covers no reel and no button. But it never enters the
// team room, the part of the lobby for team tournaments.
TEST_F(MiniTournamentsTest, TheTeamRoomsWidgetsCoverNoReelAndNoButton) {
    StartWith("ends 470");
    SetLevel(100);
    EnterTeamRoom();
    for (const char* title : {"SnapBlaze", "PepperFiesta"}) {
        Play(Format("enter {0} 25 \n wait idle \n wait 1s", title));
        ASSERT_TRUE(WidgetCheck::Widget());
        EXPECT_EQ(IsShown("foldButton"), title == std::string_view("SnapBlaze")) << "the race is open until he folds it";
        EXPECT_EQ(WidgetCheck::CoveredReelsAndButtons(), "");
        Play("leave \n wait lobby");
    }
}

TEST_F(MiniTournamentsTest, TheBoardFoldsForAFeatureAndAgainForTheBaseGame) {
    const auto isFolded = [] { return CanTap("tabButton") && !IsShown("MiniTournamentView/board"); };
    StartWith("ends 470");
    Play("enter SavannaHunt \n wait idle \n tap tabButton \n wait 500ms \n backend next freeGames \n tap spinButton \n wait 1s");
    EXPECT_FALSE(isFolded()) << "it would tell that the spin has won a feature";
    Play("wait for freeGamesSequenceView/nextButton \n wait 1s \n tap freeGamesSequenceView/nextButton \n wait 3s");
    EXPECT_TRUE(isFolded());
    Play("tap tabButton \n wait idle within 300s \n wait 1s");
    EXPECT_TRUE(isFolded());
}

// The machine is about to announce respins when he opens the tournament's standings with a tap. They lie behind the announcement, where the
// reels of the respins will be, and so they must close by themselves.
TEST_F(MiniTournamentsTest, TheBoardFoldsWhenAFeaturesReelsComeToItsPlace) {
    StartWith("ends 470");
    Play("enter SacredBells \n wait idle \n backend next bothGridsFull \n tap spinButton");
    ASSERT_TRUE(StepUntil([] { return Machine()->WaitsFor() == "the respins' message" && !Machine()->IsNextButtonMode(); }, 30));
    ScriptPlayer::FindShown("tabButton")->Get<Button>()->Click();
    Play("expect foldButton");
    Press("nextButton");
    ASSERT_TRUE(StepUntil([] { return Machine()->IsAtRest(); }, 5));
    EXPECT_EQ(WidgetCheck::Covered<ReelWindow>(), "");
}

}
}
