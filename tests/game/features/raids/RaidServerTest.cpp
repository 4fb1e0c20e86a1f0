#include "engine/assets/CookedContent.h"
#include "engine/core/text/Format.h"
#include "game/features/raids/RaidsRecords.h"
#include "tests/support/EngineTest.h"
#include "tests/support/LoneBatch.h"

namespace Com::Velquor::Corvane {
namespace {

// Tests the raid server with requests from two players, Ann and Bob. No game runs.
struct RaidServerTest : EngineTest {
    std::string TokenOf(const std::string& player) {
        const LoneBatch fetch{.entry = "playerService/fetchPlayer/" + player + "/1", .player = player};
        return fetch.Send(backend).Slices.members["RaidServerToken"].AsText();
    }
    HostReply Ask(const char* method, const std::string& path, const std::string& token, const std::string& requestId = {}) {
        return backend.Core().OnRequest(
            {.method = method, .url = "/raids/" + path, .headers = {{"authorization", "Bearer " + token}, {"X-Request-ID", requestId}}});
    }
    UserRaidData DataOf(const std::string& player) {
        return FromJson<RaidEventInfo>(Ask("GET", "rest-api/raidInfo/" + player, TokenOf(player)).body)->userRaidData;
    }
    // Sends an action, with the request id that the server has given the player for it.
    HostReply Act(const std::string& player, const std::string& action, const std::string& token) {
        return Ask("POST", "rest-api/" + action, token, DataOf(player).nextRequestId);
    }
    void Command(const std::string& player, std::string_view line) { backend.Core().Command(line, player); }

