#include "backend/slots/MachineVisit.h"
#include "engine/assets/CookedContent.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/StickyMap.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct ReefCaptainTest : MachineFixture {
    static std::string TextOf(std::string_view label) { return Child(label)->Get<Label>()->Text(); }
    static std::string Counter() { return TextOf("currentSpinText") + "/" + TextOf("totalSpinText"); }

    // The cells that are marked because a wheel symbol has landed there.
    static std::string Marked() {
        List<Cell> cells;
        for (const auto& reel : Machine()->Reels()) {
            const auto marks = reel->OwnerSceneObject().Find("marks")->Children();
            for (int row = 0; row < marks.Count(); ++row)
                if (marks[row]->IsActive()) cells.Add({reel->ReelNumber(), row});
        }
        return Rules::CellText::Write(cells);
    }
    static std::string Showing(const std::string& symbol) {
        List<Cell> cells;
        for (const auto& reel : Machine()->Reels())
            for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row)
                if (reel->GetSymbolView(row)->SymbolId() == symbol) cells.Add({reel->ReelNumber(), row});
        return Rules::CellText::Write(cells);
    }
    void SpinToTheEnd() {
        Spin();
        WaitIdle();
    }
};

TEST_F(ReefCaptainTest, TheWildSpinWinsItsBetAgainAtEachLevel) {
    for (int level = 0; level < 4; ++level) {
        Server::MachineVisit visit{.machine = &Server::Machine::OfTitle(CookedContent::Folder(), "ReefCaptain"), .session = {.seed = 1}};
        for (int spin = 1; spin <= 400; ++spin) {
            visit.won = visit.cost = 0;
            visit.Play({10, level});
            EXPECT_TRUE(spin % 10 > 0 || visit.won >= visit.cost) << level;
        }
    }
}

TEST_F(ReefCaptainTest, MarkedCellsAreWildInTheVoyagesLastSpinAndFreeInTheNext) {
    Enter("ReefCaptain");
    EXPECT_EQ(Counter(), "0/10");
    Ask("voyage");
    SpinToTheEnd();
    EXPECT_EQ(Marked(), "1~0&3~2");
    SpinToTheEnd();
    EXPECT_EQ(Marked(), "1~0&2~1&3~2");
    EXPECT_EQ(Counter(), "9/10");

    Spin();
    EXPECT_EQ(Counter(), "10/10");
    EXPECT_EQ(TextOf("wildSpinsBannerAnimator/ribbon/label"), "WILD SPIN!");
    EXPECT_EQ(Marked(), "1~0&2~1&3~2");
    PlayUntil([] { return Showing("RC_WR_1X") == "1~0"; }); // while the other reels still turn
    EXPECT_TRUE(Machine()->Reels()[1]->GetSymbolView(0)->IsAnimating());
    WaitIdle();
    EXPECT_EQ(Showing("RC_WR_1X"), "1~0&2~1&3~2");
    EXPECT_EQ(Marked(), "");

    Spin();
    EXPECT_EQ(Counter(), "1/10");
    WaitIdle();
    EXPECT_EQ(Showing("RC_WR_1X"), "");
}

TEST_F(ReefCaptainTest, EachBetAndLevelHasItsOwnPriceAndVoyage) {
    Enter("ReefCaptain");
    const std::int64_t plainBet = Machine()->ActiveController()->PendingPlayerBet();
    PlayOutcome("wheel");
    const std::string marked = Marked();
    EXPECT_THAT(marked, testing::HasSubstr("2~1"));

    SetSideBet(2);
    EXPECT_EQ(Machine()->ActiveController()->PendingPlayerBet(), plainBet * 3);
    EXPECT_EQ(Marked(), "");
    EXPECT_EQ(Counter(), "0/10");
    PlayOutcome("lose lose");
    EXPECT_EQ(replies.Last().cost, plainBet * 3);
    EXPECT_EQ(Counter(), "2/10");
    ChangeBet(1);
    EXPECT_EQ(Counter(), "0/10");
    ChangeBet(-1);
    SetSideBet(0);
    EXPECT_EQ(Counter(), "1/10");
    EXPECT_EQ(Marked(), marked);

    Play("leave");
    Play("enter ReefCaptain\n wait idle");
    EXPECT_EQ(Counter(), "1/10");
    EXPECT_EQ(Marked(), marked);
}

