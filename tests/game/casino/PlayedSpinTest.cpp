#include "game/casino/modules/CasinoGameModule.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

// The whole game with its screens, played by taps.
struct PlayedSpinTest : UnstartedGameTest {
    static void Spin() { Play("wait for spinButton \n tap spinButton \n wait idle within 120s"); }
};

TEST_F(PlayedSpinTest, ANewPlayersHundredSpinsEachEndIdleWithTheServersBalance) {
    SetSetting("NewUserDropIntoGame", true);
    Start();
    for (int spin = 1; spin <= 100; ++spin) {
        Spin();
        ASSERT_EQ(backend.CountRequests("spinV2"), spin);
        ASSERT_TRUE(IsInSync()) << spin;
    }
    EXPECT_GT(CasinoGameModule::TotalEarned, 0);
    Play("leave");
}

TEST_F(PlayedSpinTest, TheReelsWaitForALateReplyAndARefusalEndsInARestartWithTheBetBack) {
    Start();
    Play("enter ScorchPepper \n backend next win \n backend delay 6000");
    Spin();
    EXPECT_GT(CasinoGameModule::TotalEarned, 0);
    EXPECT_TRUE(IsInSync());

    const std::int64_t coins = Stats()->RegularCurrency();
    Play("backend heal \n backend fail 1 spinV2 \n tap spinButton \n wait for primaryButton");
    ExpectError("Service [slotsService.v1.spinV2] failed.");
    ForgetErrors();
    Play("wait 1s \n tap primaryButton \n enter ScorchPepper");
    EXPECT_EQ(Stats()->RegularCurrency(), coins);
    Spin();
    EXPECT_TRUE(IsInSync());
}

TEST_F(PlayedSpinTest, AMachineCanBeLeftAndEnteredAgainAndAnotherOneInBetween) {
    Start();
    for (const char* title : {"ScorchPepper", "SavannaHunt", "ScorchPepper"}) {
        Play(Format("enter {0} \n backend next win", title));
        Spin();
        EXPECT_TRUE(IsInSync()) << title;
    }
    EXPECT_EQ(backend.CountRequests("spinV2"), 3);
}

}
}
