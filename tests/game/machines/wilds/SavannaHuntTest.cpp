#include "engine/core/text/Text.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/celebration/BaseCoinShowerViewComponent.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct SavannaHuntTest : MachineFixture {
    static bool IsHunting() { return Child("pride")->IsActive(); }
};

TEST_F(SavannaHuntTest, LionsHuntBeforeTheirWinsPopupAndAreGoneWithTheNextSpin) {
    const auto isCelebrated = [] { return bool(Scene::Root().GetInChildren<BaseCoinShowerViewComponent>()); };
    Enter("SavannaHunt");
    // Each free spin has winning lions. Some of these spins win so much that a popup celebrates it.
    Ask("freeGames" + Text::Join(List<std::string>::Filled(7, " freeLions"), ""));
    Spin();
    PlayUntil([&] { return IsHunting() && Machine()->IsHeld(); });
    StepSeconds(1.4);
    EXPECT_FALSE(isCelebrated());
    PlayUntil(isCelebrated);
    StepSeconds(1);
    EXPECT_FALSE(IsHunting());
    WaitIdle();
    Child("pride")->SetActive(true);
    Spin();
    StepSeconds(0.3);
    EXPECT_FALSE(IsHunting());
}

}
}
