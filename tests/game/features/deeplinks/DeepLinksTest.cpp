#include "engine/platform/Device.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/features/deeplinks/DeepLinksManager.h"
#include "game/features/deeplinks/DeeplinkListener.h"
#include "game/slots/machine/WaitingCoins.h"
#include "tests/game/features/RewardsTest.h"
#include "tests/support/OtherDevice.h"

namespace Com::Velquor::Corvane {
namespace {

struct DeepLinksTest : RewardsTest {
    static void Open(const std::string& link) { Device::OpenLink(link), Step(); }
    static void Collect(std::string_view amount) {
        Play(Format("wait for confirmationButton within 5s \n expect confirmationAmountText {0}", amount));
        Press("confirmationButton");
    }
    static std::string Unclaimed() { return GameEngine::LocalPlayerDataManager()->GetString(DeepLinksManager::RetryLinksIDsKey); }
};

TEST_F(DeepLinksTest, LinksPayOneAfterAnotherAndOnlyOnce) {
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    backend.Command("reward small 100");
    backend.Command("reward large 250");
    Play("enter ScorchPepper \n wait idle \n backend link corvane-vq://reward/small \n wait 2s \n expect LinkToast/title " +
         GameEngine::GetLocalizedString("GiftWaitsTitle"));
    for (const char* id : {"small", "unknown"}) Open(Format("corvane-vq://reward/{0}", id));
    Open("https://go.links.corvane.example/x?a=b&adj_deep_link=corvane-vq%3A%2F%2Freward%2Flarge");
    EXPECT_EQ(backend.CountRequests("awardLinks"), 0);

    Play("leave \n wait lobby");
    Collect("100");
    EXPECT_EQ(Coins(), 1'000'350);
    EXPECT_EQ(ShownCoins(), 1'000'000);
    EXPECT_FALSE(CanTap("storeButton"));
    Collect("250");
    EXPECT_TRUE(AreCoinsFlying());
    EXPECT_EQ(ShownCoins(), 1'000'000);
    StepSeconds(5);
    EXPECT_EQ(ShownCoins(), 1'000'350);
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("deep_link_id='large' reward_type_1='Coins' reward_amount_1=250L"));
    EXPECT_TRUE(IsUsable());

