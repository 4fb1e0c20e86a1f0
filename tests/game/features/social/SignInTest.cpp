#include "engine/core/files/Files.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/inbox/InboxManager.h"
#include "game/features/invitational/InvitationalManager.h"
#include "game/features/piggybank/window/PiggyBankView.h"
#include "game/features/social/accounts/ISocialNetwork.h"
#include "tests/game/features/social/SignedInGame.h"

#include <filesystem>

namespace Com::Velquor::Corvane {
namespace {

struct SignInTest : SignedInGame {
    std::int64_t CoinsOf(const std::string& playerId) {
        return backend.Core().Store().Find(playerId)->Get<PlayerStatsTO>()->RegularCurrency;
    }
    bool IsInPlainFile(const std::string& text) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(DataFolder()))
            if (file.is_regular_file() && Text::Contains(Files::Read(file.path()).value_or(""), text)) return true;
        return false;
    }
};

TEST_F(SignInTest, WhoTakesHisTimeInTheNetworksDialogHearsOfASlowLineOnlyLater) {
    backend.Command("delay 9000");
    Press("settingsButton"), Press("facebookButton");
    StepSeconds(22.5);
    Press("ownAccount");
    for (const char* text : {"Loading", "LoadingSlowly"}) {
        StepSeconds(4);
        EXPECT_EQ(TextOf("spinnerText"), Localized(text));
    }
}

TEST_F(SignInTest, AGuestLinksAnAccountAndASecondInstallationIsTheSamePlayer) {
    const std::string playerId = Stats()->PlayerId();
    const std::int64_t before = Coins();
    Press("avatarButton");
    Play("expect bonusAmount 100K COINS");
    Press("facebookSignInButton"), Press("sharedAccount");
    Play("wait for WelcomeBackProfile/button \n wait 1s \n expect bonusAmountText 100,000 \n expect callSignText Sam");
    EXPECT_EQ(PopupTitle(), Localized("FBLoginCongratulationsTitle"));
    EXPECT_EQ(ShownCoins(), before) << "the bonus is still to be claimed";
    CloseWelcome();
    Play("wait for ProfilePopup_v2/closeButton \n wait 4s");
    EXPECT_EQ(PictureIn("ProfilePopup_v2") + " " + PictureIn("avatarButton"), "standInSam standInSam");
    EXPECT_FALSE(IsShown("facebookSignInButton"));
    Press("ProfilePopup_v2/closeButton");
    EXPECT_EQ(ShownCoins(), before + Bonus);
    EXPECT_TRUE(IsUsable() && IsCoinCounterLive() && IsInSync());

    const std::string token = GameEngine::GetService<ISocialNetwork>()->CurrentAccessToken()->TokenString;
    EXPECT_FALSE(WasLogged(token) || IsInPlainFile(token));

    backend.Command("inbox General");
    StartOn("tablet");
    const std::string guestId = Stats()->PlayerId();
    SignInFromAvatar("sharedAccount");
    Play("wait for overwriteButton \n expect profileView/coins/label 1,100,000");
    ConfirmSwitch();
    Play("wait for WelcomeBackProfile/button \n expect facebookContainer");
    EXPECT_EQ(GameEngine::GetService<IInbox>()->MessageCount(), 2);
    const auto lobbyBefore = Home();
    CloseWelcome(), AwaitStart();
    EXPECT_FALSE(lobbyBefore);
    EXPECT_EQ(Stats()->PlayerId(), playerId);
    EXPECT_EQ(ShownCoins(), before + Bonus);
    EXPECT_EQ(CoinsOf(guestId), before);
    EXPECT_TRUE(IsLoggedIn() && IsUsable() && IsInSync());
}

