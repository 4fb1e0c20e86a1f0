#include "game/lobby/popups/LobbyPopupQueue.h"

#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "framework/ui/popups/BaseModalPopupView.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/services/SlotsState.h"
#include "game/features/battles/BattlesState.h"
#include "game/features/blackjack/BlackjackContract.h"
#include "game/features/blackjack/BlackjackState.h"
#include "game/features/rateus/RateUsContract.h"
#include "game/hud/rewards/Payout.h"
#include "game/hud/rewards/RewardStripView.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/lobby/games/OpenTaskGame.h"
#include "game/lobby/popups/LobbyNotices.h"
#include "game/lobby/whatsnew/WhatsNewPopups.h"
#include "game/notifications/EconomyItemNotificationView.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/OtherDevice.h"

namespace Com::Velquor::Corvane {
namespace {

struct LobbyPopupQueueTest : LobbyScreenTest {
    // Spins once at a machine, and comes back to the lobby after this many minutes.
    static void PlayFor(double minutes) {
        Play("enter ScorchPepper \n wait idle \n backend next lose \n tap spinButton \n wait idle");
        WallClock::Advance(TimeSpan::FromMinutes(minutes));
        Play("leave");
    }
};

TEST_F(LobbyPopupQueueTest, FivePendingItemsAppearInTheirOrderAndOnlyOnce) {
    Start();
    EXPECT_TRUE(IsUsable()) << "a new player is not held up";
    LeaveAGameUnfinished();
    for (const char* command : {"news fresh", R"(message a {"Title": "FIRST"})", R"(message b {"Title": "SECOND"})", "terms 2"})
        backend.Command(command);

    Start();
    const std::pair<std::string, const char*> popups[] = {{Localized("TermsTitle"), "agreeButton"},
                                                          {"FIRST", "primaryButton"},
                                                          {"SECOND", "primaryButton"},
                                                          {Localized("ResumeGameTitle"), "secondaryButton"},
                                                          {Localized("ResumeGiveUpTitle"), "primaryButton"},
                                                          {Localized("WhatsNewGamesTitle"), "cta"}};
    for (const auto& [title, button] : popups) {
        ASSERT_EQ(PopupTitle(), title);
        EXPECT_FALSE(Home()->GamesListView()->IsVisible());
        Press(button);
    }
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency());

