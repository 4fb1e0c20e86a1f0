/*
 * Drives a terms popup made from its template, while a stub host serves the text. A test first
 * fills the host, then calls `Open`, which starts the download and lets a second pass, and then
 * works the controls that it finds by name. Accepting ends in the callback that counts `accepted`.
 */
#include "game/terms/TermsModalPopupView.h"

#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "framework/ui/screens/IUIManager.h"
#include "tests/support/GameTest.h"
#include "tests/support/Play.h"
#include "tests/support/StaticHost.h"

namespace Com::Velquor::Corvane {
namespace {

struct TermsModalPopupViewTest : GameTest {
    TermsModalPopupViewTest() { SetSetting("TermsAndConditionsRequireScroll", true); }

    void Open() {
        popup = Template::Load("TermsAndConditionsPopup")->Instantiate<TermsModalPopupView>();
        popup->Populate(Create<TermsConfig>(TermsConfig{.LatestVersion = "7", .LatestVersionURL = "http://terms.test/7", .FirstTC = true}),
                        {this, [this] { ++accepted; }});
        StepSeconds(1);
    }
    template <class T> Ref<T> Part(const char* name) { return popup->OwnerSceneObject().Find(name)->Get<T>(); }

    StaticHost host{"terms.test"};
    Ref<TermsModalPopupView> popup;
    int accepted = 0;
};

TEST_F(TermsModalPopupViewTest, LongTermsAreAcceptedOnceAndOnlyAtTheirEnd) {
    for (int i = 0; i < 40; ++i) host.files.Ensure("/7") += "Coins have no value outside the game.\n\n";
    Open();
    // The button follows the scroll position both ways: it is enabled at 0, the end of the text,
    // and disabled again at 0.9.
    for (const float position : {0.5f, 0.0f, 0.9f, 0.0f}) {
        Part<ScrollView>("scrollRect")->SetVerticalNormalizedPosition(position);
        Step();
        EXPECT_EQ(Part<Button>("agreeButton")->Interactable(), position == 0);
    }
    Part<Button>("agreeButton")->Click();
    // This click comes before the first one has reached the callback, and must not count a second
    // time.
    Part<Button>("agreeButton")->Click();
    EXPECT_EQ(accepted, 0);
    EXPECT_TRUE(GameEngine::UIManager()->HasBlockerSpinner());
    StepSeconds(1);
    EXPECT_EQ(accepted, 1);
    EXPECT_FALSE(popup);
}

TEST_F(TermsModalPopupViewTest, ShortTermsNeedNoScrollingAndOpenOnlySafeLinks) {
    const std::string words(44, 'w');
    host.files.Set("/7",
                   "<link=\"file:///etc/passwd\">" + words + "</link>\n\n<link=\"https://corvane.example/privacy\">" + words + "</link>");
    Open();
    EXPECT_TRUE(Part<Button>("agreeButton")->Interactable());
    for (const SceneObject* paragraph : Part<ScrollView>("scrollRect")->Content()->Children()) {
        // The point lies slightly inside a corner of the paragraph, on the first line, which the
        // link fills.
        const Vec2 onFirstLine = Screen::FromWorld(paragraph->WorldCorners()[1] + Vec2{1, -0.2f});
        Input::PressPointer(onFirstLine);
        Input::ReleasePointer(onFirstLine);
        Step(3);
    }
    EXPECT_THAT(Device::OpenedAddresses(), testing::ElementsAre("https://corvane.example/privacy"));
}

// The host has no file for `/7` here. All four requests fit into the second that `Open` waits, and
// `ExpectError` takes the error off the list that would fail the test.
TEST_F(TermsModalPopupViewTest, AfterFourFailedDownloadsThePlayerGetsAnErrorPopup) {
    Open();
    EXPECT_EQ(host.requests.Count(), 4);
    EXPECT_TRUE(CanTap("primaryButton"));
    ExpectError("Unable to download T&S");
}

}
}
