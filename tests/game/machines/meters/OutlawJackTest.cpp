#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Label.h"
#include "game/machines/meters/OutlawJack/OutlawJackSlotDataSTO.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct OutlawJackTest : WildMachineFixture {
    static std::string TextOf(std::string_view label) { return Machine()->OwnerSceneObject().Find(label)->Get<Label>()->Text(); }

    // The locks on the strongboxes that cover a reel, from the top: "4 2 1" if no dynamite has hit them. "_D" marks a damaged box, and "-"
    // is a cell without one.
    static std::string Boxes(int reel) {
        List<std::string> rows;
        for (int row = 0; row < 3; ++row) {
            const auto cover = StickyMap(Machine()->Reels()).At({reel, row});
            rows.Add(cover ? cover->SymbolId().substr(std::string("OJ_AC").size()) : "-");
        }
        return Text::Join(rows, " ");
    }
    static std::string AllBoxes() { return Text::Join(List<std::string>{Boxes(0), Boxes(1), Boxes(2), Boxes(3), Boxes(4)}, " | "); }

    void AwaitReply(int count) {
        PlayUntil([&] { return replies.Count() >= count && Machine()->IsResultReceived(); });
    }
};

constexpr const char* Untouched = "4 2 1 | 4 2 1 | 4 2 1 | 4 2 1 | 4 2 1";

TEST_F(OutlawJackTest, BlownCellsOpenOnlyInTheHyperSpinsThatAReelWithoutLocksStarts) {
    Enter("OutlawJack");
    EXPECT_EQ(AllBoxes(), Untouched);
    PlayOutcome("blast");
    EXPECT_EQ(Boxes(4), "4 2 0");
    EXPECT_EQ(TextOf("waysBadgeText"), "1,024 WAYS");

    Ask("hyperSpins");
    Spin();
    PlayUntil([] { return Machine()->CurrentMachineState() == BaseSlotsMachineView::MachineState::ShowingResults; });
    EXPECT_EQ(AllBoxes(), "4 2 0 | 4 0 0 | 0 0 0 | 4 2 1 | 4 1_D 0");
    EXPECT_EQ(TextOf("hyperSpinsText"), "5");
    PlayUntil([] { return Machine()->IsSpinning(); });
    EXPECT_EQ(AllBoxes(), "4 2 - | 4 - - | - - - | 4 2 1 | 4 1_D -");
    EXPECT_EQ(TextOf("waysBadgeText"), "4,200 WAYS");
    EXPECT_EQ(TextOf("hyperSpinsText"), "4");
    AwaitReply(3);
    PlayUntil([] { return !Machine()->IsSpinning(); });
    EXPECT_EQ(AllBoxes(), "4 1_D - | 4 - - | - - - | 4 2 - | 4 1_D -");
    EXPECT_EQ(TextOf("waysBadgeText"), "5,250 WAYS");

    AwaitReply(7);
    std::int64_t won = 0;
    for (int i = 1; i < 7; ++i) won += replies[i].won;
    PlayUntil([] { return Machine()->OwnerSceneObject().Find("hyperSpinsEndSequence")->IsActive(); });
    EXPECT_EQ(TextOf("hyperSpinsEndSequence/introAnimator/second/secondText"), "YOU WON " + FormatCount(won));

    WaitIdle();
    EXPECT_EQ(Machine()->ResultsRenderer()->WinMeter().Shown(), won);
    EXPECT_EQ(PaidSpins(), 2);
    EXPECT_EQ(Boxes(2), "- - -");
    Ask("lose");
    Spin();
    EXPECT_EQ(AllBoxes(), Untouched);
    EXPECT_EQ(TextOf("waysBadgeText"), "1,024 WAYS");
}

TEST_F(OutlawJackTest, DynamiteOnTheLastReelBlazesUpToItsStrongboxAndBurnsUntilTheNextSpin) {
    Enter("OutlawJack");
    Ask("blast");
    Spin();
    PlayUntilHeld();
    const auto shows = [dynamite = Machine()->Reels()[4]->GetSymbolView(5)](const char* look) {
        return dynamite->OwnerSceneObject().Find(look)->IsActive();
    };
    EXPECT_TRUE(shows("trailLook"));
    WaitIdle();
    EXPECT_FALSE(shows("trailLook"));
    EXPECT_TRUE(shows("primaryLook"));
    Spin();
    EXPECT_FALSE(shows("primaryLook"));
}

TEST_F(OutlawJackTest, StopEndsTheAutoSpinsAlsoWhileDynamiteWinsHyperSpins) {
    Enter("OutlawJack");
    Ask("hyperSpins");
    StartAutoSpins(3);
    PlayUntilHeld();
    EXPECT_TRUE(IsOn("spinButton")) << "it is on while any other dynamite burns";
    Tap("spinButton");
    WaitIdle();
    EXPECT_EQ(PaidSpins(), 1);
}

TEST_F(OutlawJackTest, EachBetKeepsItsStrongboxesThroughAFreeGameAndARestart) {
    Enter("OutlawJack");
    PlayOutcome("blast");
    const std::string first = AllBoxes();
    ChangeBet(1);
    EXPECT_EQ(AllBoxes(), Untouched);
    PlayOutcome("lose freeReel");
    ChangeBet(-1);
    EXPECT_EQ(AllBoxes(), first);
    Play("leave");
    Play("enter OutlawJack\n wait idle");
    EXPECT_EQ(AllBoxes(), first);
}

