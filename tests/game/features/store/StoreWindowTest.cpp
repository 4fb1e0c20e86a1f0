#include "engine/platform/Preferences.h"
#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "framework/services/gateway/BatchRecords.h"
#include "framework/services/gateway/GameLaunchRecords.h"
#include "framework/ui/wheel/Wheel.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/store/StoreState.h"
#include "game/features/store/window/popups/OfferPopups.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/store/StoreTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

struct SharingClan : Object, IClanPurchaseShare {
    float PurchaseShareConversionRate() const override { return 0.25f; }
    void RedeemClanPurchaseShare(const std::string&, Delegate<void(Shared)> onShared) override { onShared({100, 3500}); }
    void RecordRevenueShare(const std::string& productId, float, std::int64_t coins, float percent, std::int64_t shared) override {
        reports.Add(Format("{0} {1} {2} {3}", productId, coins, percent, shared));
    }
    void Destroy() override {}

    List<std::string> reports;
};

struct SwitchedHoliday : Object, IHoliday {
    const Event* ActiveEvent() const override { return isOn ? &event : nullptr; }
    bool HasUseFor(std::string_view) const override { return isOn; }
    void RefreshAll() override {}
    void RequestOwnedLootBoxesAndKeys(Delegate<void()> onComplete) override { onComplete(); }
    Ptr<IStorageItem> TakeFloatingText() override { return nullptr; }
    void Destroy() override {}

    Event event;
    bool isOn = false;
};

struct StoreWindowTest : StoreTest {
    // Expects the confirmation with this amount, and this balance once it has been counted up.
    static void ExpectConfirmed(std::int64_t amount, std::int64_t balance) {
        Play(Format(
            "wait for confirmButton \n wait 2100ms \n expect purchasedAmountText {0} \n expect StorePurchasePopupView/balance/label {1}",
            FormatCount(amount), FormatCount(balance)));
        Confirm();
    }
    static bool CanCollect() { return CanTap("collectButton") && IsOn("collectButton"); }
    static void AwaitWheel() { ASSERT_TRUE(StepUntil(CanCollect, 10)); }
    static void Collect() { Press("collectButton"); }

    // Buys something after he has won coins on another device. From the reply, the game learns that its own balance is out of date. It says
    // that he plays elsewhere, and restarts.
    void BuyAfterPlayOnOtherDevice() {
        OpenStore();
        backend.Command("give Coins 5000000");
        Choose("CoinsSack"), Pay();
        Play("wait for primaryButton \n wait 1s");
        EXPECT_TRUE(IsShown("StorePurchasePopupView")) << "behind the message that he plays elsewhere";
        ForgetErrors();
        Press("primaryButton");
        AwaitStart();
    }
    void ExpectBackInTheLobby(std::int64_t coins) {
        StepSeconds(3);
        EXPECT_FALSE(Store().IsStoreOpen() || Store().IsInOfferUpsellFlow());
        EXPECT_EQ(Coins(), coins);
        EXPECT_EQ(ShownCoins(), coins);
        EXPECT_TRUE(IsInSync());
        EXPECT_TRUE(IsUsable());
    }
};

TEST_F(StoreWindowTest, SixOfSevenPacksShowWhatTheyPayWithSaleAndVipBonus) {
    AddRows(
        R"({"StoreProducts": [{"Id": "CoinsKingdom", "ProductId": "coins_7", "Price": 1, "IsActive": true, "DisplayOrder": 7, "TileTemplateId": "StoreTile"},
        {"Id": "CoinsSack", "ProductId": "coins_3", "Price": 9.99, "Amount": 1000, "BonusAmount": 500, "IsActive": true, "DisplayOrder": 3,
         "TileTemplateId": "StoreTile", "Icon": "storePack3", "TileType": "TopSeller"}]})");
    Start();
    Arrange({"paid 100", "sale HappyHour", "vip 1"});
    OpenStore();
    EXPECT_TRUE(WasLogged("Unable to add Store Product CoinsKingdom to Store layout because only 6 tiles"));
    Play(R"(expect topContentParent/StoreTile_CoinsSack/amountText 3,150
            expect StoreTile_CoinsSack/oldPriceText <s>1,000
            expect StoreTile_CoinsSack/multiplierSticker/label 2X COINS
            expect bottomContentParent/StoreTile_CoinsFortune/amountText 275,000,000
            expect StoreTile_CoinsTreasure/infoSticker/label NEW
            expect StoreTile_CoinsStack/bonusSpinTransform
            expect specialEventTitleText DOUBLE TIME
            expect timedTransform
            expect vipBonusText +10%)");
    EXPECT_FALSE(IsShown("StoreTile_CoinsSack/infoSticker") || IsShown("fpbIconTransform") || IsShown("untimedTransform"));

    Choose("CoinsSack"), Press("cancelButton");
    ExpectError("UserCancelled", 1);
    backend.Command("sale none"); // he still gets the amount that he was shown
    Choose("CoinsSack"), Pay();
    ExpectConfirmed(3150, 1'003'150);
    ExpectBackInTheLobby(1'003'150);
}

