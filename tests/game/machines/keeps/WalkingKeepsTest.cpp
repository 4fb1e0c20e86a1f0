/*
 * Checks wilds that stay on the reels over several spins, moving down a row with each paid spin
 * until they vanish below the last one. The tests ask for outcomes, then compare the covered cells
 * with the columns where the case says the wilds enter. They also switch bets, side bet levels and
 * game modes and restart the client, since the walkers belong to one bet and level and must be
 * found where they were left.
 */
#include "game/machines/keeps/WalkingKeeps.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct WalkingCase {
    const char *title, *prefix;
    List<Cell> wilds; // where the outcome "wilds" puts them
    bool slides;      // if not, the wilds jump to the next row at once
    // Patterns for the symbol's id, to which Named() adds the prefix: "LP_" and "Wild{0}X" with
    // multiplier 5 give "LP_Wild5X".
    const char *wild, *wildInFreeGame;
};

struct WalkingKeepsTest : WildMachineFixture, testing::WithParamInterface<WalkingCase> {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter(GetParam().title);
    }

    // A walk keeps its columns and changes the row, so wilds that entered at columns 0, 2 and 4
    // are expected there in any later row.
    static List<Cell> InRow(int row) {
        return GetParam().wilds.Select([&](Cell cell) { return Cell{cell.col, row}; });
    }
    static std::string WildAt(Cell cell) { return StickyMap(Machine()->Reels()).At(cell)->SymbolId(); }
    static std::string Named(const char* wild, int multiplier) { return GetParam().prefix + Format(wild, multiplier); }
    static bool IsSoundHeard(const char* setting) { return IsHeard(Machine()->OwnSetting(setting)); }
};

TEST_P(WalkingKeepsTest, WildsEnterWalkToTheLastRowAndVanish) {
    PlayOutcome("wilds");
    EXPECT_EQ(Covered(), InRow(0));
    // Asking for "noWild" keeps new wilds out of row 0, so the covered cells are exactly the
    // walkers.
    for (const int row : {1, 2, 3}) {
        Ask("noWild");
        Spin();
        // Half a second into the spin the covers are already counted in their new row, even where
        // the wilds still slide.
        StepSeconds(0.5);
        EXPECT_EQ(Covered(), InRow(row));
        ASSERT_EQ(replies.Count(), row + 1);
        // The machine takes over the result only when no wild slides any more.
        EXPECT_EQ(Machine()->IsResultReceived(), !GetParam().slides);
        WaitIdle();
        // Checked again at rest, as taking over the result must not move them a second time.
        EXPECT_EQ(Covered(), InRow(row));
    }
    // The wilds stand in row 3, the last one, so this spin takes them off the reels. Their sound
    // is checked early, while it can still be heard.
    Ask("noWild");
    Spin();
    StepSeconds(0.1);
    EXPECT_TRUE(IsSoundHeard("WWDisappearSoundId"));
    WaitIdle();
    EXPECT_TRUE(Covered().IsEmpty());
    EXPECT_TRUE(IsInSync());
}

TEST_P(WalkingKeepsTest, EachBetAndLevelHasItsOwnWildsWhichMultiplyALineOnce) {
    PlayOutcome("wilds");
    EXPECT_EQ(WildAt(InRow(0).First()), Named(GetParam().wild, 1));
    SetSideBet(3);
    // This level has had no spin yet, so it has no wilds; those of level 0 are put away and not
    // lost.
    EXPECT_TRUE(Covered().IsEmpty());
    Ask("wholeWalk");
    Spin();
    WaitIdle();
    EXPECT_EQ(WildAt(Covered().First()), Named(GetParam().wild, 5));
    const std::string plainWild = GetParam().prefix + std::string("WR_X");
    // A win with a wild is multiplied by 5 once, even if its line holds two wilds; 25 would be
    // wrong. A win without one keeps 1.
    for (const JsonValue& win : LastRecord()["SlotPayResultInfos"].Items())
        EXPECT_EQ(win["Multiplier"].AsInt(), win["WinningSymbolsIds"].Items().Contains(plainWild) ? 5 : 1);

    const List<Cell> ofLevel = Covered();
    ChangeBet(1);
    EXPECT_TRUE(Covered().IsEmpty());
    ChangeBet(-1);
    EXPECT_EQ(Covered(), ofLevel);
    SetSideBet(0);
    // Still in row 0, because the spin at level 3 did not move the wilds of level 0.
    EXPECT_EQ(Covered(), InRow(0));
    EXPECT_TRUE(IsSoundHeard("WWAppear1SoundId"));
}

