#include "engine/animation/Skeleton.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Label.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct IronRamTest : MachineFixture {
    static std::string Silver() { return Child("silverCounter/ring/label")->Get<Label>()->Text(); }
    static std::string Gold() { return Child("goldCounter/ring/label")->Get<Label>()->Text(); }
    static float SilverFill() { return Child("silverCounter/ring")->Get<Meter>()->Fill(); }
    static std::string SilverPlays() { return Child("silverCounter")->Get<Skeleton>()->AnimationName(); }
    static bool Burns(std::string_view flames) { return Child(flames)->IsActiveInHierarchy(); }
    const JsonValue& Last() const { return replies.Last().record; }
};

TEST_F(IronRamTest, PaidSpinsFillTheCountersOfTheirBet) {
    Enter("IronRam");
    EXPECT_EQ(Silver() + " " + Gold(), "8 15");
    for (int spin = 1; spin < 12; ++spin) PlayOutcome("lose");
    EXPECT_EQ(Silver(), "8");
    EXPECT_EQ(SilverPlays(), "Attention");
    EXPECT_FLOAT_EQ(SilverFill(), 11 / 12.f);
    PlayOutcome("lose");
    EXPECT_EQ(Silver(), "9");
    EXPECT_EQ(SilverPlays(), "Win");
    EXPECT_EQ(SilverFill(), 0);
    PlayOutcome("lose");
    EXPECT_EQ(SilverPlays(), "Attention");

    ChangeBet(1);
    StepSeconds(1.1);
    EXPECT_EQ(Silver(), "8");
    EXPECT_EQ(SilverFill(), 0);
    ChangeBet(-1);
    StepSeconds(1.1);
    EXPECT_EQ(Silver(), "9");
    EXPECT_FLOAT_EQ(SilverFill(), 1 / 12.f);
}

TEST_F(IronRamTest, AFullCounterStaysFullAndQuiet) {
    Enter("IronRam");
    for (int spin = 0; spin < 4 * 12; ++spin) PlayOutcome("lose");
    EXPECT_EQ(Silver(), "12");
    EXPECT_EQ(SilverPlays(), "Win");
    PlayOutcome("lose");
    EXPECT_EQ(Silver(), "12");
    EXPECT_EQ(SilverFill(), 1);
    EXPECT_EQ(Last()["SpinsInfoMap"]["SpinInfoList"][0]["GoldSpinsCount"].AsInt(), 17);
}

TEST_F(IronRamTest, GoldRamsWinTheGoldCounterWhichThenStartsAgain) {
    Enter("IronRam");
    for (int spin = 0; spin < 20; ++spin) PlayOutcome("lose");
    Ask("gold");
    Spin();
    PlayUntil([] { return Burns("baseMachineFlame"); });
    EXPECT_EQ(Last()["NumberOfFreeSpins"].AsInt(), 16);
    EXPECT_EQ(Gold(), "16");
    EXPECT_THAT(ShownFace(), testing::HasSubstr("RX_BN2"));
    EXPECT_EQ(ShownFace(), Last()["SlotFace"].AsText());
    EXPECT_EQ(Machine()->ActiveController()->SlotFaceStr(), ShownFace());

    PlayUntil([&] { return Last()["IsFromCIVT"].IsBool() && Machine()->IsInFreeGame() && replies.Count() == 22; });
    RestartAndResume();
    EXPECT_EQ(Gold(), "15");
    WaitIdle();
    EXPECT_EQ(Gold(), "15");
    EXPECT_EQ(Silver(), "9");
    EXPECT_FALSE(Burns("baseMachineFlame"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(IronRamTest, AFreeSpinsWildsMultiplyAsTheyAreDrawnAndFlamesShowItsWin) {
    Enter("IronRam");
    Ask("tripled");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && Burns("freeGameWinAnimations0"); });
    EXPECT_THAT(ShownFace(), testing::HasSubstr("RX_WR_3"));
    EXPECT_EQ(ShownFace(), Last()["SlotFace"].AsText());
    EXPECT_FALSE(Burns("baseMachineFlame"));
    PlayUntil([&] { return replies.Count() == 3; });
    EXPECT_FALSE(Burns("freeGameWinAnimations0"));
}

TEST_F(IronRamTest, AMessageStaysVisibleWhenHeStartsItsFreeSpinsAtOnce) {
    Enter("IronRam");
    PlayOutcome("silver");
    Ask("silver");
    Spin();
    Play("wait message \n wait for freeGamesSequenceView/message/window/nextButton \n tap freeGamesSequenceView/message/window/nextButton");
    for (int frame = 0; frame < 6; ++frame, Step())
        EXPECT_GT(Child("freeGamesSequenceView/message/window")->Get<CanvasGroup>()->Alpha(), 0.9f) << frame;
}

}
}
