#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Canvas.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "game/data/economy/PlayerLevelVO.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/data/vip/VIPRecords.h"
#include "game/features/giftbox/GiftBoxContract.h"
#include "game/features/store/StoreContract.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/hud/levelup/LevelNews.h"
#include "game/hud/levelup/LevelUpPopupView.h"
#include "game/hud/topbar/NotificationKind.h"
#include "game/notifications/EconomyItemNotificationView.h"
#include "tests/game/hud/HudTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

// The item ids of the test's own toasts that were shown, one after another. Below, the test registers three kinds of toasts, each with
// other rules for when it is shown.
std::string shownToasts;

Ref<BaseViewComponent> ShowTestToast(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) {
    shownToasts += Cast<BaseCountEvent>(event)->ItemId();
    return EconomyItemNotificationView::CreateView(EconomyItemNotificationView::Event({}), std::move(onDisappear));
}

const bool knowsTestKinds =
    NotificationKind::Register({.eventTypes = {"Test.Tier"}, .createView = ShowTestToast, .replacesQueued = true}) &&
    NotificationKind::Register({.eventTypes = {"Test.Quest"}, .createView = ShowTestToast, .isDelayed = true}) &&
    NotificationKind::Register({.eventTypes = {"Test.Jackpot"},
                                .createView = ShowTestToast,
                                .permission = NotificationPermission::Jackpots,
                                .cooldownSetting = "JPNotificationsCooldownMinutes",
                                .isDroppedInInvitational = true});

struct TestStore : Object, IStore, IGiftBox {
    void InitializePurchases(Delegate<void()>, Delegate<void()>) override {}
    bool IsInOfferUpsellFlow() const override { return false; }
    bool IsStoreOpen() const override { return isOpen; }
    void OpenStore() override { isOpen = true; }
    void CloseStore() override { isOpen = false; }
    bool IsGiftBoxReady() const override { return hasGift; }
    void Destroy() override {}
    bool isOpen = false, hasGift = false;
};

class PlayerTopBarViewTest : public HudTest {
protected:
    void SetUp() override {
        HudTest::SetUp();
        shownToasts.clear();
        GameEngine::AddEventListener(PlayerHUDEvent::OnLevelUpPopupClosed, {this, [this] { ++popupsClosed; }});
    }

    static void Announce(std::string_view eventType, std::string_view name) { GameEngine::Dispatch<BaseCountEvent>(eventType, name, 1); }
    static void ReachLevel(int number, int coins, int gems = 0) {
        const auto level = Create<PlayerLevelVO>();
        level->PlayerLevel = number;
        level->RewardId1 = "Coins", level->RewardAmount1 = coins;
        level->RewardId2 = "Gems", level->RewardAmount2 = gems;
        GameEngine::Dispatch<PlayerStatsEvent>(PlayerStatsEvent::OnLevelUp, 1, level);
        Stats()->AppendRegularCurrency(coins);
        Stats()->AppendPremiumCurrency(gems);
    }
    static void FindChest(const char* place) {
        GameEngine::Dispatch<EconomyItemNotificationView::Event>(List<Ptr<BaseStorageItem>>{Create<BaseStorageItem>("Gems", 1, "gem")},
                                                                 place);
    }
    // All words on the toast, such as "+2 CARDS +1 HOLIDAY". Empty if there is no toast.
    std::string Toast() const {
        const Ref<SceneObject> parent = Part("notificationParent");
        if (parent->ChildCount() == 0) return "";
        List<std::string> words;
        for (const Ref<Label>& label : parent->GetAllInChildren<Label>()) words.Add(label->Text());
        return Text::Join(words, " ");
    }
    static void Collect() { Play("wait for collectButton \n tap collectButton \n wait 1.1s"); }

    int popupsClosed = 0;
};

}

TEST_F(PlayerTopBarViewTest, TwoLevelUpsAndAToastAppearOneAfterAnother) {
    ReachLevel(12, 100);
    ReachLevel(13, 2000);
    GameEngine::Dispatch<EconomyItemNotificationView::Event>(List<Ptr<BaseStorageItem>>{Create<BaseStorageItem>("Gems", 5, "gem")});
    GameEngine::DispatchEvent(BaseLoadingScreenEvent::OnHidden); // asks for the next toast, although the bar still shows a level-up
    EXPECT_EQ(TextOf("levelUpPopupView/playerLevelText"), "12");

    Collect();
    EXPECT_EQ(ShownCoins(), 1100);
    EXPECT_EQ(TextOf("levelUpPopupView/playerLevelText"), "13");
    EXPECT_EQ(Part("notificationParent")->ChildCount(), 0);

    Collect();
    EXPECT_EQ(ShownCoins(), 3100);
    EXPECT_FALSE(Shows("levelUpPopupView"));
    EXPECT_EQ(Part("notificationParent")->ChildCount(), 1);
}

