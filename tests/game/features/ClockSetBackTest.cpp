#include "backend/persistence/PlayerStore.h"
#include "tests/support/GameTest.h"
#include "tests/support/LoneBatch.h"

namespace Com::Velquor::Corvane {
namespace {

// Tests of the backend on a device whose clock is far ahead for a while, or goes back to 1970.
struct ClockSetBackTest : UnstartedGameTest {
    ClockSetBackTest() { backend.AddPlayer("p", 7); }

    JsonValue Ask(const std::string& entry) {
        const BaseBatchResponse batch = LoneBatch{entry, ToText(++requests)}.Send(backend);
        EXPECT_TRUE(batch.IsSuccessful()) << batch.BatchResponses.At(0);
        return JsonValue::Parse(batch.BatchResponses.At(0));
    }
    void ExpectAndTakeAllGifts() {
        const JsonValue player = Ask("playerService/fetchPlayer");
        for (const JsonValue& reward : player["DailyRewards"].Items())
            EXPECT_LE(reward["RewardTime"].AsInt64(), Now()) << reward["RewardId"].AsText();
        for (const char* entry : {"playerService/collectDailyBonus/p/1", "dailyRewardService/collectDailyRewards/p/1/SmallChest",
                                  "dailyRewardService/collectDailyRewards/p/1/LargeChest", "giftBoxService/claimGiftBox/p/1"})
            Ask(entry);
    }
    // Stops the backend for this many days, by the device's clock.
    void Close(int days) {
        backend.Kill();
        WallClock::Advance(TimeSpan::FromDays(days));
        backend.Start();
    }
    std::int64_t Now() const { return backend.Core().Clock().Now(); }

    int requests = 0;
};

TEST_F(ClockSetBackTest, HeGetsEachDaysGiftsAllTheSame) {
    for (const auto& [daysAhead, isFromEarlierVersion] : {std::pair(400, false), {500, true}}) {
        SCOPED_TRACE(daysAhead);
        WallClock::Advance(TimeSpan::FromDays(daysAhead));
        ExpectAndTakeAllGifts(), Step();
        if (isFromEarlierVersion)
            backend.Core().Store().Shared().Remove<Server::ServerClock::LatestTime>(), backend.Core().Store().Commit();
        Close(-daysAhead), Step();
        Close(1), ExpectAndTakeAllGifts(), Step();
        Close(1), ExpectAndTakeAllGifts();
    }
}

TEST_F(ClockSetBackTest, AnEmptyBatteryLeavesNoTrace) {
    const DateTime today = DateTime::UtcNow();
    WallClock::Set(DateTime::UnixEpoch());
    const std::int64_t first = Now();
    EXPECT_GE(first, today.UnixMilliseconds());
    WallClock::Advance(TimeSpan::FromHours(1));
    EXPECT_EQ(Now(), first + 3'600'000) << "it goes on";
    WallClock::Set(today.AddHours(2));
    EXPECT_EQ(Now(), today.AddHours(2).UnixMilliseconds());
}

TEST_F(ClockSetBackTest, AndNoMoreThanADayIfItWasAheadBefore) {
    const std::int64_t ahead = Now() + 9 * 86'400'000LL;
    const DateTime today = DateTime::UtcNow();
    WallClock::Advance(TimeSpan::FromDays(9));
    for (const DateTime time : {today.AddDays(9), DateTime::UnixEpoch(), today}) WallClock::Set(time), Now();
    EXPECT_EQ(Now(), ahead + 86'400'000);
}

}
}
