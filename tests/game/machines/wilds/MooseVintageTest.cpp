#include "game/machines/wilds/MooseVintage/MooseVintageSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct MooseVintageTest : MachineFixture {
    static std::string TextOf(std::string_view path) { return Child(path)->Get<Label>()->Text(); }
    static std::string Analytics() { return Machine()->FreeGameLogicController()->ExtraAnalyticsParam(); }
    // The counts on the lamps that are lit.
    static std::string LitLamps() {
        std::string lit;
        for (int i = 0; i < 11; ++i)
            if (Child(Format("progressivePayAnimators{0}/lit", i))->IsActive())
                lit += TextOf(Format("progressivePayAnimators{0}/count", i));
        return lit;
    }
};

TEST_F(MooseVintageTest, ThreeWildsPayWhatTheGlassSaysAtTheChosenBet) {
    Enter("MooseVintage");
    EXPECT_EQ(TextOf("seven/payoutText"), "750");
    EXPECT_EQ(TextOf("goldWilds/reward"), "100K");
    ChangeBet(1);
    for (const auto& [outcome, row, says, pays] : {std::tuple{"plainWilds", "anyWilds", "12.5K", 12'500},
                                                   {"silverWilds", "silverWilds", "62.5K", 62'500},
                                                   {"goldWilds", "goldWilds", "250K", 250'000}}) {
        PlayOutcome(outcome);
        EXPECT_EQ(TextOf(Format("{0}/reward", row)), says);
        EXPECT_EQ(replies.Last().record["TotalAdditionalPay"].AsInt(), pays);
        EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    }
    EXPECT_THAT(Machine()->ActiveController()->SlotFaceStr(), testing::Not(testing::HasSubstr("Gold")));
}

TEST_F(MooseVintageTest, OneLampClimbsWithTheMooseAndPaysAtTheEnd) {
    Enter("MooseVintage");
    Ask("topLamp");
    Spin();
    for (const auto& [reply, count, lamp] : {std::tuple{2, "3", "3"}, {3, "3", "3"}, {4, "5", "5"}, {6, "9", "9"}}) {
        PlayUntil([&] { return replies.Count() == reply; });
        StepSeconds(0.15);
        EXPECT_EQ(TextOf("wildSymbolCounterText"), count);
        EXPECT_EQ(LitLamps(), lamp);
    }
    RestartAndResume();
    StepSeconds(0.15);
    EXPECT_EQ(LitLamps(), "11");
    PlayUntil([] { return Machine()->IsNextButtonMode(); });
    EXPECT_EQ(TextOf("wildSymbolCounterText"), "15");
    EXPECT_EQ(LitLamps(), "13+");
    EXPECT_EQ(TextOf("progressivePayAnimators10/prize"), Format("×{0}", replies.Last().won / replies[0].cost));
    EXPECT_THAT(TextOf("lampText"), testing::HasSubstr(FormatCount(replies.Last().won)));
    EXPECT_EQ(Analytics(), "mv_moose:15");
    Forge(Machine()->Data<MooseVintageSlotDataSTO>()).HyperBonusMultiplier = 2;
    EXPECT_EQ(Analytics(), "mv_moose:15; HB_Multiplier:2");
    WaitIdle();
    StepSeconds(0.15);
    EXPECT_EQ(TextOf("wildSymbolCounterText"), "00");
    EXPECT_EQ(LitLamps(), "");
}

}
}
