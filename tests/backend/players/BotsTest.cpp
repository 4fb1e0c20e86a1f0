/*
 * Draws the backend's bots and looks at them as other players do, through the profile service. The
 * draws must repeat for the same occasion. A bot must have a profile and an account that keeps its
 * items, yet get nothing when it sends a request itself.
 */
#include "backend/players/Bots.h"
#include "backend/players/Account.h"
#include "engine/assets/CookedContent.h"
#include "engine/core/text/Format.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestBackend.h"
#include <set>

namespace Com::Velquor::Server {
namespace {

class BotsTest : public EngineTest {
protected:
    // Sends the request that a client would send. The secret 7 is that of the fixture's player
    // "p".
    JsonValue ProfileOf(const std::string& id, const std::string& asker = "p") {
        const std::string target = Format("/gateway/leaderBoardService/loadPlayerProfileV2/p/1/{0}?playerId={1}&secret=7", id, asker);
        return JsonValue::Parse(backend.Core().OnRequest({"POST", target}).body);
    }

    TestBackend backend{CookedContent::Folder()};
    const Bots bots{Call(backend.Core())};
};

TEST_F(BotsTest, NoTwoShareANameAndAnOccasionAlwaysDrawsTheSame) {
    std::set<std::string> callSigns;
    // One more is asked for than there are, so the set reaches `Count` names only if no two bots
    // share one.
    for (const Bot& bot : bots.Draw(Bots::Count + 1, "all")) callSigns.insert(bot.callSign);
    EXPECT_EQ(callSigns.size(), Bots::Count);

    const auto ids = [&](const char* occasion) { return bots.Draw(5, occasion).Select([](const Bot& bot) { return bot.id; }); };
    EXPECT_EQ(ids("race 1"), ids("race 1"));
    EXPECT_NE(ids("race 1"), ids("race 2"));
}

TEST_F(BotsTest, ABotHasAProfileAndAnAccountButNoLogin) {
    const Bot bot = bots.Numbered(17);
    EXPECT_EQ(ProfileOf("p", bot.id)["ResultCode"], 11);
    // The bot's account is opened and undone again, and the profile must still be found after
    // that.
    CallOf(backend.Core(), bot.id);
    backend.Core().Store().Undo();

    const JsonValue profile = ProfileOf(bot.id);
    EXPECT_EQ(profile["Callsign"], bot.callSign);
    EXPECT_EQ(profile["PlayerLevel"], bot.level);
    EXPECT_THAT(profile["ProfileImage"].AsText(), testing::MatchesRegex("avatar[A-Za-z]+"));
    EXPECT_GT(profile["BiggestJackpotWon"].AsDouble(), 0);
    for (const char* nobody : {"bot600", "bot", "*", "stranger"}) EXPECT_EQ(ProfileOf(nobody)["ResultCode"], 1) << nobody;

    for (int gift = 1; gift <= 2; ++gift) {
        // A new call for each gift: the second one counts 2 only if the account has kept the
        // first.
        Call asBot = *CallOf(backend.Core(), bot.id);
        Account(asBot).Grant("Gems", 1);
        EXPECT_EQ(Account(asBot).Holds("Gems"), gift);
    }
}

}
}
