#include "game/cheats/BaseCheats.h"

#include "game/cheats/CheatServices.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

using BaseCheatsTest = GameTest;

TEST_F(BaseCheatsTest, ParametersBecomeTypedValues) {
    EXPECT_EQ(BaseCheats::ExtractParams<std::string>("a,b"), "a,b");
    EXPECT_EQ((BaseCheats::ExtractParams<int, int>("5,,7")), std::tuple(5, 7));
    EXPECT_EQ(BaseCheats::ExtractParamsWithExtra<int>("3,a,b"), std::tuple(3, List<std::string>{"a", "b"}));
    EXPECT_ANY_THROW((BaseCheats::ExtractParams<int, int>("5")));
    EXPECT_ANY_THROW((BaseCheats::ExtractParams<int, bool>("five,true")));
}

TEST_F(BaseCheatsTest, ACheatWithoutHelpIsRefused) {
    EXPECT_EQ(BaseCheat("rich", {this, [] { return true; }}, "").Cheat(), "");
    ExpectError("Invalid cheat", 1);
}

TEST_F(BaseCheatsTest, ACalendarCheatSendsThePlayerButNoConfigurationVersion) {
    SetHolidayCalendarClaimCount.Send(3);
    StepSeconds(1);
    EXPECT_THAT(backend.Batches().Last(),
                testing::ElementsAre("holidayEventCheatService/setCalendarClaimCount/" + CorvaneEngine::PlayerId() + "/3"));
}

}
}