TEST_F(ReefCaptainTest, AWheelWildMultipliesEachOfItsWinsOnce) {
    Enter("ReefCaptain");
    SetSideBet(3);
    PlayOutcome("wildReels");
    const JsonValue& record = replies.Last().record;
    EXPECT_EQ(Showing("RC_WR_5X"), "1~0&1~1&1~2&2~0&2~1&2~2");
    ASSERT_GT(record["SlotPayResultInfos"].Count(), 0);
    for (const JsonValue& win : record["SlotPayResultInfos"].Items()) EXPECT_EQ(win["Multiplier"], 5);
    EXPECT_TRUE(IsInSync());
}

TEST_F(ReefCaptainTest, AWildSpinsFreeGameLeadsBackToItsWilds) {
    Enter("ReefCaptain");
    PlayOutcome("wildShips");
    EXPECT_EQ(Showing("RC_WR_1X"), "1~0&3~2");
    EXPECT_EQ(ShownFace(), replies[1].record["SlotFace"].AsText());
    EXPECT_EQ(Marked(), "");
    EXPECT_EQ(Counter(), "10/10");

    Buy(0);
    const int before = replies.Count();
    WaitIdle();
    EXPECT_GT(replies.Count(), before);
    EXPECT_EQ(Showing("RC_WR_1X"), "") << "a purchase has another face";
    EXPECT_EQ(Marked(), "");
}

TEST_F(ReefCaptainTest, ABetChangeAfterAWildSpinShowsTheCountOfTheOtherVoyage) {
    Enter("ReefCaptain");
    PlayOutcome("wildReels");
    EXPECT_FALSE(Child("spinsCounter/numbers")->IsActive());
    Play("leave \n enter ReefCaptain \n wait idle");
    EXPECT_FALSE(Child("spinsCounter/numbers")->IsActive());
    ChangeBet(1);
    StepSeconds(0.1);
    EXPECT_TRUE(Child("spinsCounter/numbers")->IsActive());
    EXPECT_EQ(Counter(), "0/10");
}

TEST_F(ReefCaptainTest, AFreeGameCollectsWildsThatStayAndCountsItsWildSpinsAnew) {
    Enter("ReefCaptain");
    SetSideBet(2);
    Ask("freeWheels");
    Spin();
    List<std::string> counts, stuck, heardIn;
    PlayUntil([&] {
        if (!Machine()->IsInFreeGame()) return Machine()->IsAtRest() && !counts.IsEmpty();
        if (const std::string count = Counter(); IsHeard("ReefCaptainTurn") && !heardIn.Contains(count)) heardIn.Add(count);
        if (!Machine()->IsSpinning()) return false;
        const std::string count = Counter() + " " + TextOf("spinTypeText");
        if (counts.Contains(count)) return false;
        counts.Add(count);
        stuck.Add(Showing("RC_WR_3X"));
        return false;
    });
    EXPECT_THAT(counts, testing::ElementsAre("1/4 COLLECTING SPINS", "2/4 COLLECTING SPINS", "3/4 COLLECTING SPINS", "4/4 COLLECTING SPINS",
                                             "1/2 WILD SPINS", "2/2 WILD SPINS"));
    EXPECT_THAT(stuck.Select([](const std::string& cells) { return Rules::CellText::Read(cells).Count(); }),
                testing::ElementsAre(0, 2, 2, 3, 3, 3));
    EXPECT_THAT(heardIn, testing::ElementsAre("1/2", "2/2"));
    EXPECT_EQ(Showing("RC_WR_3X"), "");
}

TEST_F(ReefCaptainTest, ABoughtFreeGameBringsItsLevelWhichStays) {
    Enter("ReefCaptain");
    PlayOutcome("wheel");
    const std::string marked = Marked();
    Buy(2);
    WaitIdle();
    EXPECT_EQ(Machine()->ActiveController()->AdditionalBetIndex(), 2);
    EXPECT_EQ(Marked(), "");
    SetSideBet(0);
    EXPECT_EQ(Marked(), marked);
}

}
}
