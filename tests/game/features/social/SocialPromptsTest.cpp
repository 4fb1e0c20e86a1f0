#include "engine/platform/Preferences.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/features/social/prompts/FacebookFanPage.h"
#include "game/features/social/prompts/FacebookIncentive.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "tests/game/features/social/SignedInGame.h"

namespace Com::Velquor::Corvane {
namespace {

using Reason = IncentivePopupReason;

struct SocialPromptsTest : SignedInGame {
    static Ref<FacebookIncentive> Incentive() { return GameEngine::GetService<FacebookIncentive>(); }
    static void PassHours(double hours) { SetDeviceAhead(TimeSpan::FromHours(hours)); }
    // The invitations to sign in that are due, such as "BigWin offer login": one on entering the lobby, for this reason, one after an
    // offer, and one after the login bonus. Begins with "None" if none is due on entering the lobby.
    static std::string Due() {
        return Format("{0}{1}{2}", Incentive()->ShouldDisplayFacebookPromoOnLobbyLoad(),
                      Incentive()->ShouldDisplayFacebookIncentiveAfterCoinOffer() ? " offer" : "",
                      Incentive()->ShouldDisplayFacebookIncentiveAfterDailyLoginBonus() ? " login" : "");
    }
};

TEST_F(SocialPromptsTest, TheIncentiveKeepsItsThresholdsCooldownAndCounts) {
    const auto shown = [](Reason reason) { return [reason] { Incentive()->OnFacebookIncentiveDisplayed(reason); }; };
    const auto bigWin = [] { Incentive()->OnBigWin(); };
    const std::pair<std::function<void()>, const char*> story[] = {
        {[&] { SetCoins(100'001); }, "None login"},
        {[&] { SetCoins(100'000); }, "None offer login"},
        {shown(Reason::DailyLoginBonus), "None offer login"},
        {bigWin, "BigWin offer login"},
        {shown(Reason::BigWin), "None login"},
        {[&] { PassHours(47.9), bigWin(), shown(Reason::DailyLoginBonus)(); }, "None login"},
        {[] { PassHours(0.2); }, "None offer login"},
        {[] { PassHours(24); }, "None offer"},
        {[&] { SetCoins(25'000'000); }, "None"},
        {[&] { GiveCoins(1), bigWin(); }, "HighCoins"},
        {[&] { shown(Reason::HighCoins)(), PassHours(49); }, "BigWin"},
        {[&] { SetCoins(0), shown(Reason::LowCoins)(), PassHours(49); }, "None offer"},
        {[&] { shown(Reason::LowCoins)(), PassHours(49), bigWin(); }, "None"},
        {[] { GameEngine::LocalPlayerDataManager()->ClearAll(); }, "BigWin offer login"},
        {[] { Stats()->PlayerStatsTO()->FacebookId = 7; }, "None"}};
    for (const auto& step : story) {
        step.first();
        EXPECT_EQ(Due(), step.second) << &step - story;
    }
    Stats()->PlayerStatsTO()->FacebookId = 0;
    SetCoins(30'000'000);
    EXPECT_EQ(Create<FacebookIncentive>()->ShouldDisplayFacebookPromoOnLobbyLoad(), Reason::None) << "he was rich from the start";
}

TEST_F(SocialPromptsTest, ABigWinBringsTheIncentiveOnceAndAFailedLoginLeavesItAlone) {
    SetSetting("FacebookIncentiveBigWinMultiplier", 2);
    Play("enter ScorchPepper \n wait idle \n backend next bigWin \n tap spinButton \n wait idle \n leave \n wait lobby");
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Press("FacebookIncentivePopup/facebookSignInButton"), Press("cancelButton");
    ExpectError("FB Login Failed", 1);
    Press("secondaryCloseButton");
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("popup_id='facebook_login_promo' button_clicked='dismiss'"));
    EXPECT_TRUE(IsUsable());
    EXPECT_FALSE(LobbyPopupCheck::Run(LobbyCheck::FacebookIncentive, *Home()));

    Incentive()->OnDailyLoginBonusShown();
    Home()->ContinueQueueOrShowContent();
    EXPECT_FALSE(LobbyPopupCheck::Run(LobbyCheck::FacebookIncentive, *Home())) << "that moment has passed";

    SetCoins(0), PassHours(49);
    Incentive()->OnCoinOfferClosed();
    ASSERT_TRUE(LobbyPopupCheck::Run(LobbyCheck::FacebookIncentive, *Home()));
    Press("facebookSignInButton"), Press("ownAccount"), CloseWelcome();
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("button_clicked='login' reward_type='coins' reward_amount=100000L"));
    EXPECT_FALSE(LobbyPopupCheck::Run(LobbyCheck::FacebookIncentive, *Home()));
    EXPECT_TRUE(IsUsable() && IsInSync());
}

TEST_F(SocialPromptsTest, WhateverMadeItDueTheIncentiveFollowsThePiggyBankThatThePlayerOpened) {
    SetCoins(25'000'001);
    for (const bool isOpenedByUser : {false, true}) {
        Home()->OpenPiggyBankView(isOpenedByUser);
        Press("PiggyBankView/closeButton"), StepSeconds(1);
        EXPECT_EQ(IsShown("FacebookIncentivePopup"), isOpenedByUser);
        EXPECT_FALSE(IsShown("bonusAmount")) << "100,000 coins are nothing to him";
    }
    Press("secondaryCloseButton");
    Incentive()->OnDailyLoginBonusShown();
    Stats()->PlayerStatsTO()->AppleId = "a";
    EXPECT_FALSE(LobbyPopupCheck::Run(LobbyCheck::FacebookIncentive, *Home())) << "his coins are safe";
    SetCoins(0);
    EXPECT_TRUE(LobbyPopupCheck::Run(LobbyCheck::FacebookIncentive, *Home()));
}

TEST_F(SocialPromptsTest, ANewcomerWhoLooksIntoHisPiggyBankIsAskedForNothing) {
    SetCoins(25'000'001);
    Preferences::Remove(LobbyPopupQueue::ShowAllKey);
    Home()->OpenPiggyBankView(true);
    Press("PiggyBankView/closeButton"), StepSeconds(1);
    EXPECT_FALSE(IsShown("FacebookIncentivePopup"));
    EXPECT_TRUE(IsUsable());
}

TEST_F(SocialPromptsTest, ALinkThatComesWhileTheIncentiveLoadsIsPaidAfterItsOnePopup) {
    SetCoins(0);
    Incentive()->OnCoinOfferClosed();
    ASSERT_TRUE(Home()->PopupQueue().Show(LobbyCheck::FacebookIncentive));
    ASSERT_FALSE(IsShown("FacebookIncentivePopup"));
    Device::OpenLink("corvane-vq://reward/web-welcome");
    Press("FacebookIncentivePopup/secondaryCloseButton"), StepSeconds(1);
    EXPECT_FALSE(IsShown("FacebookIncentivePopup"));
    Press("confirmationButton"), StepSeconds(4);
    EXPECT_EQ(ShownCoins(), 500'000);
    EXPECT_TRUE(IsUsable() && IsInSync());
}

TEST_F(SocialPromptsTest, NobodyWaitsForTheIncentiveOrTheFollowPopupWhileNewContentBringsThem) {
    OutdateApp();
    Start();
    backend.Command("delay 500");
    Stats()->PlayerStatsTO()->Created = DateTime::UtcNow().AddDays(-2).ToString();
    SetCoins(0);
    Incentive()->OnCoinOfferClosed();
    for (const LobbyCheck check : {LobbyCheck::FacebookIncentive, LobbyCheck::FBFollowPopupDefault}) Home()->PopupQueue().Show(check);
    EXPECT_TRUE(IsUsable());
    StepSeconds(5);
    EXPECT_TRUE(Home()->PopupQueue().Show(LobbyCheck::FacebookIncentive));
    Press("secondaryCloseButton");
    EXPECT_TRUE(Home()->PopupQueue().Show(LobbyCheck::FBFollowPopupDefault));
    Press("FacebookFollowPopup/closeButton");
    EXPECT_TRUE(IsUsable());
    ForgetErrors();
}

TEST_F(SocialPromptsTest, FromHisSecondDayHeIsAskedToFollowOnceAVersionAndOnceAfterLinking) {
    EXPECT_FALSE(LobbyPopupCheck::Run(LobbyCheck::FBFollowPopupDefault, *Home()));
    backend.Command("clock +25h");
    SetSetting("AllowDailyLoginBonusAutoCollect", true);
    Restart();
    AwaitOn("fullScreenButton");
    Press("fullScreenButton"), Play("wait gone Curtains \n wait for secondaryCloseButton");
    EXPECT_TRUE(WasLogged("Displaying Facebook Incentive due to DailyLoginBonus"));
    Press("secondaryCloseButton"), Press("FacebookFollowPopup/closeButton");
    EXPECT_TRUE(IsUsable());
    const std::string key = "FB_LIKE_POPUP_SHOWN_AFTER_FB_INCENTIVE_POPUP_9_6_0";
    EXPECT_TRUE(GameEngine::LocalPlayerDataManager()->GetBool(key));

    const auto update = [&] { GameEngine::LocalPlayerDataManager()->DeleteEntry(key); };
    update();
    Press("settingsButton"), Press("facebookButton"), Press("ownAccount"), Press("primaryButton"), CloseWelcome();
    Play("wait for followButton");
    Press("followButton"), StepSeconds(1);
    EXPECT_TRUE(IsUsable());
    EXPECT_THAT(Device::OpenedAddresses(), testing::ElementsAre("https://social.corvane.example/corvane"));
    EXPECT_FALSE(LobbyPopupCheck::Run(LobbyCheck::FBFollowPopupDefault, *Home())) << "he follows it";

    update();
    EXPECT_TRUE(LobbyPopupCheck::Run(LobbyCheck::FBFollowPopupDefault, *Home()));
}

TEST_F(SocialPromptsTest, TheLikeButtonOpensThePageOnceAndTheBrowserOnlyWithoutTheApp) {
    const auto page = GameEngine::GetService<FacebookFanPage>();
    page->OpenFBPageExternally();
    StepSeconds(0.25);
    WallClock::Advance(TimeSpan::FromSeconds(2));
    StepSeconds(1);
    EXPECT_TRUE(Device::OpenedAddresses().IsEmpty());

    Tap("facebookLikeButton");
    page->OpenFBPageExternally();
    StepSeconds(1);
    EXPECT_EQ(Device::OpenedAddresses().Count(), 1);
    EXPECT_FALSE(IsShown("facebookLikeButton"));
    backend.Command("clock +25h");
    EXPECT_FALSE(LobbyPopupCheck::Run(LobbyCheck::FBFollowPopupDefault, *Home())) << "nor is he asked to follow the page";
    Restart();
    EXPECT_FALSE(IsShown("facebookLikeButton"));
}

}
}
