#include "engine/platform/Device.h"
#include "game/casino/jackpots/Pool.backend.h"
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"
#include "tests/game/jackpots/JackpotsTest.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

class JackpotWinsTest : public JackpotsTest {
protected:
    std::int64_t ServerSize(const std::string& rowId) {
        return Parse::Long(Text::Replace(Text::Split(backend.Command("jackpot add " + rowId + " 0"), ' ').Last(), ",", "")).value();
    }
    std::int64_t LastWin(const char* field) { return replies.Last().record[field].AsInt64(); }
};

TEST_F(JackpotWinsTest, ASharedJackpotGrowsWithTheBetsPaysItsMeterAndStartsAgain) {
    Enter("ScorchPepper");
    const std::int64_t start = ServerSize("ScorchPepperJackpot");
    backend.Command("jackpot add ScorchPepperJackpot 3000");
    PlayOutcome("lose");
    ASSERT_TRUE(StepUntil([&] { return NumberOf("jackpots/progressiveValueText4") == 250'000 + start + 3005; }));

    Ask("jackpot");
    Spin();
    StepSeconds(3.5);
    EXPECT_EQ(LastWin("ProgressivesWins"), 250'000 + start + 3010);
    EXPECT_TRUE(StepUntil([&] { return Tweened("ScorchPepperJackpot") > start + 1000; }, 5)) << "the meter waits for the celebration";
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_FALSE(IsShown("JackpotNotification"));
    StepSeconds(3);
    EXPECT_EQ(Tweened("ScorchPepperJackpot"), 1) << "its seed, and the coin that keeps the meter lit";
}

TEST_F(JackpotWinsTest, ThePlayersOwnPoolOutlivesARestartAndIsPaidOnce) {
    Enter("ScorchPepperStack");
    backend.Command("jackpot add ScorchPepperStackMini 700");
    Restart();
    EXPECT_TRUE(StepUntil([] { return Tweened("ScorchPepperStackMini") == 700; }, 5));
    Enter("ScorchPepperStack");
    for (const std::int64_t paid : {25'702, 25'002}) {
        PlayOutcome("jackpot3");
        EXPECT_EQ(LastWin("ProgressivesWins"), paid);
        EXPECT_EQ(Tweened("ScorchPepperStackMini"), 0);
    }
    EXPECT_TRUE(IsInSync());
}

// Only the celebration of a jackpot may tell the sum. If a message told it as well, he would believe that he has won two jackpots.
TEST_F(JackpotWinsTest, ItsCelebrationIsTheFirstAndOnlyOneToCountIt) {
    for (const auto& [title, outcome] : std::initializer_list<std::pair<const char*, const char*>>{{"ScorchPepperStack", "jackpot4"},
                                                                                                   {"TaikoMax", "max"},
                                                                                                   {"SilkRoadSecret", "platinum"},
                                                                                                   {"KnightCrest", "jackpotOnLast"},
                                                                                                   {"EruptionIsle", "grand"},
                                                                                                   {"BigTopRing", "fullGrid"},
                                                                                                   {"NileSpell", "fullGrid"}}) {
        SCOPED_TRACE(title);
        Enter(title);
        replies.Clear();
        Ask(outcome);
        std::int64_t counted = 0;
        bool isToldElsewhere = false;
        // The total that the celebration must show. After respins, it includes the win of the spin that has won them.
        const auto toldSum = [&] {
            return replies.Last().record["IsRespin"] == true ? LastWin("AccumulatedWinnings") : replies.Last().won;
        };
        const auto watch = [&] {
            counted = std::max(counted, CountOfShower());
            const std::string sum = FormatCount(replies.IsEmpty() ? 0 : toldSum());
            for (const auto& message : Machine()->OwnerSceneObject().GetAllInChildren<BaseSlotGameUISequenceView>())
                for (const auto& label : message->OwnerSceneObject().GetAllInChildren<Label>())
                    isToldElsewhere |= LastWin("ProgressivesWins") > 0 && label->Text() == sum;
            return Machine()->IsAtRest() && !IsFeatureOpen();
        };
        do {
            Spin();
            PlayUntil(watch);
            WaitIdle();
        } while (HasStepsLeft());
        EXPECT_GT(LastWin("ProgressivesWins"), 0);
        EXPECT_EQ(counted, toldSum());
        EXPECT_FALSE(isToldElsewhere);
        Play("leave \n wait lobby");
    }
}

TEST_F(JackpotWinsTest, AMysteryJackpotFallsOnlyOnABetThatPlaysForIt) {
    Enter("MoonLamp");
    backend.Command("jackpot add MysteryLobby 5000000");
    backend.Command("jackpot next MysteryLobby");
    PlayOutcome("lose");
    EXPECT_EQ(LastWin("MysteryProgressivesWins"), 0);
    ChangeBet(1);
    PlayOutcome("lose");
    EXPECT_EQ(LastWin("MysteryProgressivesWins"), 2'000'000) << "never more than it promised";
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), 2'000'000);
    EXPECT_EQ(ServerSize("MysteryLobby"), 500'000);
    EXPECT_EQ(ServerStats().TotalJackpotWon, 1) << "which his profile tells";
    EXPECT_TRUE(IsInSync());
}

TEST_F(JackpotWinsTest, AMysteryJackpotPaysWhatItsMeterShowsAndStartsAgainOnceHeHasSeenIt) {
    constexpr const char* meter = "progressivesTickersView/mysteryProgressiveValueText";
    Enter("MoonLamp");
    ChangeBet(1);
    backend.Command("jackpot live");
    for (const auto& [row, gift] : {std::pair{"MysteryLobby", 0}, {"MysteryHourly", 400'000}}) {
        SCOPED_TRACE(row);
        backend.Command(Format("jackpot add {0} {1}", row, gift));
        StepSeconds(120);
        PlayOutcome("lose");
        backend.Command(Format("jackpot next {0}", row));
        Ask("lose");
        Spin();
        PlayUntil([] { return IsShown("MysteryJackpotCoinShower"); });
        const std::int64_t paid = LastWin("MysteryProgressivesWins");
        EXPECT_EQ(NumberOf(meter), paid);
        ASSERT_TRUE(StepUntil([&] { return NumberOf(meter) != paid; }, 60));
        EXPECT_TRUE(Machine()->IsReadyToSpin());
        EXPECT_LT(NumberOf(meter), paid - 2000);
    }
}

TEST_F(JackpotWinsTest, AMysteryJackpotWaitsForASpinThatCanCelebrateIt) {
    for (const auto& [title, feature] :
         Dictionary<std::string, std::string>{{"MoonLamp", "freeGames"}, {"SkyTalon", "respin"}, {"SnapBlaze", "jackpot5"}}) {
        Enter(title);
        ChangeBet(1);
        backend.Command("jackpot next MysteryLobby");
        Ask(feature + " lose");
        Spin();
        WaitIdle();
        EXPECT_EQ(replies.First().record["MysteryProgressivesWins"], 0) << title;
        Ask("lose");
        Spin();
        PlayUntil([] { return IsShown("MysteryJackpotCoinShower"); });
        WaitIdle();
        Play("leave \n wait lobby");
        replies.Clear();
    }
}

TEST_F(JackpotWinsTest, OfTwoMysteryJackpotsOnlyTheOneOnHisMeterFalls) {
    AddRows(R"({"SlotsProgressivesData": [{"Id": "MysteryHourly", "PoolId": "Lobby", "PoolTag": "MysteryHourly", "JackpotType": "Other",
        "ProgressiveType": "Mystery", "BetLevelMultiplier": 1, "PoolSeed": 1, "MysteryProgressiveType": "MustHitByTime", "UpperLimit": 3600}]})");
    Enter("MoonLamp");
    ChangeBet(1);
    backend.Command("jackpot live");
    PlayOutcome("lose");
    EXPECT_EQ(LastWin("MysteryProgressivesWins"), 0) << "his bet would win the smaller one for sure";
}

TEST_F(JackpotWinsTest, AMysteryJackpotsLastMomentIsNoBetterForAPlayerThanAnyOther) {
    const auto winsOf = [&](const std::string& row, std::int64_t bet) {
        const Server::Call call(backend.Core(), backend.Core().Store().Find(Stats()->PlayerId()));
        const Server::Pool pool(call, *Server::Pool::Rows(call)[row]);
        int wins = 0;
        for (int spin = 0; spin < 1000; ++spin) wins += pool.FallsToPlayer(bet);
        return wins;
    };
    constexpr std::int64_t Usual = 5000, Sure = 1'000'000'000;
    EXPECT_EQ(winsOf("MysteryLobby", Sure), 0) << "it has not reached what it may fall at";
    backend.Command("jackpot add MysteryLobby 5000000");
    const std::int64_t now = backend.Core().Clock().Now(), hour = 3'600'000;
    backend.Command(Format("clock +{0}s", (hour - now % hour) / 1000 - 2));
    for (const char* row : {"MysteryLobby", "MysteryHourly"}) {
        EXPECT_EQ(winsOf(row, Sure), 1000) << row;
        EXPECT_LT(winsOf(row, Usual), 5) << row;
    }
}

TEST_F(JackpotWinsTest, AnotherPlayersWinToastsAndItsMysteryJackpotLeavesTheMeter) {
    Enter("MoonLamp");
    Play("wait 1s \n tap storeButton \n wait for MainStoreView/closeButton");
    backend.Command("jackpot win MysteryLobby");
    StepSeconds(8);
    EXPECT_FALSE(IsShown("JackpotNotification")) << "nobody would read it below the store";
    Play("tap MainStoreView/closeButton \n wait for JackpotNotification/dismissButton \n expect JackpotNotification/winningsText 500,000");
    EXPECT_FALSE(TextOf("JackpotNotification/title").empty() || TextOf("JackpotNotification/message").empty());
    EXPECT_THAT(MysteryProgressivesManager::Get()->GetMysteryProgressivesByGameId("MoonLamp", MysteryProgressiveDataSource::Lobby, true),
                testing::ElementsAre(Row("MysteryHourly")));
}

TEST_F(JackpotWinsTest, TheNextHoursJackpotLeavesTheMeterTooWhenItIsWon) {
    const auto isPromised = [] {
        return bool(
            MysteryProgressivesManager::Get()->GetMysteryProgressiveConfig(Row("MysteryHourly"), MysteryProgressiveDataSource::Lobby));
    };
    for (const bool isAtMachine : {false, true}) {
        SCOPED_TRACE(isAtMachine);
        if (isAtMachine) Enter("MoonLamp");
        WallClock::Advance(TimeSpan::FromHours(1));
        StepSeconds(15);
        if (isAtMachine) PlayOutcome("lose");
        EXPECT_TRUE(isPromised());
        backend.Command("jackpot win MysteryHourly");
        StepSeconds(3);
        EXPECT_FALSE(isPromised());
    }
}

TEST_F(JackpotWinsTest, ASpinTellsOfMysteryJackpotsOnlyWhatHeHasNotHeard) {
    Enter("MoonLamp");
    const auto hearsOfThem = [&] {
        const auto known = ProgressivesState::Get()->CurrentMysteryProgressiveTO();
        PlayOutcome("lose");
        return ProgressivesState::Get()->CurrentMysteryProgressiveTO() != known;
    };
    EXPECT_TRUE(hearsOfThem()) << "what the start has told may have been lost";
    EXPECT_FALSE(hearsOfThem());
    backend.Command("jackpot win MysteryLobby");
    EXPECT_TRUE(hearsOfThem());
    EXPECT_FALSE(hearsOfThem());
    WallClock::Advance(TimeSpan::FromHours(1));
    EXPECT_TRUE(hearsOfThem());
}

TEST_F(JackpotWinsTest, TheCrowdFeedsThePoolsAndKeepsEveryPromise) {
    const std::int64_t before = ServerSize("MysteryHighRoller");
    const auto run = [&] { return backend.Core().Clock().Now() / 3'600'000; };
    backend.Command("clock +" + ToText(((run() + 2) * 3'600'000 - backend.Core().Clock().Now()) / 1000 - 9) + "s");
    Restart();
    backend.Command("jackpot add MysteryLobby 5000000");
    backend.Command("jackpot live");
    StepSeconds(4);
    EXPECT_GT(ServerSize("MysteryHighRoller"), before);
    EXPECT_FALSE(MysteryProgressivesManager::Get()->LobbyGlobalMysteryProgressive()) << "one was due by its amount, one by the hour";
}

TEST_F(JackpotWinsTest, AJackpotOnlyRisesWhileNobodyWinsItAndItsMeterKeepsUp) {
    const auto rows = GameEngine::GetVOList<SlotsProgressivesDataVO>().Where(
        [](const PoolRow& row) { return row->ProgressiveType != "Player" && row->MysteryProgressiveType != MysteryPromise::ByTime; });
    ASSERT_TRUE(StepUntil([&] { return rows.All([](const PoolRow& row) { return Tweened(row->Id) > 0; }); }, 5));
    const auto shown = [&] { return rows.Select([](const PoolRow& row) { return Tweened(row->Id); }); };
    const List<std::int64_t> first = shown();
    backend.Command("jackpot live");
    List<std::int64_t> last = first;
    for (int frame = 0; frame < 600; ++frame) {
        Step();
        const List<std::int64_t> now = shown();
        for (int i = 0; i < rows.Count(); ++i) ASSERT_GE(now[i], last[i]) << rows[i]->Id;
        last = now;
    }
    for (int i = 0; i < rows.Count(); ++i) {
        EXPECT_GT(last[i], first[i]) << rows[i]->Id;
        EXPECT_LT(ServerSize(rows[i]->Id) - last[i], 700) << rows[i]->Id << " has more than a round's bets to count";
    }
}

TEST_F(JackpotWinsTest, ACutSocketComesBackAndBringsTheAmounts) {
    StepSeconds(1);
    backend.Command("kill socket");
    ASSERT_TRUE(StepUntil([] { return !Socket()->IsConnected(); }, 1));
    backend.Command("jackpot add ScorchPepperJackpot 900000");
    EXPECT_TRUE(StepUntil([] { return Socket()->IsConnected() && Tweened("ScorchPepperJackpot") > 50'000; }, 8));
    ForgetErrors();
}

TEST_F(JackpotWinsTest, TheSocketRestsWhileTheGameIsPaused) {
    ASSERT_TRUE(StepUntil([] { return Socket()->IsConnected(); }, 1));
    Device::SetPaused(true);
    Step();
    EXPECT_FALSE(Socket()->IsConnected());
    Device::SetPaused(false);
    EXPECT_TRUE(StepUntil([] { return Socket()->IsConnected(); }, 2));
}

}
}
