#include "game/machines/respins/SilkThrone/SilkThroneSlotDataSTO.h"
#include "game/slots/respins/RespinMachine.h"
#include "tests/game/slots/respins/RespinFixture.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

struct SilkThroneTest : RespinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("SilkThrone");
    }

    static Ptr<const SilkThroneSlotDataSTO> Record() { return View()->Data<SilkThroneSlotDataSTO>(); }
    static bool IsCollected() { return IsShown("respinCompleteSequence/message"); }

    void ExpectTotalOfValues() {
        std::int64_t sum = 0;
        for (const auto& info : Record()->RespinSymbolsInfo) sum += Record()->ValueOf(*info);
        EXPECT_EQ(Record()->TotalAdditionalPay, sum);
        const std::string won = FormatCount(Record()->AccumulatedWinnings);
        EXPECT_EQ(TextOf("respinWinContainer/number"), won);
        EXPECT_EQ(TextOf("respinCompleteSequence/message/number"), won);
    }
};

TEST_F(SilkThroneTest, CocoonsAddUpToWhatIsPaidAndTheirJackpotsCount) {
    SpinToRespins("jackpots");
    EXPECT_FALSE(IsShown("throneContainer"));
    EXPECT_EQ(TextOf("respinCollectionContainer/number"), "6");
    EXPECT_EQ(TextOf("respinCounterContainer/label"), "3 RESPINS LEFT");
    PlayUntil([&] { return replies.Last().record["NumberOfRespins"].AsInt() == 1 && !View()->IsSpinning(); });
    EXPECT_EQ(TextOf("respinCounterContainer/label"), "1 RESPIN LEFT");
    EXPECT_EQ(TextOf("respinCollectionContainer/number"), "8");
    PlayUntil(IsCollected);
    ExpectTotalOfValues();
    EXPECT_GE(Record()->TotalAdditionalPay, 135 * View()->ActiveController()->PlayerBet());
    WaitIdle();
    EXPECT_TRUE(IsShown("throneContainer"));
    EXPECT_TRUE(IsInSync());
}

// If a full grid wins much, a coin shower counts the total. Otherwise the symbols are collected one by one, and a message tells the total.
TEST_F(SilkThroneTest, AFullGridsTotalIsCountedOnce) {
    for (const bool isLarge : {true, false}) {
        SpinToRespins(isLarge ? "fullGrid" : "poorFullGrid");
        PlayUntil([] { return View()->WaitsFor() == "the call over the grid"; });
        EXPECT_EQ(TextOf("respinCollectionContainer/number"), "15");
        bool isCollected = false;
        std::int64_t counted = 0;
        PlayUntil([&] {
            counted = std::max(counted, CountOfShower());
            isCollected |= IsShown("respinWinContainer");
            return IsCollected() || !View()->IsRespinSequenceIntroCompleted();
        });
        EXPECT_EQ(Record()->NumberOfRespinSymbols, 15);
        EXPECT_EQ(IsCollected(), !isLarge);
        EXPECT_EQ(isCollected, !isLarge);
        EXPECT_EQ(counted, isLarge ? Record()->AccumulatedWinnings : 0);
        if (!isLarge) ExpectTotalOfValues();
        WaitIdle();
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(SilkThroneTest, AFullGridOnTheLastFreeSpinEndsTheFreeGame) {
    Ask("fullGridOnLastSpin");
    Spin();
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted(); });
    PlayUntil([] { return !View()->IsRespinSequenceIntroCompleted(); });
    EXPECT_TRUE(View()->IsInFreeGame());
    const std::int64_t won = replies.Last().record["AccumulatedWinnings"].AsInt64();
    PlayUntil([] { return IsShown("featureCompleteSequenceView/message/number"); });
    EXPECT_EQ(TextOf("featureCompleteSequenceView/message/number"), FormatCount(won));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_TRUE(View()->IsInStandardGame());
}

TEST_F(SilkThroneTest, CurtainsOpenForASecondAndCountAsWhatIsBehindThem) {
    for (const char* outcome : {"curtains", "curtainsOfCocoons"}) {
        Ask(outcome);
        Spin();
        PlayUntil([] { return View()->WaitsFor() == "the curtains"; });
        const auto film = View()->GetOffScreenAnimationSceneObject("SIT_Curtain");
        EXPECT_GT(film->Find("left")->Scale().x, 0.9f) << "those of the spin before had opened";
        int opened = 0;
        for (const auto& reel : View()->Reels())
            for (const auto& cover : reel->Covers().Views()) {
                ++opened;
                EXPECT_EQ(cover->SymbolId(), Record()->RevealSymbolId);
                const auto info = Record()->GetRespinSymbolInfo(reel->ReelNumber(), cover->ResultIndex());
                if (outcome == std::string("curtains")) continue;
                ASSERT_TRUE(info);
                EXPECT_EQ(Cast<BaseRespinReelSymbolView>(cover)->GetDisplayedRespinSymbolValue(),
                          Values::Shown(Values::TextOf(info.Get(), {}, 0)));
            }
        EXPECT_GT(opened, 0);
        StepSeconds(1.1);
        EXPECT_EQ(View()->WaitsFor(), "the curtains");
        StepSeconds(0.2);
        EXPECT_NE(View()->WaitsFor(), "the curtains");
        WaitIdle();
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(SilkThroneTest, ABoughtFreeGameIsNoLongerOnOffer) {
    Buy(0);
    PlayUntil([] { return View()->WaitsFor() == "the flight to the free game"; });
    EXPECT_FALSE(IsShown("hyperBonusContainer"));
    WaitIdle();
    EXPECT_TRUE(IsShown("hyperBonusContainer"));
}

TEST_F(SilkThroneTest, ABannerIsLitAsAWhole) {
    Ask("banner");
    Spin();
    PlayUntil([] { return View()->ResultsRenderer()->CurrentResultStep() == ResultStepEnum::HighlightAll; });
    int lit = 0;
    for (const auto& reel : View()->Reels()) {
        const auto parts = reel->CurrentResultSymbols().Where([](const auto& symbol) { return symbol->SymbolId().starts_with("SIT_W"); });
        const int animated = parts.Count([](const auto& part) { return part->IsAnimating(); });
        EXPECT_TRUE(animated == 0 || animated == parts.Count());
        lit += animated;
    }
    EXPECT_GT(lit, 0);
    WaitIdle();
}

TEST_F(SilkThroneTest, AResumeInTheRespinsOfAFreeGamePlaysOnToTheSameEnd) {
    for (const char* outcome : {"jackpots", "respinsOnLastSpin"}) {
        SpinToRespins(outcome);
        const int before = replies.Count();
        PlayUntil([&] { return replies.Count() > before && !View()->IsSpinning(); });
        RestartAndResume();
        EXPECT_TRUE(IsShown("respinCollectionContainer"));
        WaitIdle();
        EXPECT_TRUE(IsInSync());
        EXPECT_TRUE(IsShown("throneContainer"));
        PlayOutcome("lose");
    }
    EXPECT_EQ(PaidSpins(), 4);
}

}
}