TEST_F(PlayerTopBarViewTest, ALevelUpClosesOnceWhateverItPaysAndNeverShowsMoreThanTheBalance) {
    for (const auto& [coins, gems] : {std::pair{0, 0}, {500, 0}, {0, 7}, {500, 7}}) {
        SCOPED_TRACE(Format("{0} coins, {1} gems", coins, gems));
        popupsClosed = 0;
        ReachLevel(2, coins, gems);
        Collect();
        StepSeconds(2);
        EXPECT_EQ(popupsClosed, 1);
        EXPECT_FALSE(Shows("levelUpPopupView"));
        EXPECT_EQ(ShownCoins(), Stats()->RegularCurrency());
    }
}

TEST_F(PlayerTopBarViewTest, TheGemsOfALevelUpFlyToTheirCounter) {
    for (const bool isMini : {false, true}) {
        SCOPED_TRACE(isMini);
        Bar()->SetIsMiniLevelUpPopups(isMini);
        const std::string before = TextOf("statsView/gems/label");
        ReachLevel(5, 500, 7);
        Step();
        EXPECT_EQ(TextOf("statsView/gems/label"), before) << "they have not come yet";
        if (!isMini) Play("wait for collectButton \n tap collectButton");
        StepSeconds(0.7);
        const Ref<SceneObject> flight = Scene::Root().Find("RewardItemFlight");
        ASSERT_TRUE(flight);
        const Vec2 gem = flight->GetInChildren<BaseStorageItemView>()->OwnerSceneObject().WorldPosition();
        EXPECT_FALSE(Pointer::ObjectAt(Screen::FromWorld(gem))->IsInside(*flight)); // the flying gem lets taps through
        EXPECT_LT((gem - Part("statsView/gems")->WorldPosition()).Length(), 2);
        StepSeconds(3);
        EXPECT_FALSE(Scene::Root().Find("RewardItemFlight"));
    }
}

TEST_F(PlayerTopBarViewTest, TheMiniPopupSumsThePendingLevelsAndClosesItself) {
    const LevelNews lounge([](int level) -> std::string { return level == 13 ? "THE LOUNGE" : ""; });
    Bar()->SetIsMiniLevelUpPopups(true);
    Bar()->SetIsMuteLevelUpPopups(true);
    ReachLevel(12, 1000);
    ReachLevel(13, 2000);
    Bar()->SetIsMuteLevelUpPopups(false);
    ReachLevel(14, 3000);
    ReachLevel(16, 40);
    StepSeconds(1.9);
    EXPECT_EQ(TextOf("miniLevelUpPopupView/playerLevelText"), "14");
    EXPECT_EQ(TextOf("miniLevelUpPopupView/itemAmountText"), "6,000");
    EXPECT_EQ(TextOf("miniLevelUpPopupView/news/label"), "THE LOUNGE");

    StepSeconds(0.3);
    EXPECT_EQ(TextOf("miniLevelUpPopupView/itemAmountText"), "40");
    EXPECT_FALSE(Shows("miniLevelUpPopupView/news"));
    StepSeconds(2);
    EXPECT_FALSE(Shows("miniLevelUpPopupView"));
    EXPECT_EQ(popupsClosed, 0);
}

TEST_F(PlayerTopBarViewTest, TheCoinsOfALevelThatHasToWaitComeWithItsMessage) {
    Bar()->SetIsMiniLevelUpPopups(true);
    Bar()->SetIsNotificationsPaused(true);
    ReachLevel(12, 100);
    ReachLevel(13, 200);
    Stats()->AppendRegularCurrency(-30);
    Step();
    EXPECT_EQ(ShownCoins(), 970);

    Bar()->SetIsNotificationsPaused(false);
    EXPECT_EQ(TextOf("miniLevelUpPopupView/playerLevelText"), "12");
    StepSeconds(0.8);
    EXPECT_EQ(ShownCoins(), 970) << "they are on their way";
    StepSeconds(0.8);
    EXPECT_EQ(ShownCoins(), 1070);

    // The player leaves before the second level-up is shown.
    Bar()->Destroy();
    Step();
    host->Populate();
    EXPECT_EQ(ShownCoins(), 1070);
    Collect();
    EXPECT_EQ(ShownCoins(), 1270);
}

