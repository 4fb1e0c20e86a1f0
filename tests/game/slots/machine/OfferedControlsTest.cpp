#include "game/slots/SlotMachine.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct OfferedControlsTest : MachineFixture {};

TEST_F(OfferedControlsTest, AScriptAcceptsAWholePickButBuysAndSpinsNothingByIt) {
    Enter("AshCityMax");
    Play("accept");
    Ask("gold");
    Spin();
    Play("repeat 30 \n wait 2s \n accept \n end");
    EXPECT_EQ(Machine()->WaitsFor(), "");
    EXPECT_FALSE(IsFeatureOpen());
    EXPECT_EQ(PaidSpins(), 1);
    EXPECT_GT(replies.Last().won, 0);
}

}
}
