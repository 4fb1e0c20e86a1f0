#include "game/features/tournaments/TournamentsState.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "tests/game/features/tournaments/TournamentsTest.h"

namespace Com::Velquor::Corvane {
namespace {

// What the backend counts, ranks and pays.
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
    // What it has paid.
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

TEST_F(TournamentScoresTest, APrizeIsThatOfHisOwnRankAndTierAndIsPaidOnceEvenDaysLater) {
    SetSetting("AllowTournament", false); // the lobby shows no result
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
    EXPECT_EQ(Won(), id + "@2@silver@1000000,");
    EXPECT_TRUE(Tournaments().GetTournamentById(id));
    EXPECT_EQ(claim(), 1'000'000);
    EXPECT_EQ(claim(), 0);
}

}
}
