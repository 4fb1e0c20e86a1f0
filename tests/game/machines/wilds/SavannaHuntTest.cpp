#include "engine/core/text/Text.h"
#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SavannaHuntTest : MachineFixture {
    static bool IsHunting() { return Child("pride")->IsActive(); }
};

TEST_F(SavannaHuntTest, LionsHuntOnceAfterAWinThatNoPopupCelebrates) {
    Enter("SavannaHunt");
    Ask("freeGames" + Text::Join(List<std::string>::Filled(7, " freeLions"), "")); // some of them are big wins
    Spin();
    PlayUntil(IsHunting);
    StepSeconds(2.4);
    EXPECT_FALSE(IsHunting());
    WaitIdle();

    Ask("bigWin");
    Spin();
    PlayUntil([] { return Machine()->IsShowingWinnings(); });
    EXPECT_FALSE(IsHunting());
}

}
}
