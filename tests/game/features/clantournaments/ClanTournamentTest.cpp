#include "game/features/clantournaments/ClanTournamentManager.h"
#include "game/features/inbox/InboxState.h"
#include "tests/game/features/tournaments/TournamentsTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct ClanTournamentTest : TournamentsTest {
    void StartInClan(std::string_view when) {
        backend.Command("tournament on");
        backend.Command(Format("clancup {0}", when));
        Start();
        backend.Command("clan found Testers");
        SetLevel(12);
        Restart();
        Stats()->OnOneTimePopupDisplayed("ClansIntro");
    }
    static void OpenTab() { Home()->OpenClansView(), Press("tournamentTabButton"); }
    static List<Ptr<InboxMessageTO>> Prizes() {
        return GameEngine::GetStateController<InboxState>()->Records().InboxTO->Messages.Where(
            [](const Ptr<InboxMessageTO>& message) { return message->ClanTournamentRank > 0; });
    }
    static std::string RunId() { return ClanTournamentManager::Find()->CurrentTournamentUniqueId(); }
};

TEST_F(ClanTournamentTest, ItRunsFromItsCountdownToAPrizeThatComesOnce) {
    StartInClan("starts 600");
    OpenTab();
    Press("ClanTournamentInfoPopup/continueButton");
    Play("wait 1s \n expect tournamentInfoTimerView/titleText STARTS IN \n expect noRankingsText");
    Skip("clancup starts 2");
    Play("wait 3s \n expect tournamentInfoTimerView/titleText ENDS IN");
    EXPECT_FALSE(IsShown("ClanTournamentInfoPopup"));

    backend.Command("clancup rank 2");
    backend.Command("usualbet 300000");
    Skip("clancup ends 1");
    backend.ForgetRequests();
    StepSeconds(13);
    EXPECT_EQ(backend.CountRequests("ClanTournamentsLeaderBoard"), 0) << "its grace";
    StepSeconds(8);
    EXPECT_EQ(backend.CountRequests("ClanTournamentsLeaderBoard"), 1);
    Press("quickInfoView/previousButton");
    Play("wait for currentButton \n expect rank2/nameText Testers \n expect tournamentInfoTimerView/titleText ENDED");

    Restart(), Restart();
    ASSERT_EQ(Prizes().Count(), 1);
    EXPECT_EQ(Format("{0} {1} {2}", Prizes()[0]->ClanName, Prizes()[0]->ClanTournamentRank, Prizes()[0]->RewardAmount), "Testers 2 1250000")
        << "more than others get, as he bets 250,000 and more";
}

TEST_F(ClanTournamentTest, WhoStaysInTheLobbyGetsHisPrizeSoonAfterItsEnd) {
    StartInClan("ends 600");
    backend.Command("clancup rank 2");
    Skip("clancup ends 30");
    EXPECT_TRUE(StepUntil([] { return !Prizes().IsEmpty(); }, 70)) << "though he hasn't seen it since the game has started";
}

TEST_F(ClanTournamentTest, WhoPlaysOnAtItsEndIsToldOfHisPrizeWhenHisCoinsRunOut) {
    SetSetting("LowCoinsThreashold", 0); // otherwise the piggy bank's offer would come first
    StartInClan("starts 600");
    Play("enter ScorchPepper \n wait idle");
    for (const char* command : {"clancup starts 0", "clancup rank 1", "clancup ends 0", "next lose lose"}) backend.Command(command);
    for (int spin = 0; spin < 2; ++spin) Play("tap spinButton \n wait 1s \n wait idle");
    SetCoins(1);
    // In the inbox are the coins of the prize and the 250,000 of the welcome message.
    Play("tap spinButton \n wait 1s \n expect LowCoinsPopup/LobbyBarInbox/amountText 1,050,000");
}

TEST_F(ClanTournamentTest, ASpinScoresForTheClanAndNamesTheTournamentWhileOneRuns) {
    StartInClan("ends 9000");
    EXPECT_EQ(RunId(), "N/A");
    const std::int64_t before = Coins();
    Play("enter ScorchPepper \n wait idle \n backend next win \n tap spinButton \n wait 1s \n wait idle");
    const std::int64_t won = Coins() - before + 1000;
    EXPECT_THAT(RunId(), testing::StartsWith("clanCup-"));

    backend.Command("clancup ends 0");
    Play("backend next win \n tap spinButton \n wait 1s \n wait idle");
    EXPECT_EQ(RunId(), "N/A");
    auto board = BackendService<ClanTournamentLeaderBoardServiceResponse>{"tournamentsService", "getPreviousClanTournamentsLeaderBoard"}();
    StepSeconds(1);
    const auto mine = board->MyPage.Find([](const auto& row) { return row->IsDisplayingMyData(); });
    ASSERT_TRUE(mine);
    EXPECT_EQ(mine->TileScore(), won);
    Restart();
    EXPECT_TRUE(Prizes().IsEmpty()) << "the last rank is not paid";
}

TEST_F(ClanTournamentTest, WhoHasJoinedOnTheWayGetsAPartOfThePrizeAndTheBoardSaysWhich) {
    constexpr int Length = 47 * 3600;
    StartInClan(Format("ends {0}", Length / 4));
    auto board = BackendService<ClanTournamentLeaderBoardServiceResponse>{"tournamentsService", "getCurrentClanTournamentsLeaderBoard"}();
    StepSeconds(1);
    for (const char* command : {"clancup rank 1", "clancup ends 0"}) backend.Command(command);
    Restart();
    ASSERT_EQ(Prizes().Count(), 1);
    EXPECT_NEAR(double(Prizes()[0]->RewardAmount), 800'000 / 4, 2'000);
    EXPECT_EQ(board->CurrentTournamentInfo->Prizes[0], Prizes()[0]->RewardAmount);
    EXPECT_EQ(board->UpcomingTournamentInfo->Prizes[0], 800'000);
}

TEST_F(ClanTournamentTest, APrizeStaysAsLargeAsItWasNamedWhenHeBetsLessLater) {
    StartInClan("starts 600");
    for (const char* command : {"clancup starts 0", "usualbet 250000", "clancup rank 1", "usualbet 1000", "clancup ends 0"})
        backend.Command(command);
    Restart();
    ASSERT_EQ(Prizes().Count(), 1);
    EXPECT_EQ(Prizes()[0]->RewardAmount, 2'000'000);
    auto board = BackendService<ClanTournamentLeaderBoardServiceResponse>{"tournamentsService", "getPreviousClanTournamentsLeaderBoard"}();
    StepSeconds(1);
    EXPECT_EQ(board->CurrentTournamentInfo->Prizes[0], 2'000'000) << "what he has got";
    EXPECT_EQ(board->UpcomingTournamentInfo->Prizes[0], 800'000);
}

TEST_F(ClanTournamentTest, WithoutATournamentTheTabSaysSo) {
    StartInClan("ends 9000");
    backend.Command("tournament off");
    OpenTab();
    Play("wait 1s \n expect noRankingsText There is no tournament right now.");
    EXPECT_FALSE(IsShown("prizes") || IsShown("tournamentInfoTimerView") || IsShown("ClanTournamentInfoPopup"));
    for (const char* button : {"rulesButton", "quickInfoView/previousButton"}) EXPECT_FALSE(IsOn(button));
}

}
}
