#include "tests/game/lobby/LobbyScreenTest.h"

#include <gmock/gmock.h>

namespace Com::Velquor::Corvane {
namespace {

struct UnseenWinTest : LobbyScreenTest {
    void SetUp() override { Start(); }

    static void Spin(std::string_view outcome, std::string_view until) {
        Play(Format("enter ScorchPepper \n wait idle \n backend next {0} \n tap spinButton \n {1}", outcome, until));
    }
};

TEST_F(UnseenWinTest, AMachinesBigWinIsToldAtTheNextStartWhenTheGameEndsBeforeItsReelsStop) {
    Spin("bigWin", "wait 500ms");
    const std::int64_t before = Stats()->RegularCurrency();
    for (int start = 0; start < 2; ++start) {
        Restart();
        EXPECT_EQ(PopupTitle(), "YOU'VE WON!") << "until he has answered";
        EXPECT_THAT(TextOf("popupDescText"), testing::HasSubstr(FormatCount(Stats()->RegularCurrency() - before) + " coins"));
    }
    Press("primaryButton"), StepSeconds(1);
    Restart();
    EXPECT_TRUE(IsUsable());
}

TEST_F(UnseenWinTest, NobodyIsToldOfASmallWinNorOfOneThatHeHasSeen) {
    for (const auto& [outcome, until] : {std::pair{"bigWin", "wait idle"}, {"win", "wait 500ms"}}) {
        Spin(outcome, until);
        Restart();
        EXPECT_TRUE(IsUsable()) << outcome;
    }
}

}
}
