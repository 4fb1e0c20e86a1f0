/*
 * Follows a bonus game of UndeadEmpress from the tap on the prompt to its end, checking the sign
 * with the souls, the skull and the fire while it runs and after it.
 */
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/machines/keeps/PlayOrKeepMachineView.h"
#include "tests/game/machines/wilds/WildMachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

struct UndeadEmpressTest : WildMachineFixture {};

TEST_F(UndeadEmpressTest, TheSoulsOfTheBonusGameAreToldAndHerMaskIsBackAfterIt) {
    Enter("UndeadEmpress");
    const auto skull = [] { return Child("hero/skull")->Get<CanvasGroup>()->Alpha(); };
    Ask("poorBonus");
    Spin();
    ASSERT_TRUE(StepUntil([] { return CanTap("playNowButton"); }));
    Tap("playNowButton");
    PlayUntil([] { return IsShown("freedSign/text"); });
    EXPECT_EQ(TextOf("freedSign/text"), "18 SOULS FREED!");
    EXPECT_GT(skull(), 0);
    EXPECT_TRUE(IsShown("empressFire"));
    WaitIdle();
    // WaitIdle() may return before the skull has faded out completely.
    StepSeconds(1);
    EXPECT_EQ(skull(), 0);
    EXPECT_FALSE(IsShown("empressFire"));
}

}
}