TEST_F(StoreWindowTest, TheFirstPurchaseIsConfirmedBeforeAndAfterItsWheel) {
    AddRows(R"({"StoreProducts": [{"Id": "CoinsHandful", "ProductId": "coins_1", "Price": 1, "Amount": 5000, "RewardItems": "Gems~5",
                                   "IsActive": true, "TileTemplateId": "StoreTile", "Icon": "storePack1"}]})");
    Preferences::Remove(IStore::MoreRewardsPopupKey);
    Start();
    Press("FirstPurchaseMoreRewardsPopup/proceedButton");
    backend.Command("wedge 3");
    OpenStore();
    Play(R"(expect StoreTile_CoinsHandful/amountText 10,000
            expect StoreTile_CoinsHandful/oldPriceText <s>5,000
            expect StoreTile_CoinsHandful/fpbIconTransform
            expect untimedTransform)");
    Choose("CoinsHandful"), Pay();
    Play("wait for confirmButton \n expect extraRewards/Gems/label 5");
    ExpectConfirmed(10'000, 1'010'000);
    Press("FirstPurchaseCongratsPopup/proceedButton");
    StepSeconds(2);
    EXPECT_FALSE(CanCollect());
    AwaitWheel();
    Play("expect FirstPurchaseFreeSpinWheel/amountText 10K \n expect totalText 40K \n expect multiplierText 4X");
    EXPECT_EQ(ScriptPlayer::FindShown("wheelStand/wheel")->Get<Wheel>()->UnderPointer(), 3);
    Collect();
    Play("wait for confirmButton");
    EXPECT_FALSE(IsShown("extraRewards")) << "the wheel has won coins alone";
    ExpectConfirmed(40'000, 1'050'000);
    ExpectBackInTheLobby(1'050'000);

    OpenStore();
    EXPECT_FALSE(IsShown("fpbIconTransform") || IsShown("untimedTransform"));
}

TEST_F(StoreWindowTest, WhatTheFirstPurchasesWheelWasAboutToShowIsCountedUpAtTheNextStart) {
    Start();
    backend.Command("wedge 3");
    OpenStore();
    Choose("CoinsHandful"), Pay();
    Play("wait for confirmButton \n wait 3s");
    EXPECT_EQ(CountedUpAtNextStartOf(*this), 20'000'000);
    EXPECT_TRUE(IsUsable());
}

TEST_F(StoreWindowTest, AFirstPurchaseIsShownWithItsWheelAtTheNextStartWhenItsAnswerWasLost) {
    Start();
    backend.Command("wedge 3");
    OpenStore();
    Choose("CoinsHandful");
    Play("wait for payButton");
    backend.Command("fail lose buyProduct");
    Pay(), StepSeconds(0.5);
    Restart();
    Confirm();
    Press("FirstPurchaseCongratsPopup/proceedButton");
    AwaitWheel();
    Play("expect multiplierText 4X");
    Collect(), Confirm();
    ExpectError("honoured before", 1);
    Restart();
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(StoreWindowTest, APurchaseOfAnEarlierRunCountsOnceInTheNewBalanceAlsoOnASlowLine) {
    StartAsPayer();
    OpenStore();
    Choose("CoinsSack");
    Play("wait for payButton");
    backend.Command("fail lose buyProduct");
    Pay(), StepSeconds(0.5);
    Kill(), Launch();
    ASSERT_TRUE(StepUntil([] { return GameEngine::HasService<StoreManager>() && Store().HasTransaction(); }, 20));
    backend.Command("fail silence fetchPlayer");
    ExpectConfirmed(14'000'000, 15'000'000);
    ForgetErrors();
}

TEST_F(StoreWindowTest, TheWelcomeSaleAndItsWheelAreThereUntilTheFirstPackOfCoins) {
    Start();
    backend.Command("wedge 3");
    Store().PurchaseProduct(Product("DailyMultiplier3"));
    Play("wait for StandInPurchaseDialog/payButton");
    Pay();
    StepSeconds(2);
    ASSERT_GT(Stats()->TotalPayments(), 0);

    OpenStore();
    EXPECT_TRUE(IsShown("untimedTransform"));
    Choose("CoinsHandful"), Pay();
    const auto confirm = [] {
        Play("wait for StorePurchasePopupView/confirmButton \n wait 2100ms \n tap StorePurchasePopupView/confirmButton");
    };
    confirm();
    Press("FirstPurchaseCongratsPopup/proceedButton");
    AwaitWheel();
    Collect();
    confirm();
    StepSeconds(3);
    OpenStore();
    EXPECT_FALSE(IsShown("untimedTransform"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(StoreWindowTest, AFirstPurchaseWithoutAWheelShowsItsWholeAmount) {
    AddRows(
        R"({"StoreProducts": [{"Id": "Spin", "ProductId": "spin", "Price": 1, "Amount": 500, "IsActive": true, "RewardSystem": "WheelMultiplier"}]})");
    Start();
    backend.Command("wedge 1");
    Store().RequestOpenStoreWindow(Product("Spin"), true);
    Play("wait for payButton");
    EXPECT_FALSE(IsShown("contentArea"));
    Pay();
    ExpectConfirmed(2500, 1'002'500);
    ExpectBackInTheLobby(1'002'500);
}

TEST_F(StoreWindowTest, AChainOffersMoreEachTimeAndEndsWithItsWheel) {
    SetSetting("LoyaltyAllowVIPCoinBonus", "false");
    StartAsPayer();
    OpenStore();
    Choose("CoinsHandful"), Pay();
    ExpectConfirmed(2'000'000, 3'000'000);
    Play("wait 500ms \n expect SpecialOfferUpsell/amountText 4,000,000 \n expect percentageText 200% \n expect SpecialOfferUpsell/title "
         "ONE MORE?");
    EXPECT_EQ(ScriptPlayer::FindShown("SpecialOfferUpsell/pack")->Get<Image>()->OverrideSprite()->Name(), "storePack1");
    EXPECT_FALSE(IsShown("visibleWhenHasWheelSpin0"));
    backend.ForgetRequests();
    Arrange({"wedge 2"});
    EXPECT_EQ(backend.CountRequests("fetchPlayer"), 0) << "no refresh during a chain";

    Press("SpecialOfferUpsell/buyButton"), Press("failButton");
    ExpectError("PaymentDeclined", 1);
    Play("wait 500ms \n expect SpecialOfferUpsell/amountText 4,000,000");
    Press("SpecialOfferUpsell/buyButton"), Pay();
    ExpectConfirmed(4'000'000, 7'000'000);
    Play("wait 500ms \n expect SpecialOfferUpsell/amountText 5,000,000 \n expect visibleWhenHasWheelSpin0");
    Press("SpecialOfferUpsell/buyButton"), Pay();
    Press("StorePurchaseWheelSpinView/spinButton/reach");
    AwaitWheel();
    Play("expect totalText 15M");
    EXPECT_EQ(ScriptPlayer::FindShown("wheelStand/wheel")->Get<Wheel>()->UnderPointer(), 6) << "the later of two wedges of 3";
    Collect();
    ExpectConfirmed(20'000'000, 27'000'000);
    ExpectBackInTheLobby(27'000'000);
}

TEST_F(StoreWindowTest, AChainOffersNothingThatTheVipBonusPaysAnyway) {
    StartAsPayer();
    Arrange({"vip 5"});
    OpenStore();
    Choose("CoinsHandful"), Pay();
    ExpectConfirmed(4'000'000, 5'000'000);
    Play("wait 500ms \n expect SpecialOfferUpsell/amountText 5,000,000 \n expect percentageText 125% \n expect visibleWhenHasWheelSpin0");
    Press("SpecialOfferUpsell/buyButton"), Pay();
    Press("StorePurchaseWheelSpinView/spinButton");
    AwaitWheel();
}

TEST_F(StoreWindowTest, AChainsPurchaseThatWasGrantedAlreadyIsConfirmedAndEndsTheChain) {
    SetSetting("LoyaltyAllowVIPCoinBonus", "false");
    StartAsPayer();
    OpenStore();
    Choose("CoinsHandful"), Pay(), Confirm();
    Press("SpecialOfferUpsell/buyButton"), PayAndLoseTheReply();
    ExpectConfirmed(4'000'000, 7'000'000);
    ExpectBackInTheLobby(7'000'000);
}

TEST_F(StoreWindowTest, AChainKeepsItsStepForALatePaymentAndStartsAnewOnceItIsDeclined) {
    SetSetting("LoyaltyAllowVIPCoinBonus", "false");
    StartAsPayer();
    OpenStore();
    Choose("CoinsHandful"), Pay(), Confirm();
    Press("SpecialOfferUpsell/buyButton"), Press("pendingButton");
    ExpectError("PaymentPending", 1);
    Press("MainStoreView/closeButton");
    ExpectBackInTheLobby(3'000'000);
    Restart();
    ExpectConfirmed(4'000'000, 7'000'000);
    Press("SpecialOfferUpsell/closeButton");
    ExpectBackInTheLobby(7'000'000);

    AddRows(R"({"StoreSales": [{"Id": "All", "Multiplier": 2, "ProductIds": ["coins_1"]}]})");
    Arrange({"sale All"});
    OpenStore();
    Choose("CoinsHandful"), Pay(), Confirm();
    ExpectBackInTheLobby(11'000'000); // no offer follows a purchase at sale prices
}

TEST_F(StoreWindowTest, TheBonusSpinMultipliesThePackAlsoWhenItIsInterrupted) {
    SetSetting("LoyaltyAllowVIPCoinBonus", "false");
    StartAsPayer();
    OpenStore();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Choose("CoinsStack"), Pay(), Confirm();
    Press("SpecialOfferWithWheel/buyButton"), Press("failButton");
    ExpectError("PaymentDeclined", 1);
    backend.Command("wedge 9");
    Press("SpecialOfferWithWheel/buyButton"), Pay();
    AwaitWheel();
    Play("expect jackpotTexts1 150,000,000");
    EXPECT_EQ(ShownCoins(), 7'000'000) << "the top bar gives nothing away";
    Collect();
    ExpectConfirmed(150'000'000, 157'000'000);
    ExpectBackInTheLobby(157'000'000);
    const std::string reported = analytics->Take();
    EXPECT_THAT(reported, testing::ContainsRegex("buy_product_click[^\n]*coins_2"));
    EXPECT_THAT(reported, testing::ContainsRegex("up_sell_collection[^\n]*BonusSpin[^\n]*150000000[^\n]*25"));

    OpenStore();
    Choose("CoinsStack"), Pay(), Confirm();
    Press("SpecialOfferWithWheel/buyButton"), Press("pendingButton");
    ExpectError("PaymentPending", 1);
    backend.Command("wedge 1");
    Restart();
    AwaitWheel();
    Play("expect SpecialOfferWithWheel/amountText 6M \n expect totalText 30M");
    Collect();
    ExpectConfirmed(30'000'000, 193'000'000);
    ExpectBackInTheLobby(193'000'000);
}

TEST_F(StoreWindowTest, WhatTheBonusSpinWasAboutToWinFliesInAtTheNextStartAndBeforeALatePurchase) {
    SetSetting("LoyaltyAllowVIPCoinBonus", "false");
    StartAsPayer();
    OpenStore();
    Choose("CoinsSack"), Press("pendingButton");
    ExpectError("PaymentPending", 1);
    Choose("CoinsStack"), Pay(), Confirm();
    backend.Command("wedge 9");
    Press("SpecialOfferWithWheel/buyButton"), Pay(), StepSeconds(1);
    Restart();
    EXPECT_GE(Coins() - ShownCoins(), 150'000'000) << "they are on their way to the counter";
    ExpectConfirmed(14'000'000, 171'000'000);
    Restart();
    EXPECT_TRUE(IsUsable());
}

TEST_F(StoreWindowTest, APackPaysWhatThisDeviceShowsAlsoWhenTheOtherKnowsThatTheSaleIsOver) {
    SetSetting("LoyaltyAllowVIPCoinBonus", "false");
    StartAsPayer();
    backend.ForgetRequests();
    Arrange({"sale HappyHour"});
    HttpRequest ofTheTablet =
        backend.Requests().Find([](const HttpRequest& request) { return Text::Contains(request.body, "fetchPlayer"); });
    for (HttpHeader& header : ofTheTablet.headers)
        if (header.name == GameLaunchesHeader || header.name == RequestIdHeader) header.value = "tablet";
    OpenStore();
    Play("expect StoreTile_CoinsSack/amountText 28,000,000");
    backend.Command("sale none");
    backend.Core().OnRequest(ofTheTablet);
    Choose("CoinsSack"), Press("pendingButton");
    ExpectError("PaymentPending", 1);
    Choose("CoinsSack"), Pay();
    ExpectConfirmed(28'000'000, 29'000'000);
    ExpectBackInTheLobby(29'000'000);
    Restart();
    ExpectConfirmed(28'000'000, 57'000'000);
}

TEST_F(StoreWindowTest, TheCoinsOfAPurchaseFlyOnceTheGameHasCaughtUpWithHisOtherDevice) {
    StartAsPayer();
    BuyAfterPlayOnOtherDevice();
    EXPECT_EQ(Coins() - ShownCoins(), 19'000'000) << "they are on their way to the counter";
    ExpectBackInTheLobby(20'000'000);
}

TEST_F(StoreWindowTest, TheStoreHearsWhatHisOtherDeviceHasPlayedBeforeHePays) {
    StartAsPayer();
    backend.Command("give Coins 5000000");
    OpenStore();
    Choose("CoinsSack"), Pay();
    ExpectConfirmed(14'000'000, 20'000'000);
    ExpectBackInTheLobby(20'000'000);
}

TEST_F(StoreWindowTest, ASaleThatEndsAsHeGoesToAMachineIsOverInTheStoreThere) {
    StartAsPayer();
    Arrange({"sale HappyHour"});
    for (const char* command : {"sale none", "delay 1000"}) backend.Command(command);
    Stats()->RequestFetchStateIfInLobby();
    // Another call follows the fetch at once. So the client takes no balances from the fetch's reply, as they may be outdated, but it must
    // still take the sales.
    Stats()->OnOneTimePopupDisplayed("Overtaker");
    Play("enter ScorchPepper \n backend heal \n wait idle");
    OpenStore();
    Play("expect StoreTile_CoinsSack/amountText 14,000,000");
    Choose("CoinsSack"), Pay();
    ExpectConfirmed(14'000'000, 15'000'000);
}

TEST_F(StoreWindowTest, ALatePurchasePaysWhatWasShownWhenItWasOrdered) {
    StartAsPayer();
    Arrange({"sale HappyHour", "vip 2"});
    OpenStore();
    Play("expect StoreTile_CoinsSack/amountText 31,500,000");
    Choose("CoinsSack");
    StepSeconds(1);
    Arrange({"sale none", "vip 0"}); // while the app store's dialog is open
    Press("pendingButton");
    ExpectError("PaymentPending", 1);
    Play("expect StoreTile_CoinsSack/amountText 14,000,000");
    EXPECT_FALSE(IsShown("specialEventTransform") || IsShown("vipBonusTransform"));
    Restart();
    ExpectConfirmed(31'500'000, 32'500'000);
    ExpectBackInTheLobby(32'500'000);
}

TEST_F(StoreWindowTest, AnOrderOfAnEarlierVersionPaysTheSaleOfItsTime) {
    SetSetting("LoyaltyAllowVIPCoinBonus", "false");
    StartAsPayer();
    Arrange({"sale usual"});
    List<std::int64_t> coins;
    for (const int hoursAgo : {0, 5, 10}) coins.Add(RedeemOrder("CoinsSack", ServerTime::UtcNow().AddHours(-hoursAgo))->AmountRewarded);
    EXPECT_THAT(coins, testing::UnorderedElementsAre(14'000'000, 14'000'000, 28'000'000)) << "one sale in three is for it";
}

TEST_F(StoreWindowTest, TheFirstPurchasesWheelIsAlsoForWhatHeOrderedBeforeIt) {
    Start();
    const DateTime now = ServerTime::UtcNow();
    for (const auto& [minute, hasWheel] : {std::pair(-5, true), {-3, false}, {-9, true}, {-7, false}, {0, false}})
        EXPECT_EQ(!RedeemOrder("CoinsSack", now.AddMinutes(minute))->FPBWheelId.empty(), hasWheel) << minute;
}

TEST_F(StoreWindowTest, ALateBonusSpinMultipliesThePackThatOfferedIt) {
    AddRows(R"({"StoreSales": [{"Id": "Other", "Multiplier": 2, "ProductIds": ["coins_3"]}]})");
    StartAsPayer();
    Arrange({"vip 5", "sale Other"});
    OpenStore();
    Choose("CoinsStack"), Pay(), Confirm();
    Play("wait 500ms \n expect SpecialOfferWithWheel/amountText 12M");
    Press("SpecialOfferWithWheel/buyButton"), Press("pendingButton"), Press("MainStoreView/closeButton");
    ExpectError("PaymentPending", 1);
    OpenStore();
    Choose("CoinsSack"), Pay(), Confirm();
    const std::int64_t before = Coins();
    backend.Command("wedge 1");
    Restart();
    AwaitWheel(), Collect();
    ExpectConfirmed(60'000'000, before + 60'000'000);
}

TEST_F(StoreWindowTest, ABundlesConfirmationNamesItsTitledParts) {
    AddRows(R"({"StoreProducts": [{"Id": "Plain"}, {"Id": "Titled", "BundledPurchaseTitle": "StoreTileNew"},
        {"Id": "Both", "ProductId": "both", "Price": 1, "Amount": 500, "IsActive": true, "RewardSystem": "Bundle", "BundledProductIds": "Plain&Titled"}]})");
    StartAsPayer();
    Store().RequestOpenStoreWindow(Product("Both"), true);
    Pay();
    Play("wait for confirmButton \n expect bundleTexts1 NEW");
    EXPECT_FALSE(IsShown("bundleTexts0") || IsShown("bundleTexts2"));
    ExpectConfirmed(500, 1'000'500);
    ExpectBackInTheLobby(1'000'500);

    Arrange({"paid 0", "sale none"});
    Store().RequestOpenStoreWindow(Product("Both"), true);
    Pay(), Confirm();
    Press("FirstPurchaseCongratsPopup/proceedButton");
    AwaitWheel(), Collect();
    Play("wait for confirmButton");
    EXPECT_FALSE(IsShown("bundleTransform")) << "the wheel has won coins alone";
}

TEST_F(StoreWindowTest, AnOffersStripShowsWhatIsLiveAndAHolidaysPointsApart) {
    SetSetting("HolidayEventCurrencyIds", "HolidayEventPoints");
    Start();
    const auto holiday = Impersonate<SwitchedHoliday, IHoliday>();
    const struct {
        bool isHoliday, isFirstPurchase;
        int tiles; // one each for VIP points, gems and, if it is his first purchase, a wheel
        const char* points;
    } cases[] = {{false, false, 2, ""}, {true, false, 2, "1,200"}, {true, true, 3, "1,200"}};
    const auto strip = Instantiate(R"({"component": "OfferRewardsView", "economyItemTemplate": "SmallRewardTile",
                                       "children": {"economyItemParent": {}, "holidayEventPoints": {"base": "label", "text": ""}}})");
    for (const auto& [isHoliday, isFirstPurchase, tiles, points] : cases) {
        holiday->isOn = isHoliday;
        const auto product = FromJson<StoreProductVO>(R"({"VIPPoints": 5, "RewardItems": "HolidayEventPoints~1200&Gems~2"})");
        strip->Get<OfferRewardsView>()->SetupActiveEventRewards(*product, isFirstPurchase);
        Step();
        EXPECT_EQ(product->HasHolidayRewards(), isHoliday);
        EXPECT_EQ(strip->Find("economyItemParent")->Children().Count(), tiles);
        EXPECT_EQ(strip->Find("holidayEventPoints")->Get<Label>()->Text(), points);
    }
}

TEST_F(StoreWindowTest, AClanMemberSharesAPurchaseOrDoesNot) {
    StartAsPayer();
    ScriptedClans::Register();
    const auto clan = Impersonate<SharingClan, IClanPurchaseShare>();
    OpenStore();
    Choose("CoinsSack"), Pay();
    Play("wait for clanShareButton");
    EXPECT_FALSE(IsShown("confirmButton"));
    Press("clanShareButton");
    Play("expect clanCoins/label 3,500 \n expect clanXP/label 100");
    Confirm();
    OpenStore();
    Choose("CoinsSack"), Pay(), Press("clanRejectButton");
    EXPECT_THAT(clan->reports, testing::ElementsAre("coins_3 14000000 25 3500", "coins_3 14000000 25 0"));
    EXPECT_TRUE(IsUsable());
}

TEST_F(StoreWindowTest, TheStoreKeepsTheScreenTurnedOverAnUprightMachineAndGivesItBack) {
    StartAsPayer();
    Play("enter PepperFiesta \n wait idle");
    OpenStore();
    backend.Command("fail 408 buyProduct");
    Choose("CoinsSack"), Pay(), Press("primaryButton");
    ExpectError("Forced failure");
    Play("wait for confirmButton");
    EXPECT_FALSE(GameEngine::IsPortrait());
    Confirm();
    EXPECT_TRUE(StepUntil(GameEngine::IsPortrait, 1));
    Play("wait 3s \n backend next lose \n tap spinButton \n wait 1s \n wait idle");
    EXPECT_GT(Coins(), 14'000'000);
    EXPECT_EQ(ShownCoins(), Coins());
    EXPECT_TRUE(IsInSync());
}

TEST_F(StoreWindowTest, TheTermsFollowTheirRules) {
    StartAsPayer();
    Arrange({"vip 1"});
    const auto row = [](std::string_view json) { return FromJson<StoreProductVO>(json); };
    EXPECT_EQ(row(R"({"Amount": 100})")->CoinsAt(MultiplierOf(*row("{}"), 1, 15)), 115);
    EXPECT_EQ(StoreManager::CurrentMultiplierForProduct(*row(R"({"RewardSystem": "offer"})")), Decimal(1));
    for (const auto& [price, xp] : {std::pair("0.25", 2), {"0.35", 4}})
        EXPECT_EQ(StoreManager::GetClanXpFromProductVo(*row(Format(R"({{"Price": {0}}})", price))), xp) << "halves go to the even";

    GameEngine::GetStateController<StoreState>()->Records().StoreSale = {
        Create<StoreSaleProductTO>(StoreSaleProductTO{"coins_3", 2, 1000, "Over"}),
        Create<StoreSaleProductTO>(StoreSaleProductTO{"coins_4", 1, 0, StoreSaleProductTO::NormalStore})};
    EXPECT_EQ(StoreManager::CurrentMultiplierForProduct(*Product("CoinsSack")).ToString(), "2.1") << "an ended sale still counts here";
    EXPECT_FALSE(StoreManager::GetStoreSaleForProduct(*Product("CoinsSack")) || StoreManager::ActiveStoreSaleProductTO());

    const auto festive = row(R"({"RewardItems": "Rose~3&Gems~1"})");
    const auto* holiday = GameEngine::FindService<IHoliday>();
    EXPECT_EQ(festive->HasHolidayRewards(), holiday && holiday->HasUseFor("Rose"));
    EXPECT_TRUE(festive->ActiveEventsRewardItems().Contains("Gems"));

    AddRows(R"({"StoreOffers": [{"Id": "Deal"}]})");
    StoreOfferTO offer{.OfferId = "Deal", .AssetId = "MainStoreView", .Product1Id = "CoinsSack"};
    EXPECT_TRUE(offer.CheckValidData());
    offer.Product3Id = "Nothing";
    EXPECT_FALSE(offer.CheckValidData());
    EXPECT_TRUE(WasLogged("Unable to display offer due to invalid Product3Id: Nothing"));
}

}
}
