#include "engine/animation/Animator.h"
#include "game/features/dailybonus/BonusManager.h"
#include "game/features/dailybonus/wheel/BonusWheel.h"
#include "game/features/dailyrewards/DailyRewards.backend.h"
#include "game/features/dailyrewards/DailyRewardsManager.h"
#include "game/features/dailyrewards/DailyRewardsSettings.h"
#include "game/features/social/SocialContract.h"
#include "game/features/store/StoreManager.h"
#include "tests/game/features/RewardsTest.h"
#include "tests/support/HeadlessMachine.h"
#include "tests/support/OtherDevice.h"

namespace Com::Velquor::Corvane {
namespace {

constexpr std::int64_t SmallChest = 3'000, LargeChest = 20'000;

struct DailyRewardsTest : RewardsTest {
    static Ref<DailyRewardsManager> Rewards() { return GameEngine::GetService<DailyRewardsManager>(); }
    static std::int64_t LoginCoins(int days) { return days * GameSettings<DailyRewardsSettings>().CoinRewardsPerConsecutiveLogin(); }
    static void Open() {
        Stats()->OnOneTimePopupDisplayed("MultipliersIntro");
        Press("LobbyBottomBarDailyRewards/button");
        Play("wait for DailyRewardsView/closeButton \n wait 1500ms");
    }
    static void AwaitCoins() { AwaitOn("DailyRewardsView/closeButton"), StepSeconds(3); }
    static void DismissLoginBonus() { AwaitOn("fullScreenButton"), Press("fullScreenButton"), Play("wait gone Curtains"); }
    static std::string Lit() {
        std::string lights;
        for (int i = 0; i < 3; ++i) {
            const auto animator = ScriptPlayer::FindShown(Format("multipliers{0}", i))->Get<Animator>();
            lights += animator->GetBool("IsCurrent") ? '*' : animator->GetBool("IsEnabled") ? '+' : '-';
        }
        return lights;
    }
    // The free multiplier, and which of the four steps to the next one he has made: "2X +---" after one step.
    static std::string FreeMultiplier() {
        std::string text = TextOf("freeMultiplier/multiplierText") + " ";
        for (int i = 0; i < 4; ++i)
            text += ScriptPlayer::FindShown(Format("step{0}/check", i))->Get<Animator>()->GetBool("IsVisible") ? '+' : '-';
        return text;
    }

    // Collects a reward without opening the window.
    Ptr<DailyRewardsManagerEvent> Collect(const std::string& rewardId) {
        collected = nullptr;
        GameEngine::AddEventListener(DailyRewardsManagerEvent::OnCollectRewardRequestSuccess, {this, &DailyRewardsTest::OnCollected});
        Rewards()->RequestCollectReward(rewardId, true);
        if (!StepUntil([this] { return bool(collected); }, 3)) Throw(rewardId + " was not collected");
        collected->payout.reset();
        return std::exchange(collected, nullptr);
    }
    void OnCollected(const Ptr<DailyRewardsManagerEvent>& event) { collected = event; }

    void ComeBackTomorrow() {
        SetSetting("AllowDailyLoginBonusAutoCollect", true);
        backend.Command("clock +1d");
        Restart();
    }

