/*
 * Plays machines with a client and a backend, then compares the text of "why" with what happened.
 * The cases are those in which the two sides can differ: a lost reply, coins missing in the
 * client, a killed game and a win that is booked before it is shown.
 */
#include "backend/slots/PlayLog.h"
#include "tests/support/MachineFixture.h"

#include <filesystem>

namespace Com::Velquor::Corvane {
namespace {

using testing::EndsWith;
using testing::HasSubstr;

// Tests the developers' command "why". It lists what the backend has booked for each spin, beside what the client has reported to
// analytics. The client reports each spin at once, in a file that the backend can read.
struct PlayLogTest : MachineFixture {
    PlayLogTest() {
        SetSetting("AnalyticsSpinResultBatchSize", 1);
        // The client writes to its own data folder and the backend reads from another, so a link
        // makes both the same file.
        std::filesystem::create_symlink(DataFolder() + "/analytics.jsonl", backend.Core().Options().dataFolder + "/analytics.jsonl");
    }
    std::string Why() {
        StepSeconds(2); // until the report is written
        return backend.Command("why");
    }
};

TEST_F(PlayLogTest, AWinWhoseReplyWasLostComesLateAndALostCoinShows) {
    Enter("SavannaHunt");
    // The backend books the spin but its reply gets lost, so the client has to ask again without
    // paying twice.
    backend.Command("fail lose spinV2");
    PlayOutcome("bigWin");
    ForgetErrors();
    const std::string answer = Why();
    const Reply& win = replies.Last();
    // Both sides must name the same win and the same coins, so the backend's and the client's line
    // share this text.
    const std::string sums = Format("{0:n0}; has {1:n0}", win.won, StartCoins - win.cost + win.won);
    std::size_t place = 0;
    for (const std::string& line :
         {Format("backend  SavannaHunt, spin \"bigWin\": cost {0:n0}, won lines {1}", win.cost, sums),
          std::string("backend  the client asks again and gets the same reply to slotsService/spinV2"),
          Format("client   SavannaHunt, spin: bet {0:n0}, won {1}", win.cost, sums), std::string("Both have the same.")}) {
        // Each search starts where the line before was found, which also checks the order.
        place = answer.find(line, place);
        ASSERT_NE(place, std::string::npos) << line << " in\n" << answer;
    }

    // Takes the coins from the client's count alone; the backend knows nothing of it.
    Stats()->PlayerStatsTO()->RegularCurrency -= 500;
    PlayOutcome("lose");
    EXPECT_THAT(Why(), EndsWith("the client had 500 coins fewer than the backend has now."));
}

TEST_F(PlayLogTest, AFreeGameIsFollowedThroughAKill) {
    Enter("SavannaHunt");
    Ask("freeGames");
    Spin();
    EXPECT_THAT(Why(), EndsWith("The client has reported nothing since."));
    // The game is cut off before the client has reported the spin, and the report must still come
    // after the restart.
    RestartAndResume();
    WaitIdle();
    EXPECT_THAT(Why(), testing::AllOf(HasSubstr("SavannaHunt is resumed"), HasSubstr("client   SavannaHuntFree, spin: "),
                                      EndsWith("Both have the same.")));
}

TEST_F(PlayLogTest, TheLatestFortyEntriesOutliveTheBackendInTheirOrder) {
    const std::string playerId = Stats()->PlayerId();
    Server::Call call(backend.Core(), backend.Core().Store().Find(playerId));
    for (int i = 0; i < 67; ++i) Server::LogPlay(call, Format("entry {0};", i));
    // What is to outlive the kill has to be committed before it.
    backend.Core().Store().Commit();
    backend.Kill();
    backend.Start();
    const std::string answer = backend.Core().Command("why", playerId);
    std::size_t place = 0;
    // Of the entries 0 to 66, the latest forty are 27 to 66.
    for (int i = 67 - 40; i < 67; ++i) {
        place = answer.find(Format("entry {0};", i), place);
        ASSERT_NE(place, std::string::npos) << i << " in\n" << answer;
    }
    ForgetErrors();
}

TEST_F(PlayLogTest, ABoughtWheelIsPaidWhenItHasStopped) {
    Enter("NeonBayDial");
    // The seed decides where the wheel stops. It must be one that pays coins, which the assertion
    // below makes sure of.
    LiveSession().seed = 2;
    Buy(0);
    // Waits for the reply only, not for the wheel. The backend has already booked the win while
    // the client does not count it yet, so the client is short of exactly this sum.
    ASSERT_TRUE(StepUntil([&] { return !replies.IsEmpty(); }));
    const std::string win = Format("{0:n0}", replies.Last().won);
    ASSERT_NE(win, "0") << "this seed buys free spins";
    EXPECT_THAT(Why(), testing::AllOf(HasSubstr(Format("purchase \"buy0\": cost {0:n0}, won feature {1}", replies.Last().cost, win)),
                                      EndsWith(Format("the client had {0} coins fewer than the backend has now.", win))));
    WaitIdle();
    Play("leave");
    EXPECT_THAT(Why(), EndsWith("Both have the same."));
}

}
}
