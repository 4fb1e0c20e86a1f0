#include "engine/core/text/Text.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/meters/SleuthSpin/SleuthSpinGlasses.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SleuthSpinTest : MachineFixture {
    static const List<Ref<SleuthSpin::SleuthSpinMagnifyingGlassView>>& Glasses() {
        return Child("glasses")->Get<SleuthSpin::SleuthSpinGlassesView>()->All();
    }
    static std::string Spins(const std::string& kind) { return Child(kind + "/counter/ring/label")->Get<Label>()->Text(); }
    static float Ring(const std::string& kind) { return Child(kind + "/counter/ring")->Get<Meter>()->Value(); }
    static float LightOf(const std::string& part) { return Child(part)->Get<CanvasGroup>()->Alpha(); }
    const JsonValue& State() const { return replies.Last().record["ProgressMap"]["StateEntriesList"][0]; }
    const JsonValue& LastGlass() const { return State()["CORPosition"][0]; }
    void SpinAndRest() {
        Spin();
        WaitIdle();
    }
};

TEST_F(SleuthSpinTest, AGlassWalksInAndPaysOverAClueForAsManyAsAreInView) {
    Enter("SleuthSpin");
    const std::int64_t bet = Machine()->ActiveController()->PendingPlayerBetMultiplier();
    Ask("clue");
    SpinAndRest();
    ASSERT_EQ(Glasses().Count(), 1);
    const std::int64_t worth = LastGlass()["Value"].AsInt64() * bet;
    EXPECT_EQ(Glasses()[0]->ShownValue(), worth);
    const float shelf = Glasses()[0]->OwnerSceneObject().AnchoredPosition().x;
    SpinAndRest();
    EXPECT_EQ(Glasses()[0]->Col(), 4);
    EXPECT_LT(Glasses()[0]->OwnerSceneObject().AnchoredPosition().x, shelf - 200);

    const std::int64_t before = Stats()->RegularCurrency();
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsHeld(); }));
    EXPECT_FALSE(Machine()->SpinButton()->Interactable());
    const int clues = Text::Split(replies.Last().record["SlotFace"].AsText(), "SQ_Clue").Count() - 1;
    ASSERT_GE(clues, 4);
    const std::int64_t win = worth * (clues == 4 ? 5 : clues == 5 ? 10 : 25);
    ASSERT_TRUE(StepUntil([&] { return Glasses()[0]->ShownValue() == win; }));
    EXPECT_TRUE(Machine()->IsHeld());
    ASSERT_TRUE(StepUntil([] { return Machine()->Reels()[3]->GetSymbolView(1)->IsAnimating(); }));
    WaitIdle();
    EXPECT_TRUE(Machine()->Reels()[3]->GetSymbolView(1)->IsWinning()) << "among whatever has won beside it";
    EXPECT_EQ(replies.Last().record["TotalAdditionalPay"].AsInt64(), win);
    EXPECT_EQ(Stats()->RegularCurrency(), before - replies.Last().cost + replies.Last().won);
    EXPECT_EQ(Glasses().Count(), 1);
    Spin();
    EXPECT_EQ(Glasses().Count(), 0);
}

TEST_F(SleuthSpinTest, TwoGlassesWinTogetherAndThenTheirCluesDanceInTheLine) {
    Enter("SleuthSpin");
    Ask("twoClues");
    SpinAndRest();
    SpinAndRest();
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsHeld(); }));
    EXPECT_EQ(Glasses().Count([](const auto& glass) { return glass->IsWin(); }), 2);
    ASSERT_TRUE(StepUntil([] { return !Machine()->IsHeld(); }));
    StepSeconds(0.1);
    for (const auto& reel : Machine()->Reels()) EXPECT_TRUE(reel->GetSymbolView(1)->IsAnimating()) << reel->ReelNumber();
}

TEST_F(SleuthSpinTest, EachBetKeepsItsGlassesAndSpinsThroughAFreeGameAndARestart) {
    Enter("SleuthSpin");
    Ask("clue");
    SpinAndRest();
    PlayOutcome("nearMiss nearMiss nearMiss");
    const auto shown = [] { return Spins("sleuth") + " " + Spins("sidekick") + " " + ToText(Glasses().Count()); };
    const std::string gathered = shown();
    const float rings = Ring("sleuth") + Ring("sidekick");
    EXPECT_TRUE(gathered != "12 8 0" || rings > 0);
    ChangeBet(1);
    StepSeconds(1);
    EXPECT_EQ(shown(), "12 8 0");
    EXPECT_EQ(Ring("sleuth") + Ring("sidekick"), 0);
    ChangeBet(-1);
    StepSeconds(1);
    EXPECT_EQ(shown(), gathered);
    EXPECT_EQ(Ring("sleuth") + Ring("sidekick"), rings);
    Restart();
    Enter("SleuthSpin");
    StepSeconds(1);
    EXPECT_EQ(shown(), gathered);
}

TEST_F(SleuthSpinTest, TheWonKindStartsAnewAndItsReelsMultiplyTheGlasses) {
    Enter("SleuthSpin");
    const std::int64_t bet = Machine()->ActiveController()->PendingPlayerBetMultiplier();
    Ask("freeClue");
    Spin();
    PlayUntil([] { return IsShown("freeGamesSequenceView/message/window"); });
    EXPECT_EQ(Spins("sleuth"), "12");
    EXPECT_EQ(LightOf("sleuth/title"), 1);
    EXPECT_NEAR(LightOf("sidekick/title"), 0.2, 0.01);
    EXPECT_NEAR(LightOf("sleuth/counter"), 0.2, 0.01);
    PlayUntil([&] { return replies.Count() == 4 && Machine()->IsHeld(); });
    EXPECT_TRUE(Child("sleuthColumns")->IsActive());
    const JsonValue& glass = replies.Last().record["FreeGameCor"][0];
    EXPECT_EQ(glass["Col"].AsInt(), 3);
    EXPECT_EQ(Glasses()[0]->ShownValue(), 2 * glass["Value"].AsInt64() * bet);
    EXPECT_EQ(replies.Last().record["TotalAdditionalPay"].AsInt64(), 2 * glass["Value"].AsInt64() * bet);
    RestartAndResume();
    EXPECT_NEAR(LightOf("sidekick/title"), 0.2, 0.01);
    WaitIdle();
    EXPECT_EQ(LightOf("sidekick/title"), 1);
    EXPECT_TRUE(Child("tiles")->IsActive());
    EXPECT_FALSE(Child("sleuthColumns")->IsActive());
}

TEST_F(SleuthSpinTest, ABoughtGameLeavesTheGatheredSpinsAlone) {
    Enter("SleuthSpin");
    for (int i = 0; i < 12 && Spins("sleuth") == "12"; ++i) PlayOutcome("nearMiss");
    const std::string gathered = Spins("sleuth");
    ASSERT_NE(gathered, "12");
    Buy(0);
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    EXPECT_EQ(Spins("sleuth"), gathered);
    WaitIdle();
    EXPECT_EQ(Spins("sleuth"), gathered);
}

}
}