TEST_F(PlayerTopBarViewTest, WhoeverPlaysAfterARestartHearsOfNoEarlierLevel) {
    Bar()->SetIsNotificationsPaused(true);
    ReachLevel(12, 100);
    GameEngine::Reload();
    Play("wait 1s \n wait lobby");
    EXPECT_EQ(PlayerStatsView::Current()->GetCurrentDisplayedRegularCurrency(), Stats()->RegularCurrency());
    EXPECT_FALSE(Scene::Root().GetInChildren<LevelUpPopupView>());
}

TEST_F(PlayerTopBarViewTest, APausedQueueKeepsOnlyTheLatestOfAReplacingKindAndDropsWhatMayNotShow) {
    CorvaneEngine::SetGameMode(GameMode::Invitational);
    Bar()->SetIsNotificationsPaused(true);
    Announce("Test.Jackpot", "J");
    Announce("Test.Tier", "a");
    Announce("Test.Tier", "b");
    EXPECT_EQ(shownToasts, "");

    Bar()->SetIsNotificationsPaused(false);
    EXPECT_EQ(shownToasts, "b");
    StepSeconds(20);
    EXPECT_EQ(shownToasts, "b");
}

TEST_F(PlayerTopBarViewTest, ACooldownOutlivesTheBarThatBeganIt) {
    Announce("Test.Jackpot", "1");
    host->Populate();
    Step();
    Announce("Test.Jackpot", "2");
    WallClock::Advance(TimeSpan::FromMinutes(6));
    Announce("Test.Jackpot", "3");
    EXPECT_EQ(shownToasts, "13");
}

TEST_F(PlayerTopBarViewTest, ADelayedToastComesLaterUnlessTheBarIsSuspendedMeanwhile) {
    Announce("Test.Quest", "1");
    StepSeconds(2.8);
    EXPECT_EQ(shownToasts, "");
    StepSeconds(0.4);
    EXPECT_EQ(shownToasts, "1");

    Announce("Test.Quest", "2");
    Bar()->Suspend();
    StepSeconds(20);
    EXPECT_EQ(shownToasts, "1");
}

TEST_F(PlayerTopBarViewTest, ABattleBarIsSlimAndKeepsJackpotsAway) {
    host->Populate(true, GameMode::Battle);
    Step();
    Announce("Test.Jackpot", "J");
    EXPECT_EQ(shownToasts, "");
    EXPECT_TRUE(Shows("slimBarParent") && Shows("battleContainer") && Bar()->IsMiniLevelUpPopups());
    EXPECT_FALSE(Shows("fullBarParent") || Shows("highRollerContainer"));
}

TEST_F(PlayerTopBarViewTest, TheFindsOfAMinuteAreOneToastAtTheMachineAndNoneInTheLobby) {
    host->Populate(false, GameMode::Standard, true);
    Step();
    FindChest("CARDS");
    EXPECT_THAT(Toast(), testing::HasSubstr("CARDS"));
    for (const char* place : {"CARDS", "HOLIDAY", "CARDS"}) FindChest(place);
    StepSeconds(10);
    EXPECT_EQ(Toast(), "") << "the minute is not over";
    WallClock::Advance(TimeSpan::FromMinutes(1));
    Bar()->DisplayNextPendingNotification();
    EXPECT_THAT(Toast(), testing::HasSubstr("+2 CARDS +1 HOLIDAY"));

    FindChest("HOLIDAY");
    FindChest("CARDS");
    host->Populate();
    Step();
    GameEngine::DispatchEvent(BaseLoadingScreenEvent::OnHidden);
    EXPECT_EQ(Toast(), "") << "its tiles say so";
}

