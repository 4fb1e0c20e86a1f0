#include "engine/animation/Skeleton.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/analytics/sinks/JsonLinesAnalyticsSink.h"
#include "game/machines/classic/MintPress/MintPressSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct MintPressTest : MachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("MintPress");
    }

    static std::string EdgeLight() { return Child("leftEdgeLight")->Get<Skeleton>()->AnimationName(); }
    static std::string TextOf(const char* path) { return Child(path)->Get<Label>()->Text(); }
    static List<bool> Turning() {
        return Machine()->Reels().Select([](const auto& reel) { return reel->IsSpinning(); });
    }
    static std::int64_t WinShown() { return Machine()->ResultsRenderer()->WinMeter().Shown(); }
    static bool CanLeaveOrChangeBet() {
        return Machine()->InfoButton()->Interactable() || Child("betUpButton")->Get<Button>()->CanBeUsed();
    }
    static std::int64_t NumberOnTheLine() {
        std::string digits = "0";
        for (const auto& reel : Machine()->Reels())
            if (const std::string& id = reel->GetSymbolView(1)->SymbolId(); id.starts_with("MP_N")) digits += id.substr(4);
        return std::stoll(digits);
    }
};

TEST_F(MintPressTest, PaysAndDisplaysTheNumberOnTheLine) {
    for (const auto& [outcome, light] : {std::pair{"lose", "Idle"}, {"smallWin", "Win"}, {"bigWin", "Win"}, {"jackpot", "Win2"}}) {
        SCOPED_TRACE(outcome);
        PlayOutcome(outcome);
        const std::int64_t number = NumberOnTheLine();
        EXPECT_EQ(replies.Last().record["MatchesWins"].AsInt64(), number * 10);
        EXPECT_EQ(TextOf("payoutText"), FormatCount(number));
        EXPECT_EQ(TextOf("multiplierText"), "10");
        EXPECT_EQ(EdgeLight(), light);
        EXPECT_TRUE(number == 0 || GameEngine::GetVO<SlotsPayTableEntryVO>("MintPressPrinted")->RewardAmount1 == number);
    }
}

TEST_F(MintPressTest, RespinsHoldTheZerosCostNothingAndLockTheControls) {
    SetSetting("AnalyticsSpinResultBatchSize", 1);
    SetCoins(1000);
    Ask("threeRespins");
    Spin();
    PlayUntil([] { return Machine()->IsHeld(); });
    EXPECT_EQ(Stats()->RegularCurrency(), 0);

    bool hasTurned = false;
    std::int64_t shown = 0;
    PlayUntil([&] {
        if (Machine()->IsAtRest()) return true;
        hasTurned |= Turning()[0];
        EXPECT_GE(WinShown(), std::exchange(shown, WinShown())) << "after " << replies.Count() << " replies";
        EXPECT_FALSE(Turning()[1] || Turning()[2] || (Machine()->Run().left > 0 && CanLeaveOrChangeBet())) << Machine()->WaitsFor();
        return HasFailure();
    });
    EXPECT_TRUE(hasTurned);
    ASSERT_EQ(replies.Count(), 4);
    EXPECT_EQ(Stats()->RegularCurrency(), replies[1].won + replies[3].won);
    EXPECT_EQ(WinShown(), Stats()->RegularCurrency());
    EXPECT_TRUE(CanLeaveOrChangeBet());

    StepSeconds(2);
    const List<std::string> reports = Text::Split(Files::Read(JsonLinesAnalyticsSink::DefaultPath()).value(), '\n');
    EXPECT_EQ(reports.Count([](const std::string& line) {
        return Text::Contains(line, "Amplitude") && Text::Contains(line, "MintPress_RESPIN") && Text::Contains(line, "BG_RESPIN");
    }),
              3);
}

TEST_F(MintPressTest, TheLastRespinTellsHowManyAutoSpinsGoOnAfterIt) {
    Ask("threeRespins");
    StartAutoSpins(10);
    PlayUntil([&] { return replies.Count() == 4; });
    EXPECT_EQ(Machine()->SpinButtonSubText()->Text(), "9 SPINS");
    PlayUntil([&] { return replies.Count() == 5; });
    EXPECT_EQ(Machine()->SpinButtonSubText()->Text(), "8 SPINS");
}

TEST_F(MintPressTest, WhoHurriesAWinAndThenWantsToLeavePaysForNoFurtherSpin) {
    Ask("respin");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsShowingWinnings(); });
    StepSeconds(0.5);
    Tap("spinButton");
    EXPECT_TRUE(Machine()->IsHeld()) << "the respins' sign leaves";
    Tap("storeButton");
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 1);
}

TEST_F(MintPressTest, AWinWithoutItsReelsIsLoggedAndPaid) {
    Ask("smallWin");
    Spin();
    PlayUntil([] { return Machine()->IsResultReceived(); });
    Forge(Machine()->Data<MintPressSlotDataSTO>()).WinningSymbolMap.Clear();
    WaitIdle();
    ExpectError("lacks its line or reels");
    EXPECT_TRUE(IsInSync());
}

TEST_F(MintPressTest, AReplyThatHoldsEveryReelIsNotPaidTwice) {
    Ask("threeRespins");
    Spin();
    PlayUntil([] { return Machine()->IsHeld(); });
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsResultReceived() && !Machine()->IsSpinning(); });
    ASSERT_GT(replies[1].won, 0);
    Forge(Machine()->Data<MintPressSlotDataSTO>()).RespinSymbolMap = {false, false, false};
    WaitIdle();
    EXPECT_EQ(replies.Count(), 4);
    EXPECT_TRUE(IsInSync());
}

TEST_F(MintPressTest, AResumeShowsTheHeldZerosAtTheirBetAndGoesOnByItself) {
    ChangeBet(1);
    Ask("threeRespins");
    Spin();
    PlayUntil([] { return Machine()->IsHeld(); });
    const std::string face = ShownFace(), printed = TextOf("payoutText");
    RestartAndResume();
    EXPECT_EQ(ShownFace(), face);
    EXPECT_EQ(TextOf("payoutText"), printed);
    EXPECT_EQ(Machine()->ActiveController()->PendingPlayerBet(), 2500);
    EXPECT_TRUE(Child("heldMarks1")->IsActive() && !Child("heldMarks0")->IsActive());
    EXPECT_FALSE(CanLeaveOrChangeBet());
    EXPECT_TRUE(StepUntil([&] { return replies.Count() > 1; }));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(WinShown(), replies[1].won + replies[3].won);
}

}
}