TEST_F(SignInTest, EveryWayOutLeavesAGuestWithLiveButtonsAndARunningCounter) {
    Press("avatarButton");
    for (const std::string choice : {"cancelButton", "failButton", "takenAccount"}) {
        Press("facebookSignInButton"), Press(choice);
        if (choice == "takenAccount") Press("FacebookConflictPopup/closeButton");
        if (choice == "failButton") Play("expect popupDescText We couldn't sign you in. Please try again later. \n tap primaryButton");
        StepSeconds(0.5);
        EXPECT_TRUE(IsOn("facebookSignInButton") && IsOn("SignInDefault/closeButton") && CanTap("skipFacebookLoginButton")) << choice;
        EXPECT_TRUE(IsCoinCounterLive() && !IsLoggedIn()) << choice;
    }
    ExpectError("FB Login Failed", 2);

    Press("skipFacebookLoginButton"), Press("createButton");
    Press("ProfilePopup_v2/facebookSignInButton"), Press("ownAccount"), CloseWelcome();
    Play("wait for ProfilePopup_v2/closeButton \n expect ProfilePopup_v2/name Robin");
    EXPECT_FALSE(IsShown("facebookSignInButton"));
}

TEST_F(SignInTest, AWindowThatClosesMeanwhileLeavesTheCounterToTheSignIn) {
    const std::int64_t before = Coins();
    Home()->OpenPiggyBankView(true, false, false);
    Play("wait for PiggyBankView/closeButton");
    GameEngine::GetService<ISocialSignIn>()->SignIn({});
    Scene::Root().GetInChildren<PiggyBankView>()->Close();
    Press("ownAccount");
    Play("wait for WelcomeBackProfile/button \n expect bonusAmountText 100,000");
    EXPECT_EQ(ShownCoins(), before) << "the bonus is still to be claimed";
    CloseWelcome();
    StepSeconds(4);
    EXPECT_EQ(ShownCoins(), before + Bonus);
    EXPECT_TRUE(IsUsable() && IsCoinCounterLive() && IsInSync());
}

TEST_F(SignInTest, AKillAtAnyStepOfASwitchLosesNeitherPlayer) {
    const std::string guestId = Stats()->PlayerId();
    const std::int64_t coins = Coins();
    const std::function<void()> steps[] = {[] {}, [] { Play("wait for overwriteButton"); },
                                           [&] {
                                               backend.Command("fail lose linkFacebookAccount");
                                               ConfirmSwitch(), StepSeconds(1);
                                           }};
    for (const auto& step : steps) {
        SignInFromAvatar("takenAccount");
        step();
        Restart();
        ASSERT_EQ(Stats()->PlayerId(), guestId) << &step - steps;
        ASSERT_FALSE(IsLoggedIn()) << "the next tap would switch without asking";
    }

    SignInFromAvatar("takenAccount"), ConfirmSwitch();
    Play("wait for WelcomeBackProfile/button");
    Restart();
    EXPECT_EQ(Stats()->CallSign(), "Alex");
    EXPECT_EQ(Coins(), 18'450'000);
    EXPECT_EQ(CoinsOf(guestId), coins);
    EXPECT_TRUE(IsInSync());
}

TEST_F(SignInTest, AKillOnTheWayToHisOtherAccountLeavesNoneHalf) {
    SignInFromAvatar("takenAccount"), ConfirmSwitch();
    Play("wait for WelcomeBackProfile/button");
    Restart();
    CloseOffers();
    Press("settingsButton"), Press("facebookButton"), AwaitStart();
    backend.Command("delay 3000");
    Press("settingsButton"), Press("facebookButton"), Press("ownAccount");
    StepSeconds(1);
    ASSERT_TRUE(IsLoggedIn());
    backend.Command("heal");
    Restart();
    EXPECT_EQ(Stats()->CallSign(), "Alex");
    EXPECT_FALSE(IsLoggedIn());
}

TEST_F(SignInTest, TheBonusIsPaidOnceThroughLostAnswersKillsAndFurtherLogins) {
    const std::int64_t before = Coins();
    backend.Command("fail lose linkFacebookAccount");
    SignInFromAvatar("ownAccount");
    Play("wait for WelcomeBackProfile/button \n expect bonusAmountText 100,000");
    EXPECT_EQ(backend.CountRequests("linkFacebookAccount"), 2);
    ForgetErrors();
    Restart();
    EXPECT_TRUE(IsLoggedIn());

    Press("settingsButton"), Press("facebookButton"), AwaitStart();
    Press("settingsButton");
    Play("expect facebookButton/label SIGN IN");
    Press("facebookButton"), Press("ownAccount");
    Play("wait for WelcomeBackProfile/button \n expect facebookContainer");
    CloseWelcome();
    EXPECT_EQ(ShownCoins(), before + Bonus);
    EXPECT_TRUE(IsUsable() && IsCoinCounterLive() && IsInSync());

    Press("settingsButton"), Press("facebookButton"), AwaitStart();
    Press("settingsButton"), Press("facebookButton"), Press("sharedAccount");
    StepSeconds(1);
    EXPECT_FALSE(IsLoggedIn());
    ExpectRefusal("linked to another account");
    EXPECT_EQ(Stats()->CallSign(), "Robin");
}

