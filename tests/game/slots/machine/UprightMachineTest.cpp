#include "game/notifications/MessageBox.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct UprightMachineTest : MachineFixture {};

TEST_F(UprightMachineTest, AWindowInLandscapeCanStillBeClosedAfterAMessageOverIt) {
    Start();
    Enter("PepperFiesta");
    for (const auto& [button, window] : {std::pair("bingoButton", "BingoView"), {"piggyBankButton", "PiggyBankView"}}) {
        Play(Format("tap {0} \n wait for {1}/closeButton \n wait 1s", button, window));
        ShowMessageBox({.title = "LauncherFailedTitle", .content = "LauncherFailedContent", .confirmText = "Okay"});
        Play(Format("wait for primaryButton \n tap primaryButton \n wait 1s \n tap {0}/closeButton \n wait gone {0}", window));
        EXPECT_TRUE(StepUntil(GameEngine::IsPortrait, 1)) << window;
    }
}

}
}