    Restart();
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(LobbyPopupQueueTest, NothingCoversTheWordThatTheLineIsLost) {
    Start();
    backend.Command("message a");
    CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
    StepSeconds(1);
    ASSERT_TRUE(IsUsable());
    backend.Command("fail http 20");
    CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby();
    ASSERT_TRUE(StepUntil([] { return PopupTitle() == Localized("ConnectionErrorTitle"); }, 60));
    ForgetErrors();
    Home()->ContinueQueueOrShowContent();
    StepSeconds(2);
    const auto popups = Scene::Root().GetAllInChildren<BaseModalPopupView>();
    EXPECT_EQ(popups.Count(), 1) << "the message";
}

TEST_F(LobbyPopupQueueTest, ANewcomerPlaysForAnHourAndLaterIsAskedOneThingInHalfAnHour) {
    Preferences::Remove(LobbyPopupQueue::ShowAllKey);
    for (const char id : std::string_view("abcdefghi")) backend.Command(Format("news {0}", std::string(1, id)));
    const auto countPopups = [] {
        int count = 0;
        StepSeconds(1.5); // the first popup waits until he has seen his games for a second
        for (; !PopupTitle().empty(); ++count) Press("closeButton");
        Home()->ContinueQueueOrShowContent(); // as after each window that he closes
        EXPECT_TRUE(IsUsable());
        return count;
    };
    Start();
    EXPECT_EQ(countPopups(), 0);
    const auto leadsTheStrip = [](const char* tile) { return ScriptPlayer::FindShown(tile)->WorldPosition().x < 0 && CanTap(tile); };
    EXPECT_TRUE(!IsShown("LobbyBottomBar/events") && leadsTheStrip("SavannaHuntTile")) << "his games fill the screen";
    Play("enter ScorchPepper \n leave");
    EXPECT_EQ(countPopups(), 0) << "he has only looked around";
    for (const auto& [minutes, expected] : {std::pair{40, 0}, {25, 1}, {20, 0}, {15, 1}}) {
        PlayFor(minutes);
        EXPECT_EQ(countPopups(), expected);
        EXPECT_TRUE(IsShown("LobbyBottomBar/events") && leadsTheStrip(minutes == 40 ? "SavannaHuntTile" : "HighRollerTile"));
    }
    Kill();
    WallClock::Advance(TimeSpan::FromHours(25));
    Start();
    EXPECT_EQ(countPopups(), 0) << "a start brings gifts only";
    PlayFor(35);
    EXPECT_EQ(countPopups(), 1);
}

TEST_F(LobbyPopupQueueTest, TwoTurnsInARowNeverSellAndAShortLookBringsNothing) {
    Start();
    Preferences::Remove(LobbyPopupQueue::ShowAllKey);
    static List<std::string> shown;
    static bool hasQuestion;
    const LobbyPopupCheck sale(LobbyCheck::ChainSales, [](PlayerHomeView&) {
        shown.Add("sale");
        return true;
    });
    const LobbyPopupCheck question(LobbyCheck::RateUs, [](PlayerHomeView&) {
        if (hasQuestion) shown.Add("question");
        return hasQuestion;
    });
    const std::tuple<double, bool, std::string> visits[] = {{50, true, ""},  {15, true, "sale"}, // nothing is sold in his first hour
                                                            {25, true, ""},  {10, true, "question"}, {35, false, "sale"},
                                                            {35, false, ""}, {0.2, false, ""},       {2, false, "sale"}};
    for (const auto& [minutes, isQuestionDue, expected] : visits) {
        hasQuestion = isQuestionDue;
        PlayFor(minutes);
        StepSeconds(2); // the first popup waits until he has seen his games for a second
        for (int window = 0; window < 3; ++window) Home()->ContinueQueueOrShowContent();
        EXPECT_EQ(Text::Join(std::exchange(shown, {}), ","), expected) << "after " << minutes << " minutes";
    }
}

TEST_F(LobbyPopupQueueTest, WhoGoesFromACalendarToAMachineIsAskedOneThingWhenHeComesBack) {
    static bool hasGift;
    static int questions;
    hasGift = true, questions = 0;
    const LobbyPopupCheck calendar(LobbyCheck::HolidayCalendarRewards, [](PlayerHomeView&) { return hasGift; });
    const LobbyPopupCheck question(LobbyCheck::RateUs, [](PlayerHomeView&) { return ++questions, true; });
    Start();
    hasGift = false;
    Play("enter ScorchPepper \n leave");
    for (int window = 0; window < 3; ++window) Home()->ContinueQueueOrShowContent();
    EXPECT_EQ(questions, 1);
}

TEST_F(LobbyPopupQueueTest, WhoHasBoughtAtAMachineIsOfferedNothingWhenHeComesBack) {
    Start();
    Preferences::Remove(LobbyPopupQueue::ShowAllKey);
    backend.Command("paid 100"); // he has paid before, so his purchase brings no bonus wheel
    static int sales = 0;
    const LobbyPopupCheck sale(LobbyCheck::ChainSales, [](PlayerHomeView&) { return ++sales, true; });
    Play("enter ScorchPepper \n wait idle \n backend next lose \n tap spinButton \n wait idle");
    WallClock::Advance(TimeSpan::FromHours(2));
    Play("tap storeButton \n wait for StoreTile_CoinsSack/buyButton \n wait 500ms \n tap StoreTile_CoinsSack/buyButton \n wait for "
         "payButton");
    Press("payButton"), Press("StorePurchasePopupView/confirmButton");
    Play("wait 3s \n leave");
    PlayFor(2);
    StepSeconds(2);
    EXPECT_EQ(sales, 0);
    PlayFor(35), PlayFor(2);
    StepSeconds(2);
    EXPECT_EQ(sales, 1);
}

TEST_F(LobbyPopupQueueTest, WhoIsAskedForARatingAtAMachineOrForABookingIsAskedNothingElse) {
    SetSetting("RateUsPopupMinPlayerAge", 0), SetSetting("RateUsBigWinMultiplierRequired", 10);
    Start();
    Preferences::Remove(LobbyPopupQueue::ShowAllKey);
    static int questions;
    static bool hasQuestion;
    questions = 0, hasQuestion = true;
    const LobbyPopupCheck question(LobbyCheck::FBFollowPopupDefault, [](PlayerHomeView&) { return hasQuestion && ++questions; });
    Play("enter ScorchPepper \n wait idle");
    WallClock::Advance(TimeSpan::FromHours(2));
    Play("backend next bigWin \n tap spinButton");
    Press("RateUsBigWinPopup/closeButton");
    Play("wait idle");
    for (const auto& [minutes, expected] : {std::pair{2, 0}, {35, 1}}) {
        WallClock::Advance(TimeSpan::FromMinutes(minutes));
        Play("leave \n wait 2s");
        EXPECT_EQ(questions, expected);
        Play("enter ScorchPepper \n wait idle");
    }

    hasQuestion = false;
    WallClock::Advance(TimeSpan::FromMinutes(35));
    Play("leave \n wait 2s");
    const std::string prompt = "RateUsRoomBookedPopup";
    GameEngine::AssetsManager()->LoadAsset(prompt, {this, [] {}}, {});
    ASSERT_TRUE(StepUntil([&] { return GameEngine::AssetsManager()->IsAssetLoaded(prompt); }));
    ASSERT_TRUE(GameEngine::GetService<IRateUs>()->DisplayPopup(RateUsReasonsEnum::RoomBooking));
    Press(prompt + "/closeButton");
    hasQuestion = true;
    Home()->ContinueQueueOrShowContent();
    StepSeconds(5);
    EXPECT_EQ(questions, 1);
}

TEST_F(LobbyPopupQueueTest, APlayerIsToldWhatHeHasFoundOnceNoPopupCoversIt) {
    Start();
    Preferences::Remove(LobbyPopupQueue::ShowAllKey);
    Play("enter ScorchPepper \n wait idle \n backend next lose \n tap spinButton \n wait idle");
    WallClock::Advance(TimeSpan::FromHours(1));
    backend.Command("news a");
    Play("leave");
    GameEngine::Dispatch<EconomyItemNotificationEvent>(List<Ptr<BaseStorageItem>>{Create<BaseStorageItem>("Gems", 1, "gem")});
    StepSeconds(1.5);
    EXPECT_EQ(PopupTitle(), Localized("WhatsNewGamesTitle"));
    EXPECT_FALSE(IsShown("EconomyItemNotification"));
    Press("closeButton");
    EXPECT_TRUE(IsUsable() && IsShown("EconomyItemNotification"));
}

TEST_F(LobbyPopupQueueTest, ARewardLandsBeforeTheNextPopupAndWhatThePlayerOpensMeanwhileStays) {
    Start();
    for (const bool opensInbox : {false, true}) {
        backend.Command(opensInbox ? R"(message b {"Title": "NEXT"})" : R"(message a {"Title": "NEXT"})");
        Stats()->RequestFetchStateIfInLobby();
        StepSeconds(1);
        Payout(RewardStripView::Parse("Coins~5000")).Fly();
        Home()->ContinueQueueOrShowContent();
        EXPECT_TRUE(IsUsable()) << "the games are there meanwhile";
        if (opensInbox) Play("tap inboxButton");
        StepSeconds(2);
        if (opensInbox) Press("InboxView/closeButton");
        EXPECT_EQ(PopupTitle(), "NEXT");
        Press("primaryButton");
    }
}

TEST_F(LobbyPopupQueueTest, AChestThatIsWonBehindAWindowFliesToItsButtonWhenTheWindowHasClosed) {
    Start();
    // When the inbox opens, the game fetches the player's data. The test waits for the reply, as it would take away the chests that are
    // given next: the backend doesn't know of them.
    Play("tap inboxButton \n wait for InboxView/closeButton \n wait 1s");
    Payout(RewardStripView::Parse("CardChest1~2")).Fly();
    Press("InboxView/closeButton");
    StepSeconds(0.4);
    EXPECT_TRUE(IsShown("RewardItemFlight"));
    StepSeconds(1);
    Play("expect collectionsButton/badge/label 2");
}

TEST_F(LobbyPopupQueueTest, ThingsWonBehindAWindowFlyOneAfterAnotherAndTheSameThingOnce) {
    Start();
    Play("tap inboxButton \n wait for InboxView/closeButton \n wait 1s");
    for (const char* won : {"CardChest1~2", "Star~5", "CardChest1~1"}) Payout(RewardStripView::Parse(won)).Fly();
    Press("InboxView/closeButton");
    StepSeconds(0.8);
    const auto flying = Scene::Root().GetAllInChildren<BaseStorageItemView>().Where(
        [](const Ref<BaseStorageItemView>& item) { return item->OwnerSceneObject().Parent()->Name() == "RewardItemFlight"; });
    ASSERT_EQ(flying.Count(), 2);
    EXPECT_GT((flying[0]->OwnerSceneObject().WorldPosition() - flying[1]->OwnerSceneObject().WorldPosition()).Length(), 0.1f);
    StepSeconds(1);
    Play("expect collectionsButton/badge/label 3");
}

TEST_F(LobbyPopupQueueTest, ACheckThatThrowsOrEndsAtOnceGivesWayToTheNext) {
    const LobbyPopupCheck throwing(LobbyCheck::PendingStorePurchase, [](PlayerHomeView&) -> bool { Throw("no store"); });
    const LobbyPopupCheck ending(LobbyCheck::ChainSales, [](PlayerHomeView& lobby) { return lobby.ContinueQueueOrShowContent(), true; });
    backend.Command("news fresh");
    Start();
    ExpectError("Exception In Lobby Popup Checks no store", 1);
    EXPECT_EQ(PopupTitle(), Localized("WhatsNewGamesTitle"));
    Press("closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(LobbyPopupQueueTest, AnUnfinishedGameIsOfferedAndNotLostToWhoTapsOn) {
    Start();
    LeaveAGameUnfinished();
    Start();
    ASSERT_EQ(PopupTitle(), Localized("ResumeGameTitle"));
    EXPECT_THAT(ScriptPlayer::FindShown("window/popupDescText")->Get<Label>()->Text(), testing::ContainsRegex("free spins.*Savanna Hunt"));
    // If he taps NO twice without looking, he must not lose his game.
    for (const char* button : {"secondaryButton", "secondaryButton"}) Press(button);
    Play("wait machine");
    EXPECT_EQ(GameEngine::GetService<CorvaneGameModulesManger>()->CurrentCasinoGameEnum(), GameOf("SavannaHunt"));
    EXPECT_EQ(backend.CountRequests("cancelResume"), 0);
}

TEST_F(LobbyPopupQueueTest, NoOtherMachineCanBeOpenedBeforeAnUnfinishedGameIsAnswered) {
    Start();
    LeaveAGameUnfinished();
    Preferences::Remove(LobbyPopupQueue::ShowAllKey); // the lobby limits its popups again, as it does for a real player
    backend.Command("reward gift 5000");
    Device::OpenLink("corvane-vq://reward/gift");
    Start();
    Press("confirmationButton");
    EXPECT_FALSE(Home()->OpenWindow("Quests")) << "it is off, and must not end the queue either";
    for (int look = 0; look < 9 && PopupTitle().empty(); ++look)
        ASSERT_FALSE(CanTap("gamesListView/scrollView")) << "while his reward flies";
    EXPECT_EQ(PopupTitle(), Localized("ResumeGameTitle"));
    Press("secondaryButton"), Press("primaryButton");
    StepSeconds(2);
    EXPECT_TRUE(IsUsable());
}

struct OtherDeviceInPlayTest : LobbyScreenTest {
    OtherDevice phone{backend};

    // Lets the lobby learn late what he has done on his phone. Another call follows the fetch at once, so the client ignores the balance in
    // the reply to the fetch.
    void HearLate(int milliseconds) {
        backend.Command(Format("delay {0}", milliseconds));
        Stats()->RequestFetchStateIfInLobby();
        Stats()->OnOneTimePopupDisplayed("Overtaker");
    }
    static void OpenTile() { Press("ScorchPepperTile"), Press("betButton0"); }
    void DealOnThePhone() {
        phone.Play("BlackjackService/requestNewGame", "false");
        backend.Command("stack 10 9 8 7");
        phone.Play("BlackjackService/requestStartRound", "blackjack/2000/0/0/false/1");
    }
    // While he plays blackjack on his phone, the lobby learns of his hand. Then he begins the next hand there. So the lobby offers him a
    // hand that is over.
    void HearOfAnOldHand() {
        Start();
        DealOnThePhone();
        Play("fetch \n wait 1s");
        DealTheNextOnThePhone();
    }
    void DealTheNextOnThePhone() {
        phone.Play("BlackjackService/requestPlayerAction", "blackjack/2/false/2");
        backend.Command("stack 5 9 6 7");
        phone.Play("BlackjackService/requestStartRound", "blackjack/2000/0/0/false/3");
    }
    void ExpectTheLatestToBeKept() {
        StepSeconds(2);
        EXPECT_EQ(PopupTitle(), Localized("MultipleDeviceDetectedTitle"));
        ForgetErrors();
        Press("primaryButton");
        Step(2);
        AwaitStart();
        StepSeconds(2); // until the lobby has counted up the coins that he has won on his phone
        EXPECT_EQ(PopupTitle(), Localized("BlackjackResumeTitle"));
        Press("primaryButton");
        Play("wait for doubleButton \n expect hand0/handTotalText 11");
    }
};

TEST_F(OtherDeviceInPlayTest, AGameThatTheLobbyLearnsOfIsAskedAboutBeforeAnotherOpens) {
    Start();
    phone.WinFreeSpins();
    Stats()->RequestFetchStateIfInLobby(); // the lobby also does this by itself, at least once an hour
    StepSeconds(1);
    const auto openBattle = [] {
        CorvaneEngine::SetGameMode(GameMode::Battle);
        Home()->GamesListView()->OpenGameLauncher(GameOf("ScorchPepper"));
        CorvaneEngine::SetGameMode(GameMode::Standard);
    };
    const auto openTask = [] { OpenTaskGame(GameOf("ScorchPepper"), CasinoGameLoadSource::Quest); };
    for (void (*const open)() : {+openBattle, +openTask, OpenTile}) {
        Home()->Notices().OnLeaving();
        open();
        ASSERT_TRUE(StepUntil([] { return IsShown("window/popupDescText"); }, 1));
    }
    Press("primaryButton");
    Play("wait machine");
    EXPECT_EQ(GameEngine::GetService<CorvaneGameModulesManger>()->CurrentCasinoGameEnum(), GameOf("SavannaHunt"));
}

TEST_F(OtherDeviceInPlayTest, AGameThatTheLobbyIsStillToLearnOfIsNotLostToWhoIsQuicker) {
    Start();
    phone.WinFreeSpins();
    Restart();
    Press("secondaryButton"), Press("primaryButton"), StepSeconds(1); // he gives up the first game
    phone.WinFreeSpins();
    HearLate(3000);
    OpenTile();
    backend.Command("delay 0");
    Press("primaryButton");
    ForgetErrors();
    AwaitStart();
    EXPECT_EQ(PopupTitle(), Localized("ResumeGameTitle"));
}

TEST_F(OtherDeviceInPlayTest, AGameThatTheLobbyLearnsOfWhileAnotherMachineOpensIsKept) {
    Start();
    phone.WinFreeSpins();
    Play("fetch");
    GameEngine::GetService<CorvaneGameModulesManger>()->LoadCasinoGame(GameOf("SerpentMight"), 100, 10);
    StepSeconds(3);
    EXPECT_EQ(PopupTitle(), Localized("MultipleDeviceDetectedTitle"));
    ForgetErrors();
    Press("primaryButton");
    AwaitStart();
    EXPECT_EQ(PopupTitle(), Localized("ResumeGameTitle"));
}

TEST_F(OtherDeviceInPlayTest, AGameThatHisOtherDeviceHasPlayedOnTellsHimOnceWhyItDoesNotOpen) {
    Start();
    phone.WinFreeSpins();
    Restart();
    phone.Play("slotsService/requestResumeGame", "");
    Press("primaryButton");
    StepSeconds(3);
    EXPECT_EQ(PopupTitle(), Localized("MultipleDeviceDetectedTitle"));
    EXPECT_EQ(Scene::Root().GetAllInChildren<BaseModalPopupView>().Count(), 1) << "no other lies beneath";
    ForgetErrors();
}

TEST_F(OtherDeviceInPlayTest, WhoGivesUpAnOldGameIsAskedAboutTheOneThatHeHasLeftSince) {
    const auto expectTwoQuestions = [](const char* title) {
        Play("fetch \n wait 1s");
        for (int question = 0; question < 2; ++question) {
            EXPECT_EQ(PopupTitle(), Localized(title));
            Press("secondaryButton"), Press("primaryButton");
        }
        EXPECT_TRUE(IsUsable());
    };
    Start();
    phone.WinFreeSpins();
    Restart();
    phone.Play("slotsService/requestNewGameV2", "FalconDisc/null/10/Lobby");
    backend.Command("next freeGames");
    phone.Play("slotsService/spinV2", "FalconDisc/10/null/0/null/9/Lobby");
    expectTwoQuestions("ResumeGameTitle");

    DealOnThePhone();
    Restart();
    DealTheNextOnThePhone();
    expectTwoQuestions("BlackjackResumeTitle");
}

TEST_F(OtherDeviceInPlayTest, AGameThatHasEndedWhileHeWasAskedAboutItGivesWayToTheLobby) {
    Start();
    phone.WinFreeSpins();
    Restart();
    ASSERT_EQ(PopupTitle(), Localized("ResumeGameTitle"));
    phone.Play("slotsService/requestNewGameV2", "ScorchPepper/null/10/Lobby");
    WallClock::Advance(TimeSpan::FromHours(1));
    StepSeconds(15);
    Press("primaryButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency());
}

TEST_F(OtherDeviceInPlayTest, AHandThatTheLobbyNeverHeardOfIsKeptAndHeIsToldWhy) {
    Start();
    DealOnThePhone();
    GameEngine::GetService<IBlackjack>()->LoadBlackjackTable(0);
    Play("wait for primaryButton");
    StepSeconds(1);
    EXPECT_EQ(PopupTitle(), Localized("MultipleDeviceDetectedTitle"));
    EXPECT_EQ(Scene::Root().GetAllInChildren<BaseModalPopupView>().Count(), 1) << "nothing else covers it";
    ForgetErrors();
    Press("primaryButton");
    Step(2);
    AwaitStart();
    Press("primaryButton");
    Play("wait for hitButton");
}

// He has begun a hand on his phone, at a dearer table. The lobby learns of it only when he sits down at a cheaper one here.
TEST_F(OtherDeviceInPlayTest, AHandFromADearerTableIsDoubledForItsOwnBet) {
    Start();
    phone.Play("BlackjackService/requestNewGame", "false");
    backend.Command("stack 5 9 6 9 K");
    phone.Play("BlackjackService/requestStartRound", "blackjack/10000/1/0/false/1");
    for (const char* command : {"set PlayerStatsTO.RegularCurrency 5000", "delay 1000"}) backend.Command(command);
    Stats()->RequestFetchStateIfInLobby();
    GameEngine::GetService<IBlackjack>()->LoadBlackjackTable(0);
    Play("wait for doubleButton \n wait idle \n tap doubleButton \n wait 3s");
    EXPECT_EQ(PopupTitle(), Localized("SlotNotEnoughRegularCurrencyTitle"));
}

TEST_F(OtherDeviceInPlayTest, AnOldHandIsNotPlayedInPlaceOfTheLatest) {
    HearOfAnOldHand();
    Play("sit \n wait for hitButton \n wait idle \n expect hand0/handTotalText 18 \n tap hitButton");
    ExpectTheLatestToBeKept();
}

TEST_F(OtherDeviceInPlayTest, AnOldHandIsNotGivenUpInPlaceOfTheLatest) {
    HearOfAnOldHand();
    BlackjackState::Get().GiveUpPendingGame();
    ExpectTheLatestToBeKept();
}

TEST_F(OtherDeviceInPlayTest, AHandThatTheLobbyIsStillToLearnOfGoesOnAtTheTable) {
    Start();
    DealOnThePhone();
    HearLate(9000);
    Play("sit \n wait for hitButton");
    EXPECT_EQ(backend.CountRequests("BlackjackService/requestNewGame"), 0);
}

TEST_F(LobbyPopupQueueTest, ARewardThatLandsBringsNoCoinsOfAnUnfinishedGame) {
    Start();
    LeaveAGameUnfinished();
    backend.Command("reward gift 5000");
    Device::OpenLink("corvane-vq://reward/gift");
    Start();
    const std::int64_t won = SlotsState::Get().LastSpinSTO()->AccumulatedWinnings;
    ASSERT_GT(won, 0);
    const std::int64_t before = PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency();
    Press("confirmationButton");
    StepSeconds(4);
    ASSERT_EQ(PopupTitle(), Localized("ResumeGameTitle"));
    EXPECT_EQ(PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency() - won);
    EXPECT_EQ(before + 5000, Stats()->RegularCurrency() - won) << "nor do they show first, and vanish then";
    Press("secondaryButton"), Press("primaryButton");
    StepSeconds(1);
    EXPECT_EQ(PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency());
}

TEST_F(LobbyPopupQueueTest, ADeclinedGameStaysDeclinedWhenAFetchWasUnderWay) {
    Start();
    LeaveAGameUnfinished();
    Start();
    backend.Command("delay 2000");
    Stats()->RequestFetchStateIfInLobby();
    Press("secondaryButton"), Press("primaryButton");
    StepSeconds(9);
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(backend.CountRequests("fetchPlayer/"), 3) << "the start, the outdated one and its repeat";
}

TEST_F(LobbyPopupQueueTest, ADeclinedMessageThatRestartsTheGameComesAgain) {
    backend.Command(R"(message must {"Title": "MUST", "CancelText": "NO", "ReloadOnCancel": true})");
    backend.Command(R"(message mute {"Title": "MUTE", "ConfirmText": ""})");
    Start();
    const Ref<PlayerHomeView> before = Home();
    Press("secondaryButton");
    AwaitStart();
    EXPECT_FALSE(before);
    EXPECT_EQ(PopupTitle(), "MUST");
    Press("primaryButton");
    EXPECT_EQ(PopupTitle(), "MUTE");
    Press("closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(LobbyPopupQueueTest, TheProcessorAndTheRefundAreToldOnce) {
    Device::Facts().processor = "Intel x86";
    Start();
    EXPECT_EQ(PopupTitle(), Localized("ArchitectureInvalidTitle"));
    GameEngine::GetStateController<BattlesState>()->RedeemedBattleFees = 12500;
    Press("primaryButton");
    EXPECT_EQ(PopupTitle(), Localized("CompetitiveServerErrorTitle"));
    EXPECT_THAT(ScriptPlayer::FindShown("popupDescText")->Get<Label>()->Text(), testing::HasSubstr("12,500"));
    Press("primaryButton");
    Home()->ContinueQueueOrShowContent();
    EXPECT_TRUE(IsUsable());
}

TEST_F(LobbyPopupQueueTest, TheEmailPromptComesOnceAtEachListedAge) {
    const LobbyWindow prompt("EmailSubscription",
                             {.fill = [](auto view, auto, const JsonValue&) { view->OwnerSceneObject().SetName("emailPrompt"); },
                              .assetIds = [](const JsonValue&) { return List<std::string>{"featurePopup"}; }});
    SetSetting("EnableEmailSubscription", true);
    SetSetting("EmailSubscriptionDisplayPlayerAge", "1&7&30");
    Start();
    int age = 0;
    for (const auto& [day, isAsked] : {std::pair{0, false}, {1, true}, {6, false}, {8, true}, {29, false}, {30, true}, {90, false}}) {
        Kill();
        WallClock::Advance(TimeSpan::FromHours(24 * (day - std::exchange(age, day)) + 1));
        Start();
        EXPECT_EQ(bool(ScriptPlayer::FindShown("emailPrompt")), isAsked) << "day " << day;
    }
}

TEST_F(LobbyPopupQueueTest, NewsComeBackAfterTheirFrequencyUnlessAnActionLeadsNowhere) {
    backend.Command(R"(news raid {"Frequency": 60, "PrimaryAction": "Raids"})");
    backend.Command(R"(news hourly {"Frequency": 3600, "PrimaryAction": "updategame", "UseLocalization": false, "Title": "HOURLY"})");
    Start();
    EXPECT_EQ(PopupTitle(), "HOURLY");
    Press("cta");
    EXPECT_THAT(Device::OpenedAddresses(), testing::ElementsAre(CorvaneEngine::UpdateGameLink()));
    EXPECT_TRUE(IsUsable());
    WallClock::Advance(TimeSpan::FromSeconds(3590));
    EXPECT_FALSE(WhatsNewPopups::HasPendingWhatsNew());
    WallClock::Advance(TimeSpan::FromSeconds(20));
    EXPECT_TRUE(WhatsNewPopups::HasPendingWhatsNew());
}

TEST_F(LobbyPopupQueueTest, ANewAlbumIsAnnouncedOnceAndNotToANewcomer) {
    backend.Command("chests on");
    Start();
    EXPECT_TRUE(IsUsable());
    SetLevel(12);
    Restart();
    EXPECT_EQ(PopupTitle(), "GRAND TOUR");
    Press("closeButton");
    EXPECT_TRUE(IsUsable());
    Restart();
    EXPECT_TRUE(IsUsable());
}

TEST_F(LobbyPopupQueueTest, EveryActionOfTheNewsEndsInAUsableLobby) {
    Start();
    for (const WhatsNewActions action : ValuesOf<WhatsNewActions>()) {
        SCOPED_TRACE(NameOf(action));
        const JsonValue row = JsonValue::Object({{"PrimaryAction", NameOf(action)}, {"ContextId", "season"}});
        backend.Command(Format("news {0}! {1}", NameOf(action), row.ToText()));
        Restart();
        Press("cta");
        Play("wait 2s");
        EXPECT_EQ(CorvaneEngine::IsHighRoller(), action == WhatsNewActions::HighRoller);
        if (action == WhatsNewActions::Store) Press("MainStoreView/closeButton");
        if (action == WhatsNewActions::PiggyBank) Press("PiggyBankView/closeButton");
        if (action == WhatsNewActions::Invitational) Press("InvitationalInactiveModal/closeButton");
        if (action == WhatsNewActions::LoyaltyRewards)
            Press("continueButton"), Press("primaryButton"), Press("LoyaltyRewardsView/closeButton");
        EXPECT_TRUE(IsUsable());
    }
}

TEST_F(LobbyPopupQueueTest, NewsWithoutAPopupArePassedOver) {
    for (const char* assetId : {"", "unknown", "LobbyBackground"}) {
        SCOPED_TRACE(assetId);
        backend.Command("withdraw");
        backend.Command("news broken " + JsonValue::Object({{"PopupAssetId", assetId}}).ToText());
        Restart();
        EXPECT_TRUE(IsUsable());
    }
    ExpectError("unknown");
    ExpectError("Invalid UIScreen with asset ID [LobbyBackground]", 1);
}

TEST_F(LobbyPopupQueueTest, ANewPlayerWhoStartsAtAMachineIsWelcomedOnce) {
    SetSetting("NewUserDropIntoGame", true);
    SetSetting("FirstTimeFUEPopupAssetId", "FirstTimeFUEPopup");
    backend.Command("terms 1");
    Start();
    Press("agreeButton");
    Press("letsGoButton");
    Play("leave \n enter ScorchPepper");
    EXPECT_EQ(PopupTitle(), "");
}

TEST_F(LobbyPopupQueueTest, WhoDeclinesTheTermsFirstIsWelcomedAllTheSame) {
    SetSetting("FirstTimeFUEPopupAssetId", "FirstTimeFUEPopup");
    backend.Command("terms 1");
    Start();
    Press("cancelButton");
    Play("wait 2s");
    Press("agreeButton");
    Play("enter ScorchPepper");
    EXPECT_EQ(PopupTitle(), Localized("WelcomeTitle"));
}

TEST_F(LobbyPopupQueueTest, FirstTermsMakeNobodyANewcomerWhoHasJustReachedALevel) {
    SetSetting("FirstTimeFUEPopupAssetId", "FirstTimeFUEPopup");
    Start();
    for (const char* command : {"level 6", "terms 1"}) backend.Command(command);
    Restart();
    Press("agreeButton");
    Play("enter ScorchPepper");
    EXPECT_EQ(PopupTitle(), "");
}

TEST_F(LobbyPopupQueueTest, AWelcomeWaitsUntilTheMachineIsSeen) {
    SetSetting("FirstTimeFUEPopupAssetId", "FirstTimeFUEPopup");
    Start();
    Stats()->RequestFetchStateIfInLobby(), StepSeconds(1); // as the lobby does at each full hour
    const auto isLoading = [] { return GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible(); };
    Press("ScorchPepperTile"), Press("betButton0");
    ASSERT_TRUE(StepUntil(isLoading, 3));
    for (; isLoading(); Step()) ASSERT_FALSE(IsShown("letsGoButton"));
    Play("wait 3s \n expect FirstTimeFUEPopup/coins/amount 1,000,000 \n tap letsGoButton \n wait idle \n tap spinButton");
}

}
}
