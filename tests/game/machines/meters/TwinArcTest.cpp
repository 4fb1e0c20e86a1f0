/*
 * Checks how the TwinArc machine pays for pots, fills its rainbow from stolen pots and turns
 * surprises into one symbol in the free game. The tests ask for an outcome, step to the moment at
 * which the machine is held, and then advance the clock in small steps to pin down when each
 * change appears. Expected values come from the replies, while the helpers read the meter, the
 * symbols and the analytics text from the running machine.
 */
#include "engine/animation/Skeleton.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/meters/TwinArc/TwinArcSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct TwinArcTest : MachineFixture {
    static float Rainbow() { return Child("arcFill")->Get<Meter>()->Value(); }
    static std::string Analytics() { return Machine()->BaseGameLogicController()->ExtraAnalyticsParam(); }
    static SymbolViews Shown(std::string_view id) { return Machine()->GetSymbolViewsInResult(id); }
    static int Progress(const Reply& reply) { return reply.record["StateMap"]["ArcProgressList"][0]["Progress"].AsInt(); }
    // The list read from the text has one entry more than there are stolen pots, so 4 entries mean
    // 3 pots. The theft test confirms this against the pots on screen.
    static int StolenPots(const Reply& reply) { return Rules::CellText::Read(reply.record["WildsLocations"].AsText()).Count() - 1; }

    // Leaves the machine in the hold that follows the result, which is where the callers start to
    // measure time. A failed ASSERT_TRUE ends this helper but not the test that called it.
    void SpinUntilHeld(const char* outcome) {
        Ask(outcome);
        Spin();
        ASSERT_TRUE(StepUntil([] { return Machine()->IsHeld(); }));
    }
};

TEST_F(TwinArcTest, PotsSayWhatTheyPayBeforeTheResults) {
    Enter("TwinArc");
    SpinUntilHeld("pots");
    const JsonValue& paid = replies[0].record["TransferSymbolsInfo"];
    ASSERT_EQ(Shown("TA_Pot").Count(), paid.Items().Count());
    std::int64_t sum = 0;
    for (int i = 0; i < paid.Items().Count(); ++i) {
        const std::int64_t value = paid[i]["Value"].AsInt64();
        sum += value;
        EXPECT_EQ(Shown("TA_Pot")[i]->OwnerSceneObject().Find("potValueText")->Get<Label>()->Text(),
                  FormatCount(value, {.form = CountForm::Short}));
    }
    EXPECT_EQ(replies[0].record["TotalAdditionalPay"].AsInt64(), sum);
    EXPECT_FALSE(Machine()->SpinButton()->Interactable());
    // The two steps enclose the end of the hold: it still lasts after 0.9 seconds and is over
    // after 1.1.
    StepSeconds(0.9);
    EXPECT_TRUE(Machine()->IsHeld());
    StepSeconds(0.2);
    EXPECT_FALSE(Machine()->IsHeld());
    EXPECT_EQ(Rainbow(), 0);
    WaitIdle();
    // The label is kept in a variable because `Shown` looks at the current result, which the next
    // spin replaces. The label has to stay through the rest and vanish as soon as that spin
    // starts.
    const auto text = Shown("TA_Pot")[0]->OwnerSceneObject().Find("potValueText");
    EXPECT_TRUE(text->IsActive());
    Ask("lose");
    Spin();
    EXPECT_FALSE(text->IsActive());
}

TEST_F(TwinArcTest, EachBetHasItsOwnRainbowWhichStolenPotsFill) {
    Enter("TwinArc");
    SpinUntilHeld("theft");
    const int stolen = StolenPots(replies[0]);
    EXPECT_EQ(Progress(replies[0]), stolen);
    EXPECT_EQ(Shown("TA_Pot").Count(), stolen);
    StepSeconds(2.4);
    EXPECT_TRUE(Machine()->IsHeld());
    StepSeconds(0.2);
    EXPECT_FALSE(Machine()->IsHeld());
    EXPECT_EQ(Rainbow(), float(stolen));
    WaitIdle();
    // A theft adds its number of pots plus one, followed by "&". If 3 pots are stolen at the first
    // bet and 2 at the next, the text is "4&" and then "4&3&", so it runs on across bets although
    // the rainbows are separate.
    const std::string first = ToText(stolen + 1) + "&";
    EXPECT_EQ(Analytics(), first);

    ChangeBet(1);
    StepSeconds(2);
    EXPECT_EQ(Rainbow(), 0);
    PlayOutcome("theft");
    EXPECT_EQ(Analytics(), first + ToText(StolenPots(replies[1]) + 1) + "&");
    ChangeBet(-1);
    StepSeconds(2);
    EXPECT_EQ(Rainbow(), float(stolen));
    Play("leave\n wait lobby\n enter TwinArc\n wait idle");
    StepSeconds(2);
    EXPECT_EQ(Rainbow(), float(stolen));
    Restart();
    Enter("TwinArc");
    StepSeconds(2);
    EXPECT_EQ(Rainbow(), float(stolen));
}

