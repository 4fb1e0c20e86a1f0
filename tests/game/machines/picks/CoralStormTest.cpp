/*
 * Wins a jackpot on the CoralStorm machine to see which symbols light up, and opens its offer to
 * check music, sound and buttons.
 */
#include "tests/game/machines/picks/JackpotSymbolFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

using CoralStormTest = JackpotSymbolFixture;

TEST_F(CoralStormTest, AJackpotLightsThePearlsAndTheWildsOfAllReels) {
    Enter("CoralStorm");
    SpinToStop("jackpot");
    ASSERT_TRUE(StepUntil([] { return Lit("CRS_Pearl") == 6; }));
    EXPECT_GT(Lit("CRS_Wild"), 0);
    // Equal numbers mean that no wild in view was left out. The line above keeps 0 and 0 from
    // passing.
    EXPECT_EQ(Lit("CRS_Wild"), InView("CRS_Wild").Count());
    WaitIdle();
    EXPECT_GE(replies.Last().record["ProgressivesWins"].AsInt64(), 400 * replies.Last().cost);

    PlayOutcome("lose");
    EXPECT_EQ(Lit("CRS_Pearl") + Lit("CRS_Wild"), 0);
}

TEST_F(CoralStormTest, ItsOffersComeWithTheirMusicAndNoOtherSound) {
    Enter("CoralStorm");
    Tap("hyperBonusButton");
    ASSERT_TRUE(StepUntil([] { return IsHeard("mysticMusic"); }));
    EXPECT_EQ(Machine()->HyperBonusPopupView()->PopupEnterSoundId(), "");
    EXPECT_EQ(Machine()->HyperBonusPopupView()->NumberOfButtons(), 4);
}

}
}