    TestBackend backend{CookedContent::Folder()};
    const std::string ann = TokenOf("ann"), bob = TokenOf("bob");
};

TEST_F(RaidServerTest, RefusesWhatIsNotThePlayersToDo) {
    const std::string id = DataOf("ann").nextRequestId;
    Command("ann", "give RaidEnergy -28");
    struct Case {
        const char* path;
        std::string token, requestId;
        int status;
    };
    for (const Case& c : {Case{"rest-api/spin/ann/1", "", id, 401},
                          {"rest-api/spin/ann/1", bob, id, 401},
                          {"cheat-api/setEconomyItem/ann/RaidEnergy/99", bob, "", 401},
                          {"rest-api/spin/ann/1", ann, "", 409},
                          {"rest-api/spin/ann/1", ann, "99", 409},
                          {"rest-api/spin/ann/3", ann, id, 409},
                          {"rest-api/spin/ann/-1", ann, id, 400},
                          {"rest-api/steal/ann/bob", ann, id, 409},
                          {"rest-api/steal/ann/ann", ann, id, 404},
                          {"rest-api/openStash/ann", ann, id, 409},
                          {"cheat-api/setWinSymbol/ann/Unicorn", ann, "", 400}})
        EXPECT_EQ(Ask("POST", c.path, c.token, c.requestId).status, c.status) << c.path;
    EXPECT_EQ(DataOf("ann").AmountOf("RaidEnergy"), 2);
    EXPECT_EQ(Ask("POST", "rest-api/spin/ann/2", ann, id).status, 200) << "a refusal has used up the id";
}

TEST_F(RaidServerTest, AnActionThatIsSentAgainIsDoneOnce) {
    for (const char* line : {"raid next RaidSack", "give RaidAttack 2", "give RaidChest 2", "raid enemy bot7"}) Command("ann", line);
    std::string former;
    for (const char* action : {"spin/ann/3", "steal/ann/bot7", "openStash/ann"}) {
        SCOPED_TRACE(action);
        const std::string path = std::string("rest-api/") + action, id = DataOf("ann").nextRequestId;
        const HostReply reply = Ask("POST", path, ann, id);
        ASSERT_EQ(reply.status, 200);
        const std::string after = backend.Command("dump");
        EXPECT_EQ(Ask("POST", path, ann, id).body, reply.body);
        EXPECT_EQ(Ask("POST", path, ann, former).status, 409);
        EXPECT_EQ(Ask("POST", "rest-api/spin/ann/1", ann, id).status, 409) << "the id is that of another action";
        EXPECT_EQ(backend.Command("dump"), after);
        former = id;
    }
    const UserRaidData left = DataOf("ann");
    EXPECT_EQ(left.AmountOf("RaidEnergy") * 100 + left.AmountOf("RaidAttack") * 10 + left.AmountOf("RaidChest"), 2711);
}

TEST_F(RaidServerTest, OnePlayerRaidsAnotherWhoseShieldSavesHisFullestChest) {
    for (const char* line : {"give RaidCoin 100000", "give RaidShield 1"}) Command("bob", line);
    for (const char* line : {"give RaidAttack 1", "raid chests 10000,40000,20000"}) Command("ann", line);
    const auto steal = FromJson<StealResponse>(Act("ann", "steal/ann/bob", ann).body);
    EXPECT_TRUE((steal->chestStatus == List<int>{2, 1, 2}));
    EXPECT_EQ(steal->raidEventInfo.userRaidData.AmountOf("RaidCoin"), 42'500);
    EXPECT_EQ(steal->raidEventInfo.userRaidData.AmountOf("RaidAttack"), 0);

    const UserRaidData victim = DataOf("bob");
    EXPECT_EQ(victim.AmountOf("RaidCoin"), 80'000);
    EXPECT_EQ(victim.AmountOf("RaidShield"), 0);
    EXPECT_EQ(victim.attackerList.First().coinsRaided, 30'000);
    const auto revenges = [&] { return FromJson<PickEnemyResponse>(Ask("GET", "rest-api/pickEnemyRandomly/bob", bob).body)->revengeList; };
    EXPECT_EQ(revenges().First().playerId, "ann");

    for (const char* line : {"give RaidAttack 1", "raid chests 90000"}) Command("bob", line);
    Act("bob", "steal/bob/ann", bob);
    EXPECT_EQ(DataOf("ann").AmountOf("RaidCoin"), 10'000) << "the seed stays";
    EXPECT_TRUE(revenges().IsEmpty());
}

// A raider gets a multiple of what the other player loses. Without a limit, two players who raid each other would both get rich.
TEST_F(RaidServerTest, ARaiderFindsNoMoreAtAPlayerThanAtABot) {
    Command("bob", "give RaidCoin 5000000");
    for (const char* line : {"give RaidAttack 1", "raid next RaidNoMatch"}) Command("ann", line);
    Act("ann", "spin/ann/10", ann);
    EXPECT_EQ(FromJson<EnemyUserInfo>(Ask("GET", "rest-api/pickEnemyById/ann/bob", ann).body)->raidCoins, 35'000);
    const auto steal = FromJson<StealResponse>(Act("ann", "steal/ann/bob", ann).body);
    EXPECT_LE(steal->totalReward, 35'000);
    EXPECT_EQ(steal->totalRewardAfterMultipliers, 10 * steal->totalReward);
    EXPECT_EQ(DataOf("bob").AmountOf("RaidCoin"), 5'010'000 - steal->totalReward);
    Command("bob", "raid attack");
    EXPECT_GE(DataOf("bob").AmountOf("RaidCoin"), 5'010'000 - steal->totalReward - 35'000) << "and a bot no more than a player";
}

// A raider is shown how many coins another player has. That player may have none, or may have taken them out before the raider opens a
// chest. The raid must pay as if the coins were there.
TEST_F(RaidServerTest, ARaiderFindsWhatHeWasShownAlsoAtAPlayerWhoHasNothingLeft) {
    for (const auto& [before, after] : {std::pair{0, 0}, {30'000, 0}, {30'000, 1000}}) {
        SCOPED_TRACE(Format("{0} {1}", before, after));
        Command("bob", Format("give RaidCoin {0}", before));
        const std::int64_t shown = FromJson<EnemyUserInfo>(Ask("GET", "rest-api/pickEnemyById/ann/bob", ann).body)->raidCoins;
        EXPECT_EQ(shown, std::max(before, 5000));
        Command("bob", "give RaidChest 1");
        Act("bob", "openStash/bob", bob);
        Command("bob", Format("give RaidCoin {0}", after));
        Command("ann", "give RaidAttack 1");
        EXPECT_GE(FromJson<StealResponse>(Act("ann", "steal/ann/bob", ann).body)->totalReward, shown * 3 / 10);
        EXPECT_GE(DataOf("bob").AmountOf("RaidCoin"), 10'000 + after / 10);
    }
}

TEST_F(RaidServerTest, ABotComesOnceWhileThePlayerIsAway) {
    const DateTime left = DateTime::UtcNow();
    Act("ann", "spin/ann/1", ann);
    for (const auto& [time, raids] : {std::pair{"clock +5m", 0}, {"clock +1h", 1}, {"clock +3d", 1}}) {
        backend.Command(time);
        EXPECT_EQ(DataOf("ann").attackerList.Count(), raids) << time;
    }
    const std::int64_t raid = DataOf("ann").attackerList.First().raidTimeStamp;
    EXPECT_LT(raid, left.AddSeconds(65 * 60).UnixMilliseconds() / 1000) << "not in the moment of his return";
    EXPECT_TRUE(DataOf("bob").attackerList.IsEmpty());
}

}
}