    Open("corvane-vq://reward/small");
    Press("collectedButton");
    EXPECT_FALSE(AreCoinsFlying());
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(Coins(), 1'000'350);
    EXPECT_EQ(Unclaimed(), "");
    EXPECT_TRUE(IsInSync());
}

// He taps a link to get its coins. If it brings none, a message must say why, or he would look for them. But if another link pays at the
// same time, no message comes.
TEST_F(DeepLinksTest, WhoTapsALinkWithoutAGiftForHimReadsWhy) {
    for (const char* command : {"reward old 100 1", "reward fresh 250"}) backend.Command(command);
    WallClock::Advance(TimeSpan::FromHours(25));
    for (const auto& [id, title] : {std::pair("old", "DeepLinksExpiredTitle"), {"anothers", "DeepLinksNotFoundTitle"}}) {
        Open(Format("corvane-vq://reward/{0}", id));
        Play("wait for primaryButton within 5s \n expect title " + GameEngine::GetLocalizedString(title));
        Press("primaryButton");
        EXPECT_TRUE(IsUsable());
        EXPECT_EQ(Unclaimed(), "");
    }
    backend.Command("reward spring 5000");
    for (const char* id : {"anothers", "spring"}) Open(Format("corvane-vq://reward/{0}", id)), StepSeconds(2);
    Press("primaryButton");
    Collect("5,000");
    StepSeconds(5);

    Play("enter ScorchPepper \n wait idle");
    for (const char* id : {"old", "spring", "fresh"}) Open(Format("corvane-vq://reward/{0}", id));
    backend.Command("delay 2000");
    Play("leave \n wait lobby \n wait 3s \n expect loadingText");
    EXPECT_FALSE(IsShown("collectedButton"));
    backend.Command("heal");
    Collect("250");
    EXPECT_TRUE(IsUsable());
}

TEST_F(DeepLinksTest, AGiftThatHisOtherDeviceHasCollectedIsInTheBalanceAsItsLinkSays) {
    backend.Command("reward spring 5000");
    OtherDevice(backend).Play("deepLinkService/awardLinks", "spring");
    Open("corvane-vq://reward/spring");
    Play("wait for collectedButton within 5s \n wait 2s");
    EXPECT_EQ(ShownCoins(), 1'005'000);
    Press("collectedButton");
    EXPECT_TRUE(IsUsable() && IsInSync());
}

// He went to a machine while the backend checked the link.
TEST_F(DeepLinksTest, ARewardThatComesInMidSpinLeavesBetAndWinAsTheyAre) {
    backend.Command("reward late 5000");
    Play("enter ScorchPepper \n wait idle \n backend next bigWin");
    Open("corvane-vq://reward/late");
    const auto links = GameEngine::GetService<DeepLinksManager>();
    links->CheckPendingLinks({links.Get(), [links] { links->AwardPendingLinks({}); }});
    Play("tap spinButton \n wait 1s \n wait idle");
    EXPECT_TRUE(IsInSync());
}

// A toast has told him that the gift waits in the lobby. Then he puts his phone away at the machine.
TEST_F(DeepLinksTest, AGiftThatWaitsForTheLobbyDoesNotExpireMeanwhile) {
    backend.Command("reward short 5000 60");
    Play("enter ScorchPepper \n wait idle");
    Open("corvane-vq://reward/short");
    StepSeconds(2);
    WallClock::Advance(TimeSpan::FromHours(2));
    Restart();
    Collect("5,000");
    EXPECT_EQ(Unclaimed(), "");
}

// The lobby shows a message as he comes back from a machine. The gift of a link that he taps meanwhile must come once he has closed the
// message.
TEST_F(DeepLinksTest, AGiftThatComesBeneathAMessageIsSeenOnceThatIsRead) {
    backend.Command("reward spring 5000");
    Play("enter ScorchPepper \n wait idle");
    backend.Command(R"(message a {"Title": "NEWS"})");
    Play("leave \n wait for primaryButton");
    Open("corvane-vq://reward/spring");
    StepSeconds(2);
    Press("primaryButton");
    Collect("5,000");
    EXPECT_TRUE(IsUsable());
}

// While a gift is being fetched, he can't open the store, as that would close the gift. If this takes long, a notice says why.
TEST_F(DeepLinksTest, TheStoreIsShutWhileAGiftIsUnwrappedOnASlowLineWhichIsExplained) {
    for (const char* command : {"reward spring 5000", "delay 9000"}) backend.Command(command);
    Open("corvane-vq://reward/spring");
    StepSeconds(3);
    EXPECT_TRUE(IsShown("loadingText"));
    EXPECT_FALSE(IsShown("loadingContainer/notice"));
    EXPECT_FALSE(CanTap("storeButton"));
    Play("wait 4s \n expect loadingContainer/notice/label " + GameEngine::GetLocalizedString("LoadingSlowly"));
    backend.Command("heal");
    Collect("5,000");
}

TEST_F(DeepLinksTest, ManyGiftsInARowAreAllSeenAlsoAmongTheHighRollers) {
    Home()->OpenHighRollerLobby();
    StepSeconds(3);
    for (int gift = 1; gift <= 5; ++gift) {
        backend.Command(Format("reward gift{0} {0}", gift));
        Open(Format("corvane-vq://reward/gift{0}", gift));
        Collect(ToText(gift));
        StepSeconds(3);
    }
    backend.Command("reward last 6");
    Play("enter ScorchPepper \n wait idle \n backend message a \n backend link corvane-vq://reward/last \n leave \n wait lobby");
    Press("primaryButton");
    Collect("6");
}

// A day after his last visit he opens a link. If he is in the lobby and no window is open, the login bonus comes at once. Otherwise the
// game restarts first.
TEST_F(DeepLinksTest, WhereverHeWasTheDayBeforeALinkLeadsToHisLoginBonusAndItsGift) {
    const auto takeLoginBonus = [] { AwaitOn("fullScreenButton"), Press("fullScreenButton"), StepSeconds(5); };
    SetSetting("AllowDailyLoginBonusAutoCollect", true);
    WallClock::Advance(TimeSpan::FromDays(1));
    Restart();
    takeLoginBonus();
    for (const auto& [place, startsAnew] :
         {std::pair("wait 1s", false), {"tap inboxButton \n wait 2s", true}, {"enter ScorchPepper \n wait idle", true}}) {
        const std::int64_t day = DateTime::UtcNow().Ticks();
        backend.Command(Format("reward {0} 5000", day));
        const Ref<PlayerHomeView> lobby = Home();
        Play(place);
        PutAwayFor(TimeSpan::FromDays(1));
        Open(Format("corvane-vq://reward/{0}", day));
        takeLoginBonus();
        Collect("5,000");
        StepSeconds(5);
        EXPECT_TRUE(IsUsable() && IsInSync());
        EXPECT_EQ(!lobby, startsAnew);
    }
}

// The popup about his low coins has led him to the daily rewards. After these, the store would usually open.
TEST_F(DeepLinksTest, AGiftForWhoHasRunOutOfCoinsIsNotHiddenByTheStore) {
    Play("enter ScorchPepper \n wait idle");
    WallClock::Advance(TimeSpan::FromMinutes(40));
    WaitingCoins::chosenWindow = "DailyRewards";
    Play("leave \n wait lobby");
    Press("continueButton");
    backend.Command("reward spring 5000");
    Open("corvane-vq://reward/spring");
    Press("DailyRewardsView/closeButton");
    Collect("5,000");
    EXPECT_TRUE(IsUsable());
}

// While the low-coins popup is open, he taps a link in another app, which brings him free coins.
TEST_F(DeepLinksTest, TheMessageThatHisCoinsAreOutLeadsToAGiftThatHasComeMeanwhile) {
    for (const char* command : {"reward spring 5000", "set PlayerStatsTO.RegularCurrency 1"}) backend.Command(command);
    Play("fetch \n wait 1s \n enter ScorchPepper \n wait idle \n tap spinButton \n wait for LowCoinsPopup/closeButton");
    Open("corvane-vq://reward/spring");
    Play("wait for LowCoinsPopup/DeepLinksWaiting within 5s \n tap LowCoinsPopup/DeepLinksWaiting \n wait lobby");
    Collect("5,000");
}

TEST_F(DeepLinksTest, HostileLinksChangeNothing) {
    const std::string gift = "adj_deep_link=corvane-vq%3A%2F%2Freward%2Fweb-welcome", ours = "https://links.corvane.example/?";
    enum Fate { Dropped, Unreadable, Refused };
    const std::pair<std::string, Fate> cases[] = {{"https://evil.example/?" + gift, Dropped},
                                                  {"https://links.corvane.example.evil.example/?" + gift, Dropped},
                                                  {"https://evillinks.corvane.example/?" + gift, Dropped},
                                                  {"https://links.corvane.example@evil.example/?" + gift, Dropped},
                                                  {"http://links.corvane.example/?" + gift, Dropped},
                                                  {ours + "adj_deep_link=https%3A%2F%2Freward%2Fweb-welcome", Dropped},
                                                  {"fb123://authorize?access_token=hush#access_token=hush", Dropped},
                                                  {"corvane-vq://reward/", Dropped},
                                                  {"corvane-vq://reward", Dropped},
                                                  {"corvane-vq://store/web-welcome", Dropped},
                                                  {"corvane-vq://reward/x&web-welcome", Dropped},
                                                  {"corvane-vq://reward/a\nb\xff", Dropped},
                                                  {"corvane-vq://reward/" + std::string(1000, 'x'), Dropped},
                                                  {"corvane-vq://invitational/" + std::string(1000, 'x'), Dropped},
                                                  {"corvane-vq://reward/" + std::string(1'000'000, 'x'), Unreadable},
                                                  {"no link {0}", Unreadable},
                                                  {ours + gift + "&" + gift, Unreadable},
                                                  {ours + gift + "&flag", Unreadable},
                                                  {ours + "adj_deep_link=%", Unreadable},
                                                  {"corvane-vq://reward/unknown", Refused},
                                                  {"corvane-vq://reward/null", Refused},
                                                  {"corvane-vq://reward/../../{0}%26web-welcome", Refused}};
    for (const auto& [link, fate] : cases) {
        SCOPED_TRACE(link.substr(0, 90));
        backend.ForgetRequests();
        Open(link);
        if (fate == Refused) Press("primaryButton");
        EXPECT_TRUE(IsUsable());
        if (fate == Unreadable) ExpectError("Unexpected error while parsing deeplink; ", 1);
        EXPECT_EQ(backend.CountRequests("verifyLinks"), fate == Refused ? 1 : 0);
        EXPECT_EQ(backend.CountRequests("awardLinks"), 0);
    }
    EXPECT_FALSE(WasLogged("hush"));
    EXPECT_EQ(GameEngine::GetService<IDeepLinks>()->TakeInvitationalId(), "");
    EXPECT_EQ(Unclaimed(), "");
    EXPECT_EQ(Coins(), 1'000'000);
    EXPECT_TRUE(IsInSync());
}

// The game must forget all but the latest links. Any web page can open thousands, and the backend refuses a request with so many.
TEST_F(DeepLinksTest, WorthlessLinksWithoutEndDoNotKeepARealOneFromPaying) {
    backend.Command("reward gift 5000");
    Play("enter ScorchPepper \n wait idle");
    for (int i = 0; i < 900; ++i) Open(Format("corvane-vq://reward/{0}{1}", std::string(120, 'x'), i));
    Open("corvane-vq://reward/gift");
    Restart();
    Collect("5,000");
    EXPECT_EQ(Unclaimed(), "");
}

TEST_F(DeepLinksTest, AClaimThatFailsLeavesTheLobbyUsableAndIsTriedAtTheNextStart) {
    backend.Command("fail 1 verifyLinks");
    Open("corvane-vq://reward/web-welcome");
    StepSeconds(2);
    ExpectError("Failed to verify deep links.", 1);
    EXPECT_TRUE(IsUsable());

    const Ref<PlayerHomeView> lobby = Home();
    PutAwayFor(TimeSpan::FromHours(2));
    StepSeconds(2);
    EXPECT_TRUE(lobby) << "the game has reloaded with a link pending";

    backend.Command("fail 1 awardLinks");
    Restart();
    StepSeconds(2);
    ExpectError("Failed to award deep links.", 1);
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(Coins(), 1'000'000);

    backend.Command("fail lose awardLinks");
    Restart();
    Play("wait for confirmationButton \n expect confirmationAmountText 500,000");
    Restart();
    ForgetErrors();
    EXPECT_TRUE(IsUsable());
    StepSeconds(1);
    EXPECT_EQ(ShownCoins(), 1'500'000);
    EXPECT_TRUE(IsInSync());
}

// The gift has waited for him in the lobby since his first tap.
TEST_F(DeepLinksTest, WhoTapsALinkAgainIsAnsweredAgain) {
    backend.Command("reward spring 5000");
    const auto expectToast = [] { Play("wait 2s \n expect LinkToast/title \n wait 12s"); };
    Play("enter ScorchPepper \n wait idle");
    for (int tap = 0; tap < 2; ++tap) Open("corvane-vq://reward/spring"), expectToast();
    Play("leave \n wait lobby");
    Collect("5,000");
    StepSeconds(5);

    backend.Command("fail 1 verifyLinks");
    Open("corvane-vq://reward/web-welcome");
    StepSeconds(2);
    ForgetErrors();
    EXPECT_FALSE(IsShown("confirmationButton"));
    Open("corvane-vq://reward/web-welcome");
    Collect("500,000");
    EXPECT_TRUE(IsUsable());
}

TEST_F(DeepLinksTest, TheLaunchLinkIsReadOnceAndNamesTheSourceOfTheLogin) {
    Kill();
    WallClock::Advance(TimeSpan::FromHours(49));
    Device::Facts().launchLink = "corvane-vq://reward/web-welcome";
    Start();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Collect("500,000");
    StepSeconds(2);
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("'web'"));

