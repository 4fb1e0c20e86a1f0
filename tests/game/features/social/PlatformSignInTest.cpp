#include "engine/platform/CredentialStore.h"
#include "game/features/social/SocialRecords.h"
#include "game/features/social/accounts/AppleLoginManager.h"
#include "tests/game/features/social/SignedInGame.h"

namespace Com::Velquor::Corvane {
namespace {

struct PlatformSignInTest : SignedInGame {
    void SetUp() override { StartOnAComputer(); }
    void StartOnAComputer() { Kill(), Device::Facts().isComputer = true, Start(); }

    static void SignIn(std::string_view account) { Press("appleButton"), Press(account); }
    static std::string Token() { return CredentialStore::Get(AppleLoginManager::AppleJWTKey).value_or(""); }
};

TEST_F(PlatformSignInTest, ALaterSignInLinksWithTheTokenOfTheFirst) {
    Press("settingsButton");
    SignIn("cancelButton"), SignIn("failButton");
    Play("expect popupDescText We couldn't sign you in. Please try again later. \n tap primaryButton");
    SignIn("ownAccount"), Press("secondaryButton");
    const std::string token = Token();
    EXPECT_NE(token, "");
    EXPECT_FALSE(Preferences::Has(AppleLoginManager::AppleJWTKey));

    StartOnAComputer();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    const std::int64_t before = Coins();
    Press("settingsButton"), SignIn("ownAccount"), Press("primaryButton");
    Play("wait for WelcomeBackProfile/button \n expect descriptionText You're signed in with your device account.");
    CloseWelcome(), StepSeconds(4);
    EXPECT_EQ(Token(), token);
    EXPECT_FALSE(WasLogged(token));
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("apple_first_name='Robin'"));
    EXPECT_EQ(Stats()->CallSign(), "Robin");
    EXPECT_EQ(ShownCoins(), before + Bonus);
    GameEngine::GetService<ISocialSignIn>()->SignIn({}), Press("ownAccount");
    Play("wait for WelcomeBackProfile/button \n expect descriptionText You're signed in with your social network account.");
    CloseWelcome(), StepSeconds(4);
    EXPECT_TRUE(IsUsable() && IsInSync());

    Restart();
    EXPECT_FALSE(GameEngine::HasService<IPlatformLogin>()) << "this device has none";
}

TEST_F(PlatformSignInTest, WhoHasSignedInIsNotTakenForAGuest) {
    Press("settingsButton"), SignIn("ownAccount"), Press("primaryButton"), CloseWelcome();
    Press("avatarButton");
    Play("wait 1s \n wait for NewProfile/createButton");
    EXPECT_FALSE(IsShown("SignInDefault"));
    Press("createButton");
    Play("wait for ProfilePopup_v2/closeButton \n expect ProfilePopup_v2/name Robin");
    EXPECT_FALSE(IsShown("facebookSignInButton"));
}

// On a new phone, a player who misses his coins may tap his picture. The window that opens must name both ways to sign in, as he may have
// used the device's account or the social network.
TEST_F(PlatformSignInTest, TheInvitationOfTheFaceNamesBothWaysToSignIn) {
    Press("avatarButton");
    Play("wait for facebookSignInButton \n expect introText " + Localized("SignInIntroBesideDevice"));
}

TEST_F(PlatformSignInTest, ANewPhoneShowsHisFaceBeforeHeSwitches) {
    backend.Command("set PlayerStatsTO.ProfileImage avatarOwl");
    Press("settingsButton"), SignIn("sharedAccount"), Press("primaryButton"), CloseWelcome();

    StartOn("newPhone");
    Press("settingsButton"), SignIn("sharedAccount");
    Play("wait for overwriteButton");
    EXPECT_EQ(PictureIn("profileView/avatar"), "avatarOwl");
}

TEST_F(PlatformSignInTest, ARefusedTokenIsForgottenUntilTheAccessIsRevoked) {
    Press("settingsButton");

    for (const int code : {5101, 5102}) {
        backend.Command(Format("fail {0} linkAppleAccount", code));
        Press("appleButton"), Press("option"), Press("ownAccount"), Press("primaryButton");
        StepSeconds(1);
        EXPECT_EQ(Scene::Root().GetInChildren<IModalPopupView>()->DynamicsTexts().First()->Text(),
                  Localized(code == 5101 ? "AppleSignInInvalidIdTitle" : "AppleSignInExpiredTokenTitle"));
        Press("secondaryButton");
        EXPECT_THAT(Device::OpenedAddresses().Last(), testing::EndsWith(Format("errorCode={0}", code)));
        EXPECT_EQ(Token(), "");
    }

    SignIn("ownAccount"), Press("secondaryButton");
    EXPECT_THAT(Device::OpenedAddresses().Last(), testing::EndsWith("errorCode=0"));
    EXPECT_EQ(backend.CountRequests("linkAppleAccount"), 2);
    ExpectError("Forced failure", 2);

    Press("appleButton"), Press("option"), Press("takenAccount");
    Play("wait for overwriteButton \n expect descriptionText Your device account already belongs to this profile:");
    ConfirmSwitch(), CloseWelcome(), AwaitStart();
    EXPECT_EQ(Stats()->CallSign(), "Alex");
    CloseOffers();
    EXPECT_TRUE(IsUsable() && IsInSync());
}

TEST_F(PlatformSignInTest, TheStoredTokenServesNobodyElse) {
    Press("settingsButton"), SignIn("ownAccount"), Press("secondaryButton");
    // The device already knows the next account, and so gives no new token for it. The stored token belongs to the first account.
    Preferences::SetString("StandInPlatformSignIn.User", ToText(StandInAccount::TakenId));
    SignIn("takenAccount"), Press("secondaryButton");
    EXPECT_THAT(Device::OpenedAddresses().Last(), testing::EndsWith("errorCode=0"));
    EXPECT_EQ(backend.CountRequests("linkAppleAccount"), 0);
}

TEST_F(PlatformSignInTest, AStartForgetsACredentialThatTheDeviceNoLongerKnows) {
    Press("settingsButton"), SignIn("ownAccount"), Press("secondaryButton");
    Preferences::Remove("StandInPlatformSignIn.User");
    StartOnAComputer();
    EXPECT_EQ(Token(), "");
    EXPECT_FALSE(Preferences::Has(AppleLoginManager::AppleUserIdKey));
}

}
}
