#include "engine/platform/Device.h"
#include "game/features/offers/OfferSchedule.h"
#include "game/features/piggybank/PiggyBankManager.h"
#include "game/features/piggybank/PiggyBankState.h"
#include "tests/game/features/store/StoreTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

struct ScriptedClanBank : Object, IClanPiggyBank {
    void RequestMyClanInfo(Delegate<void(bool)> onDone) override { answer = onDone; }
    std::string ClanLogo() const override { return ""; }
    std::int64_t PiggyBankAmount() const override { return isFrenzy ? 9'000'000 : 1'000'000; }
    std::int64_t PiggyBankCapacity() const override { return 9'000'000; }
    bool IsPiggyBankBroken() const override { return isFrenzy; }
    DateTime FrenzyEnd() const override { return ServerTime::UtcNow().AddHours(12); }
    void AddOnFrenzyExpiredListener(const GameEventListener& listener) override { onExpired = listener; }
    void RemoveOnFrenzyExpiredListener(const GameEventListener&) override {}
    std::int64_t PiggyBankExtraAmount() const override { return 500'000; }
    std::int64_t ExtraAmountPerBreak() const override { return 250'000; }
    List<Contributor> FrenzyContributors() const override { return {{"1", "Ada"}, {"2", "Bo"}}; }
    void Destroy() override {}

    Delegate<void(bool)> answer;
    GameEventListener onExpired;
    bool isFrenzy = true;
};

struct PiggyBankTest : StoreTest {
    static void OpenBank() {
        Press("piggyBankButton");
        Play("wait for PiggyBankView/collectButton \n wait 1500ms");
    }
    static void Buy() { Press("PiggyBankView/collectButton"), Pay(); }
    static void Smash() { Play("repeat 3 \n wait for tapButton \n tap tapButton \n end"); }
    static void Collect(std::string_view coins) {
        Play(Format("wait for nextButton within 4s \n wait 500ms \n expect rewardText {0} \n tap nextButton", coins));
    }
    static void LeaveUpgrade() { Press("PiggyBankUpgradePopup/continueButton"); }

    void SetUp() override { StartAsPayer(); }
};

TEST_F(PiggyBankTest, ABreakGoesOnByItselfAndBringsTheNextLevel) {
    Arrange({"piggy full"});
    const std::int64_t before = Coins();
    Play("expect piggyBankNotification");
    OpenBank();
    Play("expect maxBarGlow \n expect savedAmountText 12.0M \n expect collectButton/label BREAK FOR $2.99");
    Buy();
    Play("wait for tapButton \n wait 7s \n expect tapHint \n wait for nextButton within 4s \n expect rewardText 12,000,000");
    EXPECT_EQ(ShownCoins(), before);
    Play("wait gone PiggyBankView within 6s \n wait 3s \n expect piggy1");
    EXPECT_THAT(ScriptPlayer::FindShown("upgradeText")->Get<Label>()->Text(), testing::HasSubstr("25,000,000"));
    LeaveUpgrade();

    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(ShownCoins(), before + 12'000'000);
    EXPECT_FALSE(IsShown("piggyBankNotification"));
    EXPECT_TRUE(IsInSync());
    OpenBank();
    Play("expect savedAmountText 6.0M \n expect stamp0/mark \n expect stamp1/ring");
}

TEST_F(PiggyBankTest, ALinksGiftWaitsUntilABankThatIsPaidForIsBroken) {
    Arrange({"piggy full", "reward gift 100"});
    OpenBank(), Buy();
    Device::OpenLink("corvane-vq://reward/gift");
    Smash(), Collect("12,000,000"), LeaveUpgrade();
    Play("wait for DeepLinksView/confirmationButton within 5s");
}

TEST_F(PiggyBankTest, AFirstPurchaseCountsItsBasePartAndThenTheWheels) {
    Arrange({"paid 0", "wedge 3"});
    const std::int64_t before = Coins();
    OpenBank();
    Play("expect fpbIcon");
    Buy(), Smash(), Collect("3,000,000");
    StepSeconds(3);
    EXPECT_EQ(ShownCoins(), before + 3'000'000) << "the wheel's prize is yet to come";
    Press("proceedButton");
    Play("wait 7s \n tap FirstPurchaseFreeSpinWheel/collectButton");
    EXPECT_EQ(ShownCoins(), before + 3'000'000) << "it is counted at the end, like any break";
    Collect("12,000,000");
    LeaveUpgrade();
    StepSeconds(2);
    EXPECT_EQ(ShownCoins(), before + 15'000'000);
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(PiggyBankTest, AFirstPurchaseWithoutAWheelEndsLikeAnyOther) {
    SetSetting("AllowFirstPurchaseBonus", false);
    Arrange({"paid 0"});
    OpenBank(), Buy(), Smash(), Collect("3,000,000"), LeaveUpgrade();
    EXPECT_TRUE(IsUsable());
}

TEST_F(PiggyBankTest, TheFreeBreakBeatsThePromotionAndIsGivenOnlyWhenDue) {
    const std::tuple<const char*, const char*, const char*> cases[] = {{"piggy breaks 15", "offers off", "piggyBank1"},
                                                                       {"piggy level 9", "offers off", "piggyBank1"},
                                                                       {"piggy level 3", "offers PiggyDeal", "piggyBankDeal"},
                                                                       {"piggy breaks 14", "offers PiggyDeal", "piggyBankFree"}};
    for (const auto& [bank, offers, product] : cases) {
        Arrange({bank, offers});
        EXPECT_EQ(PiggyBankManager::PersonalPiggyBankProductId(), product) << bank;
    }
    EXPECT_FALSE(OfferSchedule::PiggyBankOffer()) << "it would ask for money";
    EXPECT_FALSE((StampCard{3, 0}.IsNextBreakFree()));

    OpenBank();
    Press("PiggyBankView/collectButton");
    Smash(), Collect("14,000,000");
    EXPECT_TRUE(StepUntil([] { return !IsShown("PiggyBankView"); }, 2));
    EXPECT_TRUE(IsUsable()) << "the top level has no upgrade";

    const std::int64_t coins = ServerStats().RegularCurrency;
    GameEngine::GetStateController<PiggyBankState>()->PiggyBankBreakCounter = 4;
    OpenBank();
    Press("PiggyBankView/collectButton");
    Play("wait 3s \n expect collectButton/label BREAK FOR $1.99");
    EXPECT_EQ(ServerStats().RegularCurrency, coins) << "his other device has had it";
    ForgetErrors();
}

TEST_F(PiggyBankTest, NobodyPaysForABankThatHisOtherDeviceHasBroken) {
    for (const bool isAtMachine : {false, true}) {
        SCOPED_TRACE(isAtMachine);
        Arrange({"piggy level 3", "piggy full"});
        if (isAtMachine) Play("enter ScorchPepper \n wait idle");
        OpenBank();
        Play("expect savedAmountText 60.0M \n expect collectButton/label BREAK FOR $9.99");
        for (const char* command : {"piggy level 3", "set PlayerStatsTO.PiggyBankBreakCounter 1", "give Coins 60000000"})
            backend.Command(command);
        Press("PiggyBankView/collectButton");
        Play("wait 3s \n expect savedAmountText 14.0M \n expect stamp0/mark");
        EXPECT_FALSE(Store().HasTransaction());

        const std::int64_t before = ServerStats().RegularCurrency;
        Buy(), Smash(), Collect("14,000,000");
        Play("wait gone PiggyBankView \n wait 3s");
        if (isAtMachine) Play("leave \n wait lobby \n wait 3s");
        EXPECT_EQ(ShownCoins(), before + 14'000'000);
        EXPECT_TRUE(IsInSync());
        Arrange({"piggy breaks 0"});
    }
}

TEST_F(PiggyBankTest, ABankThatIsBrokenTwiceWhileAPaymentIsPendingIsPaidAsItWasShown) {
    Arrange({"piggy full"});
    const std::int64_t before = Coins();
    OpenBank();
    Press("PiggyBankView/collectButton"), Press("pendingButton");
    StepSeconds(1), ExpectError("PaymentPending");
    Buy(), Smash(), Collect("12,000,000"), LeaveUpgrade();
    OpenBank(), Buy(), Smash(), Collect("6,000,000"), LeaveUpgrade();
    Restart();
    Play("wait for tapButton \n expect look0");
    Smash(), Collect("12,000,000");
    EXPECT_TRUE(StepUntil([] { return !IsShown("PiggyBankView"); }, 5));
    EXPECT_EQ(Coins(), before + 30'000'000);
    EXPECT_EQ(PiggyBankManager::SavedAmount(), 14'000'000) << "it has not touched the new bank";
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(PiggyBankTest, APaymentThatComesWhileTheNextBreakIsFreeLeavesItFree) {
    Arrange({"piggy full", "piggy breaks 3"});
    OpenBank();
    Press("PiggyBankView/collectButton"), Press("pendingButton");
    StepSeconds(1), ExpectError("PaymentPending");
    Buy(), Smash(), Collect("12,000,000"), LeaveUpgrade();
    Restart();
    Smash(), Collect("12,000,000");
    EXPECT_TRUE(StepUntil([] { return !IsShown("PiggyBankView"); }, 5));
    EXPECT_EQ(PiggyBankManager::PersonalPiggyBankProductId(), "piggyBankFree");

    OpenBank();
    Play("expect stamp3/mark");
    Press("PiggyBankView/collectButton");
    Smash(), Collect("6,000,000"), LeaveUpgrade();
    EXPECT_EQ(PiggyBankManager::Card().OwnedStamps(), 1) << "the late one's stamp";
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(PiggyBankTest, ThePromotionsPopupLeadsToTheBankWhereACancelCostsNothing) {
    backend.Command("offers PiggyDeal");
    Restart();
    Press("PiggyBankOffer/buyButton");
    Press("PiggyBankView/collectButton");
    Press("StandInPurchaseDialog/cancelButton");
    StepSeconds(1), ExpectError("UserCancelled");
    Play("wait for PiggyBankView/collectButton \n expect collectButton/label BREAK FOR $1.99");
    Buy(), Smash(), Collect("3,000,000"), LeaveUpgrade();
    OpenBank();
    Play("expect collectButton/label BREAK FOR $4.99");
}

TEST_F(PiggyBankTest, ABreakThatNeverReachedTheBackendIsShownAtTheNextStart) {
    const std::int64_t before = Coins();
    OpenBank();
    backend.Command("fail silence buyProduct");
    Buy();
    StepSeconds(1);
    Restart();
    Smash(), Collect("3,000,000"), LeaveUpgrade();
    EXPECT_EQ(Coins(), before + 3'000'000);
    EXPECT_FALSE(IsAnyPurchaseUnfinished());
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(PiggyBankTest, ABreakThatTheBackendHadGrantedAlreadyIsShownLikeAnyOther) {
    const std::int64_t before = Coins();
    OpenBank();
    Press("PiggyBankView/collectButton"), PayAndLoseTheReply();
    Smash(), Collect("3,000,000"), LeaveUpgrade();
    StepSeconds(2);
    EXPECT_EQ(ShownCoins(), before + 3'000'000);
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(PiggyBankTest, ABreakThatAKillCutsShortIsCountedUpInTheLobby) {
    OpenBank(), Buy();
    Play("wait for tapButton");
    EXPECT_LT(ShownCoins(), Coins());
    EXPECT_GT(CountedUpAtNextStartOf(*this), 0);
    StepSeconds(2);
    EXPECT_EQ(ShownCoins(), Coins());
}

TEST_F(PiggyBankTest, AFriendsLinkWaitsForTheEndOfABreak) {
    const std::int64_t before = Coins();
    OpenBank(), Buy();
    Play("wait for tapButton");
    Device::OpenLink("corvane-vq://invitational");
    StepSeconds(1);
    Smash(), Collect("3,000,000"), LeaveUpgrade();
    Press("InvitationalInactiveModal/confirmButton");
    EXPECT_EQ(Coins(), before + 3'000'000);
    EXPECT_TRUE(IsUsable() && IsInSync());
}

TEST_F(PiggyBankTest, BetsFillItToItsCapacity) {
    const auto spin = [] { Play("backend next lose \n tap spinButton \n wait 1s \n wait idle"); };
    Play("enter ScorchPepper \n wait idle");
    const std::int64_t coins = Coins();
    spin();
    EXPECT_EQ(PiggyBankManager::SavedAmount(), 3'000'000 + (coins - Coins()) / 2);
    EXPECT_FALSE(IsShown("piggyBankNotification"));
    backend.Command("set PlayerStatsTO.PiggyBankAmount 11999999");
    spin(), spin();
    EXPECT_EQ(PiggyBankManager::SavedAmount(), 12'000'000);
    EXPECT_TRUE(IsShown("piggyBankNotification"));
}

TEST_F(PiggyBankTest, AMachineOffersItToAPlayerLowOnCoinsAndWaitsForHisAnswer) {
    SetSetting("LowCoinsThreashold", 100'000'000);
    const char* lose = "wait idle \n backend next lose \n tap spinButton \n wait for PiggyBankView/closeButton \n wait 1s";
    Play(Format("enter ScorchPepper \n {0} \n expect PiggyBankView/titleText LOW ON COINS? \n wait 90s", lose));
    Press("PiggyBankView/closeButton");
    Play("wait idle within 2s \n backend next lose \n tap spinButton \n wait 1s \n wait idle \n leave \n wait lobby");

    Play(Format("enter SavannaHunt \n {0}", lose));
    Buy(), Smash();
    Play("wait gone PiggyBankView \n wait idle within 2s \n wait 2s");
    EXPECT_EQ(ShownCoins(), Coins());
    EXPECT_TRUE(IsInSync());
}

TEST_F(PiggyBankTest, TheClansBankExplainsItselfOnceAndThenOnRequest) {
    Restart();
    const auto clan = Impersonate<ScriptedClanBank, IClanPiggyBank>();
    for (const bool isFirstVisit : {true, false}) {
        Home()->OpenPiggyBankView(false, false, true);
        StepSeconds(1);
        std::exchange(clan->answer, {})(true);
        StepSeconds(1);
        ASSERT_EQ(IsShown("continueButton"), isFirstVisit);
        if (!isFirstVisit) Press("PiggyBankView/helpButton");
        Press("continueButton"), Press("PiggyBankView/closeButton");
        EXPECT_TRUE(IsUsable());
    }
}

TEST_F(PiggyBankTest, TheClansBankShowsItsFrenzyAndStaysOpenAfterABreak) {
    SetSetting("ClanPiggyBankFUEAssetId", "");
    const auto clan = Impersonate<ScriptedClanBank, IClanPiggyBank>();
    const auto open = [&](bool isAnswered) {
        Home()->OpenPiggyBankView(false, true, true);
        StepSeconds(1);
        EXPECT_TRUE(GameEngine::UIManager()->HasBlockerSpinner());
        std::exchange(clan->answer, {})(isAnswered);
    };
    open(false);
    EXPECT_TRUE(IsUsable());

    open(true);
    Play("wait 2s \n expect PiggyBankView/titleText CLAN BANK \n expect frenzyTimerText/label Frenzy: 12 hours \n expect chestText 500K \n "
         "expect maxBarGlow");
    EXPECT_FALSE(IsShown("stampCard"));
    EXPECT_TRUE(IsShown("hammerTransform"));
    for (int i = 0; i < 2; ++i) Buy(), Smash(), Collect("20,000,000");

    Play("wait for PiggyBankView/collectButton \n wait 1s \n expect frenzyTransform");
    clan->isFrenzy = false;
    clan->onExpired(nullptr);
    Play("wait 2s \n expect calmTransform \n expect savedAmountText 1.0M");
    EXPECT_EQ(ShownCoins(), Coins());
}

}
}
