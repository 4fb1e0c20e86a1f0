#include "engine/animation/Skeleton.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/kit/LandingSymbolView.h"
#include "game/machines/wilds/KittyCrown/KittyCrownSettings.h"
#include "game/machines/wilds/KittyCrown/KittyCrownSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct KittyCrownTest : MachineFixture {
    static std::string Stuck() { return Rules::CellText::Write(StickyMap(Machine()->Reels()).Cells()); }
    static std::string Cat() { return Child("kittySkeleton")->Get<Skeleton>()->AnimationName(); }
    static std::string NoWinSpins() { return Child("consNoWinSpinsText")->Get<Label>()->Text(); }
    static int Framed() {
        const StickyMap map(Machine()->Reels());
        return map.Cells().Count([&](Cell cell) { return map.At(cell)->OwnerSceneObject().Find("stickyFrame")->IsActive(); });
    }
    std::string Listed(int reply) const { return replies[reply].record["KCState"]["WildStickyLocations"].AsText(); }
};

TEST_F(KittyCrownTest, WildsStickOneByOneAndTheirSeriesTakesOneBetAndPaysAtItsEnd) {
    Enter("KittyCrown");
    const std::int64_t afterBet = StartCoins - Machine()->ActiveController()->PendingPlayerBet();
    Ask("threeRespins");
    Spin();
    ASSERT_TRUE(StepUntil([] { return Machine()->IsHeld(); }));
    StepSeconds(0.4);
    EXPECT_EQ(Stuck(), "");
    StepSeconds(1);
    EXPECT_EQ(Stuck(), Listed(0));
    EXPECT_EQ(Framed(), 1);
    StepSeconds(1);
    EXPECT_EQ(Framed(), 2);
    EXPECT_TRUE(Machine()->IsHeld());
    StepSeconds(0.3);
    EXPECT_FALSE(Machine()->IsHeld());
    EXPECT_EQ(Cat(), "Win");
    EXPECT_FALSE(Machine()->InfoButton()->Interactable());

    PlayUntil([&] { return replies.Count() == 4; });
    EXPECT_EQ(Stuck(), Listed(2));
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), replies[2].record["AccumulatedWinnings"].AsInt64());
    EXPECT_EQ(Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(), afterBet);
    WaitIdle();
    EXPECT_EQ(Stats()->RegularCurrency(), afterBet + replies[3].record["AccumulatedWinnings"].AsInt64());
    EXPECT_EQ(Machine()->ActiveController()->ExtraAnalyticsParam(), "StickyLocs:" + Listed(2));
    Spin();
    EXPECT_EQ(Stuck(), "");
}

TEST_F(KittyCrownTest, SkippingAResultOfASeriesDoesNotPutItsWinInTheTopBar) {
    Enter("KittyCrown");
    const std::int64_t afterBet = StartCoins - Machine()->ActiveController()->PendingPlayerBet();
    Ask("threeRespins");
    Spin();
    // If he skips the result of a respin, the coins in the top bar must stay as they are. Even after the last respin, the win must first
    // fly there.
    for (const int respin : {1, 3}) {
        PlayUntil([&] { return replies.Count() == respin + 1 && Machine()->IsShowingWinnings(); });
        ASSERT_GT(replies.Last().record["AccumulatedWinnings"].AsInt64(), 0);
        Machine()->SkipWinnings();
        EXPECT_EQ(Machine()->StatsView()->GetCurrentDisplayedRegularCurrency(), afterBet) << respin;
    }
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(KittyCrownTest, AResumedSeriesHasItsWildsAndItsWinAndGoesOnByItself) {
    Enter("KittyCrown");
    ChangeBet(1);
    Ask("threeRespins");
    Spin();
    PlayUntil([&] { return replies.Count() == 2; });
    RestartAndResume();
    ASSERT_TRUE(StepUntil([&] {
        EXPECT_FALSE(Machine()->HyperBonusButton()->Interactable()) << "the backend would sell nothing now";
        return replies.Count() == 3;
    }));
    Step();
    EXPECT_EQ(Stuck(), Listed(1));
    EXPECT_EQ(Framed(), 3);
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), replies[1].record["AccumulatedWinnings"].AsInt64());
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 1);
    EXPECT_TRUE(IsInSync());
}

TEST_F(KittyCrownTest, ARespinWaitsForNoMoonBelowTheCats) {
    EnterAndSpin("KittyCrown", "fullOfCats");
    PlayUntil([&] { return replies.Count() == 2; });
    const auto logic = Machine()->ActiveController();
    const auto record = Create<KittyCrownSlotDataSTO>(*logic->Data<KittyCrownSlotDataSTO>());
    record->ResultIndices = logic->CurrentReelsSymbols().Select(
        [](const ReelStrip& strip) { return strip.FindIndex([](const auto& symbol) { return symbol->Id() == "KC_Moon"; }); });
    Machine()->Replay(record);
    EXPECT_FALSE(Machine()->SetAnticipationSounds());
    record->IsRespinTriggered = true;
    EXPECT_TRUE(Machine()->SetAnticipationSounds()) << "the spin that wins the respins may bring moons";
}

