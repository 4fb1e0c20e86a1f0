/*
 * Plays the PrismPot machine through scripted outcomes and compares what its view shows with the
 * records that the server sent. A test asks for an outcome, steps the game until the view reaches
 * a certain state, and checks there, since many of the checks hold just for a moment between two
 * steps of a sequence. The replies that the fixture keeps are the measure for amounts, jackpots
 * and winnings. The last test restarts the game at several points of the features.
 */
#include "engine/core/text/Text.h"
#include "game/machines/holdspins/PrismPot/PrismPotSlotDataSTO.h"
#include "tests/game/machines/holdspins/HoldSpinFixture.h"
#include "tests/support/Celebration.h"
#include "tests/support/SpinReports.h"

namespace Com::Velquor::Corvane {
namespace {

struct PrismPotTest : HoldSpinFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("PrismPot");
    }

    // The amounts that the prisms on the grid show, and the amounts that the reply has for them.
    static std::pair<std::string, std::string> Prisms() {
        // Both texts are built in the same pass and in the same cell order, each amount followed
        // by a space, so they can be compared whole. A grid with prisms of 1000 and 2000 gives "1K
        // 2K ". Cells that show another symbol are left out of both.
        std::string shown, sent;
        for (const auto& cell : View()->IndependentReelsList()) {
            if (cell->DisplayedSymbolId() != "PRP_S2") continue;
            shown += cell->DisplayedSymbol()->GetDisplayedRespinSymbolValue() + " ";
            sent += Values::Shown(ToText(cell->GetCurrentSymbolInfo()->Value)) + " ";
        }
        return {shown, sent};
    }
};

TEST_F(PrismPotTest, APotRaisesThePrismsBehindEachRespinButTheLast) {
    SpinToGrid("upgrade");
    std::string before = Prisms().first, landed;
    EXPECT_EQ(before, "1K 2K ");
    for (int respin = 0; respin < 3; ++respin) {
        Spin();
        ASSERT_TRUE(StepUntil([] { return !View()->IsSpinning(); }));
        // Read as soon as the reels stop, before the light has changed an amount. Later respins
        // must not overwrite it.
        if (respin == 0) landed = Prisms().first;
        Step(2);
        EXPECT_TRUE(View()->IsHeld()) << "the pot's light";
        // The respin picks its digit from the text: 3 for the first respin, 2 for the second and 1
        // for the third.
        EXPECT_EQ(TextOf("respinCounterContainer/label").front(), "321"[respin]);
        // The reply already has the raised amounts while the grid still shows the old ones. They
        // agree once the view is at rest.
        EXPECT_NE(Prisms().first, Prisms().second);
        PlayUntil([] { return View()->IsAtRest(); });
        EXPECT_EQ(Prisms().first, Prisms().second);
        EXPECT_NE(Prisms().first, before);
        before = Prisms().first;
    }
    // One prism more than the two at the start. The space after the last amount makes Split give
    // an empty last piece, hence the "".
    EXPECT_THAT(Text::Split(landed, ' '), testing::UnorderedElementsAre("1K", "1K", "2K", "")) << "before the light raised them";
    // The fourth and last respin: its amounts must stay as the third one left them.
    Spin();
    PlayUntil([] { return IsShown("respinCompleteSequence/message"); });
    EXPECT_EQ(Prisms().first, before);
    const JsonValue& last = replies.Last().record;
    EXPECT_EQ(TextOf("potTotal/total"), FormatCount(last["TotalAdditionalPay"].AsInt64()));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
    EXPECT_EQ(View()->ResultsRenderer()->WinMeter().Shown(), last["AccumulatedWinnings"].AsInt64());
}

TEST_F(PrismPotTest, ThePotsLightLeavesPrismsAloneThatCanNotBeWorthMore) {
    SpinToGrid("twentyTimes");
    EXPECT_EQ(Prisms().first, "12K 20K ");
    // The first spin raises 12K to 20K and so has to wait for the light. By the second spin both
    // prisms show 20K, and the light must not hold up the game.
    for (const bool isRaised : {true, false}) {
        Spin();
        int frames = 0;
        PlayUntil([&] {
            // The condition runs again at each step, so adding the bool counts the steps that were
            // spent waiting for the light.
            frames += View()->WaitsFor() == "the pots' light";
            return View()->IsAtRest();
        });
        EXPECT_EQ(frames > 2, isRaised);
        EXPECT_EQ(Prisms().first, "20K 20K ");
    }
}

