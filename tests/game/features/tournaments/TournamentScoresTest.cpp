#include "backend/slots/PlayTally.h"
#include "backend/slots/SlotGame.h"
#include "engine/assets/CookedContent.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "game/features/tournaments/TournamentsState.h"
#include "game/features/tournaments/mini/MiniTournamentManager.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "tests/game/features/tournaments/TournamentsTest.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

// How the backend counts, ranks and pays in tournaments.
struct TournamentScoresTest : TournamentsTest {
    static std::string Won() { return GameEngine::GetStateController<TournamentsState>()->Records().WonTournaments; }

    static Ptr<TournamentLeaderboardServiceResponse> Board() {
        auto board = TournamentLeaderBoardService(Cup()->Id(), -1, -1);
        EXPECT_TRUE(StepUntil([&] { return bool(board); }));
        return board.Reply();
    }
    static std::int64_t MyScore() {
        const auto board = Board();
        board->TopTen.AddRange(board->MyPage);
        const auto mine = board->TopTen.Find([](const auto& row) { return row->IsDisplayingMyData(); });
        return mine ? mine->Score : 0;
    }
    static std::int64_t Spin(std::string_view outcome) {
        Play(Format("wait idle \n backend next {0} \n tap spinButton \n wait 1s \n wait idle", outcome));
        return Scene::Root().GetInChildren<BaseSlotsMachineView>()->Data()->AllWinnings();
    }
};

TEST_F(TournamentScoresTest, WinsAddUpAtTheCupsMachineOnlyWhileTheBotsPlayOn) {
    StartIn("Pepper Party");
    const std::int64_t leadersScore = Board()->TopTen.Last()->Score;
    Play("enter SavannaHunt");
    ASSERT_GT(Spin("win"), 0);
    EXPECT_EQ(Board()->MyRank, 0);

    Play("leave \n wait lobby \n enter ScorchPepper");
    const std::int64_t first = Spin("win"), second = Spin("win");
    EXPECT_EQ(MyScore(), first + second);
    EXPECT_EQ(Scene::Root().GetInChildren<BaseSlotsMachineView>()->ActiveController()->TournamentTier(), "bronze");
    backend.Command("clock +20m");
    EXPECT_GT(Board()->TopTen.Last()->Score, leadersScore);
}

TEST_F(TournamentScoresTest, InABigHitOnlyTheLargestWinCounts) {
    StartIn("Big Hit");
    Play("enter ScorchPepper");
    const std::int64_t first = Spin("win"), second = Spin("win");
    EXPECT_EQ(MyScore(), std::max(first, second));
}

TEST_F(TournamentScoresTest, ABlackjackCupCountsTheTableAndNoReel) {
    StartIn("Blackjack Hour");
    EXPECT_FALSE(Cup()->TournamentTO()->TournamentScoreSourceEnums().Contains(TournamentScoreSourceEnum::BaseGameWin));
    Play("enter ScorchPepper");
    Spin("win");
    const std::int64_t before = Coins();
    Play("leave \n wait lobby \n sit \n backend stack KH 9 QH 8 \n tap betButton \n wait 1s \n wait idle");
    const std::int64_t stake = before - Coins();
    Play("tap standButton \n wait 1s \n wait idle");
    ASSERT_GT(stake, 0);
    EXPECT_EQ(MyScore(), 2 * stake);
    Play("backend stack KH 9 9H K \n tap betButton \n wait 1s \n wait idle \n tap standButton \n wait 1s \n wait idle");
    EXPECT_EQ(MyScore(), 2 * stake) << "a push is no win";
}

TEST_F(TournamentScoresTest, TwoPlayersShareABoardAndEachGetsThePrizeOfHisOwnRank) {
    SetSetting("AllowTournament", false); // keeps the lobby from showing the result
    StartIn("Coin Rush");
    const std::string id = Cup()->Id(), first = Stats()->PlayerId();
    backend.Command("tournament rank 1");

    Kill();
    Device::SetDataFolder(TemporaryFolder() + "/second");
    Device::Facts().id = "second";
    Preferences::Reload();
    Start();
    const std::string second = Stats()->PlayerId();
    ASSERT_NE(second, first);
    backend.Core().Command("tournament rank 1", second);
    const auto board = Board();
    EXPECT_EQ(board->TopTen[0]->PlayerId + " " + board->TopTen[1]->PlayerId, second + " " + first);
    EXPECT_EQ(board->TopTen.Count([](const auto& row) { return row->IsDisplayingMyData(); }), 1);
    Skip("tournament ends 9");
    StepSeconds(2);
    EXPECT_EQ(Won(), id + "@1@bronze@150000,");

    Restart();
    ASSERT_EQ(Stats()->PlayerId(), first);
    EXPECT_EQ(Won(), id + "@2@bronze@125000,");
}