TEST_F(KittyCrownTest, AFishThatAddsAFreeSpinLeaps) {
    EnterAndSpin("KittyCrown", "lastSpin");
    PlayUntil([] { return Machine()->GetSymbolViewsInResult("KC_Fish").Any([](const auto& fish) { return fish->IsAnimating(); }); });
}

TEST_F(KittyCrownTest, ASymbolFlashesAtEachOfItsLandings) {
    Enter("KittyCrown");
    PlayOutcome("nearMiss");
    const auto moon = Cast<LandingSymbolView>(Machine()->GetSymbolViewsInResult("KC_Moon").First());
    for (int landing = 0; landing < 2; ++landing) {
        moon->Land("");
        Step();
        EXPECT_GT(moon->OwnerSceneObject().Find("landingVFX/ring")->Get<CanvasGroup>()->Alpha(), 0.5f);
        StepSeconds(1);
    }
}

TEST_F(KittyCrownTest, EachBetCountsItsOwnSpinsWithoutAWin) {
    Enter("KittyCrown");
    PlayOutcome("lose lose");
    EXPECT_EQ(NoWinSpins(), "2");
    ChangeBet(1);
    EXPECT_EQ(NoWinSpins(), "0");
    PlayOutcome("lose");
    ChangeBet(-1);
    EXPECT_EQ(NoWinSpins(), "2");
    PlayOutcome("win");
    EXPECT_EQ(NoWinSpins(), "0");
    ChangeBet(1);
    EXPECT_EQ(NoWinSpins(), "1");
}

TEST_F(KittyCrownTest, AsManyLostSpinsInARowAsItSaysWinRespins) {
    Enter("KittyCrown");
    const int most = Plan().numbers["LostSpins"].AsInt();
    for (int lost = 1; lost <= most; ++lost) {
        PlayOutcome("lose");
        EXPECT_EQ(NoWinSpins() + Child("counter/of")->Get<Label>()->Text(), Format("{0}/{1}", lost, most));
    }
    replies.Clear();
    PlayOutcome("lose");
    EXPECT_TRUE(replies[0].record["IsRespinTriggered"].AsBool());
    EXPECT_EQ(NoWinSpins(), "0");
}

TEST_F(KittyCrownTest, TheCatLeavesBeforeEachPopupAndAGameWithoutAWinShowsNoScore) {
    Enter("KittyCrown");
    Ask("nothingWon");
    Spin();
    List<std::string> moves{Cat()};
    bool showedNoScore = false;
    PlayUntil([&] {
        if (Cat() != moves.Last()) moves.Add(Cat());
        showedNoScore |= Child("popupWithoutScore")->IsActiveInHierarchy();
        return Machine()->IsAtRest();
    });
    EXPECT_THAT(moves, testing::ElementsAre("idle", "BaseFeaturEnd", "BaseFeatureStart", "FeatureIdle", "BaseFeaturEnd", "BaseFeatureStart",
                                            "idle"));
    EXPECT_TRUE(showedNoScore);

    const auto free = Machine()->FreeGameLogicController();
    EXPECT_EQ(free->ExtraAnalyticsParam(), "StickyLocs:N/A");
    Forge(free->Data<KittyCrownSlotDataSTO>()).HyperBonusMultiplier = 2;
    EXPECT_EQ(free->ExtraAnalyticsParam(), "StickyLocs:N/A; Multiplier:2");
}

TEST_F(KittyCrownTest, OnlyRespinsAreSpokenOfWhileTheyLast) {
    Enter("KittyCrown");
    const auto says = [](const char* text) {
        return Child("baseHint/label")->Get<Label>()->Text() == GameEngine::GetLocalizedString(text);
    };
    Ask("threeRespins lastSpin");
    Spin();
    PlayUntil([&] { return says("KittyCrownRespinHint"); });
    WaitIdle();
    EXPECT_TRUE(says("KittyCrownBaseHint"));
    Spin();
    WaitIdle();
    EXPECT_TRUE(says("KittyCrownBaseHint")) << "cats stick in the free game, too";
}

struct KittyCrownSettingsTest : FrameworkTest {};

TEST_F(KittyCrownSettingsTest, EachSymbolLandsWithItsOwnSound) {
    SetSettings({{"KittyCrownWildSymbolId", "W"},
                 {"KittyCrownScatterSymbolId", "S"},
                 {"KittyCrownFishSymbolId", "F"},
                 {"KittyCrownCatLandingSoundId", "cat"},
                 {"KittyCrownMoonLandingSoundId", "moon"},
                 {"KittyCrownFishLandingSoundId", "fish"}});
    EXPECT_EQ(KittyCrown::GameSettings().KittyCrownLandingSoundDict()["S"], "moon");
}

}
}