TEST_P(WalkingKeepsTest, WildsStickInTheFreeGameAndTheWalkersWaitForItsEnd) {
    PlayOutcome("wilds");
    Ask("lastSpin");
    Spin();
    PlayUntil([] { return Machine()->IsInFreeGame(); });
    EXPECT_TRUE(Covered().IsEmpty());
    // The third reply is the first free spin, after the spin with the wilds and the one that
    // started the free game.
    PlayUntil([&] { return replies.Count() == 3 && !Machine()->IsSpinning(); });
    const List<Cell> stuck = Listed("StuckWilds");
    ASSERT_EQ(stuck.Count(), 2);
    EXPECT_EQ(Covered(), stuck);
    EXPECT_EQ(WildAt(stuck.First()), Named(GetParam().wildInFreeGame, 1));

    RestartAndResume();
    EXPECT_EQ(Covered(), stuck);
    PlayUntil([&] { return replies.Count() == 4 && !Machine()->IsSpinning(); });
    EXPECT_EQ(LastRecord()["NumberOfExtraFreeSpins"].AsInt(), 1);
    EXPECT_EQ(LastRecord()["FreeGameExtraSpinSymbolCount"].AsInt(), 1);
    PlayUntil([] { return Child("additionalFreeSpinsSequenceView")->IsActive(); });
    EXPECT_EQ(TextOf("additionalFreeSpinsSequenceView/heading/label"), "EXTRA SPIN");
    WaitIdle();
    // The walkers took one step with the spin that started the free game and none during the free
    // spins, so they are in row 1.
    EXPECT_EQ(WildAt(InRow(1).First()), Named(GetParam().wild, 1));
    EXPECT_TRUE(IsInSync());
}

TEST_P(WalkingKeepsTest, OnlyTheFirstExtraSpinStopsTheFreeGameWithAMessage) {
    Ask("freeGames extraSpin freeSpin extraSpin freeSpin");
    Spin();
    PlayUntil([] { return IsShown("additionalFreeSpinsSequenceView/message"); });
    // The first extra spin comes with the second reply and stops the game with a message; the next
    // comes with the fourth and is just called out.
    EXPECT_EQ(replies.Count(), 2);
    PlayUntil([&] { return replies.Count() == 4 && IsShown("callOut/timesText"); });
    EXPECT_EQ(TextOf("callOut/timesText"), "+1 SPIN");
    EXPECT_FALSE(IsShown("additionalFreeSpinsSequenceView/message"));
    int spins = 8; // the free game begins with 8; any outcome may add some by chance
    // Adds up the four replies so far. With one spin from each "extraSpin" and none by chance, the
    // total is 8 + 1 + 1 = 10.
    for (const Reply& reply : replies) spins += reply.record["NumberOfExtraFreeSpins"].AsInt();
    PlayUntil([&] { return replies.Count() == 5; });
    EXPECT_EQ(Machine()->TotalSpinsText()->Text(), ToText(spins));
    WaitIdle();
    EXPECT_TRUE(IsInSync());
}

TEST_P(WalkingKeepsTest, TheWildsRestInABonusGame) {
    PlayOutcome("wilds");
    Ask("silver");
    Spin();
    PlayUntil([&] { return replies.Count() == 3; });
    EXPECT_TRUE(Covered().IsEmpty());
    RestartAndResume();
    WaitIdle();
    // Other wilds may have entered by chance, so the walkers need only be among the covered cells.
    // The bonus spins have not moved them on from row 1.
    EXPECT_THAT(Covered(), testing::IsSupersetOf(InRow(1)));
    PlayOutcome("noWild");
    EXPECT_THAT(Covered(), testing::IsSupersetOf(InRow(2)));
    EXPECT_TRUE(IsInSync());
}

// A wild may hide neither a scatter nor a symbol that the player collects.
TEST_P(WalkingKeepsTest, NothingThatCountsLiesUnderAWild) {
    for (int spin = 0; spin < 12; ++spin) {
        PlayOutcome("wilds");
        for (const auto& reel : Machine()->Reels())
            for (const auto& wild : reel->Covers().Views()) {
                // The cover knows the index of the result symbol beneath it, which is what counts,
                // whatever the wild shows.
                const auto covered = reel->CurrentResultSymbols()[wild->ResultIndex()];
                EXPECT_FALSE(covered->IsScatterSymbol());
                EXPECT_NE(covered->SymbolId(), Machine()->OwnSetting("CollectionSymbolId"));
            }
    }
}

INSTANTIATE_TEST_SUITE_P(, WalkingKeepsTest,
                         testing::Values(WalkingCase{"LuckyPouch", "LP_", {{0, 0}, {2, 0}, {4, 0}}, true, "Wild{0}X", "Wild{0}X"},
                                         WalkingCase{"UndeadEmpress", "UE_", {{1, 0}, {2, 0}, {3, 0}}, false, "Wild{0}X", "Undead{0}X"}),
                         [](const auto& info) { return std::string(info.param.title); });

}
}
