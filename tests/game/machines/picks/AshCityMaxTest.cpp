/*
 * Plays the AshCityMax machine through its pick feature and its free games, and looks at the scene
 * at chosen moments of each.
 */
#include "game/machines/kit/pick/PickBoard.h"
#include "tests/game/machines/picks/PickMachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

using AshCityMaxTest = PickMachineFixture;

TEST_F(AshCityMaxTest, TwelveUrnsArePickedWhileTheMetersRunOn) {
    Enter("AshCityMax");
    PlayOutcome("bronze");
    EXPECT_EQ(Child("featureView")->Get<PickBoard>()->Tiles().Count(), 12);
    Ask("bronze");
    Spin();
    // Looks at the meters at the moment the result has arrived, not after the game has come to
    // rest.
    AwaitReply<BaseSlotDataSTO>();
    EXPECT_FALSE(Machine()->ProgressivesView()->IsUpdateStopped());
}

TEST_F(AshCityMaxTest, TheVolcanoRestsDuringTheMessagesAndOnASlowDeviceAfterThem) {
    Enter("AshCityMax");
    Ask("freeGames");
    Spin();
    Play(
        "wait for freeGameSelectionView/continueButton \n wait 500ms \n tap modeCards2/button \n tap freeGameSelectionView/continueButton");
    Play("wait for freeGamesSequenceView/nextButton");
    EXPECT_FALSE(IsShown("volcanoEffect"));
    AwaitResultsOf(2);
    EXPECT_TRUE(IsShown("volcanoEffect"));
    EXPECT_EQ(Machine()->Reels().First()->NumberOfDisplayedSymbols(), 5);
    EXPECT_EQ(ShownFace(), LastFace());
    // The flag is raised only after the volcano has been seen, so one run covers both settings.
    GameEngine::SetIsSdPerformance(true);
    WaitIdle();
    EXPECT_FALSE(IsShown("volcanoEffect"));
}

}
}
