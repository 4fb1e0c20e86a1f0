#include "engine/animation/Skeleton.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

struct HarlequinKingTest : WildMachineFixture {

    // Plays until the backend has sent `replyCount` replies, and returns the animations that the meter has shown. "award" stands for the
    // message that announces extra spins.
    List<std::string> WatchMeter(int replyCount) {
        List<std::string> seen;
        PlayUntil([&] {
            const std::string now =
                Child("additionalFreeSpinsSequenceView")->IsActive() ? "award" : Child("meterSkeleton")->Get<Skeleton>()->AnimationName();
            if (seen.IsEmpty() || seen.Last() != now) seen.Add(now);
            return replies.Count() == replyCount;
        });
        return seen;
    }
};

TEST_F(HarlequinKingTest, TheLadderSetsTheBetAndTheWildsThatStandOnTheReels) {
    Enter("HarlequinKing");
    const std::int64_t plainBet = Machine()->ActiveController()->PendingPlayerBet();
    Tap("betSelectorsButtons3/betButton");
    PlayOutcome("kingsWin");
    EXPECT_EQ(replies.Last().cost, 3 * plainBet);
    EXPECT_THAT(ShownFace(), testing::HasSubstr("HK_WR_5X"));

    Tap("betSelectorsButtons3/betButton");
    EXPECT_THAT(ShownFace(), testing::AllOf(testing::HasSubstr("HK_WR_3X"), testing::Not(testing::HasSubstr("HK_WR_5X"))));
    EXPECT_EQ(Machine()->ActiveController()->PendingPlayerBet(), 2 * plainBet);
}

TEST_F(HarlequinKingTest, OfFourStarsThreeFillTheMeterAndTheFourthFliesAfterTheAward) {
    Enter("HarlequinKing");
    Ask("fourStars");
    Spin();
    EXPECT_THAT(WatchMeter(3), testing::ElementsAre("Clean", "1Attention", "2Attention", "award", "Clean", "1Attention"));
    EXPECT_EQ(Machine()->FreeGameLogicController()->TotalNumberOfFreeSpins(), 5);
}

TEST_F(HarlequinKingTest, TheSpinsOfAFullMeterAreCountedBeforeTheOtherStarsFly) {
    Enter("HarlequinKing");
    Ask("fourStars");
    Spin();
    const auto isAwarding = [] { return Child("additionalFreeSpinsSequenceView")->IsActive(); };
    PlayUntil(isAwarding);
    PlayUntil([&] { return !isAwarding(); });
    EXPECT_EQ(Machine()->BottomBarView()->FreeGamesTotalText()->Text(), "5");
    EXPECT_TRUE(Machine()->IsHeld()) << "a star is still to fly";
}

TEST_F(HarlequinKingTest, TheStarThatFillsTheMeterIsSeen) {
    Enter("HarlequinKing");
    Ask("fourStars");
    Spin();
    PlayUntil([] { return Child("additionalFreeSpinsSequenceView")->IsActive(); });
    StepSeconds(0.2);
    EXPECT_EQ(Child("lit2")->Get<CanvasGroup>()->Alpha(), 1);
}

TEST_F(HarlequinKingTest, AResumedGameHasItsStarsAndItsWild) {
    Enter("HarlequinKing");
    SetSideBet(2);
    Ask("twoMeters");
    Spin();
    PlayUntil([&] { return replies.Count() == 2; });
    RestartAndResume();
    EXPECT_TRUE(Child("extraWildIcons2")->IsActive());
    EXPECT_FALSE(Child("extraWildIcons0")->IsActive());
    EXPECT_THAT(WatchMeter(4), testing::ElementsAre("2Attention", "Clean", "1Attention", "2Attention", "award", "Clean"));
    EXPECT_EQ(Machine()->FreeGameLogicController()->TotalNumberOfFreeSpins(), 8);
}

}
}