TEST_F(TwinArcTest, AFullRainbowWinsAFreeGameWhoseSurprisesBecomeOneSymbol) {
    Enter("TwinArc");
    SpinUntilHeld("surprises");
    StepSeconds(2);
    EXPECT_EQ(Rainbow(), 20);
    PlayUntil([] { return Child("freeGamesSequenceView")->IsActive(); });
    StepSeconds(1.4);
    EXPECT_EQ(Rainbow(), 0);

    // One reply while the free game already spins means that the result of the first free spin
    // hasn't come yet. The reels must have moved into their frame by then.
    PlayUntil([&] { return replies.Count() == 1 && Machine()->IsInFreeGame() && Machine()->IsSpinning(); });
    for (const auto& reel : Machine()->Reels()) EXPECT_TRUE(reel->OwnerSceneObject().IsInside(*Child("freeGameFrame")));
    EXPECT_EQ(Machine()->IncrementLoopId(), "") << "a win keeps its tune";
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsHeld(); });
    // Both counts are taken before the change, because the surprises are gone after it. With 2
    // harps and 5 surprises, 7 harps must be shown later.
    const int surprises = Shown("TA_Reveal").Count(), harps = Shown("TA_Harp").Count();
    EXPECT_GT(surprises, 0);
    // The reply already holds the final face, so the screen has to differ from it until the
    // surprises have changed. The two are compared again when the hold is over.
    EXPECT_THAT(ShownFace(), testing::Ne(replies[1].record["SlotFace"].AsText()));
    StepSeconds(0.6);
    EXPECT_EQ(Shown("TA_Reveal")[0]->OwnerSceneObject().Get<CanvasGroup>()->Alpha(), 0);
    StepSeconds(0.5);
    EXPECT_EQ(Shown("TA_Reveal").Count(), 0);
    EXPECT_EQ(Shown("TA_Harp").Count(), harps + surprises);
    StepSeconds(0.8);
    EXPECT_TRUE(Machine()->IsHeld());
    EXPECT_EQ(Shown("TA_Harp").First()->OwnerSceneObject().Get<CanvasGroup>()->Alpha(), 1);
    // The steps since the hold began add up to 1.9 seconds before this one and 2.1 after it, and
    // the hold must end between them.
    StepSeconds(0.2);
    EXPECT_FALSE(Machine()->IsHeld());
    EXPECT_EQ(ShownFace(), replies[1].record["SlotFace"].AsText());

    RestartAndResume();
    StepSeconds(2);
    EXPECT_EQ(Rainbow(), 0);
    EXPECT_TRUE(Machine()->Reels()[0]->OwnerSceneObject().IsInside(*Child("freeGameFrame")));
    WaitIdle();
    EXPECT_TRUE(Machine()->Reels()[0]->OwnerSceneObject().IsInside(*Child("reelWindow")));
    ChangeBet(1);
    StepSeconds(2);
    EXPECT_EQ(Rainbow(), 0);
    EXPECT_TRUE(IsInSync());
}

TEST_F(TwinArcTest, AnalyticsHearsOfTheTheftsSinceTheLastFreeGame) {
    Enter("TwinArc");
    // Three outcomes are played in a row, yet the text must hold a single entry, that of the last
    // theft. The free game between them has cleared the first.
    PlayOutcome("theft freeGames theft");
    EXPECT_EQ(Analytics(), ToText(StolenPots(replies.Last()) + 1) + "&");
}

}
}