TEST_F(OutlawJackTest, ResumedHyperSpinsGoOnByThemselvesWithTheirOpenCells) {
    Enter("OutlawJack");
    ChangeBet(1);
    Ask("hyperSpins");
    Spin();
    PlayUntil([&] { return replies.Count() == 1; });
    RestartAndResume();
    EXPECT_FALSE(Machine()->BettingView()->IsBettingControlsActive());
    EXPECT_EQ(TextOf("hyperSpinsText"), "4");
    EXPECT_EQ(Boxes(2), "- - -");
    WaitIdle();
    EXPECT_GE(replies.Count(), 6);
    EXPECT_EQ(PaidSpins(), 1);
    EXPECT_TRUE(IsInSync());
}

TEST_F(OutlawJackTest, TheHyperSpinsMusicComesBackAfterABigWin) {
    Enter("OutlawJack");
    Ask("hyperSpins");
    Spin();
    AwaitReply(2);
    const auto winTuneEnds = [] { Machine()->SwitchGameAudio(Machine()->ActiveSlotsConfigVO()->AudioConfigVO()); };
    winTuneEnds();
    StepSeconds(1);
    EXPECT_TRUE(IsHeard("OutlawJackChase"));
    EXPECT_FALSE(IsHeard("OutlawJackMusic"));
    WaitIdle();
    winTuneEnds();
    StepSeconds(1);
    EXPECT_TRUE(IsHeard("OutlawJackMusic"));
}

TEST_F(OutlawJackTest, AFurtherReelAddsHyperSpinsWhichAreToldBeforeTheWins) {
    Enter("OutlawJack");
    Ask("moreHyperSpins");
    Spin();
    PlayUntil([] {
        return Machine()->Data<OutlawJackSlotDataSTO>()->NumberOfExtraHyperSpins > 0 && Machine()->IsHeld() &&
               Machine()->IsShowingWinnings();
    });
    EXPECT_EQ(TextOf("hyperSpinsText"), "4");
    EXPECT_EQ(Machine()->ResultsRenderer()->CurrentResultStep(), ResultStepEnum::PreHighlightAll);
    PlayUntil([] { return !Machine()->IsHeld(); });
    EXPECT_EQ(TextOf("hyperSpinsText"), "6");
    WaitIdle();
    EXPECT_EQ(replies.Count(), 8);
}

TEST_F(OutlawJackTest, TheLastOfAllStrongboxesIsCalledOutBeforeTheHyperSpinsWithAllWays) {
    Enter("OutlawJack");
    Ask("allBlown");
    Spin();
    PlayUntil([] { return IsShown("callOut/sign"); });
    EXPECT_EQ(TextOf("callOut/timesText"), "ALL BOXES BLOWN!");
    EXPECT_EQ(replies.Count(), 1);
    PlayUntil([&] { return replies.Count() == 2; });
    EXPECT_EQ(TextOf("waysBadgeText"), "16,807 WAYS");
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_F(OutlawJackTest, HyperSpinsThatWereGivenUpWithAllBoxesBlownCanBeWonAgain) {
    Enter("OutlawJack");
    PlayOutcome("blast");
    ChangeBet(1);
    Ask("allBlown");
    Spin();
    PlayUntil([&] { return replies.Count() == 2; });
    Restart();
    Play("wait for secondaryButton \n wait 1s \n tap secondaryButton \n wait 2s");
    Enter("OutlawJack");
    EXPECT_EQ(Boxes(4), "4 2 0") << "another bet's";
    ChangeBet(1);
    EXPECT_EQ(AllBoxes(), Untouched);
}

TEST_F(OutlawJackTest, AFreeGameOpensCellsAtOnceAndAddsSpinsForAWholeReel) {
    Enter("OutlawJack");
    Ask("freeReel");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && !Machine()->IsSpinning(); });
    EXPECT_EQ(Boxes(2), "- - -");
    EXPECT_EQ(TextOf("waysBadgeText"), "1,792 WAYS");
    EXPECT_EQ(replies[1].record["NumberOfExtraFreeSpins"], 2);
    WaitIdle();
    EXPECT_EQ(AllBoxes(), Untouched);
    for (const Ref<BaseReelView>& reel : Machine()->Reels())
        for (const auto& symbol : reel->CurrentDisplayedSymbolsList())
            EXPECT_THAT(symbol->SymbolId(), testing::Not(testing::StartsWith("OJ_AC"))) << "would pass by as the reels turn";
}

TEST_F(OutlawJackTest, AScatterUnderAStrongboxIsNone) {
    Enter("OutlawJack");
    int hidden = 0;
    for (int spin = 0; spin < 8; ++spin) {
        PlayOutcome("lose");
        const auto logic = Machine()->ActiveController();
        int shown = 0;
        for (const auto& reel : logic->SlotFace()) shown += reel.Count([](const std::string& id) { return id == "OJ_Train"; });
        EXPECT_EQ(logic->NumberOfScattersInAllReels(), shown);
        for (const auto& reel : Machine()->Reels())
            hidden += reel->CurrentResultSymbols().Count([](const auto& view) { return view->IsScatterSymbol(); });
        hidden -= shown;
    }
    EXPECT_GT(hidden, 0) << "the spins have tested nothing";
}

}
}
