#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SavannaHuntTest : MachineFixture {
    static bool IsHunting() { return Child("pride")->IsActive(); }
};

TEST_F(SavannaHuntTest, FourLionsHuntOnceAndNeitherBehindAPopupNorWithoutAWin) {
    Enter("SavannaHunt");
    Ask("freeGames freeLions freeLoss");
    Spin();
    PlayUntil([&] { return replies.Count() == 2 && Machine()->IsShowingWinnings(); });
    EXPECT_TRUE(IsHunting());
    StepSeconds(2.4);
    EXPECT_FALSE(IsHunting());
    PlayUntil([&] { return replies.Count() == 3 && !Machine()->IsSpinning(); });
    EXPECT_FALSE(IsHunting());
    WaitIdle();

    Ask("bigWin");
    Spin();
    PlayUntil([] { return Machine()->IsShowingWinnings(); });
    EXPECT_FALSE(IsHunting());
}

}
}
