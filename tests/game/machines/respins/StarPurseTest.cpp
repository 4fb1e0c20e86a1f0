#include "game/machines/respins/StarPurse/StarPurseMachineView.h"
#include "tests/game/slots/respins/RespinFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using StarPurse::StarPurseMachineView;

struct StarPurseTest : RespinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("StarPurse");
    }

    static Ref<StarPurseMachineView> View() { return Cast<StarPurseMachineView>(Machine()); }
    static int Cells() { return View()->IndependentReelsList().Count(); }

    // The cells of a reel from top to bottom: "o" for a purse, "." for a free cell.
    static std::string Purses(int col) {
        std::map<int, std::string> byHeight;
        for (const auto& cell : View()->IndependentReelsList())
            if (cell->IndependentCol() == col)
                byHeight[cell->ExtraGrid() < 0 ? cell->IndependentRow() : -1 - cell->IndependentRow()] =
                    cell->DisplayedSymbol()->IsRespinSymbol() ? "o" : ".";
        std::string reel;
        for (const auto& [height, purse] : byHeight) reel += purse;
        return reel;
    }

    // `Shown` returns the texts on this reel's held purses, and `Told` what the last reply says that they are worth.
    static std::string Shown(int col) {
        std::string texts;
        for (const auto& cell : View()->IndependentReelsList())
            if (cell->IndependentCol() == col && cell->IsRespinSymbol())
                texts += cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue() + " ";
        return texts;
    }
    std::string Told(int col) const {
        std::string texts;
        for (const JsonValue& info : replies.Last().record["RespinSymbolsInfo"].Items())
            if (info["Col"].AsInt() == col)
                texts += (info["JackpotType"] == "" ? Values::Shown(ToText(info["Value"].AsInt64())) : info["JackpotType"].AsText()) + " ";
        return texts;
    }

    void WaitForFall() {
        ASSERT_TRUE(StepUntil([] { return !View()->IsHeld(); }, 5));
    }
    void Respin() {
        RespinFixture::Respin();
        WaitForFall();
    }
};

TEST_F(StarPurseTest, AFullReelFallsGrowsTwiceAndWinsItsSaucersPrize) {
    Ask("fullReels");
    Spin();
    PlayUntil([] { return IsShown("respinAwardedSequence/message"); });
    EXPECT_EQ(TextOf("saucers/0/prize"), "3X") << "it is in view as soon as the message closes";
    EXPECT_EQ(TextOf("saucers/3/prize"), "SILVER");
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted(); });
    EXPECT_EQ(Purses(0), "....") << "its purses are in the air";
    WaitForFall();
    EXPECT_EQ(Purses(0), "..oo");
    EXPECT_EQ(Purses(1), "...o");
    for (const int col : {0, 1, 3}) EXPECT_EQ(Shown(col), Told(col));
    EXPECT_EQ(TextOf("respinCounterContainer/label"), "3 RESPINS LEFT");

    Respin();
    EXPECT_EQ(Purses(0), ".oooo");
    EXPECT_EQ(Purses(2), "...o");
    EXPECT_EQ(Cells(), 22);
    Respin();
    EXPECT_EQ(Purses(1), ".ooooo");
    Respin();
    EXPECT_EQ(Purses(0), "oooooo");
    EXPECT_EQ(Cells(), 24) << "six cells are all that a reel has";

    PlayUntil([] { return IsShown("callOut/sign"); });
    EXPECT_EQ(TextOf("callOut/sign/timesText"), "GOLD!");
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    const JsonValue& last = replies.Last().record;
    std::int64_t sum = 100 * View()->ActiveController()->PendingPlayerBet();
    for (const char* field : {"RespinSymbolsInfo", "ExtraRespinSymbolsInfo"})
        for (const JsonValue& purse : last[field].Items()) sum += purse["Value"].AsInt64() * (purse["Col"].AsInt() == 0 ? 3 : 1);
    EXPECT_EQ(last["TotalAdditionalPay"].AsInt64(), sum);
    EXPECT_EQ(TextOf("rewardText"), FormatCount(last["AccumulatedWinnings"].AsInt64())) << "the client's own sum";
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(StarPurseTest, AFullGridIsCollectedReelByReelAndInEightSeconds) {
    SpinToRespins("fullGrid");
    PlayUntil([] { return View()->WaitsFor() == "the respins' collection"; });
    int counted = 0;
    GameEngine::AddEventListener(BaseRespinCompletedSequenceView::OnPrizeCounted, {this, [&] { ++counted; }});
    ASSERT_TRUE(StepUntil([] { return IsShown("respinCompleteSequence/message"); }, 8));
    EXPECT_LE(counted, 10);
    EXPECT_EQ(TextOf("rewardText"), FormatCount(replies.Last().record["AccumulatedWinnings"].AsInt64()));
    WaitIdle();
}

TEST_F(StarPurseTest, AResumeBringsBackTheReelsThatHaveGrown) {
    SpinToRespins("fullReels");
    WaitForFall();
    Respin();
    Respin();
    RestartAndResume();
    WaitForFall();
    EXPECT_EQ(Purses(0), ".ooooo");
    EXPECT_EQ(Purses(2), "...o");
    EXPECT_EQ(TextOf("saucers/0/prize"), "3X");
    Respin();
    EXPECT_EQ(Purses(0), "oooooo");
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(PaidSpins(), 1);
}

TEST_F(StarPurseTest, APurchaseSpinsAtOnceAndForNothingMore) {
    Buy(2);
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(replies[1].cost, 0);
    EXPECT_FALSE(View()->IsRespin()) << "the reels bring the purses";
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted(); });
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(StarPurseTest, ABoughtSpinIsNotLostWithTheClient) {
    Buy(0);
    PlayUntil([&] { return replies.Count() == 1; });
    RestartAndResume();
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted(); });
    EXPECT_EQ(PaidSpins(), 1);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(StarPurseTest, SaucersTurnOneSymbolWildOnTwoReels) {
    Ask("wildSwitch");
    Spin();
    ASSERT_TRUE(StepUntil([] { return !View()->IsSpinning(); }));
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    for (const int col : {2, 3})
        for (const auto& symbol : View()->Reels()[col]->CurrentResultSymbols()) EXPECT_EQ(symbol->SymbolId(), "STP_WW");
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

}
}
