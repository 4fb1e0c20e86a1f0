#include "game/machines/meters/AmberFields/AmberFieldsSlotDataSTO.h"

#include "game/machines/kit/meter/Meter.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct AmberFieldsTest : MachineFixture {
    static Ref<Meter> Tally() { return Child("tally")->Get<Meter>(); }
    static bool IsOpen(std::string_view sequence) { return Child(sequence)->IsActive(); }
    static std::string Notice() { return AsWritten(Child("symbolRemovalSequence/message/number")->Get<Label>()->Text()); }
    static std::string Analytics() { return Machine()->ActiveController()->ExtraAnalyticsParam(); }

    void Start(const char* outcome) { EnterAndSpin("AmberFields", outcome); }
};

TEST_F(AmberFieldsTest, WreathsFlyOneAfterTheOtherAndEachMarkClearsALowSymbol) {
    Start("harvest");
    PlayUntil([] { return IsOpen("freeGamesSequenceView"); });
    EXPECT_EQ(Tally()->Value(), 0);
    PlayUntil([] { return IsOpen("featureInfoSequence"); });
    EXPECT_FALSE(IsOpen("freeGamesSequenceView"));
    EXPECT_EQ(replies.Count(), 1);

    // Nothing flies for two seconds. Then the wreaths fly one after another, each for one and a half seconds. Each is counted a second
    // after it has started.
    PlayUntilHeld(2);
    EXPECT_FALSE(IsOpen("featureInfoSequence"));
    EXPECT_EQ(ShownFace(), replies.Last().record["SlotFace"].AsText());
    StepSeconds(2.7);
    EXPECT_EQ(Child("collectionFxAnimator")->WorldPosition(), Child("counterContainer/collectionTarget")->WorldPosition());
    for (const auto& [seconds, counted] : {std::pair{0.2, 0}, {0.2, 1}, {1.3, 1}, {0.2, 2}}) {
        StepSeconds(seconds);
        EXPECT_EQ(Tally()->Value(), counted);
    }
    EXPECT_TRUE(Machine()->IsHeld());
    StepSeconds(0.5);
    EXPECT_FALSE(Machine()->IsHeld());

    PlayUntil([] { return IsOpen("symbolRemovalSequence"); });
    EXPECT_EQ(replies.Count(), 3);
    EXPECT_EQ(Tally()->LitLamps(), 1);
    EXPECT_EQ(Notice(), "<size=240%><sprite name=AF_10Image></size> HAS LEFT THE REELS");
    EXPECT_TRUE(Machine()->IsHeld());

    PlayUntil([this] { return replies.Count() == 4 && IsOpen("symbolRemovalSequence"); });
    EXPECT_EQ(replies.Last().record["ReelsSetId"].AsText(), "AmberFieldsFree1Set");
    EXPECT_EQ(Notice(), "<size=240%><sprite name=AF_JImage></size> HAS LEFT THE REELS");
    PlayUntilHeld(4);
    RestartAndResume();
    EXPECT_FALSE(IsOpen("featureInfoSequence"));
    EXPECT_EQ(Tally()->Value(), 9);
    WaitIdle();
    EXPECT_FALSE(Child("counterContainer")->IsActive());
}

TEST_F(AmberFieldsTest, OneNoticeNamesAllThatLeaveAtOnceAndNoneFollowsTheLastSpin) {
    Start("allCleared");
    PlayUntil([this] { return replies.Count() == 3 && IsOpen("symbolRemovalSequence"); });
    EXPECT_EQ(Tally()->LitLamps(), 2);
    const auto title = Child("symbolRemovalSequence/message/heading/label")->Get<Label>();
    EXPECT_EQ(title->Text(), "WELL GATHERED!");
    PlayUntil([this] { return replies.Count() == 5 && IsOpen("symbolRemovalSequence"); });
    EXPECT_EQ(Tally()->LitLamps(), 4);
    EXPECT_EQ(title->Text(), "ALL FOUR ARE GONE!");
    PlayUntil([this] { return replies.Count() == 6 && Machine()->IsShowingWinnings(); });
    EXPECT_EQ(Tally()->Value(), 21);
    EXPECT_EQ(replies.Last().record["ReelsSetId"].AsText(), "AmberFieldsFree4Set");
}

TEST_F(AmberFieldsTest, ABoughtGameMultipliesItsWinsAndSaysSo) {
    Enter("AmberFields");
    Buy(1);
    PlayUntil([] { return IsOpen("featureInfoSequence"); });
    PlayUntil([this] { return replies.Count() == 3; });
    EXPECT_THAT(Analytics(), testing::EndsWith("; HB_Multiplier:3x"));
    for (const JsonValue& win : replies.Last().record["SlotPayResultInfos"].Items()) EXPECT_EQ(win["FinalPay"].AsInt64() % 3, 0);
}

TEST_F(AmberFieldsTest, ADoubleSymbolIsDrawnPaidAndReportedWhereItStands) {
    Start("doubles");
    PlayUntil([] { return Machine()->IsShowingWinnings(); });
    EXPECT_THAT(ShownFace(), testing::HasSubstr("AF_M1X"));
    EXPECT_EQ(Machine()->ActiveController()->SlotFaceStr(), ShownFace());
    EXPECT_THAT(Analytics(), testing::StartsWith("DoubleSymbols:M1-"));
    const auto data = Machine()->Data<AmberFieldsSlotDataSTO>();
    for (const auto& win : data->SlotPayResultInfos) win->WaysPositions = "";
    EXPECT_EQ(Analytics(), "DoubleSymbols:N/A");
    Forge(data).TransferSymbolsList.Clear();
    EXPECT_EQ(Analytics(), "DoubleSymbols:N/A");
}

}
}
