/*
 * Plays the e-mail subscription from end to end against a backend that takes commands: giving an
 * address, following the mail's link, confirming for coins, and later correcting or changing the
 * address. The tests press buttons by name and then compare the client's address and balance with
 * what they expect. The order of the presses follows the popups: continueButton submits the typed
 * text, proceedButton accepts the address that is read back, and openButton or finishButton
 * answers the request to open the mail. The coins come with confirmationButton, not with
 * proceedButton.
 */
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Screen.h"
#include "engine/ui/controls/InputField.h"
#include "game/features/inbox/InboxState.h"
#include "game/features/invitational/InvitationalManager.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/notifications/EconomyItemNotificationView.h"
#include "tests/game/features/RewardsTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct EmailSubscriptionTest : RewardsTest {
    static Ref<InputField> Input() { return ScriptPlayer::FindShown("newEmailInput")->Get<InputField>(); }
    // Typing adds to what the field holds, so a caller that finds an address in it empties it
    // first. The closing expectation names the address without the appended space. The prompt is
    // still open on return, and the caller answers it with proceedButton or neverMindButton.
    static void GiveAddress(std::string_view address) {
        Press("newEmailInput");
        Play(Format("type {0}", address));
        Input()->SetText(Input()->Text() + " "); // as a phone's keyboard does
        Play(Format("tap continueButton \n expect promptMsgText {0}", address));
    }
    // The label depends on how far he has come: AddNew until an address has been submitted,
    // ChangeEmail afterwards, even while that address is unconfirmed.
    static void OpenFromSettings(const char* labelKey) {
        Press("settingsButton");
        EXPECT_EQ(TextOf("emailButton/label"), Localized(labelKey));
        Press("emailButton");
    }
    static bool IsAt(const char* headerKey) { return PopupTitle() == Localized(headerKey); }
};

TEST_F(EmailSubscriptionTest, APhonesKeyboardLeavesTheInputInSight) {
    OpenFromSettings("EmailSubscriptionAddNew");
    Device::SetKeyboardHeight(0.6f * float(Screen::Height()));
    Press("newEmailInput");
    // The field has to end up above the keyboard, which covers 60% of the screen's height; one
    // unit of tolerance absorbs rounding.
    EXPECT_GE(Screen::FromWorld(ScriptPlayer::FindShown("newEmailInput")->WorldCorners()[0]).y, Device::KeyboardHeight() - 1);
}

