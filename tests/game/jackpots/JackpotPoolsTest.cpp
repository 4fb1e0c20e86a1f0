#include "framework/core/time/ServerTime.h"
#include "tests/game/jackpots/JackpotsTest.h"

namespace Com::Velquor::Corvane {
namespace {

using Room = MysteryProgressiveDataSource;

// The game's socket is closed, so that only the test's messages arrive.
class JackpotPoolsTest : public JackpotsTest {
protected:
    void SetUp() override {
        SetSetting("ProgressivesTweenBufferAmount", 1000);
        JackpotsTest::SetUp();
        Socket()->Disconnect();
        Step(2);
        AddRows(R"({"SlotsProgressivesTags": [{"Id": "T", "TickerBufferPercent": 0.05}], "SlotsProgressivesData": [
            {"Id": "grand", "PoolId": "ten", "PoolTag": "T", "BaseSlotConfigId": "MoonLamp", "JackpotType": "Grand", "ProgressiveType": "Global",
             "BetLevelMultiplier": 10, "PoolSeed": 100},
            {"Id": "mini", "PoolId": "ten", "PoolTag": "T", "BaseSlotConfigId": "MoonLamp", "JackpotType": "Mini", "ProgressiveType": "Global",
             "BetLevelMultiplier": 10, "ShouldAward": true},
            {"Id": "own", "PoolId": "any", "PoolTag": "U", "BaseSlotConfigId": "MoonLamp", "JackpotType": "Major", "ProgressiveType": "Player"}]})");
    }

    static void ReceiveGrand(std::int64_t amount) {
        Receive(R"({"Event": 10, "Values": [{"PoolTag": "T", "Values": [{"JackpotType": "Grand", "Amount": )" + ToText(amount) + "}]}]}");
    }
    static void SetMysteries(std::string_view current, std::string_view next = "{}") {
        ProgressivesState::Get()->UpdateProgressivesValues(
            {nullptr, FromJson<CurrentMysteryProgressiveTO>(current), FromJson<CurrentMysteryProgressiveTO>(next)});
    }
    static std::string MysteryOf(const char* game, Room room) {
        const auto config = MysteryProgressivesManager::Get()->GetMysteryProgressiveConfig(game, room, true);
        return config ? config->Id : "";
    }
    static std::string In(double seconds) {
        return (ServerTime::UtcNow() + TimeSpan::FromSeconds(seconds)).ToString("yyyy-MM-ddTHH:mm:ssZ");
    }
};

TEST_F(JackpotPoolsTest, ABetWithoutRowsOfItsOwnFallsBackWhereTheLookupAllowsIt) {
    const auto table = SlotsProgressivesDataConfigController::Get();
    EXPECT_EQ(table->GetSpinProgressivePoolId("MoonLamp", 10), "ten");
    EXPECT_EQ(table->GetSpinProgressivePoolId("MoonLamp", 7), "any");
    EXPECT_TRUE(table->GetAllProgressiveVOsFromGameId("MoonLamp", 7).IsEmpty());
}

