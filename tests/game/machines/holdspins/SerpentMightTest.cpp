/*
 * Plays the SerpentMight machine through its respins, golden reel and free spins, and checks the
 * grid, the counters and the shown coins against the server's replies. Several tests restart the
 * game in the middle of a feature and expect to find the same state again. Timing matters in many
 * of them, because they check that something is not yet shown, step on, and check that it is. The
 * last test writes the slot data directly instead of playing for it.
 */
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/holdspins/SerpentMight/SerpentMightMachineView.h"
#include "tests/game/machines/holdspins/HoldSpinFixture.h"
#include "tests/support/SpinReports.h"

namespace Com::Velquor::Corvane {
namespace {

struct SerpentMightTest : HoldSpinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("SerpentMight");
    }

    // Expects that the third reel has its ordinary symbols as it turns for the next spin, since a golden reel lasts for one spin only.
    void ExpectOrdinaryThirdReel() {
        // The delay keeps the reply away while the reels turn, so the symbols seen during the 1
        // second wait and the 1.5 seconds of watching belong to the turning reel and not to a
        // result. "heal" comes before WaitIdle so that the spin can end normally.
        backend.Command("delay 3000");
        Spin();
        StepSeconds(1);
        const auto isGold = [](const auto& view) { return view->SymbolId() == "SM_GoldOrb"; };
        EXPECT_FALSE(StepUntil([&] { return View()->Reels()[2]->CurrentDisplayedSymbolsList().Any(isGold); }, 1.5));
        backend.Command("heal");
        WaitIdle();
    }
};

TEST_F(SerpentMightTest, RespinsInAutoSpinAreFreeAndGiveTheAutoSpinsBack) {
    SetSetting("AnalyticsSpinResultBatchSize", 1);
    // One outcome for each of the four auto spins. The respins that the second one wins come on
    // top, yet PaidSpins must still be 4 at the end.
    Ask("lose jackpots lose lose");
    StartAutoSpins(4);
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    // Read while the message is open, when the last reply is still that of the respins. The auto
    // spins that follow would replace it.
    const std::string paid = FormatCount(replies.Last().record["AccumulatedWinnings"].AsInt64());
    EXPECT_EQ(TextOf("respinCounterContainer/label"), paid);
    EXPECT_EQ(TextOf("respinCompleteSequence/number"), paid);
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 4);
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(ReportedSpins("SerpentMight_RESPIN", "BG_RESPIN"), 1);
}

