#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "game/analytics/sinks/JsonLinesAnalyticsSink.h"
#include "game/slots/jackpots/JackpotRow.h"
#include "game/slots/respins/RespinMachine.h"
#include "tests/game/slots/respins/RespinFixture.h"
#include "tests/support/Celebration.h"

namespace Com::Velquor::Corvane {
namespace {

struct SwiftPotTest : RespinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("SwiftPot");
    }

    static Ref<JackpotRow> Ladder() { return Cast<JackpotRow>(View()->ProgressivesView()); }
    static std::string Rung(int slot) {
        return Ladder()->Slot(slot)->FindChild(Format("progressiveValueText{0}", 8 - slot))->Get<Label>()->Text();
    }
};

TEST_F(SwiftPotTest, TheNumberOfPotsLightsAndWinsItsJackpotWhoseAmountStandsStill) {
    Ask("ninePots lose");
    Spin();
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted() && View()->IsAtRest(); });
    EXPECT_EQ(Ladder()->LitSlot(), 8);
    EXPECT_TRUE(Ladder()->IsUpdateStopped());
    EXPECT_EQ(TextOf("kettle/pots"), "7");
    EXPECT_EQ(TextOf("kettle/next/label"), "NEXT POT: " + Rung(7));

    Spin();
    ASSERT_TRUE(StepUntil([] { return !View()->IsSpinning(); }, 300));
    EXPECT_EQ(Ladder()->LitSlot(), 6);
    StepSeconds(1);
    EXPECT_EQ(TextOf("kettle/pots"), "9");
    EXPECT_EQ(TextOf("kettle/prizeText"), Rung(6));
    PlayUntil([] {
        EXPECT_EQ(CountOfShower(), 0);
        return IsShown("respinCompleteSequence/message");
    });
    StepSeconds(1.2);
    const JsonValue& last = replies.Last().record;
    EXPECT_EQ(last["ProgressiveVoId"].AsText(), "SwiftPotJP9");
    EXPECT_EQ(Rung(6), FormatCount(last["ProgressivesWins"].AsInt64()));
    EXPECT_EQ(TextOf("respinCompleteSequence/number"), FormatCount(last["AccumulatedWinnings"].AsInt64()));
    EXPECT_EQ(View()->ResultsRenderer()->WinMeter().Shown(), last["AccumulatedWinnings"].AsInt64());
    WaitIdle();
    EXPECT_FALSE(Ladder()->IsUpdateStopped());
    EXPECT_EQ(Ladder()->LitSlot(), 6);

    Spin();
    EXPECT_EQ(Ladder()->LitSlot(), -1);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(SwiftPotTest, AResumeInTheRespinsLightsTheLadderAgain) {
    Ask("ninePots");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && !View()->IsSpinning(); });
    RestartAndResume();
    StepSeconds(1);
    EXPECT_EQ(Ladder()->LitSlot(), 6);
    EXPECT_NE(Rung(6), "0");
    EXPECT_EQ(TextOf("kettle/prizeText"), Rung(6));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(PaidSpins(), 1);
}

TEST_F(SwiftPotTest, TheMessageSaysThatItTellsMoreThanTheJackpot) {
    Ask("noNewPot"); // the first spin wins as well, and the message adds this win to the jackpot
    Spin();
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    EXPECT_EQ(TextOf("respinCompleteSequence/caption"), "WITH THE 7 POTS JACKPOT");
    WaitIdle();
}

TEST_F(SwiftPotTest, AFullGridWinsTheHighestJackpot) {
    Ask("fullGrid");
    Spin();
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    EXPECT_EQ(Ladder()->LitSlot(), 0);
    EXPECT_EQ(replies.Last().record["ProgressiveVoId"].AsText(), "SwiftPotJP15");
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    StepSeconds(2);
    const auto reports = Text::Split(Files::Read(JsonLinesAnalyticsSink::DefaultPath()).value(), '\n').Where([](const std::string& line) {
        return Text::Contains(line, "Amplitude") && Text::Contains(line, "SwiftPot_RESPIN") && Text::Contains(line, "BG_RESPIN");
    });
    EXPECT_EQ(reports.Count(), 1) << "the last respin reports for all of them";
}

TEST_F(SwiftPotTest, FreeSpinsMultiplyTheirWinsByWhatTheIntroSays) {
    Ask("tripleFreeGames");
    Spin();
    PlayUntil([] { return IsShown("freeGamesSequenceView/message/caption"); });
    Play("expect freeGamesSequenceView/multiplierContainer/label ALL WINS ×3");
    PlayUntil([&] { return replies.Count() == 2; });
    Play("expect freeMultiplier/label ALL WINS ×3");
    const auto pays = replies.Last().record["SlotPayResultInfos"].Items();
    ASSERT_FALSE(pays.IsEmpty());
    for (const JsonValue& pay : pays) EXPECT_EQ(pay["FinalPay"].AsInt64() % 3, 0);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(SwiftPotTest, EachOfferSellsItsMultiplier) {
    for (const int option : {0, 1, 2}) {
        Buy(option);
        PlayUntil([] { return IsShown("freeGamesSequenceView/message/caption"); });
        EXPECT_EQ(IsShown("freeGamesSequenceView/multiplierContainer"), option > 0);
        EXPECT_EQ(TextOf("freeGamesSequenceView/message/caption"), "GOOD LUCK!") << "the ribbon says the rest";
        EXPECT_EQ(replies.Last().record["FreeSpinsMultiplier"].AsInt(), option + 1);
        WaitIdle();
        EXPECT_TRUE(IsInSync());
    }
}

}
}
