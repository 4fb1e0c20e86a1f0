/*
 * Follows the MagmaQueen machine through cashpots, a full grid, resumes, free games with growing
 * wild multipliers and bought games. The machine is held while cashpots are revealed one after
 * another, and the tests measure that hold by stepping frames until it ends. Such a measurement
 * uses up the time it measures, so the order of calls within a test matters. Amounts on screen are
 * checked against the replies.
 */
#include "game/machines/respins/MagmaQueen/MagmaQueenMachineView.h"
#include "tests/game/slots/respins/RespinFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using MagmaQueen::MagmaQueenMachineView;
using MagmaQueen::MagmaQueenReelSymbolView;

struct MagmaQueenTest : RespinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("MagmaQueen");
    }

    static Ref<MagmaQueenMachineView> View() { return Cast<MagmaQueenMachineView>(Machine()); }
    static Ref<Meter> BonusMeter() { return View()->OwnerSceneObject().GetInChildren<Meter>(); }

    // Runs the hold to its end and converts frames to seconds at 30 a second; it returns 0 at once
    // if nothing is held.
    double SecondsHeld() {
        int frames = 0;
        for (; View()->IsHeld(); ++frames) Step(1);
        return frames / 30.0;
    }
};

TEST_F(MagmaQueenTest, EachCashpotIsRevealedForSixSecondsBeforeTheRespinsGoOn) {
    SpinToRespins("cashpots");
    EXPECT_EQ(HeldValues(), "1K CASHPOT 1K CASHPOT 2K 1K ");
    // Two cashpots at about 6.05 seconds each make 12.1. Afterwards their names replace CASHPOT.
    EXPECT_NEAR(SecondsHeld(), 12.1, 0.2);
    StepSeconds(1.5);
    EXPECT_EQ(HeldValues(), "1K Silver 1K Bronze 2K 1K ");

    Respin();
    EXPECT_NEAR(SecondsHeld(), 12.1, 0.2);
    StepSeconds(1.5);
    const std::string all = HeldValues();
    EXPECT_NE(all.find("Gold"), std::string::npos);
    EXPECT_NE(all.find("Platinum"), std::string::npos);
    Respin();
    EXPECT_EQ(SecondsHeld(), 0) << "nothing new";

    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    const JsonValue& last = replies.Last().record;
    std::int64_t sum = 0;
    for (const JsonValue& info : last["RespinSymbolsInfo"].Items()) sum += info["Value"].AsInt64();
    EXPECT_EQ(last["TotalAdditionalPay"].AsInt64(), sum);
    EXPECT_EQ(TextOf("basin/total"), FormatCount(sum));
    EXPECT_EQ(HeldValues().find("Platinum"), std::string::npos) << "it has turned into its amount";
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(MagmaQueenTest, UnderAutoSpinTheFirstRespinWaitsForTheCashpots) {
    Ask("cashpots lose");
    StartAutoSpins(2);
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted(); });
    // Two reveals last about 12.1 seconds, so at 11.5 the first respin may not have been answered
    // yet.
    StepSeconds(11.5);
    EXPECT_EQ(replies.Count(), 1);
    ASSERT_TRUE(StepUntil([&] { return replies.Count() == 2; }, 2));
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 2);
}

TEST_F(MagmaQueenTest, AFullGridPaysItsBonusAfterTheLastEmber) {
    SpinToRespins("fullGrid");
    const std::int64_t bonus = 250 * View()->ActiveController()->PendingPlayerBet();
    EXPECT_EQ(View()->CurrentBonus(), bonus);
    PlayUntil([] { return IsShown("basin/total") && TextOf("basin/total") != ""; });
    const JsonValue& last = replies.Last().record;
    EXPECT_TRUE(last["IsBonusAwarded"].AsBool());
    const std::int64_t total = last["TotalAdditionalPay"].AsInt64();
    // The waits follow one another: first the embers' sum without the bonus, then the sign with
    // the bonus, then the total of both.
    ASSERT_TRUE(StepUntil([&] { return TextOf("basin/total") == FormatCount(total - bonus); }));
    ASSERT_TRUE(StepUntil([] { return IsShown("callOut/sign"); }));
    EXPECT_EQ(TextOf("callOut/timesText"), FormatCount(bonus));
    ASSERT_TRUE(StepUntil([] { return IsShown("respinCompleteSequence/message"); }));
    EXPECT_EQ(TextOf("basin/total"), FormatCount(total));
    EXPECT_EQ(BonusMeter()->Fill(), 1);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(BonusMeter()->Fill(), 0);
}

