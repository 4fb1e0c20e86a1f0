/*
 * Plays the KingTouch machine and checks how golden hands, extra spins and golden symbols follow
 * one another in its free game, how its bonus game counts spins, and what analytics is told. The
 * meter is read as a short text, so one comparison covers both the hands and the level. Counts of
 * replies tell the tests which spin they have reached, and the checks depend on being made at that
 * point.
 */
#include "game/machines/keeps/PlayOrKeepMachineView.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct KingTouchTest : WildMachineFixture {
    void SetUp() override {
        MachineFixture::SetUp();
        Enter("KingTouch");
    }

    // What the free game's meter shows: "+" for each of its three golden hands that is lit and "-" for the others, and how many symbols
    // have turned to gold. An example is "++- LVL1".
    static std::string Meter() {
        std::string shown;
        // A child without a "lit" object is not a hand and adds nothing to the text. The level
        // comes from the name of the skeleton's skin.
        for (const auto& hand : Child("efsMeterView")->Children())
            if (const auto lit = hand->Find("lit")) shown += lit->IsActive() ? "+" : "-";
        return shown + " " + Child("wildSymbolsSkeletonController")->Get<Skeleton>()->Skin();
    }
    static bool IsAnnounced(const char* view) { return Child(view)->IsActive(); }
};

TEST_F(KingTouchTest, TheThirdHandAddsSpinsAndTurnsTheFirstSymbolToGold) {
    Ask("hands");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && !Machine()->IsSpinning(); });
    // The spin has stopped but its hands have not been counted yet. The third one lights up with
    // the announcement, and the level rises later still.
    EXPECT_EQ(Meter(), "++- LVL0");
    PlayUntil([] { return IsAnnounced("additionalFreeSpinsSequenceView"); });
    EXPECT_EQ(Meter(), "+++ LVL0");
    EXPECT_THAT(ShownFace(), testing::Not(testing::HasSubstr("KT_M1"))) << "would be gold before the touch";
    EXPECT_EQ(Child("efsPopupSkeleton")->Get<Skeleton>()->Skin(), "M1");
    // The announcement must stay open long enough to be read, so it is still there after 3.8
    // seconds.
    StepSeconds(3.8);
    EXPECT_TRUE(IsAnnounced("additionalFreeSpinsSequenceView"));

    // The same spin brought two more golden hands, which begin to fill the meter again.
    PlayUntil([] { return !Machine()->IsSpinning(); });
    EXPECT_EQ(Meter(), "++- LVL1");
    EXPECT_EQ(Machine()->FreeGameLogicController()->TotalNumberOfFreeSpins(), 5);
    PlayUntil([&] { return replies.Count() == 4 && !Machine()->IsSpinning(); });
    EXPECT_THAT(ShownFace(), testing::HasSubstr("KT_M1_W"));
    EXPECT_EQ(ShownFace(), LastRecord()["SlotFace"].AsText());
    RestartAndResume();
    EXPECT_EQ(Meter(), "++- LVL1");
    WaitIdle();
    EXPECT_TRUE(Child("baseMachine/meter")->IsActive());
    EXPECT_TRUE(IsInSync());
}

TEST_F(KingTouchTest, PastTheLastSymbolTheHandsStillAddSpins) {
    Ask("allGold");
    Spin();
    int longAwards = 0, shortAwards = 0;
    const auto isOpen = [] { return IsAnnounced("additionalFreeSpinsSequenceView"); };
    const auto promise = [] { return Child("promiseText")->Get<Label>()->Text(); };
    for (int award = 0; award < 5; ++award) {
        // The first four awards each turn a symbol to gold. The fifth finds none left and promises
        // spins alone.
        EXPECT_EQ(promise(), award < 4 ? "+2 SPINS AND\nA GOLDEN WILD" : "+2 SPINS");
        PlayUntil(isOpen);
        StepSeconds(2.5);
        // An announcement still open after 2.5 seconds counts as long. Those with a golden symbol
        // are long, the one with spins alone is short.
        ++(isOpen() ? longAwards : shortAwards);
        PlayUntil([&] { return !isOpen(); });
        StepSeconds(0.5);
        // The sign belongs to the fourth award, which turns the last symbol to gold, and must not
        // come back with the fifth.
        EXPECT_EQ(IsShown("callOut/sign"), award == 3) << "ALL GOLD!";
    }
    EXPECT_EQ(longAwards, 4);
    EXPECT_EQ(shortAwards, 1);
    PlayUntil([] { return !Machine()->IsSpinning(); });
    EXPECT_EQ(Meter(), "--- LVL4");
    // Five awards of 2 spins make 10, and 1 more was there from the start.
    EXPECT_EQ(Machine()->FreeGameLogicController()->TotalNumberOfFreeSpins(), 11);
}

TEST_F(KingTouchTest, EachStarOfTheBonusGameAddsASpinBeforeTheNextOneFlies) {
    Ask("extraSpins");
    Spin();
    PlayUntil([&] { return replies.Count() == 4 && Machine()->IsHeld(); });
    List<std::string> shown;
    // The condition also records: it adds the text whenever it differs from the last one, so a
    // count that was skipped or shown out of order would appear in the list. The empty check comes
    // first because Last needs an element.
    PlayUntil([&] {
        const std::string spins = Child("bonusNumberOfSpinsText")->Get<Label>()->Text();
        if (shown.IsEmpty() || shown.Last() != spins) shown.Add(spins);
        return Machine()->CurrentMachineState() == BaseSlotsMachineView::MachineState::Idle;
    });
    EXPECT_THAT(shown, testing::ElementsAre("1 SPIN LEFT", "2 SPINS LEFT", "3 SPINS LEFT"));
}

TEST_F(KingTouchTest, AnalyticsHearsOfABonusGameOnce) {
    const auto events = Create<RawEvents>();
    // The existing service is removed first so that the recording one takes its place and receives
    // the events of the game.
    GameEngine::GameServicesManager()->UnregisterService<IAnalyticsManager>(true);
    GameEngine::RegisterService<IAnalyticsManager>(events);
    Ask("poorBonus");
    Spin();
    PlayUntil([] { return Cast<PlayOrKeepMachineView>(Machine())->UseBonusReels(); });
    // Sends and drops what was gathered before the bonus reels, so that the checks below see later
    // events alone.
    events->FireSpinResultEvent();
    events->Take();
    PlayUntil([&] { return replies.Count() == 3 && Machine()->CurrentMachineState() == BaseSlotsMachineView::MachineState::Idle; });
    events->FireSpinResultEvent();
    // At the third reply the bonus game is still running, so nothing about the machine may be
    // reported yet. Its single report is expected after WaitIdle.
    EXPECT_THAT(events->Take(), testing::Not(testing::HasSubstr("KingTouch")));
    WaitIdle();
    events->FireSpinResultEvent();
    EXPECT_THAT(events->Take(),
                testing::AllOf(testing::HasSubstr("KingTouch_BONUS"), testing::HasSubstr("Bronze"), testing::HasSubstr("Ac=18")));
}

}
}
