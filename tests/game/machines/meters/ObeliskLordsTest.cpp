#include "engine/core/text/Text.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/meters/ObeliskLords/ObeliskLordsLogic.h"
#include "game/slots/SlotMachine.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct ObeliskLordsTest : MachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("ObeliskLords");
    }

    // An "x" for each of the four lords whose flame burns, or a point: "x..x".
    static std::string Flames() {
        std::string lit;
        for (const char* lord : {"desert", "field", "nile", "market"})
            lit += Child(std::string("cauldrons/") + lord + "/flame")->IsActive() ? 'x' : '.';
        return lit;
    }
    static int Showing(std::string_view symbol) { return Machine()->GetSymbolViewsInResult(symbol).Count(); }
    static int Showing(std::string_view symbol, int reel) {
        return Machine()->GetSymbolViewsInResult(symbol).Count(
            [=](const auto& view) { return view->OwnerReelView()->ReelNumber() == reel; });
    }
    static std::int64_t ShownCoins() { return Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(); }
    static List<std::string> Words() {
        List<std::string> words;
        for (const auto& reel : Machine()->Reels())
            for (const auto& view : reel->CurrentResultSymbols())
                if (const auto said = view->OwnerSceneObject().FindChild("additionalAnimatorParent"); said && said->IsActive())
                    words.Add(said->GetInChildren<Label>()->Text());
        return words;
    }
    static ObeliskLords::ObeliskLordsBaseGameLogicController& Logic() {
        return *Cast<ObeliskLords::ObeliskLordsBaseGameLogicController>(Machine()->BaseGameLogicController());
    }

    const JsonValue& Last() const { return replies.Last().record; }
    void PlayUntilLordComes() {
        PlayUntil([] { return Machine()->IsHeld(); });
    }
    void PlayUntilResults() {
        PlayUntil([] { return Machine()->IsShowingWinnings() || Machine()->IsAtRest(); });
    }
};

TEST_F(ObeliskLordsTest, EachLordTurnsHisReelLightsHisFlameAndWorksHisWonder) {
    struct Wonder {
        const char *outcome, *pyramid, *flames, *words;
        int reel;
    };
    for (const Wonder& lord : {Wonder{"desert", "OL_Desert", "x...", "", 0},
                               {"nile", "OL_Nile", "x.x.", "WILD", 2},
                               {"field", "OL_Field", "xxx.", "+2 SPINS", 1}}) {
        SCOPED_TRACE(lord.outcome);
        const std::string before = Flames();
        Ask(lord.outcome);
        Spin();
        PlayUntilLordComes();
        EXPECT_EQ(Showing("OL_Glyph", lord.reel), 1);
        StepSeconds(4.2);
        EXPECT_EQ(Flames(), before);
        StepSeconds(0.4);
        EXPECT_EQ(Flames(), lord.flames);
        EXPECT_EQ(Showing(lord.pyramid, lord.reel), 3);
        PlayUntilResults();
        EXPECT_EQ(ShownFace(), Last()["SlotFace"].AsText());

        EXPECT_EQ(Words(), List<std::string>::Filled(lord.reel == 0 ? 0 : Showing(lord.pyramid), lord.words));
        EXPECT_EQ(Last()["NumberOfFreeSpins"].AsInt(), lord.reel == 1 ? 2 * Showing(lord.pyramid) : 0);
        EXPECT_EQ(Logic().NumberOfWildsInLastSpin(lord.reel), lord.reel == 2 ? 3 : 0);
        EXPECT_GE(Showing(lord.pyramid), lord.reel == 0 ? 5 : 3);
        const auto rings = [] {
            return Machine()->GetSymbolViewsInResult("OL_Field").Any([](const auto& symbol) { return symbol->IsAnimating(); });
        };
        EXPECT_TRUE(lord.reel != 1 || StepUntil(rings, 60)) << "for the free spins that they have won";
        WaitIdle();
    }
    ChangeBet(1);
    EXPECT_EQ(Flames(), "....");
    ChangeBet(-1);
    EXPECT_EQ(Flames(), "xxx.");
}

TEST_F(ObeliskLordsTest, TheMarketMultipliesTheSumOfTheWinsAndRoundsItOnce) {
    Ask("halfPrices");
    Spin();
    PlayUntilResults();
    std::int64_t sum = 0;
    for (const JsonValue& win : Last()["SlotPayResultInfos"].Items()) sum += win["FinalPay"].AsInt64();
    EXPECT_GT(sum, 0);
    EXPECT_EQ(Machine()->MatchesWinnings(), std::nearbyint(2.5 * double(sum)));
    EXPECT_FALSE(Words().IsEmpty());
    WaitIdle();
    EXPECT_TRUE(IsInSync());

    // The win is rounded to a whole number, and a half to the even one: 7.5 becomes 8, and 12.5 becomes 12.
    auto& record = Forge(Machine()->Data<ObeliskLordsSlotDataSTO>());
    record.SlotPayResultInfos.Resize(1);
    for (const auto& [pay, won] : {std::pair{3, 8}, {5, 12}}) {
        record.SlotPayResultInfos[0]->FinalPay = pay;
        record.MatchesWins = won;
        Logic().ProcessResult();
        EXPECT_EQ(Logic().CurrentSpinMatchesWinnings(), won);
    }
}