TEST_F(PrismPotTest, ResumedRespinsOfTheBaseGameShowTheSameGrid) {
    SpinToGrid("upgrade");
    Respin();
    // Copies the symbol ids into a list of its own, which can still be compared after the restart
    // has replaced the view.
    const auto shown = [] { return View()->IndependentReelsList().Select([](const auto& cell) { return cell->DisplayedSymbolId(); }); };
    const List<std::string> before = shown();
    RestartAndResume();
    PlayUntil([] { return View()->IsAtRest(); });
    EXPECT_EQ(shown(), before);
}

TEST_F(PrismPotTest, AFullGridsCelebrationNamesThePrizesBesideItsJackpot) {
    SpinToGrid("fullGrid");
    Respin();
    Spin();
    const std::int64_t celebrated = AwaitCelebration(*this);
    const JsonValue& record = replies.Last().record;
    EXPECT_EQ(record["ProgressiveVoId"].AsText(), "PrismPotPlatinum");
    // The record names just the platinum prize as its progressive, but the text must name the gold
    // one too.
    EXPECT_EQ(Scene::Root().Find("jackpotContainer/jackpotText")->Get<Label>()->Text(), "WITH THE PLATINUM + GOLD JACKPOT");
    EXPECT_EQ(celebrated, record["TotalAdditionalPay"].AsInt64() + record["ProgressivesWins"].AsInt64());
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(PrismPotTest, ABoughtFreeGameMultipliesItsLineWins) {
    Ask("freeWin");
    Buy(3);
    PlayUntil([&] { return replies.Count() >= 2; });
    // A remainder is checked rather than the value 5, so that a line with a further factor, such
    // as 10 or 15, passes as well.
    for (const JsonValue& win : replies.Last().record["SlotPayResultInfos"].Items()) EXPECT_EQ(win["Multiplier"].AsInt() % 5, 0);
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(PrismPotTest, PrizesInAFreeSpinPayAtOnceAndAreLit) {
    Ask("freeGames freePrizes");
    Spin();
    // The second reply is the free spin. Its prizes are checked from the collection step on, when
    // they should be animating.
    PlayUntil([&] { return replies.Count() == 2 && View()->ResultsRenderer()->CurrentResultStep() >= ResultStepEnum::CollectionSequence; });
    std::int64_t shown = 0;
    for (const JsonValue& prize : replies.Last().record["ProgSymbolsInfo"].Items()) {
        shown += prize["Value"].AsInt64();
        EXPECT_TRUE(View()->Reels()[prize["Col"].AsInt()]->GetSymbolView(prize["Row"].AsInt())->IsAnimating());
    }
    EXPECT_EQ(replies.Last().record["TotalAdditionalPay"].AsInt64(), shown);
    WaitIdle();
}

TEST_F(PrismPotTest, ThePrizesOfAFreeSpinThatWinRespinsRing) {
    Ask("respinsOnLastSpin");
    Spin();
    PlayUntil([] { return View()->IsInFreeGame() && View()->IsHeld() && View()->Run().IsWon(); });
    const List<Rules::Cell> held = View()->CurrentRespinSTO()->HeldCells();
    EXPECT_EQ(held.Count(), 6);
    // Checks both directions for each cell: the six held ones stay bright and the others are
    // dimmed.
    for (const auto& reel : View()->Reels())
        for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row)
            EXPECT_EQ(reel->GetSymbolView(row)->IsDimmed(), !held.Contains({reel->ReelNumber(), row})) << reel->ReelNumber() << " " << row;
    WaitIdle();
}

TEST_F(PrismPotTest, RespinsInAFreeGameAreReportedOnceAndAsItsOwn) {
    // With a batch of one, a spin's result need not wait for others before it is reported.
    SetSetting("AnalyticsSpinResultBatchSize", 1);
    PlayOutcome("respinsOnLastSpin");
    EXPECT_EQ(ReportedSpins("PrismPotFree"), 2);
    EXPECT_EQ(ReportedSpins("PrismPotFree_RESPIN", "FG_RESPIN"), 1);
}

TEST_F(PrismPotTest, ComesBackFromEachStageOfItsFeatures) {
    // The number is how many replies have come before the game is restarted. The first entry
    // spells out std::pair because it fixes the element type for the braced entries after it.
    for (const auto& [outcome, afterReplies] : {std::pair{"upgrade", 1},
                                                {"upgrade", 3},
                                                {"respinsThenFreeGames", 4},
                                                {"respinsThenFreeGames", 5},
                                                {"respinsOnLastSpin", 3},
                                                {"respinsOnLastSpin", 4}})
        ExpectResume(outcome, afterReplies);
}

}
}