TEST_F(TournamentScoresTest, APrizeIsThatOfHisOwnRankAndTierAndIsPaidOnceEvenDaysLater) {
    SetSetting("AllowTournament", false); // keeps the lobby from showing the result
    StartIn("Coin Rush");
    const std::string id = Cup()->Id();
    SetCoins(6'000'000);
    backend.Command("tournament rank 2");
    SetCoins(1000);
    const auto claim = [&] {
        const std::int64_t before = ServerStats().RegularCurrency;
        TournamentClaimRewardService.Send(id, 1, "diamond");
        StepSeconds(1);
        return ServerStats().RegularCurrency - before;
    };
    EXPECT_EQ(claim(), 0) << "it is still running";

    Kill();
    backend.Command("clock +3d");
    Start();
    EXPECT_EQ(Won(), id + "@2@silver@250000,");
    EXPECT_TRUE(Tournaments().GetTournamentById(id));
    EXPECT_EQ(claim(), 250'000);
    EXPECT_EQ(claim(), 0);
}

struct FeatureScoresTest : MachineFixture {
    std::int64_t WonByBuying(int option = 0) {
        replies.Clear();
        Buy(option), StepSeconds(2), WaitIdle();
        std::int64_t won = 0;
        for (const Reply& reply : replies) won += reply.won;
        return won;
    }
    std::string NextCup(std::string_view title) {
        for (;; backend.Command("clock +1m"))
            if (const JsonValue cup = JsonValue::Parse(backend.Command("tournament ends 3000")); cup["Title"].AsText() == title)
                return cup["Id"].AsText();
    }
    std::int64_t ScoreIn(const std::string& cup) {
        auto board = TournamentLeaderBoardService(cup, -1, -1);
        EXPECT_TRUE(StepUntil([&] { return bool(board); }));
        board->TopTen.AddRange(board->MyPage);
        const auto mine = board->TopTen.Find([](const auto& row) { return row->IsDisplayingMyData(); });
        return mine ? mine->Score : 0;
    }
};

TEST_F(FeatureScoresTest, AllThatAPurchasePaysIsOneWinInABonusHuntAndNoneInABigHit) {
    Enter("SavannaHunt");
    backend.Command("tournament on");
    const std::string hunt = NextCup("Bonus Hunt");
    PlayOutcome("bigWin");
    EXPECT_EQ(ScoreIn(hunt), 0);
    const std::int64_t first = WonByBuying(), second = WonByBuying();
    ASSERT_GT(std::min(first, second), 0);
    EXPECT_EQ(ScoreIn(hunt), std::max(first, second));

    const std::string bigHit = NextCup("Big Hit");
    ASSERT_GT(WonByBuying(), 0);
    EXPECT_EQ(ScoreIn(bigHit), 0);
}

TEST_F(FeatureScoresTest, ABonusHuntAddsUpAFeatureWhoseWinMeterBeginsAnewWithEachSpin) {
    Enter("LassoRunDeluxe");
    backend.Command("tournament on");
    const std::string hunt = NextCup("Bonus Hunt");
    const std::int64_t won = WonByBuying(3);
    ASSERT_GT(replies.Count([](const Reply& reply) { return reply.won > 0; }), 1);
    EXPECT_EQ(ScoreIn(hunt), won);
}

TEST_F(FeatureScoresTest, ABonusHuntAddsABoughtOfferToWhatHasBeenPaidBeforeIt) {
    Enter("ZanyCoin");
    backend.Command("tournament on");
    const std::string hunt = NextCup("Bonus Hunt");
    const auto& machine = Server::Machine::OfTitle(CookedContent::Folder(), "ZanyCoin");
    for (;; ++LiveSession().seed) {
        Server::SlotSession session = Session();
        Server::BetStates states;
        Server::SlotGame game(machine, session, states);
        if (game.Purchase(0, {10}).record.AllWinnings() > 0 && session.round && !session.round->offers.IsEmpty()) break;
    }
    const std::int64_t won = WonByBuying();
    ASSERT_GT(won, replies.Last().won);
    EXPECT_EQ(ScoreIn(hunt), won);
}

TEST_F(FeatureScoresTest, AnOfferScoresThoughNoSpinPaysIt) {
    backend.Command("tournament on"), backend.Command("mini on");
    const std::string cup = NextCup("Coin Rush");
    backend.Command("mini ends 470");
    Restart();
    Enter("GrandCoin");
    static std::int64_t forTasks;
    forTasks = 0;
    const Server::PlayHook task([](Server::Call&, const Server::PlayTally& tally) {
        if (tally.IsAt("GrandCoin")) forTasks += tally.Count(Server::PlayGoal::CoinsWon);
    });
    PlayOutcome("offers");
    const std::int64_t won = replies.Last().won;
    ASSERT_GT(won, 0);
    EXPECT_EQ(ScoreIn(cup), won);
    EXPECT_EQ(forTasks, replies.First().won + won);
    const Ptr<MiniTournament> sprint = MiniTournaments().GetConfig("sprint");
    MiniTournaments().RequestCurrentDetails(*sprint), StepSeconds(1);
    const Ptr<LeaderboardPlayerTO> mine = MiniTournaments().GetDetails(sprint->CurrentDetailsId())->MyEntity;
    EXPECT_EQ(mine ? mine->Score : 0, won);
}

}
}