TEST_F(ObeliskLordsTest, TheLastBonusSpinIsSeenBeforeTheSumWithTheirSpinsWinWhichStaysInTheWinMeter) {
    Ask("allLords win win lose");
    Spin();
    for (const auto& [reply, sign] : {std::pair{2, "BONUS SPINS LEFT: 2"}, {3, "BONUS SPINS LEFT: 1"}, {4, "BONUS SPINS LEFT: 0"}}) {
        PlayUntil([&] { return replies.Count() == reply; });
        EXPECT_EQ(TextOf("cauldrons/sign"), sign);
    }
    ASSERT_TRUE(StepUntil([] { return Machine()->IsResultReceived() && !Machine()->IsSpinning(); }));
    const double landed = Clock::Time();
    ASSERT_TRUE(StepUntil([] { return Child("bonusOutroView")->IsActive(); }));
    EXPECT_GE(Clock::Time() - landed, 0.55);
    std::int64_t won = 0;
    for (const Reply& reply : replies) won += reply.won;
    EXPECT_GT(replies.First().won, 0);
    PlayUntil([] { return IsShown("bonusOutroView/number"); });
    StepSeconds(2);
    EXPECT_EQ(TextOf("bonusOutroView/number"), FormatCount(won));
    WaitIdle();
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), won);
    EXPECT_EQ(TextOf("cauldrons/sign"), "4 FLAMES: 8 BONUS SPINS");
}

TEST_F(ObeliskLordsTest, AllFlamesBringFreeSpinsWhoseWinComesAtTheirEndAndThenTheOldAutoSpinsGoOn) {
    const std::int64_t bet = Machine()->ActiveController()->PendingPlayerBet();
    Ask("lose allLords lose lose lose");
    StartAutoSpins(5);
    PlayUntil([&] { return replies.Count() == 3; });
    EXPECT_EQ(Flames(), "xxxx");
    const std::int64_t coins = StartCoins - 2 * bet;
    int lords = 0;
    PlayUntil([&] {
        EXPECT_EQ(ShownCoins(), coins);
        // A lord on the reels counts as a wild.
        if (Machine()->IsShowingWinnings() && Text::Contains(ShownFace(), "OL_God")) {
            ++lords;
            EXPECT_GT(Logic().NumberOfWildsInAllReels(), 0);
            EXPECT_THAT(Logic().SlotFaceStr(), testing::Not(testing::HasSubstr("OL_God")));
        }
        return Child("bonusOutroView")->IsActive();
    });
    EXPECT_GT(lords, 0);
    std::int64_t won = replies[1].won;
    for (int spin = 0; spin < 3; ++spin) {
        const Reply& reply = replies[2 + spin];
        won += reply.won;
        EXPECT_EQ(reply.cost, 0);
        EXPECT_EQ(reply.record["RemainingBonusGameSpins"].AsInt(), 2 - spin);
        EXPECT_EQ(reply.record["ReelsSetId"].AsText(), "ObeliskLordsBonusSet");
        EXPECT_EQ(reply.record["AccumulatedWinnings"].AsInt64(), won);
    }
    EXPECT_EQ(Flames(), "....");
    EXPECT_EQ(ShownCoins(), coins);
    PlayUntil([&] { return replies.Count() == 6; });
    EXPECT_EQ(Machine()->NumberOfAutoSpins(), 2);
    WaitIdle();
    EXPECT_EQ(replies.Count(), 8);
    EXPECT_EQ(Stats()->RegularCurrency(), coins + won - 3 * bet);
    EXPECT_EQ(ShownCoins(), Stats()->RegularCurrency());
}

