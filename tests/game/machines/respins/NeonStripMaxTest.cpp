#include "game/machines/respins/NeonStripMax/NeonStripMaxViews.h"
#include "tests/game/slots/respins/RespinFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct NeonStripMaxTest : RespinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("NeonStripMax");
    }

    int Locked() const { return replies.Last().record["LockedRows"].Count(); }

    // How many of the four upper rows are closed by a shutter in this overlay.
    static int ShutRows(const char* overlay) {
        int shut = 0;
        for (int row = 0; row < 4; ++row)
            if (const auto shutter = ScriptPlayer::FindShown(Format("{0}/row{1}", overlay, row)))
                shut += shutter->Get<Animator>()->GetBool("IsVisible");
        return shut;
    }
};

TEST_F(NeonStripMaxTest, TheUpperRowsWinNothingInTheBaseGame) {
    PlayOutcome("win");
    EXPECT_TRUE(IsShown("BaseGameLockOverlay"));
    EXPECT_EQ(TextOf("waysBadge/label"), "1,024 WAYS");
    for (const auto& reel : Machine()->Reels())
        for (int row = 0; row < 8; ++row) EXPECT_EQ(reel->GetSymbolView(row)->SymbolId() == "NSM_Shutter", row < 4);
}

TEST_F(NeonStripMaxTest, ChipsOfAFreeGameOpenRowsWhichStayOpenAndTheResultsWait) {
    Ask("freeGames twoRows freeLoss");
    Spin();
    PlayUntil([] { return Machine()->WaitsFor() == "the opening rows"; });
    const int locked = Locked(), chips = replies.Last().record["NumOfChips"].AsInt();
    EXPECT_LE(locked, 2);
    EXPECT_EQ(ShutRows("FreeGameLockOverlay"), locked);
    EXPECT_EQ(Machine()->ResultsRenderer()->CurrentResultStep(), ResultStepEnum::Idle);
    StepSeconds(0.9);
    EXPECT_EQ(Machine()->WaitsFor(), "the opening rows");
    EXPECT_EQ(TextOf("chips/number"), ToText(chips));
    StepSeconds(0.2);
    EXPECT_NE(Machine()->WaitsFor(), "the opening rows");

    PlayUntil([&] { return replies.Count() == 3; });
    const int stillLocked = Locked();
    RestartAndResume();
    EXPECT_EQ(ShutRows("FreeGameLockOverlay"), stillLocked);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_TRUE(IsShown("BaseGameLockOverlay"));
    EXPECT_EQ(TextOf("waysBadge/label"), "1,024 WAYS");
}

TEST_F(NeonStripMaxTest, HeldChipsOpenRowsAndAreAllPaidAlsoAfterAResume) {
    Ask("rowsOpen");
    Spin();
    PlayUntil([&] { return replies.Count() == 3 && !Machine()->IsSpinning(); });
    EXPECT_EQ(Locked(), 1);
    EXPECT_EQ(TextOf("chips/number"), "16");
    RestartAndResume();
    EXPECT_EQ(ShutRows("RespinGameLockOverlay"), 1);
    EXPECT_EQ(View()->IndependentReelsList().Count(), 40);

    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    const JsonValue& last = replies.Last().record;
    std::int64_t sum = 0;
    for (const JsonValue& chip : last["RespinSymbolsInfo"].Items()) {
        sum += chip["Value"].AsInt64();
        EXPECT_FALSE(last["LockedRows"].Items().Contains(chip["Row"]));
    }
    EXPECT_EQ(last["TotalAdditionalPay"].AsInt64(), sum);
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), last["AccumulatedWinnings"].AsInt64());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_TRUE(IsShown("BaseGameLockOverlay"));
}

TEST_F(NeonStripMaxTest, TheFewerFloorsAreOpenTheLargerTheyAreAndTheHighestStaysInThePicture) {
    constexpr float TopBar = 4.5f;
    const auto floor = [](int row) { return Cast<BaseReelView>(Machine()->Reels().First())->GetImageWorldRect(row); };
    StepSeconds(1);
    const float usual = floor(7).Height();
    EXPECT_LT(floor(4).max.y, TopBar);

    Ask("freeGames twoRows");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && !Machine()->IsSpinning(); });
    StepSeconds(1);
    EXPECT_LT(floor(Locked()).max.y, TopBar);
    EXPECT_LT(floor(7).Height(), usual);
    WaitIdle();
    StepSeconds(1);
    EXPECT_FLOAT_EQ(floor(7).Height(), usual);
}

TEST_F(NeonStripMaxTest, RowsThatRespinsHaveOpenedAreShutForTheFreeGameBehindThem) {
    for (const bool isKilled : {false, true}) {
        SCOPED_TRACE(isKilled ? "killed before it" : "played through");
        replies.Clear();
        Ask("respinsThenFreeGames");
        Spin();
        PlayUntil([&] { return replies.Count() == 5 && !Machine()->IsSpinning(); });
        EXPECT_EQ(Locked(), 3);
        if (isKilled) RestartAndResume();
        else PlayUntil([] { return IsShown("FreeGameLockOverlay"); });
        EXPECT_EQ(ShutRows("FreeGameLockOverlay"), 4);
        EXPECT_EQ(TextOf("waysBadge/label"), "1,024 WAYS");
        WaitIdle();
    }
}

TEST_F(NeonStripMaxTest, TheNumbersOfItsMessagesCountUp) {
    Ask("respinsThenFreeGames");
    Spin();
    for (const char* message : {"respinCompleteSequence", "freeGamesSequenceView", "featureCompleteSequenceView"}) {
        const std::string number = message + std::string("/number");
        PlayUntil([&] { return IsShown(number); });
        const std::string atFirst = TextOf(number);
        StepSeconds(0.4);
        EXPECT_NE(TextOf(number), atFirst) << message;
        EXPECT_NE(TextOf(number), "0") << message;
    }
    WaitIdle();
}

TEST_F(NeonStripMaxTest, TheSecondOfferMultipliesTheWinsOfItsFreeGame) {
    Buy(1);
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(replies.Last().record["HyperBonusMultiplier"].AsInt(), 2);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

}
}
