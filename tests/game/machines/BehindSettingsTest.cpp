#include "game/slots/SlotMachine.h"
#include "game/slots/celebration/BaseCoinShowerController.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/Play.h"

namespace Com::Velquor::Corvane {
namespace {

struct MessageCase {
    const char *title, *outcome, *message;
    friend void PrintTo(const MessageCase& tested, std::ostream* out) { *out << tested.title; }
};

// A player who opens the settings in every spin, while the reels turn. The machine must keep its messages until he has closed them.
struct BehindSettingsTest : MachineFixture, testing::WithParamInterface<MessageCase> {
    static bool AreCovered() {
        return !CanTap("settingsView/closeButton") && !Machine()->ResultsRenderer()->CoinShowerController()->IsCoinShowerDisplayed();
    }

    void LookAtSettings() {
        Tap("settingsButton");
        for (int look = 0; look < 50 && !HasFailure(); ++look) {
            StepSeconds(0.25);
            EXPECT_FALSE(AreCovered()) << "while the machine waits for " << Machine()->WaitsFor();
        }
        PlayUntil([] { return CanTap("settingsView/closeButton"); });
        StepSeconds(1);
        Tap("settingsView/closeButton");
    }
};

TEST_P(BehindSettingsTest, AMessageComesOnceTheyAreClosed) {
    EnterAndSpin(GetParam().title, GetParam().outcome);
    int seen = 0;
    bool hasCome = false;
    PlayUntil([&] {
        if (Machine()->IsSpinning() && replies.Count() > seen && CanTap("settingsButton")) {
            seen = replies.Count();
            LookAtSettings();
        }
        hasCome |= IsShown(GetParam().message);
        return HasFailure() || (Machine()->IsAtRest() && !IsFeatureOpen());
    });
    EXPECT_TRUE(hasCome);
    EXPECT_TRUE(IsInSync());
}

struct SettingsDuringAShowTest : MachineFixture {};

TEST_F(SettingsDuringAShowTest, AreNotCoveredByWhatItTellsInTheEnd) {
    for (const auto& [title, outcome, show, message] :
         {std::tuple{"MaskedRider", "respins", "the respins' collection", "respinCompleteSequence/message"},
          {"BigTopRing", "fullGrid", "the call over the grid", "skipButton"}}) {
        SCOPED_TRACE(title);
        EnterAndSpin(title, outcome);
        PlayUntil([show = show] { return Machine()->WaitsFor() == show; });
        Play("tap settingsButton \n wait 20s");
        EXPECT_FALSE(IsShown(message));
        Tap("settingsView/closeButton");
        EXPECT_TRUE(StepUntil([message = message] { return IsShown(message); }, 20));
        WaitIdle();
        EXPECT_TRUE(IsInSync());
    }
}

TEST_F(SettingsDuringAShowTest, OpenOverTheChoiceOfAFeature) {
    EnterAndSpin("KingTouch", "gold");
    PlayUntil([] { return CanTap("playNowButton"); });
    Tap("settingsButton");
    StepSeconds(1);
    Tap("settingsView/closeButton");
}

struct WindowDuringAWinTest : MachineFixture {};

// While his winning symbols light up, he looks at the rules or into the piggy bank.
TEST_F(WindowDuringAWinTest, KeepsItsCelebrationForLater) {
    Enter("SavannaHunt");
    for (const auto& [opens, closes] : {std::pair{"infoButton", "backButton"}, {"piggyBankButton", "PiggyBankView/closeButton"}}) {
        SCOPED_TRACE(opens);
        Ask("jackpot");
        Spin();
        PlayUntil([] { return Machine()->IsShowingWinnings(); });
        Play(Format("tap {0} \n wait 20s", opens));
        EXPECT_FALSE(IsShown("skipButton"));
        Tap(closes);
        EXPECT_TRUE(StepUntil([] { return IsShown("skipButton"); }, 5));
        WaitIdle();
    }
}

INSTANTIATE_TEST_SUITE_P(Machines, BehindSettingsTest,
                         testing::Values(MessageCase{"MooseMaxTrove", "lastSpin", "additionalFreeSpinsSequenceView/message"},
                                         MessageCase{"BambooGrove", "lastSpin", "lockWinOutroSequence/message"},
                                         MessageCase{"OutlawJack", "allBlown", "hyperSpinsEndSequence/introAnimator"},
                                         MessageCase{"EruptionIsle", "lockNWin", "lockNWinIntro/message"},
                                         MessageCase{"LotusNights", "bronze", "bonusGamesSequenceView/playNowButton"},
                                         MessageCase{"TaikoMax", "freeGames", "freeGameSelectionView/continueButton"},
                                         MessageCase{"NileSpell", "mapStep", "bonusSelectionView/freeGamesButton"}),
                         [](const auto& tested) { return std::string(tested.param.title); });

}
}