TEST_F(JackpotPoolsTest, ASharedPoolClimbsToItsAmountAndStartsAgainBelowIt) {
    EXPECT_EQ(Tweened("grand"), 0);
    ReceiveGrand(1'000'000);
    ASSERT_TRUE(StepUntil([] { return Tweened("grand") > 0; }));
    const std::int64_t first = Tweened("grand");
    EXPECT_THAT(first, testing::AnyOf(950'950, 950'950 + 121)) << "it may have taken its first step";
    Step();
    EXPECT_EQ(Tweened("grand"), first + 121);

    ASSERT_TRUE(StepUntil([] { return Tweened("grand") == 1'001'000; }, 120));
    Step();
    EXPECT_EQ(Tweened("grand"), 950'950);

    ReceiveGrand(1'010'000);
    Step(3);
    EXPECT_EQ(Tweened("grand"), 950'950 + 3 * 121) << "a higher amount goes on from where it is";
    ReceiveGrand(5000);
    ASSERT_TRUE(StepUntil([] { return Tweened("grand") == 6000; }, 0.1)) << "a lower one is shown at once";
}

TEST_F(JackpotPoolsTest, ThePlayersOwnPoolRestsOnItsAmount) {
    SetOwnPool("own", 5000);
    EXPECT_EQ(Tweened("own"), 4000);
    Step(90);
    EXPECT_EQ(Tweened("own"), 4990);
    Step(20);
    EXPECT_EQ(Tweened("own"), 5000);
    SetOwnPool("own", 500);
    Step();
    EXPECT_EQ(Tweened("own"), 500);
}

TEST_F(JackpotPoolsTest, OnlyOtherPlayersWinsAreAnnouncedAndTakeTheirMysteryJackpotAway) {
    struct Listener : Object {
        void Hear(const BaseProgressivesManagerEvent& event) { winners += event.WinnerInfo->PID; }
        std::string winners;
    } listener;
    GameEngine::AddEventListener(BaseProgressivesManagerEvent::OnJackpotWin, {&listener, &Listener::Hear});
    SetMysteries(R"({"Lobby": [{"Id": "m", "ProgressiveId": "grand"}], "HighRoller": [{"Id": "m", "ProgressiveId": "grand"}]})");
    Receive(R"({"Event": 11, "Winner": {"mysteryProgressiveConfigId": "m", "PID": ")" + CorvaneEngine::PlayerId() + "\"}}");
    Receive(R"({"Event": 11})");
    Step(3);
    EXPECT_EQ(MysteryOf("MoonLamp", Room::Lobby), "m");

    Receive(R"({"Event": 11, "Winner": {"PID": "a", "GameId": "MoonLamp"}})");
    Receive(R"({"Event": 11, "Winner": {"PID": "b", "GameId": "MoonLamp", "mysteryProgressiveConfigId": "m"}})");
    Step(3);
    EXPECT_EQ(listener.winners, "ab");
    EXPECT_EQ(MysteryOf("MoonLamp", Room::Lobby) + MysteryOf("MoonLamp", Room::HighRoller), "");
}

TEST_F(JackpotPoolsTest, AGamesOwnMysteryJackpotComesBeforeItsRoomsAndAnAnnouncedOneStartsByItself) {
    SetMysteries(
        R"({"Lobby": [], "HighRoller": [{"Id": "room", "ProgressiveId": "grand"},
                                                 {"Id": "lamp", "ProgressiveId": "grand", "GameIds": ["MoonLamp"]}],
                     "Battle": [{"Id": "duel", "ProgressiveId": "grand", "GameIds": ["MoonLamp"]}]})",
        R"({"HighRoller": [], "Lobby": [{"Id": "soon", "ProgressiveId": "grand", "GameIds": ["MoonLamp"], "StartTimestampStr": ")" + In(9) +
            "\"}]}");
    EXPECT_EQ(MysteryOf("MoonLamp", Room::HighRoller), "lamp");
    EXPECT_EQ(MysteryOf("PeakPrize", Room::HighRoller), "room");
    WallClock::Advance(TimeSpan::FromSeconds(5)); // the device sleeps for 5 of the 9 seconds before the jackpot "soon" starts
    StepSeconds(2.5);
    EXPECT_EQ(MysteryOf("MoonLamp", Room::Lobby), "");
    StepSeconds(3);
    EXPECT_EQ(MysteryOf("MoonLamp", Room::Lobby), "soon");

    SetMysteries(R"({"Lobby": []})");
    EXPECT_EQ(MysteryOf("MoonLamp", Room::Battle), "duel") << "a room that is not listed keeps what it had";
}

TEST_F(JackpotPoolsTest, APromiseNamesItsAmountOrCountsDown) {
    const auto promiseOf = [](const char* rowId, double seconds) {
        MysteryProgressiveConfigTO config;
        config.ProgressiveId = rowId;
        config.MustHitByAmount = 5'000'000;
        config.MustHitByTimeTimestampStr = In(seconds);
        return config.ConditionText().value_or("unknown");
    };
    EXPECT_EQ(promiseOf("MysteryLobby", 0), "Must hit by 5,000,000");
    EXPECT_THAT(promiseOf("MysteryHourly", 93'790), testing::StartsWith("Must hit: 01:02:03:"));
    EXPECT_EQ(promiseOf("MysteryHourly", -1), "Must hit: NOW");
    EXPECT_EQ(promiseOf("grand", 0), "unknown");
}

}
}