    Ptr<DailyRewardsManagerEvent> collected;
};

TEST(DailyRewardVOTest, VipPointsAreReadByLevel) {
    DailyRewardVO reward;
    EXPECT_EQ(reward.VIPPointsForLevel(0), 0);
    reward.VIPPoints = "10& 20 &30";
    EXPECT_EQ((List<int>{-1, 0, 1, 2, 3}.Select([&](int level) { return reward.VIPPointsForLevel(level); })), (List{0, 10, 20, 30, 0}));
}

TEST_F(DailyRewardsTest, TheFirstVisitExplainsCollectsAChestAndLeadsIntoTheStore) {
    EXPECT_EQ(HearerOf("LobbyBottomBarDailyRewards/readyTransform"), "button");
    Press("LobbyBottomBarDailyRewards/button");
    Press("continueButton");
    Press("SmallChest/collectButton");
    EXPECT_FALSE(IsOn("LargeChest/collectButton") || IsOn("DailyRewardsView/closeButton"));
    ASSERT_TRUE(StepUntil(AreCoinsFlying, 5));
    EXPECT_EQ(ShownCoins(), 1'000'000) << "the counter waits for the coins";
    EXPECT_TRUE(StepUntil([] { return IsOn("LargeChest/collectButton"); }, 1.5)) << "the next gift is soon at hand";
    Play(Format("wait 2s \n expect SmallChest/rewardText {0}", FormatCount(SmallChest)));
    EXPECT_FALSE(IsShown("SmallChest/stickerContainer") || IsShown("SmallChest/vipPoints"));
    EXPECT_THAT(TextOf("SmallChest/timer/label"), testing::StartsWith("00h:29m"));
    EXPECT_EQ(ShownCoins(), 1'000'000 + SmallChest);

    Tell({"clock +30m"});
    EXPECT_FALSE(IsShown("SmallChest/collectButton")) << "not before the window is opened again";
    Play("expect SmallChest/timer/label Come back!");
    for (const bool isStoreDue : {true, false}) {
        Play("tap DailyRewardsView/closeButton \n wait 2s");
        EXPECT_EQ(Store().IsStoreOpen(), isStoreDue);
        if (!isStoreDue) break;
        Press("MainStoreView/closeButton");
        Open();
        EXPECT_TRUE(IsOn("SmallChest/collectButton"));
    }
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(DailyRewardsTest, WhoComesBackToTheOpenWindowCollectsWhatIsReadyAgain) {
    Open();
    Press("SmallChest/collectButton"), AwaitCoins();
    for (const int minutes : {10, 25}) {
        PutAwayFor(TimeSpan::FromMinutes(minutes));
        StepSeconds(5);
        EXPECT_EQ(IsShown("SmallChest/collectButton"), minutes == 25);
        EXPECT_EQ(IsShown("SmallChest/rewardText"), minutes == 10);
    }
    Press("SmallChest/collectButton"), AwaitCoins();
    EXPECT_EQ(Coins(), 1'000'000 + 2 * SmallChest);
    Play("tap DailyRewardsView/closeButton \n wait 1s");
    EXPECT_TRUE(IsInSync());
}

TEST_F(DailyRewardsTest, ABoughtMultiplierLightsUpStampsAChestAndRunsOut) {
    Tell({"rewards level 3"});
    Open();
    EXPECT_EQ(Lit(), "*--");
    EXPECT_EQ(TextOf("LargeChest/vipText"), "1");
    Play("expect multipliers1/priceContainer/label $1.99 \n tap multipliers1/card");
    Press("StandInPurchaseDialog/payButton");
    StepSeconds(4);
    EXPECT_EQ(Lit(), "+*-");
    // The purchase's VIP points have raised his VIP tier, and so the chest gives more points.
    EXPECT_EQ(TextOf("LargeChest/vipText"), "2");
    EXPECT_FALSE(IsOn("multipliers2/card") || IsShown("priceContainer"));
    EXPECT_THAT(TextOf("multiplierTime/timer/label"), testing::StartsWith("6d:23h"));
    for (const char* card : {"multipliers0/card", "multipliers2/card", "freeMultiplier/card"})
        Play(Format("tap {0} \n wait 500ms \n expect multipliers1/tooltip \n tap multiplierText \n wait 500ms", card));
    EXPECT_EQ(backend.CountRequests("buyProduct"), 1);

    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Tap("LargeChest/collectButton/reach");
    AwaitCoins();
    Play(Format("expect LargeChest/stickerContainer/label x5 \n expect LargeChest/rewardText {0}", FormatCount(5 * LargeChest)));
    EXPECT_THAT(
        analytics->Take(),
        testing::HasSubstr(Format("daily_reward_id='LargeChest' daily_reward_amount={0}L daily_reward_multiplier=5L", 5 * LargeChest)));
    EXPECT_EQ(Stats()->VIPStatusTO()->CurrentVIPPoint, 202);

    Tell({"clock +7d"});
    StepSeconds(2);
    EXPECT_EQ(Lit() + " " + FreeMultiplier(), "--- 1X ----");
    EXPECT_TRUE(IsOn("multipliers2/card"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(DailyRewardsTest, NobodyPaysForAMultiplierThatHisOtherDeviceHasBought) {
    Open();
    backend.Command("rewards multiplier 5");
    Tap("multipliers2/card");
    StepSeconds(4);
    EXPECT_FALSE(Store().HasTransaction() || IsShown("priceContainer"));
    EXPECT_EQ(Lit(), "+*-");
}

TEST_F(DailyRewardsTest, TheOpenWindowFollowsWhatHisOtherDeviceCollects) {
    Open();
    OtherDevice(backend).Play("dailyRewardService/collectDailyRewards", "SmallChest");
    EXPECT_TRUE(IsOn("SmallChest/collectButton"));
    Tell({});
    EXPECT_FALSE(IsShown("SmallChest/collectButton"));
    EXPECT_THAT(TextOf("SmallChest/timer/label"), testing::StartsWith("00h:29m"));
    EXPECT_TRUE(IsOn("LargeChest/collectButton"));
}

// He has bought two multipliers. Both payments were approved late, and the higher multiplier's came first.
TEST_F(DailyRewardsTest, OfTwoMultipliersTheHigherRunsForTheDaysOfBoth) {
    Tell({"rewards multiplier 10", "rewards multiplier 5"});
    for (const auto& [wait, multiplier] : {std::pair("clock +1h", 10), {"clock +13d", 10}, {"clock +1d", 1}}) {
        Tell({wait});
        EXPECT_EQ(Rewards()->Multiplier(), multiplier) << wait;
    }
}

TEST_F(DailyRewardsTest, AnInterruptedPurchaseOfAMultiplierIsFinishedInTheWindow) {
    Open();
    Tap("multipliers1/card");
    Press("StandInPurchaseDialog/pendingButton");
    ExpectError("PaymentPending", 1);
    Restart();
    Play("wait for DailyRewardsView/closeButton within 20s \n wait 4s");
    EXPECT_EQ(Lit(), "+*-");
    EXPECT_THAT(TextOf("multiplierTime/timer/label"), testing::StartsWith("6d:23h"));
    EXPECT_FALSE(Store().HasTransaction() || Store().HasPendingProduct());
    EXPECT_TRUE(IsInSync());
}

TEST_F(DailyRewardsTest, TheWheelStopsOnItsPrizeAndRaisesTheFreeMultiplier) {
    const struct {
        const char *level, *before, *after;
        int multiplier;
    } cases[] = {{"1.5", "1X ++--", "1X +++-", 1}, {"1.75", "1X +++-", "2X ++++", 1}, {"2", "2X ++++", "2X ++++", 2}};
    for (const auto& [level, before, after, multiplier] : cases) {
        SCOPED_TRACE(level);
        Tell({"rewards ready", Format("rewards level {0}", level)});
        const std::int64_t coins = Coins();
        Open();
        EXPECT_EQ(FreeMultiplier(), before);
        Play("tap DailyWheel/collectButton \n wait 2s \n tap nextButton \n wait 1s \n again \n wait 6s");
        const auto wheel = ScriptPlayer::FindShown("stage/wheel")->Get<BonusWheel>();
        const std::int64_t won = wheel->Rows()[wheel->UnderPointer()]->RewardAmount * multiplier;
        EXPECT_EQ(TextOf("reward/rewardText"), FormatCount(won));
        EXPECT_EQ(IsShown("reward/stickerContainer"), multiplier > 1);
        EXPECT_EQ(ShownCoins(), coins);
        AwaitCoins();
        StepSeconds(1.5);
        EXPECT_EQ(ShownCoins(), coins + won);
        EXPECT_EQ(FreeMultiplier(), after);
        Home()->ContinueQueueOrShowContent();
    }
    EXPECT_TRUE(IsInSync());
}

TEST_F(DailyRewardsTest, WhatTheWheelWasAboutToShowIsCountedUpAtTheNextStartOrBehindTheStore) {
    for (const bool isStore : {false, true}) {
        const std::int64_t before = Coins();
        Tell({"rewards ready"});
        Open();
        Play("tap DailyWheel/collectButton \n wait 2s");
        EXPECT_EQ(ShownCoins(), before);
        if (isStore) Play("tap storeButton \n wait for MainStoreView/closeButton \n tap MainStoreView/closeButton \n wait 2s");
        else EXPECT_GT(CountedUpAtNextStartOf(*this), 0);
        EXPECT_EQ(ShownCoins(), Coins());
    }
}

TEST_F(DailyRewardsTest, WheelsThatCannotBeLaidStillShowTheirCoinsAndEnd) {
    AddRows(R"({"BonusWheel": [{"Id": "Ninth", "Index": 8, "RewardAmount": 70000}]})");
    Open();
    Tap("DailyWheel/collectButton");
    AwaitCoins();
    Tap("LoginBonus/collectButton");
    DismissLoginBonus();
    AwaitCoins();
    ExpectError("Number of BonusWheelVOs does not match the number of defined slices.", 2);
    ExpectError("has no wedge", 2);
    EXPECT_EQ(ShownCoins(), ServerStats().RegularCurrency);
}

TEST_F(DailyRewardsTest, TheLobbyCollectsTheLoginBonusFromTheSecondDayOn) {
    struct Incentive : Object, ISocialIncentive {
        void OnCoinOfferClosed() override {}
        void OnDailyLoginBonusShown() override { ++asked; }
        void OnBigWin() override {}
        void OnLobbyContentShown() override {}
        void Destroy() override {}
        int asked = 0;
    };
    const Server::ClanLevelHook clan([](Server::Call&) -> std::int64_t { return 4; });
    EXPECT_FALSE(Rewards()->IsDailyLoginBonusReadyToCollect());
    Collect("LoginBonus");
    Tell({"vip 2", "rewards multiplier 3"});
    const std::int64_t before = Coins();
    ComeBackTomorrow();
    const auto incentive = Impersonate<Incentive, ISocialIncentive>();

    AwaitOn("fullScreenButton");
    Play("expect calendar/badge 2 \n expect club/value 8K \n expect multiplier/badge 3X \n expect multiplier/info Up to 10X \n"
         "expect vip/value 2");
    EXPECT_EQ(TextOf("calendar/value"), FormatCount(LoginCoins(2), {.form = CountForm::Short}));
    const auto wheel = ScriptPlayer::FindShown("curtainContent/wheel")->Get<BonusWheel>();
    const std::int64_t total = (LoginCoins(2) + 8'000 + wheel->Rows()[wheel->UnderPointer()]->RewardAmount) * 5;
    EXPECT_EQ(TextOf("rewardTransform/rewardText"), FormatCount(total));
    EXPECT_EQ(ShownCoins(), before);

    DismissLoginBonus();
    StepSeconds(5);
    EXPECT_EQ(ShownCoins(), before + total);
    EXPECT_EQ(incentive->asked, 1);
    EXPECT_EQ(Stats()->GetDailyLoginCount(), 2);
    EXPECT_TRUE(IsUsable());
    Restart();
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(DailyRewardsTest, ALoginBonusThatFailsIsLeftToItsTileAndBreaksNothing) {
    backend.Command("fail 1 collectDailyRewards");
    ComeBackTomorrow();
    StepSeconds(2);
    ExpectError("DailyRewardsManager:OnCollectRewardServiceFail - ", 1);
    ExpectError("Forced failure");
    EXPECT_TRUE(IsUsable());
    Home()->ContinueQueueOrShowContent();
    EXPECT_TRUE(IsUsable()) << "it is not tried again";

    Open();
    Tap("LoginBonus/collectButton");
    DismissLoginBonus();
    AwaitCoins();
    EXPECT_EQ(backend.CountRequests("collectDailyRewards"), 2);
    EXPECT_GT(Coins(), 1'000'000);
    EXPECT_EQ(ShownCoins(), ServerStats().RegularCurrency);
}

TEST_F(DailyRewardsTest, ALoginBonusThatCannotBeShownIsKeptOverAReload) {
    struct BrokenLooks : Object, IClanLooks {
        std::string RankSpriteId(std::int64_t) const override { Throw("No ranks"); }
        std::string LevelTitleKey(std::int64_t) const override { return ""; }
        List<Ptr<StorageItemSTO>> LevelRewards(std::string_view) const override { return {}; }
        void ShowMiniLogo(Ref<SceneObject>, const std::string&) override {}
        void Destroy() override {}
    };
    const Server::ClanLevelHook clan([](Server::Call&) -> std::int64_t { return 1; });
    Impersonate<BrokenLooks, IClanLooks>();
    SetSetting("AllowDailyLoginBonusAutoCollect", true);
    Tell({"clock +1d"});
    Home()->ContinueQueueOrShowContent();
    Play("wait for primaryButton");
    EXPECT_EQ(PopupTitle(), Localized("DailyLoginBonusRenderErrorTitle"));
    ExpectError("No ranks", 1);
    ExpectError("Unexpected Exception in Daily Login Bonus View", 1);
    Tap("primaryButton");
    AwaitStart();
    EXPECT_GT(Coins(), 1'000'000);
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(DailyRewardsTest, ALoginBonusOutlivesAVisitToAMachine) {
    ComeBackTomorrow();
    Play("wait for DailyLoginBonusPopup/curtainContent/helpButton \n enter ScorchPepper \n leave");
    DismissLoginBonus();
    StepSeconds(5);
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(DailyRewardsTest, ALoginBonusGoesWithoutItsCurtains) {
    AddRows(R"({"AssetsManifest": [{"Id": "Curtains", "Path": "NoSuchCurtains", "StorageType": "Local"}]})");
    Open();
    Tap("LoginBonus/collectButton");
    DismissLoginBonus();
    AwaitCoins();
    ExpectError("NoSuchCurtains");
    ExpectError("Going without", 1);
    ExpectError("Curtains are missing", 1);
    EXPECT_EQ(ShownCoins(), ServerStats().RegularCurrency);
}

TEST_F(DailyRewardsTest, AReplyForAnotherRewardOrForNoneLocksNoWindow) {
    Open();
    SpoilNext("RewardId", "Unheard");
    Tap("SmallChest/collectButton");
    AwaitCoins();
    EXPECT_EQ(ShownCoins(), 1'000'000 + SmallChest);

    SpoilNext("RewardId", "");
    Play("tap LargeChest/collectButton \n wait 1s \n wait for primaryButton within 5s");
    ExpectError("The reply names no reward", 1);
    Restart();
    EXPECT_EQ(Coins(), 1'000'000 + SmallChest + LargeChest);
}

TEST_F(DailyRewardsTest, AKillAtAnyMomentPaysAChestOnceOrLeavesIt) {
    int paid = 0;
    for (const int frames : {0, 2, 4, 8, 40}) {
        Tell({"rewards ready"});
        Open();
        Tap("SmallChest/collectButton");
        Step(frames);
        Restart();
        paid += !Rewards()->IsReadyToCollect("SmallChest");
        EXPECT_EQ(Coins(), 1'000'000 + paid * SmallChest) << frames;
        EXPECT_TRUE(IsInSync());
    }
    EXPECT_GT(paid, 0);
}

TEST_F(DailyRewardsTest, ALostReplyASecondRequestAndAClosedWindowPayOnce) {
    Open();
    backend.Command("fail lose collectDailyRewards");
    Tap("LargeChest/collectButton");
    Rewards()->RequestCollectReward("LargeChest", true);
    Home()->ContinueQueueOrShowContent();
    ASSERT_TRUE(StepUntil([] { return !Rewards()->IsReadyToCollect("LargeChest"); }));
    ExpectError("Request timeout", 1);
    ExpectError("Retrying execution", 1);
    StepSeconds(1);
    EXPECT_EQ(ShownCoins(), 1'000'000 + LargeChest);
    EXPECT_TRUE(IsInSync());
}

TEST_F(DailyRewardsTest, ADeviceSetAheadCollectsNothing) {
    Collect("LargeChest");
    EXPECT_FALSE(Rewards()->RequestCollectReward("LargeChest", true));
    ExpectError("Reward [LargeChest] is not ready to be collected yet.", 1);
    SetDeviceAhead(TimeSpan::FromHours(5));
    EXPECT_TRUE(Rewards()->RequestCollectReward("LargeChest", true));
    ExpectRefusal("not ready");
    EXPECT_EQ(Coins(), 1'000'000 + LargeChest);
    SetDeviceAhead(TimeSpan::FromDays(-30));
    EXPECT_EQ(Rewards()->GetMillisecondsUntilNextReward("LargeChest"), DailyRewardsManager::Never) << "more than an int holds";
}

// He comes a minute later every day. So if he misses a day, he has been away for just over two days, and the calendar and the multiplier
// that he has earned start again.
TEST_F(DailyRewardsTest, ThirtyFiveDaysWithSomeSkippedComeAsTheTablesSay) {
    const List<int> skipped{3, 33, 34};
    const auto bonus = GameEngine::GetService<BonusManager>();
    backend.Command(Format("clock +{0}s", 86'400 + 3600 - backend.Core().Clock().Now() / 1000 % 86'400));
    int streak = 0, spins = 0, jackpots = 0;
    for (int day = 1; day <= 35; ++day, backend.Command("clock +1441m")) {
        SCOPED_TRACE(day);
        streak = skipped.Contains(day) ? 0 : streak + 1;
        if (streak == 0) continue;
        Tell({});
        const int multiplier = day >= 12 && day < 19 ? 5 : std::min(1 + (streak - 1) / 4, 2);
        if (day == 12) Tell({"rewards multiplier 5", "clock +1m"});
        std::int64_t coins = Coins();

        const Ptr<DailyLoginBonusTO> login = Collect("LoginBonus")->DailyLoginBonusTO;
        EXPECT_EQ(login->DailyLoginCountActual, streak);
        coins += (LoginCoins(std::min(streak, 7)) + login->WheelSpinAmount) * (multiplier + login->VIPLevel);
        EXPECT_EQ(Rewards()->Multiplier(), multiplier);
        Collect("LargeChest"), coins += LargeChest * multiplier;
        coins += GameEngine::GetVO<BonusWheelVO>(Collect("DailyWheel")->WheelVoId)->RewardAmount * multiplier;
        EXPECT_EQ(Rewards()->MultiplierLevel(), std::min(1 + streak * 0.25, 2.0));

        const Ptr<BonusCalendarVO> row = BonusManager::GetBonusCalendarVo((streak - 1) % 28 + 1);
        ASSERT_EQ(Stats()->GetNextBonusCount(), row->CollectionIndex);
        ASSERT_TRUE(bonus->IsReadyToCollect());
        bonus->CollectDailyBonus();
        ASSERT_TRUE(StepUntil([&] { return !bonus->IsReadyToCollect(); }, 3));
        EXPECT_EQ(bonus->AwardedWheelVOsIds().Count(), row->NumberOfSpins);
        EXPECT_EQ(bonus->AwardedJackpotAmount() > 0, row->HasJackpotReward);
        coins += row->RewardAmount + bonus->AwardedJackpotAmount();
        for (const std::string& id : bonus->AwardedWheelVOsIds()) coins += GameEngine::GetVO<BonusWheelVO>(id)->RewardAmount, ++spins;
        jackpots += row->HasJackpotReward;

        EXPECT_FALSE(Rewards()->IsReadyToCollect("LoginBonus") || Rewards()->IsReadyToCollect("DailyWheel"));
        EXPECT_EQ(Coins(), coins);
        ASSERT_TRUE(IsInSync());
    }
    EXPECT_EQ(spins, 15);
    EXPECT_EQ(jackpots, 4);
}

// He comes on seven days in a row by New York's time, but at changing hours. By the backend's clock, which shows UTC, two days pass without
// a visit. These must not count as missed. On the fourth and the sixth day, the next rewards aren't ready yet.
TEST_F(DailyRewardsTest, WhoComesEveryDayAtChangingHoursHasMissedNone) {
    const auto bonus = GameEngine::GetService<BonusManager>();
    backend.Command(Format("clock +{0}s", 86'400 + 23 * 3600 - backend.Core().Clock().Now() / 1000 % 86'400));
    int day = 0;
    for (const auto& [minutes, isReady] : std::initializer_list<std::pair<int, bool>>{
             {0, true}, {26 * 60, true}, {22 * 60, true}, {19 * 60 + 30, false}, {29 * 60, true}, {12 * 60, false}, {39 * 60, true}}) {
        SCOPED_TRACE(minutes);
        Tell({Format("clock +{0}m", minutes)});
        if (!isReady) {
            EXPECT_FALSE(Rewards()->IsReadyToCollect("LoginBonus") || Rewards()->IsReadyToCollect("DailyWheel") ||
                         bonus->IsReadyToCollect());
            continue;
        }
        ++day;
        EXPECT_EQ(Collect("LoginBonus")->DailyLoginBonusTO->DailyLoginCountActual, day);
        Collect("DailyWheel");
        EXPECT_EQ(Rewards()->MultiplierLevel(), std::min(1 + day * 0.25, 2.0));
        EXPECT_EQ(Stats()->GetNextBonusCount(), day);
        bonus->CollectDailyBonus();
        ASSERT_TRUE(StepUntil([&] { return !bonus->IsReadyToCollect(); }, 3));
    }
    EXPECT_TRUE(IsInSync());
}

// Each day he takes the chest, the wheel and the login bonus, and spins 100 times. He always makes the highest bet that is at most a 200th
// of his coins.
TEST_F(DailyRewardsTest, CoinsLastForAMonthOfPlayWithoutAPurchase) {
    std::int64_t fewest = Coins();
    for (int day = 1; day <= 30; ++day) {
        Tell({"clock +1d"});
        for (const char* reward : {"LoginBonus", "LargeChest", "DailyWheel"}) Collect(reward);
        const Ref<HeadlessScreen> screen = HeadlessMachine::Enter(GameOf("ScorchPepper"));
        for (int spin = 0; spin < 100; ++spin) {
            std::int64_t bet = 1;
            for (const std::int64_t each : screen->baseGame->SlotsConfigVO()->MultipliersList())
                if (each * screen->baseGame->MinBet() <= Coins() / 200) bet = std::max(bet, each);
            screen->baseGame->SetPendingPlayerBetMultiplier(bet);
            ASSERT_TRUE(screen->Spin());
            fewest = std::min(fewest, Coins());
            backend.ForgetRequests();
        }
        Play("leave");
    }
    EXPECT_GT(fewest, 200'000);
    EXPECT_TRUE(IsInSync());
}

}
}