TEST_F(SerpentMightTest, HeldOrbsKeepColourValueAndClawsAlsoOverAResume) {
    SpinToGrid("jackpots");
    EXPECT_EQ(TextOf("respinCounterContainer/label"), "3 RESPINS LEFT");
    Spin();
    EXPECT_EQ(TextOf("respinCounterContainer/label"), "2 RESPINS LEFT");
    PlayUntil([] { return View()->IsAtRest(); });
    // Held puts the state of the orbs into one text, so a single comparison after the resume
    // covers all that it lists.
    const std::string held = Held();
    EXPECT_THAT(held, testing::HasSubstr("GoldOrb MAJOR"));
    EXPECT_EQ(std::ranges::count(held, '|'), 7);

    RestartAndResume();
    PlayUntil([] { return View()->IsAtRest(); });
    // A resume goes straight to the grid and does not announce the respins a second time.
    EXPECT_FALSE(IsShown("respinAwardedSequence"));
    EXPECT_EQ(Held(), held);
    EXPECT_EQ(TextOf("respinCounterContainer/label"), "3 RESPINS LEFT");
    for (const auto& cell : View()->IndependentReelsList()) {
        const auto claws = cell->DisplayedSymbol()->OwnerSceneObject().FindChild("clawsImage");
        // A cell whose symbol has no claws image counts as one without claws, so the check works
        // for ordinary symbols too.
        EXPECT_EQ(claws && claws->IsActive(), cell->IsRespinSymbol());
    }
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(SerpentMightTest, TheResultWaitsForTheGoldenReelWhichLastsOneSpin) {
    const auto shownOnThird = [] {
        return View()->Reels()[2]->CurrentResultSymbols().Select([](const auto& view) { return view->SymbolId(); });
    };
    // The "lose" is for the spin inside ExpectOrdinaryThirdReel, which asks for no outcome itself.
    Ask("goldenReel lose");
    Spin();
    ASSERT_TRUE(StepUntil([] { return IsShown("goldStrike"); }));
    EXPECT_FALSE(View()->IsResultReceived());
    // The result is held back while the strike plays: it is still missing after 1 second and has
    // to be there after 1.3.
    StepSeconds(1);
    EXPECT_FALSE(View()->IsResultReceived());
    StepSeconds(0.3);
    EXPECT_TRUE(View()->IsResultReceived());
    WaitIdle();
    EXPECT_THAT(shownOnThird(), testing::Each("SM_GoldOrb"));
    ExpectOrdinaryThirdReel();

    // The golden reel must also be gone when respins came between it and the next spin.
    PlayOutcome("goldRespins");
    ExpectOrdinaryThirdReel();
}

TEST_F(SerpentMightTest, FreeSpinsAfterRespinsCountFromNothingAndShowTheirMultiplierBeforeTheWin) {
    Ask("respinsThenFreeGames");
    Spin();
    PlayUntil([] { return View()->IsInFreeGame(); });
    StepSeconds(2);
    const auto shownCoins = [] { return View()->StatsView()->GetCurrentDisplayedRegularCurrency(); };
    const std::int64_t coins = shownCoins();
    RestartAndResume();
    EXPECT_EQ(shownCoins(), coins);
    EXPECT_EQ(View()->ResultsRenderer()->WinMeter().Shown(), 0);
    PlayUntil([] { return IsShown("multiplier/seal"); });
    EXPECT_EQ(TextOf("multiplier/seal/text"), "x3");
    // The seal has to appear before the win is highlighted, so the player sees the multiplier
    // first.
    EXPECT_EQ(View()->ResultsRenderer()->CurrentResultStep(), ResultStepEnum::PreHighlightAll);
    const std::int64_t won = replies.Last().won;
    // The accumulated winnings equal what this one spin won, so nothing from the respins has been
    // carried over into them.
    EXPECT_EQ(replies.Last().record["AccumulatedWinnings"].AsInt64(), won);
    PlayUntil([&] { return View()->ResultsRenderer()->WinMeter().Shown() == won; });
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(SerpentMightTest, TheCoinsOfTheRespinsAreCountedUpOnceTheirMessageIsClosed) {
    const auto shownCoins = [] { return View()->StatsView()->GetCurrentDisplayedRegularCurrency(); };
    Ask("jackpots");
    Spin();
    PlayUntil([] { return View()->IsRespinSequenceIntroCompleted(); });
    // Taken once the intro is over, as the base for both checks: unchanged while the message is
    // open, and higher by exactly the win after it has closed.
    const std::int64_t coins = shownCoins();
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    StepSeconds(1);
    EXPECT_EQ(shownCoins(), coins);
    WaitIdle();
    StepSeconds(1);
    EXPECT_EQ(shownCoins(), coins + replies.Last().won);
}

TEST_F(SerpentMightTest, AFullGridTellsItsPrizesByTheNamesOfItsMeters) {
    const auto name = [] { return View()->OwnerHomeView()->OwnerSceneObject().Find("jackpotText"); };
    Ask("fullGrid");
    Spin();
    // The label may not exist yet, so it is looked up again at each step and tested before use.
    // Being active in the hierarchy means that its parents are active too.
    PlayUntil([&] { return name() && name()->IsActiveInHierarchy(); });
    EXPECT_EQ(name()->Get<Label>()->Text(), "WITH THE GRAND + MINOR JACKPOT");
}

TEST_F(SerpentMightTest, ComesBackFromEachStageOfItsFeatures) {
    for (const auto& [outcome, afterReplies] : {std::pair{"goldRespins", 1},
                                                {"fullGrid", 2},
                                                {"respinsThenFreeGames", 1},
                                                {"respinsThenFreeGames", 4},
                                                {"respinsThenFreeGames", 5},
                                                {"lastSpin", 2}})
        ExpectResume(outcome, afterReplies);
}

TEST_F(SerpentMightTest, AnOrbWithoutAValueIsAFillerAndTheFirstListWins) {
    PlayOutcome("lose");
    const auto logic = View()->ActiveController();
    auto& data = Forge(View()->Data<SerpentMightSlotDataSTO>());
    // Two entries for column 0. The first stays in row 0 and has a jackpot type but no value, so
    // FindInfo does not return it. The second is in row 1 with a value of 500, and its text is the
    // jackpot's name "Gold" rather than the amount, although the type is written "gold".
    data.OrbsValues = {Create<HoldSpinSymbolInfo>(), Create<HoldSpinSymbolInfo>()};
    data.OrbsValues[0]->JackpotType = "Gold";
    data.OrbsValues[1]->Row = 1;
    data.OrbsValues[1]->Value = 500;
    data.OrbsValues[1]->JackpotType = "gold";
    EXPECT_FALSE(data.FindInfo(0, 0));
    EXPECT_EQ(Values::TextOf(data.FindInfo(0, 1).Get(), {}, 0), "Gold");
    // Each entry is column@row. Cell 1@2 is in both lists and must come out blue, while 3@0 is
    // just in the gold list and comes out gold.
    data.StuckBlueOrbs = "1@2,";
    data.StuckGoldOrbs = "1@2,3@0,";
    EXPECT_EQ(logic->GetCurrentResultSymbol(1, 2)->Id(), "SM_BlueOrb");
    EXPECT_EQ(logic->GetCurrentResultSymbol(3, 0)->Id(), "SM_GoldOrb");
}

}
}