TEST_F(ObeliskLordsTest, AResumedBonusPlaysTheSpinsThatAreLeft) {
    ChangeBet(1);
    const std::int64_t bet = Machine()->ActiveController()->PendingPlayerBet();
    Ask("allLords");
    Spin();
    PlayUntil([] { return Machine()->IsHeld(); });
    EXPECT_TRUE(Machine()->SpinButtonSubText()->OwnerSceneObject().IsActive()) << "the button tells of the bonus before the lords do";
    PlayUntil([&] { return replies.Count() == 2; });
    const std::int64_t first = replies[1].won;
    RestartAndResume();
    EXPECT_EQ(Flames(), "xxxx");
    StepSeconds(1);
    EXPECT_EQ(ShownCoins(), StartCoins - bet);
    PlayUntil([&] { return replies.Count() == 3 && Machine()->IsShowingWinnings(); });
    EXPECT_EQ(Last()["AccumulatedWinnings"].AsInt64(), replies[0].won + first + replies[2].won);
    WaitIdle();
    EXPECT_EQ(replies.Count(), 4);
    EXPECT_EQ(Machine()->ActiveController()->PendingPlayerBet(), bet);
    EXPECT_TRUE(IsInSync());
}

TEST_F(ObeliskLordsTest, FreeGamesOfTheSameSpinComeBeforeTheBonusAlsoAfterAResume) {
    Ask("harvestLast");
    Spin();
    PlayUntil([&] { return replies.Count() == 2; });
    RestartAndResume();
    EXPECT_TRUE(Machine()->IsInFreeGame());
    EXPECT_EQ(Flames(), "xxxx");
    const int freeSpins = replies[0].record["NumberOfFreeSpins"].AsInt();
    PlayUntil([&] { return replies.Count() == 1 + freeSpins; });
    EXPECT_EQ(Last()["NumberOfFreeSpins"].AsInt(), 0);
    PlayUntil([] { return Child("bonusSpinsPromise")->IsActive(); });
    EXPECT_TRUE(Machine()->IsInStandardGame());
    EXPECT_EQ(Child("bonusSpinsText")->Get<Label>()->Text(), "3");
    WaitIdle();
    EXPECT_EQ(replies.Count(), 1 + freeSpins + 3);
    std::int64_t won = 0;
    for (const Reply& reply : replies)
        if (reply.record["IsBonusSpin"] == true) won += reply.won;
    EXPECT_EQ(Last()["AccumulatedWinnings"].AsInt64(), won) << "the free game has told all before";
    EXPECT_TRUE(IsInSync());
}

TEST_F(ObeliskLordsTest, ABonusThatWasWonButHadNotBegunIsResumed) {
    for (const char* outcome : {"allLords", "harvestLast"}) {
        SCOPED_TRACE(outcome);
        replies.Clear();
        Ask(outcome);
        Spin();
        PlayUntil([&] { return !replies.IsEmpty() && Last()["NumberOfFreeSpins"].AsInt() == 0 && Session().round; });
        const int before = replies.Count();
        const std::int64_t owed = Session().round->lastRecord["AccumulatedWinnings"].AsInt64();
        RestartAndResume();
        EXPECT_TRUE(Machine()->IsInStandardGame());
        StepSeconds(1.1);
        EXPECT_EQ(ShownCoins(), Stats()->RegularCurrency() - owed) << "what a free game has told is paid";
        WaitIdle();
        EXPECT_EQ(replies.Count(), before + 3);
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(ObeliskLordsTest, AnImpatientPlayerSeesNoCoinOfTheBonusEarlyAndPaysForNoSpinBehindIt) {
    Ask("allLords");
    Spin();
    PlayUntil([&] { return replies.Count() == 2; });
    const std::int64_t coins = ShownCoins();
    PlayUntil([] {
        if (Machine()->IsShowingWinnings()) TryTap(*Machine()->SpinButton());
        return Child("bonusOutroView")->IsActive();
    });
    EXPECT_EQ(ShownCoins(), coins);
    WaitIdle();
    EXPECT_EQ(replies.Count(), 4);
    EXPECT_TRUE(StepUntil([] { return ShownCoins() == Stats()->RegularCurrency(); }));
}

TEST_F(ObeliskLordsTest, AnalyticsHearsOfTheLordAndOfTheBonusSpins) {
    PlayOutcome("halfPrices");
    const auto events = Create<RawEvents>();
    GameEngine::GameServicesManager()->UnregisterService<IAnalyticsManager>(true);
    GameEngine::RegisterService<IAnalyticsManager>(events);
    const auto recorded = [&] {
        Machine()->RecordSpinResultAnalytics();
        events->FireSpinResultEvent();
        return events->Take();
    };
    EXPECT_THAT(recorded(), testing::AllOf(testing::HasSubstr("FeatureIndex = 3"), testing::HasSubstr("WinMultiplier = 2.5")));
    Ask("allLords");
    Spin();
    PlayUntil([&] { return replies.Count() == 3; });
    EXPECT_THAT(recorded(), testing::AllOf(testing::HasSubstr("ObeliskLords_BONUS"), testing::HasSubstr("Bonus Game")));
}

}
}