TEST_F(SignInTest, ABonusWhoseAnswerNeverCameIsCountedUpAtTheNextStart) {
    backend.Command("fail lose linkFacebookAccount");
    SignInFromAvatar("ownAccount");
    StepSeconds(1);
    EXPECT_EQ(CountedUpAtNextStartOf(*this), 100'000);
}

// While he signs in from the settings, another room of the lobby opens, which closes the settings. This must end the sign-in as well, as
// nothing is left that could complete it.
TEST_F(SignInTest, ARoomThatOpensOrEndsMeanwhileEndsTheSettingsSignIn) {
    const std::function<void()> changesOfRoom[] = {[] { Home()->OpenHighRollerLobby(); }, [] { Home()->ExitCurtains(); }};
    int changes = 0;
    const auto changeRoom = [&] { changesOfRoom[changes++ % 2](), StepSeconds(3); };
    const auto expectNothingLeft = [&](const std::string& step) {
        StepSeconds(1);
        EXPECT_FALSE(IsLoggedIn()) << "the next sign-in would switch without asking: " << step;
        EXPECT_FALSE(Scene::Root().GetInChildren<IModalPopupView>() || IsShown("overwriteButton")) << step;
        EXPECT_TRUE(IsUsable() && IsCoinCounterLive()) << step;
    };
    for (const std::string choice : {"cancelButton", "ownAccount", "takenAccount"}) {
        Press("settingsButton"), Press("facebookButton");
        Play("wait for " + choice);
        changeRoom(), Press(choice);
        expectNothingLeft("before " + choice);
    }
    for (const std::string question : {"ownAccount", "takenAccount", "overwriteButton"}) {
        Press("settingsButton"), Press("facebookButton"), Press(question == "ownAccount" ? question : "takenAccount");
        Play("wait for " + std::string(question == "ownAccount" ? "primaryButton" : "overwriteButton"));
        if (question == "overwriteButton") Press(question);
        changeRoom();
        expectNothingLeft("after " + question);
    }
    ForgetErrors();

    Press("settingsButton"), Press("facebookButton"), Press("takenAccount");
    backend.Command("delay 3000");
    ConfirmSwitch();
    changeRoom();
    backend.Command("heal");
    Play("wait for WelcomeBackProfile/button");
    CloseWelcome(), AwaitStart();
    EXPECT_EQ(Stats()->CallSign(), "Alex");
}

TEST_F(SignInTest, TwoPlayersOfADeviceShareNothingButItsSettings) {
    const std::string address = "robin@home.test";
    const auto hasHisEntries = [&] { return ClansManager::IsUserOnJoinCooldown() && InvitationalManager::KnownEmail() == address; };
    const auto changeTo = [this](std::string_view account) {
        Press("settingsButton"), Press("facebookButton"), AwaitStart();
        Press("settingsButton"), Press("facebookButton"), Press(account), CloseWelcome(), AwaitStart();
    };
    ClansManager::SetUserOnJoinCooldown(true);
    InvitationalManager::KeepEmail(address);
    GameEngine::AudioManager()->SetChannelVolume(AudioChannelTypeEnum::Music, -12, true);
    Link("ownAccount");
    Restart();
    EXPECT_TRUE(hasHisEntries()) << "a guest who links an account is still himself";

    changeTo("takenAccount"), CloseOffers();
    EXPECT_EQ(Stats()->CallSign(), "Alex");
    EXPECT_FALSE(ClansManager::IsUserOnJoinCooldown() || InvitationalManager::KnownEmail() == address);
    EXPECT_EQ(GameEngine::AudioManager()->GetChannelVolume(AudioChannelTypeEnum::Music), -12);

    changeTo("ownAccount");
    EXPECT_TRUE(hasHisEntries());
}

TEST_F(SignInTest, AFailedLookUpOrLinkEndsInTheErrorPopupAndNoLogin) {
    for (const std::string method : {"getFacebookAccountInfo", "linkFacebookAccount"}) {
        backend.Command("fail 1 " + method);
        SignInFromAvatar("ownAccount");
        StepSeconds(1);
        EXPECT_FALSE(IsLoggedIn() || GameEngine::UIManager()->HasBlockerSpinner());
        EXPECT_EQ(IsShown("NewProfile"), method == "linkFacebookAccount");
        ExpectRefusal(method);
        EXPECT_EQ(Stats()->PlayerStatsTO()->FacebookId, 0);
    }

    backend.Command("fail 1 getFacebookAccountInfo");
    Press("settingsButton"), Press("facebookButton"), Press("ownAccount");
    StepSeconds(1);
    EXPECT_EQ(Scene::Root().GetAllInChildren<IModalPopupView>().Count(), 1) << "beside the error popup";
    ExpectRefusal("getFacebookAccountInfo");
}

TEST_F(SignInTest, TheInboxsInvitationIsCollectedAfterTheWelcome) {
    Tell({"inbox FbLogin", "inbox FbLogin"});
    Press("inboxButton"), Press("message0/actionButton"), Press("takenAccount"), Press("FacebookConflictPopup/closeButton");
    Press("message0/actionButton"), Press("ownAccount"), CloseWelcome();
    StepSeconds(4);
    EXPECT_EQ(GameEngine::GetService<IInbox>()->MessageCount(), 1);
    EXPECT_EQ(ShownCoins(), Coins());
    EXPECT_TRUE(IsUsable() && IsInSync());
}

TEST_F(SignInTest, AGuestIsRemindedForAWeekAfterHisFirstDay) {
    for (const auto& [hours, reminders] : {std::pair(23, 0), {2, 1}, {6 * 24, 1}, {2 * 24, 0}, {30 * 24, 0}}) {
        backend.Command(Format("clock +{0}h", hours));
        Restart();
        const auto messages = GameEngine::GetService<InboxManager>()->AllMessages();
        EXPECT_EQ(messages.Count([](const auto& message) { return message->IsSocialMediaInboxMessage(); }), reminders);
    }
}

TEST_F(SignInTest, AScreenThatNeedsFriendsAsksUntilTheyAreShared) {
    int signIns = 0;
    const auto invite = [&] {
        GameEngine::GetService<ISocialSignIn>()->ShowSignIn("FacebookRequired", {this, [&](bool isSuccess) { signIns += isSuccess; }}, {},
                                                            {});
    };
    invite(), Press("facebookSignInButton"), Press("option"), Press("ownAccount"), CloseWelcome();
    EXPECT_EQ(signIns, 1);

    invite();
    EXPECT_EQ(TextOf("introText") + " " + TextOf("facebookSignInButton/label"),
              "You're signed in. Share your friend list, and see who plays. SHARE");
    Press("facebookSignInButton"), Press("cancelButton");
    EXPECT_EQ(TextOf("bonusAmount"), "");
    Press("facebookSignInButton"), Press("ownAccount");
    EXPECT_EQ(signIns, 2);
    EXPECT_TRUE(GameEngine::GetService<IFriends>()->HasFriendsPermission() && IsUsable());
}

TEST_F(SignInTest, ALinkAtAMachinePaysThereAndPlayGoesOn) {
    Play("enter ScorchPepper \n wait idle \n backend next win \n tap spinButton \n tap settingsButton \n wait 300ms");
    EXPECT_FALSE(IsOn("facebookButton")) << "his record would bring a win that the reels have yet to pay";
    Play("wait idle");
    Press("facebookButton"), Press("ownAccount"), Press("primaryButton"), CloseWelcome();
    StepSeconds(4);
    EXPECT_EQ(ShownCoins(), Coins());
    Press("settingsView/closeButton");
    Play("backend next lose \n wait for spinButton \n tap spinButton \n wait idle \n leave \n wait lobby");
    EXPECT_TRUE(IsUsable() && IsInSync());
}

}
}