TEST_F(PlayerTopBarViewTest, SeveralFindsGiveWayToANewLevel) {
    host->Populate(false, GameMode::Standard, true);
    Bar()->SetIsMiniLevelUpPopups(true);
    Bar()->SetIsNotificationsPaused(true);
    for (const char* place : {"CARDS", "HOLIDAY"}) FindChest(place);
    Bar()->SetIsNotificationsPaused(false);
    EXPECT_THAT(Toast(), testing::HasSubstr("+1 CARDS +1 HOLIDAY"));
    ReachLevel(12, 100);
    StepSeconds(0.5);
    EXPECT_EQ(Toast(), "");
    EXPECT_TRUE(Shows("miniLevelUpPopupView"));
}

TEST_F(PlayerTopBarViewTest, ABattleShowsNoToast) {
    host->Populate(true, GameMode::Battle, true);
    Step();
    Announce("Test.Tier", "a");
    StepSeconds(10);
    EXPECT_EQ(shownToasts, "");
}

TEST_F(PlayerTopBarViewTest, ALevelThatABattlesStakeBringsIsToldAfterTheBattle) {
    const auto enter = [this](bool isBattle) {
        host->Populate(isBattle, GameMode::Battle, isBattle);
        StepSeconds(1);
    };
    enter(false);
    Bar()->SetIsNotificationsPaused(true);
    ReachLevel(12, 100);
    enter(true);
    EXPECT_FALSE(Shows("miniLevelUpPopupView"));
    enter(false);
    EXPECT_TRUE(Shows("miniLevelUpPopupView"));
    EXPECT_EQ(TextOf("miniLevelUpPopupView/playerLevelText"), "12");
    StepSeconds(3);
    EXPECT_EQ(ShownCoins(), 1100);
}

TEST_F(PlayerTopBarViewTest, AToastWaitsUntilItCanBeSeen) {
    // Hides the bar and shows it again, as the lobby does on a weak phone. After this, a toast must still wait while the settings cover the
    // bar.
    for (const bool isShown : {false, true}) Bar()->ToggleVisibility(isShown);
    Part("settingsView")->Get<Canvas>()->SetSortingOrder(20002); // in front of this test's own top bar
    Play("tap settingsButton \n wait 500ms");
    Announce("Test.Tier", "a");
    StepSeconds(10);
    EXPECT_EQ(shownToasts, "");
    Play("tap settingsView/closeButton \n wait 1s");
    EXPECT_EQ(shownToasts, "a");
}

TEST_F(PlayerTopBarViewTest, VipPointsWaitUntilTheyCanBeSeen) {
    Part("vipButton")->SetActive(true);
    Part("settingsView")->Get<Canvas>()->SetSortingOrder(20002);
    const auto earn = [](int points) {
        const auto status = Create<Backend::VIPStatusTO>();
        status->PointsDelta = points;
        GameEngine::Dispatch<BasePlayerStateEvent>(BasePlayerStateEvent::OnVipStatsToUpdate, status);
        StepSeconds(0.5);
    };
    earn(7);
    EXPECT_EQ(TextOf("vipPointsText"), "7");
    Play("tap settingsButton \n wait 500ms");
    earn(5);
    earn(100);
    EXPECT_EQ(TextOf("vipPointsText"), "7");
    Play("tap settingsView/closeButton \n wait 1s");
    EXPECT_EQ(TextOf("vipPointsText"), "105");
}

TEST_F(PlayerTopBarViewTest, TheStoreButtonGivesWayToTheStoresGift) {
    const auto store = Impersonate<TestStore, IStore, IGiftBox>();
    EXPECT_TRUE(Shows("storeButton"));

    store->hasGift = true;
    GameEngine::DispatchEvent(GiftBoxEvents::GiftBoxChanged);
    Step();
    EXPECT_FALSE(Shows("storeButton"));
    Tap("giftButton");
    EXPECT_TRUE(Bar()->IsStoreOpen());
}

TEST_F(PlayerTopBarViewTest, TheGemsExplainThemselvesUntilTheyAreAtTheirCap) {
    Play("tap statsView/gems \n wait 1s");
    EXPECT_TRUE(Shows("gemsTooltip"));
    EXPECT_FALSE(Shows("gemLimitImage"));

    Stats()->AppendPremiumCurrency(Stats()->GemCap());
    Play("tap statsView/gems \n wait 1s");
    EXPECT_TRUE(Shows("gemsLimitTooltip") && Shows("gemLimitImage"));
    EXPECT_FALSE(Shows("gemsTooltip"));
}

}
