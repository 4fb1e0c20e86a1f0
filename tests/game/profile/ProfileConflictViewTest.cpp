/*
 * Opens the popup that offers to replace a profile with another one and counts its callbacks.
 * SetUp fills the other profile with fixed values and waits for the popup, and each test then taps
 * its way through it. Linking needs a second popup's consent, while closing must only report the
 * close.
 */
#include "game/profile/conflict/ProfileConflictView.h"

#include "framework/ui/screens/IUIManager.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

class ProfileConflictViewTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        PlayerStatsTO other;
        other.CallSign = "LuckyRaven";
        other.RegularCurrency = 1'234'567;
        other.LastCommunication = "2025-03-09 13:05:00";
        view = ProfileConflictView::CreateView({this, [this] { ++links; }}, {}, {this, [this] { ++closes; }}, other);
        Play("wait 1s");
    }

    Ref<ProfileConflictView> view;
    int links = 0, closes = 0;
};

}

TEST_F(ProfileConflictViewTest, ShowsTheOtherProfileAndLinksOnlyAfterAYes) {
    Play("expect profileView/coins/label 1,234,567 \n expect lastLoginText 03/09/25, 01:05 PM");
    // The secondary button declines and must lead back to the first popup, ready for another try.
    Play("tap overwriteButton \n wait for secondaryButton \n tap secondaryButton \n wait for overwriteButton");
    EXPECT_EQ(links, 0);

    Play("tap overwriteButton \n wait for primaryButton \n tap primaryButton \n wait 1s");
    EXPECT_EQ(links, 1);
    // After a yes the view is hidden and a spinner blocks the screen, as the link is now under
    // way.
    EXPECT_FALSE(view->IsVisible());
    EXPECT_TRUE(GameEngine::UIManager()->HasBlockerSpinner());
}

TEST_F(ProfileConflictViewTest, ClosingLinksNothing) {
    Play("tap FacebookConflictPopup/closeButton");
    EXPECT_FALSE(view);
    EXPECT_EQ(closes, 1);
    EXPECT_EQ(links, 0);
}

}
