#include "game/features/raids/RaidsRecords.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Corvane {
namespace {

using Items = List<RaidStorageItem>;

TEST(RaidRulesTest, EnergyComesBackByTheClockUntilItIsFull) {
    struct Case {
        std::int64_t energy, nextTime, now, points, thenNext;
    };
    for (Case c : {Case{2, 1000, 999, 0, 1000},
                   {2, 1000, 1000, 1, 1100},
                   {1, 1000, 1250, 3, 1300},
                   {4, 1000, 1000, 1, 0},
                   {0, 1000, 90000, 5, 0},
                   {7, 1000, 1000, 0, 0},
                   {4, 0, 1000, 0, 1100}}) {
        SCOPED_TRACE(Format("{0} energy at {1}", c.energy, c.now));
        EXPECT_EQ((EnergyRefill{5, 100}.Take(c.energy, c.nextTime, c.now)), c.points);
        EXPECT_EQ(c.nextTime, c.thenNext);
    }
}

TEST(RaidRulesTest, ReturnedEnergyJoinsTheRewardsAsOneItem) {
    const auto all = [](Items rewards, int returned) {
        return RaidSpinResult{.rewards = rewards, .returnedEnergy = returned}.AllRewards("E");
    };
    EXPECT_TRUE((all({{"E", 2}, {"A", 1}}, 3) == Items{{"E", 5}, {"A", 1}}));
    EXPECT_TRUE((all({{"A", 1}}, 3) == Items{{"A", 1}, {"E", 3}}));
    EXPECT_TRUE((all({{"A", 1}}, 0) == Items{{"A", 1}}));
}

TEST(RaidRulesTest, AReplysBodyCannotSayHowItsExchangeWent) {
    const auto reply = FromJson<RaidEventInfo>(R"({"ResultCode": 7, "ErrorMsg": "no", "eventId": "e"})");
    EXPECT_EQ(reply->ResultCode, 0);
    reply->ResultCode = 200;
    EXPECT_TRUE(Ptr<IServiceResponse>(reply)->IsSuccessful());
}

}
}