TEST_F(MagmaQueenTest, AResumeShowsTheHeldCashpotsWithoutAnotherReveal) {
    SpinToRespins("cashpots");
    // The first pass resumes right after the winning spin, the second after one respin, which the
    // end of the first pass plays.
    for (const int repliesBefore : {1, 2}) {
        RestartAndResume();
        // A repeated reveal of two cashpots would hold for about 12 seconds.
        EXPECT_LT(SecondsHeld(), 1);
        StepSeconds(2.5);
        EXPECT_EQ(HeldValues().find("CASHPOT"), std::string::npos);
        EXPECT_NE(HeldValues().find("Bronze"), std::string::npos);
        EXPECT_EQ(BonusMeter()->Value(), float(replies.Last().record["NumberOfRespinSymbols"].AsInt()));
        if (repliesBefore == 1) Respin();
    }
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(PaidSpins(), 1);
}

TEST_F(MagmaQueenTest, OnTheReelsACashpotShowsWhatItPays) {
    Ask("bronzeOnReels fiveEmbers");
    Spin();
    ASSERT_TRUE(StepUntil([] { return !View()->IsSpinning(); }));
    // Only symbols with a jackpot type are revealed; two of them would mean 2 x 6.05 = 12.1
    // seconds.
    const int cashpots = replies.Last().record["RespinSymbolsInfo"].Items().Count(
        [](const JsonValue& info) { return !info["JackpotType"].AsText().empty(); });
    EXPECT_NEAR(SecondsHeld(), 6.05 * cashpots, 0.2);
    WaitIdle();
    EXPECT_GE(replies.Last().record["TotalAdditionalPay"].AsInt64(), 5 * View()->ActiveController()->PlayerBet());
    EXPECT_TRUE(IsInSync());

    // The second outcome asked for has five embers and no cashpot, hence no hold.
    Spin();
    ASSERT_TRUE(StepUntil([] { return !View()->IsSpinning(); }));
    EXPECT_EQ(SecondsHeld(), 0);
    EXPECT_EQ(BonusMeter()->Value(), 0) << "it fills in the respins only";
    WaitIdle();
}

TEST_F(MagmaQueenTest, EachFlameRaisesWhatTheWildsMultiplyBy) {
    const auto highestFactor = [&] {
        std::int64_t highest = 0;
        for (const JsonValue& pay : replies.Last().record["SlotPayResultInfos"].Items())
            highest = std::max(highest, pay["Multiplier"].AsInt64());
        return highest;
    };
    Ask("flames");
    Spin();
    // The multiplier goes from 2 to 4 and stays there on the third spin.
    for (const int multiplier : {2, 4, 4}) {
        const int before = replies.Count();
        // The maximum makes the first pass wait for a second reply, the first free spin, even if
        // the winning spin's reply has not come yet.
        PlayUntil([&] { return replies.Count() > std::max(before, 1) && !View()->IsSpinning() && !View()->IsHeld(); });
        EXPECT_EQ(replies.Last().record["WildMultiplier"].AsInt(), multiplier);
        EXPECT_EQ(TextOf("wildMultiplierText"), Format("X{0}", multiplier));
        if (multiplier == 4) {
            EXPECT_EQ(highestFactor() % 4, 0);
        }
    }
    WaitIdle();
    EXPECT_EQ(View()->CurrentWildMultiplier(), 1);
    EXPECT_TRUE(IsInSync());
}

TEST_F(MagmaQueenTest, TwoOffersSellRespinsAndTheLastAHigherMultiplier) {
    for (const int option : {0, 1}) {
        Buy(option);
        PlayUntil([] { return View()->IsRespinSequenceIntroCompleted(); });
        EXPECT_TRUE(View()->IsInStandardGame());
        WaitIdle();
        EXPECT_TRUE(IsInSync());
    }
    // Options 0 and 1 lead to respins in the standard game; option 3 leads to free games that
    // start with the wilds at 3.
    Buy(3);
    PlayUntil([] { return IsShown("freeGamesSequenceView/message"); });
    EXPECT_EQ(View()->CurrentWildMultiplier(), 3);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

}
}
