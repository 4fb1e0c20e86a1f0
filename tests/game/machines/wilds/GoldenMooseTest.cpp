#include "game/machines/kit/collect/TransferRecords.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct GoldenMooseTest : MachineFixture {
    static std::string TextOf(std::string_view path) { return Child(path)->Get<Label>()->Text(); }
    static std::string Collected() { return TextOf("goldenSymbolCounterText"); }
    static std::string Analytics() { return Machine()->FreeGameLogicController()->ExtraAnalyticsParam(); }

    void Start(const char* title, const char* outcome) {
        Enter(title);
        Ask(outcome);
        Spin();
    }
};

struct Twin {
    const char* title;
    double secondsEach;
    const char* analytics;
};
struct GoldenMooseTwinsTest : GoldenMooseTest, testing::WithParamInterface<Twin> {};

TEST_P(GoldenMooseTwinsTest, ThreeGoldenMooseFlyOneAfterTheOtherAndThenTheWinsAreShown) {
    Start(GetParam().title, "threeGolden");
    EXPECT_FALSE(Child("counterContainer")->IsActive());
    PlayUntilHeld(2);
    EXPECT_TRUE(Child("counterContainer")->IsActive());
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    EXPECT_EQ(Machine()->ActiveController()->SlotFaceStr(), ShownFace());
    for (int landed = 0; landed < 3; ++landed) {
        StepSeconds(GetParam().secondsEach / 2);
        EXPECT_EQ(Collected(), ToText(landed));
        ASSERT_TRUE(StepUntil([&] { return Collected() == ToText(landed + 1); }, GetParam().secondsEach / 2 + 0.15));
    }
    StepSeconds(0.4);
    EXPECT_FALSE(Machine()->IsShowingWinnings());
    StepSeconds(0.2);
    EXPECT_TRUE(Machine()->IsShowingWinnings());
    EXPECT_EQ(Analytics(), "");

    WaitIdle();
    EXPECT_EQ(Analytics(), GetParam().analytics);
    EXPECT_FALSE(Child("counterContainer")->IsActive());
    EXPECT_EQ(Collected(), "0");
}

INSTANTIATE_TEST_SUITE_P(, GoldenMooseTwinsTest, testing::Values(Twin{"MooseBucks", 1.25, "mob_gb=3"}, Twin{"MooseMax", 1.5, "gb=3"}),
                         [](const auto& info) { return info.param.title; });

TEST_F(GoldenMooseTest, EachRungOfMooseBucksPaysWhatItSaysAndAResumeFindsItLit) {
    Start("MooseBucks", "wholeHerd");
    PlayUntil([] { return Child("callOut/sign")->IsActive(); });
    EXPECT_EQ(TextOf("callOut/timesText"), Format("×{0}", replies.Last().record["TotalAdditionalPay"].AsInt64() / replies[0].cost));
    PlayUntil([&] { return replies.Count() == 3; });
    RestartAndResume();
    EXPECT_EQ(Collected(), "8");
    EXPECT_EQ(Child("tally")->Get<Meter>()->LitLamps(), 2);
    EXPECT_TRUE(IsShown("bonusPanel"));
    WaitIdle();
    EXPECT_FALSE(IsShown("bonusPanel"));
    for (int rung = 0; rung < 4; ++rung) {
        const JsonValue& record = replies[rung + 1].record;
        EXPECT_EQ(TextOf(Format("rung{0}/count", rung)), record["NumberOfGoldenSymbols"].ToText());
        EXPECT_EQ(TextOf(Format("rung{0}/prize", rung)), Format("×{0}", record["TotalAdditionalPay"].AsInt64() / replies[0].cost));
    }
}

TEST_F(GoldenMooseTest, MooseBucksCountsItsSpinsUpBeforeTheBonusPanel) {
    Start("MooseBucks", "freeGames");
    ASSERT_TRUE(StepUntil([] { return IsShown("freeGamesSequenceView/message/window"); }));
    EXPECT_EQ(TextOf("freeGamesSequenceView/number"), "0");
    EXPECT_TRUE(IsShown("bonusPanel"));
    StepSeconds(1.1);
    EXPECT_EQ(TextOf("freeGamesSequenceView/number"), "10");
}

TEST_F(GoldenMooseTest, AMessageWhoseNumberCountsIsFinishedByTheFirstTapAndPassedByTheNext) {
    Start("MooseBucks", "freeGames");
    const auto intro = Child("freeGamesSequenceView")->Get<BaseSlotGameUISequenceView>();
    ASSERT_TRUE(StepUntil([] { return TextOf("freeGamesSequenceView/number") == "5"; }));
    Play("tap nextButton \n wait 3 frames");
    EXPECT_EQ(TextOf("freeGamesSequenceView/number"), "10");
    EXPECT_EQ(intro->CurrentStep(), SequenceStep::Message);
    Play("tap nextButton \n wait 3 frames");
    EXPECT_EQ(intro->CurrentStep(), SequenceStep::Finish);
}

TEST_F(GoldenMooseTest, TheHerdOfMooseMaxRunsForAJackpotButNotOnASlowDevice) {
    Start("MooseMax", "wholeHerd");
    PlayUntil([] { return Child("stampedeSequence")->IsActive(); });
    EXPECT_EQ(Collected(), "8");
    EXPECT_EQ(Machine()->WonProgressivesDataVo()->Id, "MooseMaxMini");
    EXPECT_EQ(TextOf("herdText"), "MINI JACKPOT!");
    StepSeconds(1.9);
    EXPECT_TRUE(Machine()->IsHeld());
    StepSeconds(0.2);
    EXPECT_FALSE(Child("stampedeSequence")->IsActive());
    EXPECT_TRUE(Machine()->IsShowingWinnings());

    PlayUntilHeld(4);
    GameEngine::SetIsSdPerformance(true);
    EXPECT_FALSE(StepUntil([] { return Child("stampedeSequence")->IsActive(); }, 7));
    EXPECT_EQ(Machine()->WonProgressivesDataVo()->Id, "MooseMaxMajor");
    GameEngine::SetIsSdPerformance(false);
}

TEST_F(GoldenMooseTest, TheBaseGameOfMooseMaxCountsTheLastTransferOfACell) {
    Enter("MooseMax");
    PlayOutcome("tripleWild");
    const auto logic = Machine()->ActiveController();
    EXPECT_THAT(logic->SlotFaceStr(), testing::AllOf(ShownFace(), testing::HasSubstr("MMX_Wild3")));
    for (const char* id : {"MMX_Wild2", "MMX_Gold"})
        Forge(Machine()->Data<TransferSlotDataSTO>()).TransferSymbolsInfo.Add(Create<TransferSymbolInfo>(TransferSymbolInfo{id, "2~1"}));
    EXPECT_EQ(logic->GetCurrentResultSymbol(2, 1)->Id(), "MMX_Gold");
}

}
}