    backend.ForgetRequests();
    GameEngine::Reload();
    Step(), AwaitStart();
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(backend.CountRequests("verifyLinks"), 0);
}

// He gives up on a bad connection, and later starts the game by its icon, without the link.
TEST_F(DeepLinksTest, ALinkIsKeptThroughAStartThatNeverEnds) {
    Kill();
    backend.Command("fail silence executeBatch 99");
    Device::Facts().launchLink = "corvane-vq://reward/web-welcome";
    for (int start = 0; start < 2; ++start) Launch(), StepSeconds(5), Kill();
    backend.Command("heal");
    Start();
    Collect("500,000");
    Restart();
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(Coins(), 1'500'000);
}

TEST_F(DeepLinksTest, AnInvitationalLinkWaitsWithItsCodeForTheLobby) {
    const LobbyWindow invitational("Invitational",
                                   {.fill = [](auto view, auto, const JsonValue&) { view->OwnerSceneObject().SetName("invitation"); },
                                    .assetIds = [](const JsonValue&) { return List<std::string>{"featurePopup"}; }});
    // He may go back to the lobby, or restart the game at the machine.
    for (const char* wayBack : {"leave \n wait lobby", ""}) {
        Play("enter ScorchPepper \n wait idle");
        Open("corvane-vq://invitational/RAVEN-77");
        Open("corvane-vq://invitational/");
        if (*wayBack) Play(wayBack);
        else Restart();
        Play("wait 1s \n expect invitation");
        EXPECT_EQ(GameEngine::GetService<IDeepLinks>()->TakeInvitationalId(), "RAVEN-77");
        EXPECT_EQ(GameEngine::GetService<IDeepLinks>()->TakeInvitationalId(), "");
        Home()->CloseWindow("Invitational");
        EXPECT_TRUE(IsUsable());
    }
    Restart();
    EXPECT_TRUE(IsUsable());
}

}
}
