#include "game/features/leaderboards/LeaderboardManager.h"
#include "game/features/leaderboards/Seasons.backend.h"
#include "tests/game/features/tournaments/TournamentsTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct SeasonBoardsTest : TournamentsTest {
    static void Open() { Press("leftWing/leaderboardButton"), Play("wait for rank1"); }
};

TEST_F(SeasonBoardsTest, EachTabHasItsScoresAndLeadsToItsProfiles) {
    backend.Command("ranks ends 200000");
    Start();
    const std::int64_t before = Coins();
    Play("enter ScorchPepper \n wait idle \n backend next win \n tap spinButton \n wait 1s \n wait idle \n leave \n wait lobby");
    Open();
    Play("expect rank1/coinImage \n expect seasonTimer/label 2 days");
    EXPECT_EQ(Scene::Root().GetAllInChildren<LeaderboardTileWinnerView>().Count(), 3);
    const auto mine = Scene::Root().GetAllInChildren<LeaderboardTileView>().Find([](const auto& tile) {
        return tile->OwnerSceneObject().FindChild("nameText")->template Get<Label>()->Text() == Stats()->CallSign();
    });
    ASSERT_TRUE(mine);
    EXPECT_EQ(TextOf(mine->OwnerSceneObject().Name() + "/scoreText"), FormatCount(Coins() - before + 1000));

    Press("LeaderboardView/battleButton");
    Play("wait for rank1 \n expect rank1/shieldImage");
    Press("seasonWinnerTile"), Press("ProfilePopup_v2/closeButton");
    Press("LeaderboardView/clansButton");
    Play("wait for rank1 \n expect rank1/coinImage");
    const std::string leader = TextOf("rank1/nameText");
    Press("rank1");
    Play(Format("wait for ClansProfilePopupView/closeButton \n expect clanNameText {0}", leader));
    Press("ClansProfilePopupView/closeButton"), Press("LeaderboardView/closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(SeasonBoardsTest, SomebodyIsWithinReachOfEverybodyAndTheTopIsWorthAWeek) {
    backend.Command("ranks ends 60");
    Start();
    backend.Command("clan found Testers");
    Server::Call call(backend.Core(), backend.Core().Store().Find(Stats()->PlayerId()));
    for (std::int64_t own = 0; const std::int64_t score : {400'000, 20'000'000, 1'000'000'000}) {
        Server::ScoreInSeason(call, LeaderboardType::Winnings, score - std::exchange(own, score));
        auto players = BackendService<LeaderboardServiceResponse, std::string>{"leaderBoardService", "getGlobalLeaderBoard"}("winnings");
        auto clans = BackendService<ClanLeaderboardServiceResponse>{"clanLeaderBoardService", "getClanLeaderBoard"}();
        StepSeconds(1);
        const auto nextAbove = [&](const auto& reply, std::int64_t rank) {
            auto rows = reply->TopTen;
            rows.AddRange(reply->MyPage);
            return double(rows.Find([&](const auto& row) { return row->Rank == rank - 1; })->TileScore()) / double(score);
        };
        EXPECT_LT(nextAbove(players, players->MyRank), 1.5) << score;
        EXPECT_LT(nextAbove(clans, clans->MyClanRank), 5) << score;
        EXPECT_THAT(players->TopTen[0]->TileScore(), testing::AllOf(testing::Gt(2'000'000'000), testing::Lt(20'000'000'000)));
    }
}

TEST_F(SeasonBoardsTest, AMinuteAfterTheSeasonsEndTheOpenTabIsLoadedOnce) {
    backend.Command("ranks ends 100");
    Start();
    backend.Command("ranks winnings 1");
    Open();
    Skip("clock +150s");
    backend.ForgetRequests();
    StepSeconds(3);
    EXPECT_EQ(backend.CountRequests("getGlobalLeaderBoard"), 0);
    StepSeconds(10);
    EXPECT_EQ(backend.CountRequests("getGlobalLeaderBoard"), 1);
    EXPECT_EQ(TextOf("seasonWinnerTile/nameText"), Stats()->CallSign());
    Play("expect seasonTimer/label 7 days");

    // The reply with the clans' leaderboard doesn't say when the new season ends. So the game still knows only the old season, which is
    // over. It must not load the leaderboard again and again.
    Press("LeaderboardView/clansButton");
    backend.Command("ranks ends 0");
    Skip("clock +59s");
    backend.ForgetRequests();
    StepSeconds(5);
    EXPECT_LE(backend.CountRequests("LeaderBoard"), 1);
    Play("expect seasonTimer/label Expired \n expect seasonWinnerTile/clanLogoMini");
}

}
}