TEST_F(EmailSubscriptionTest, TheFirstAddressIsRewardedOnceItIsConfirmedAndAChangeIsNot) {
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    OpenFromSettings("EmailSubscriptionAddNew");
    Press("newEmailInput");
    Play("type ada@ \n key Enter");
    EXPECT_EQ(TextOf("noteText"), Localized("EmailSubscriptionInvalidEmailMsg"));
    EXPECT_FALSE(IsOn("continueButton"));
    // An emptied field counts as untouched, not as invalid: the neutral note has to replace the
    // complaint about "ada@".
    Play("tap newEmailInput \n key SelectAll \n key Backspace");
    EXPECT_EQ(TextOf("noteText"), Localized("EmailSubscriptionNoteText"));
    GiveAddress("typo@example.test");
    Press("neverMindButton");
    Play("wait for newEmailInput");
    // Declining the prompt returns to the field with the rejected address still in it, which is
    // why it is cleared before the next one is typed.
    EXPECT_EQ(Input()->Text(), "typo@example.test");
    Input()->SetText("");
    GiveAddress("ada+1@example.test");
    Press("proceedButton");
    EXPECT_TRUE(IsAt("EmailSubscriptionVerificationHeader"));
    // The address has been submitted but not confirmed, so the server's stats must not show it
    // yet.
    EXPECT_EQ(ServerStats().EmailAddress, "");

    SCOPED_TRACE("confirming the first address");
    // The link in the mail closes the popup that asks him to open the mail.
    Press("openButton");
    Press("confirmationButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(Stats()->PlayerEmail(), "ada+1@example.test");
    EXPECT_EQ(Coins(), 2'000'000);
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("add_email='add_email'"));

    SCOPED_TRACE("changing the address");
    OpenFromSettings("EmailSubscriptionChangeEmail");
    // Backing out must leave the lobby usable and the subscription as it was, so the same label is
    // expected again.
    Press("neverMindButton");
    EXPECT_TRUE(IsUsable());
    OpenFromSettings("EmailSubscriptionChangeEmail");
    EXPECT_THAT(TextOf("msgText"), testing::HasSubstr("ada+1@example.test"));
    Press("proceedButton");
    GiveAddress("bo@example.test");
    EXPECT_TRUE(IsAt("EmailSubscriptionSettingsHeader"));
    Press("proceedButton");
    Press("finishButton");
    Press("openButton");
    EXPECT_TRUE(IsAt("EmailSubscriptionUpdateHeader"));
    Press("primaryButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("'change_email' existing_email='ada+1@example.test' new_email='bo@example.test'"));
    EXPECT_EQ(Stats()->PlayerEmail(), "bo@example.test");

    SCOPED_TRACE("following the same mail's link again");
    // A mail can be opened twice. The balance below is the same 2,000,000 as after the first
    // confirmation, so neither the change nor the repeated link has paid.
    backend.Command("link corvane-vq://reward/email-change");
    Press("primaryButton"); // closes the message, which promises no coins
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(Coins(), 2'000'000);
    // The address must stay out of the log both in plain form and as it looks inside a URL, where
    // %40 stands for the @ sign.
    EXPECT_FALSE(WasLogged("bo@example") || WasLogged("bo%40example"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(EmailSubscriptionTest, AnAddressThatHeGaveForAnInvitationalIsRewardedOnceItIsConfirmed) {
    backend.Command("tournament on"), backend.Command("level 10"), backend.Command("invitational Masters");
    Restart();
    const auto& mail = GameEngine::GetStateController<InboxState>()->Records().InboxTO->Messages;
    const auto invitation = mail.Find([](const auto& message) { return !message->InvitationalCode.empty(); });
    Invitationals().Enroll("ada@example.test", invitation->InvitationalCode);
    StepSeconds(1);
    // Without the membership the rest would merely repeat the ordinary first subscription, so the
    // test stops here if enrolling failed.
    ASSERT_TRUE(Invitationals().IsInvitationalMember());

    // Enrolling with an address does not count as subscribing: the settings still offer to add
    // one, and the same address still earns the reward.
    OpenFromSettings("EmailSubscriptionAddNew");
    GiveAddress("ada@example.test");
    Press("proceedButton");
    Press("openButton");
    Press("confirmationButton");
    EXPECT_EQ(Coins(), 2'000'000);
    EXPECT_TRUE(IsInSync());
}

TEST_F(EmailSubscriptionTest, WhoFollowsTheMailsLinkAtAMachineIsToldWhereItsCoinsAre) {
    Play("enter ScorchPepper \n wait machine");
    OpenFromSettings("EmailSubscriptionAddNew");
    GiveAddress("ada@example.test");
    Press("proceedButton");
    Press("openButton");
    StepSeconds(2);
    EXPECT_FALSE(IsShown("finishButton")) << "it asks him to do what he has done";
    EXPECT_TRUE(IsShown("LinkToast"));
    // The link was followed at the machine, but the confirmation waits for the lobby; until then a
    // toast has to do.
    Play("leave \n wait for confirmationButton \n tap confirmationButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(Coins(), 2'000'000);
}

TEST_F(EmailSubscriptionTest, AMailThatHeHasNotOpenedIsThereLater) {
    // Kill and Start, with two hours passing between them, make a new session; the five seconds
    // give the lobby time to bring up what it has to show.
    const auto comeBack = [&] { Kill(), WallClock::Advance(TimeSpan::FromHours(2)), Start(), StepSeconds(5); };
    OpenFromSettings("EmailSubscriptionAddNew");
    GiveAddress("ada@example.test");
    Press("proceedButton");
    Press("finishButton");
    StepSeconds(20);
    // Having chosen finishButton, he is not asked again in the same session. The reminder belongs
    // to the next start, and ends once the address is confirmed.
    EXPECT_FALSE(IsShown("openButton"));

    comeBack();
    Press("openButton");
    Press("confirmationButton");
    EXPECT_EQ(Coins(), 2'000'000);
    comeBack();
    EXPECT_FALSE(IsShown("openButton"));
}

TEST_F(EmailSubscriptionTest, WhoFindsNoMailReadsThatItsCoinsWaitAndMayCorrectTheAddress) {
    OpenFromSettings("EmailSubscriptionAddNew");
    GiveAddress("typo@example.test");
    Press("proceedButton");
    Press("finishButton");
    StepSeconds(20);
    OpenFromSettings("EmailSubscriptionChangeEmail");
    EXPECT_EQ(TextOf("msgText"), Format(Localized("EmailSubscriptionUnconfirmedMsg"), "typo@example.test"));
    Press("proceedButton");
    // The reward is still open while the address is unconfirmed, so the window for a correction
    // names the coins, unlike the one for changing a confirmed address.
    EXPECT_THAT(TextOf("msgText"), testing::HasSubstr("1,000,000"));
    EXPECT_EQ(Input()->Text(), "typo@example.test");
    Input()->SetText("");
    GiveAddress("ada@example.test");
    for (const char* button : {"proceedButton", "openButton", "confirmationButton"}) Press(button);
    EXPECT_EQ(Coins(), 2'000'000);
    EXPECT_EQ(Stats()->PlayerEmail(), "ada@example.test");
    EXPECT_TRUE(IsUsable());
}

TEST_F(EmailSubscriptionTest, AnAddressThatADeadLineKeptBackGoesWithTheNextStart) {
    // The backend leaves the request unanswered, so the client has to run into its own time limit
    // before it shows the connection error.
    backend.Command("fail silence playerEmailSubscription 99");
    OpenFromSettings("EmailSubscriptionAddNew");
    GiveAddress("ada@example.test");
    Press("proceedButton");
    Press("finishButton");
    Play("wait for primaryButton within 180s");
    EXPECT_EQ(PopupTitle(), Localized("ConnectionErrorTitle"));
    ForgetErrors();

    backend.Command("heal");
    Press("primaryButton");
    // The address is not typed a second time here: the client must have kept it and sent it again
    // by itself after the error.
    Play("wait for openButton within 30s \n tap openButton \n wait for confirmationButton \n tap confirmationButton");
    EXPECT_EQ(Coins(), 2'000'000);
    Restart();
    EXPECT_FALSE(IsShown("openButton"));
}

TEST_F(EmailSubscriptionTest, TheLobbyWaitsForTheWholeChainAndAsksNoMoreEvenIfTheBackendRefused) {
    SetSetting("EmailSubscriptionDisplayPlayerAge", "1&3");
    const auto comeBack = [&] { Kill(), WallClock::Advance(TimeSpan::FromHours(49)), Start(); };
    comeBack();
    backend.Command("fail 1 playerEmailSubscription");
    GiveAddress("ada@example.test");
    Press("proceedButton");
    // The games list stays hidden while the chain is unfinished, even between two of its popups.
    EXPECT_FALSE(Home()->GamesListView()->IsVisible());
    Press("finishButton");
    ForgetErrors();
    EXPECT_TRUE(IsUsable());
    // Another 49 hours and a changed setting would be a fresh occasion to ask, yet the lobby has
    // to be usable at once, although the backend refused the first request.
    SetSetting("EmailSubscriptionDisplayPlayerAge", "1&4");
    comeBack();
    EXPECT_TRUE(IsUsable());
}

TEST_F(EmailSubscriptionTest, TheLobbyGoesOnAfterTheMailsLinkHasTakenItsPromptAway) {
    SetSetting("EmailSubscriptionDisplayPlayerAge", "1&3");
    SetLevel(5);
    Preferences::Remove(LobbyPopupQueue::ShowAllKey); // as for a real player, popups wait until he has seen the lobby
    Kill(), WallClock::Advance(TimeSpan::FromHours(49)), Start();
    GiveAddress("ada@example.test");
    for (const char* button : {"proceedButton", "openButton", "confirmationButton"}) Press(button);
    StepSeconds(5); // until the reward has been paid
    // The notification serves as a probe: it can appear only if the lobby is no longer waiting for
    // the prompt that the link closed.
    GameEngine::Dispatch<EconomyItemNotificationEvent>(List<Ptr<BaseStorageItem>>{Create<BaseStorageItem>("Gems", 1, "gem")});
    EXPECT_TRUE(IsUsable() && IsShown("EconomyItemNotification"));
}

}
}
