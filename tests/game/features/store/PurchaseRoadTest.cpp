#include "engine/platform/Device.h"
#include "engine/ui/controls/Button.h"
#include "framework/services/gateway/BaseRemoteService.h"
#include "framework/services/gateway/IGateway.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/features/store/PurchaseFlow.h"
#include "game/features/store/StoreProductsConfigController.h"
#include "tests/game/features/store/StoreTest.h"

namespace Com::Velquor::Corvane {
namespace {

using End = PurchaseFlow::End;

constexpr std::int64_t SackCoins = 14'000'000;

// Purchases without the store's window. Each sack of coins pays the same, as this player gets no bonus: neither that of a first purchase
// nor that of a VIP.
struct PurchaseRoadTest : StoreTest {
    void SetUp() override {
        SetSetting("LoyaltyAllowVIPCoinBonus", "false");
        StartAsPayer();
        before = Coins();
    }

    void Buy(std::string_view productId = "CoinsSack", std::string_view email = {}) {
        ended.reset();
        backend.Core().SetLatestPlayerId(CorvaneEngine::PlayerId());
        PurchaseFlow::Buy(Product(productId),
                          {.onSuccess = {this, [this] { ++successes; }}, .onEnded = {this, [this](End end) { ended = end; }}}, email);
    }
    // Restarts, and lets the lobby finish an interrupted purchase. The confirmation appears only if there was one.
    void StartAgain() {
        const bool isAnyLeft = IsAnyPurchaseUnfinished();
        Restart();
        StepSeconds(2);
        EXPECT_EQ(IsShown("StorePurchasePopupView"), isAnyLeft);
        if (isAnyLeft) Confirm();
    }
    void ExpectSacks(int count) {
        EXPECT_EQ(Coins(), before + count * SackCoins);
        EXPECT_EQ(ServerStats().TotalPayments, 100 + count * 999);
        EXPECT_TRUE(IsInSync());
        EXPECT_FALSE(IsAnyPurchaseUnfinished());
        EXPECT_FALSE(Store().HasTransaction() || Store().HasPendingProduct());
        EXPECT_TRUE(IsUsable());
    }

    // Sends a receipt to the backend without the client's store, and returns the result code.
    int Redeem(const std::string& productId, const std::string& receipt, const std::string& transactionId) {
        int code = -1;
        const RemoteServiceCallback note(this, [&](Ptr<IRemoteService> service) { code = service->Response()->ResultCode; });
        GameEngine::Gateway()->InvokeService(Create<BaseRemoteService<BaseServiceResponse>>(
            "StoreService", "buyProduct", ServiceFields::WithPlayer({"1", "Android", productId, receipt, transactionId}), note, note));
        StepSeconds(1);
        ForgetErrors();
        return code;
    }

    std::int64_t before = 0;
    int successes = 0;
    std::optional<End> ended;
};

TEST_F(PurchaseRoadTest, APurchaseIsAnnouncedBeforeItIsFinishedAtTheAppStore) {
    bool wasStillOpen = false;
    GameEngine::AddEventListener(StoreEvents::OnPurchaseSuccess,
                                 {this, [&] { wasStillOpen = Store().HasTransaction() && IsAnyPurchaseUnfinished(); }});
    Buy();
    Play("expect StoreSpinner \n expect StandInPurchaseDialog/priceText $9.99");
    Buy("CoinsHoard");
    ExpectError("An ongoing purchase is already in place! Previous Transaction coins_3", 1);
    EXPECT_EQ(ended, End::Refused);

    Pay();
    StepSeconds(1);
    EXPECT_EQ(successes, 1);
    EXPECT_TRUE(wasStillOpen);
    EXPECT_EQ(Stats()->TotalPayments(), 1099);
    EXPECT_EQ(Stats()->VIPStatusTO()->CurrentVIPPoint, 1000);
    ExpectSacks(1);
}

TEST_F(PurchaseRoadTest, AClientKilledAtAnyStepGetsWhatItPaidForOnce) {
    Buy();
    Play("wait for payButton");
    StartAgain();
    ExpectSacks(0);

    int paid = 0, grantedBeforeTheKill = 0;
    for (const auto& [frames, isReplySlow] : {std::pair(0, false), {1, false}, {2, false}, {30, false}, {10, true}}) {
        SCOPED_TRACE(frames);
        backend.Command(isReplySlow ? "delay 1000" : "heal");
        Buy(), Pay(), ++paid;
        Step(frames);
        grantedBeforeTheKill += ServerStats().RegularCurrency == before + paid * SackCoins && IsAnyPurchaseUnfinished();
        backend.Command("heal");
        StartAgain();
        ForgetErrors();
        ExpectSacks(paid);
    }
    EXPECT_GT(grantedBeforeTheKill, 0) << "one kill came between the grant and its reply";
}

TEST_F(PurchaseRoadTest, AClientKilledWhileItFinishesAnInterruptedPurchaseGetsItOnce) {
    int paid = 0;
    for (const int frames : {0, 1, 2, 3}) {
        SCOPED_TRACE(frames);
        Buy(), Press("pendingButton"), ++paid;
        EXPECT_EQ(ended, End::Ordered);
        Kill(), Launch();
        ASSERT_TRUE(StepUntil([] { return GameEngine::HasService<StoreManager>() && Store().HasTransaction(); }, 20));
        Step(frames);
        StartAgain();
        ForgetErrors();
        ExpectSacks(paid);
    }
}

TEST_F(PurchaseRoadTest, ABackendKilledAtAnyStepPaysOnce) {
    int paid = 0;
    for (const int frames : {0, 1, 2, 3}) {
        SCOPED_TRACE(frames);
        Buy(), Pay(), ++paid;
        Step(frames);
        backend.Kill();
        StepSeconds(0.5);
        backend.Start();
        ASSERT_TRUE(StepUntil([&] { return successes == paid; }));
        ForgetErrors();
        ExpectSacks(paid);
        backend.Core().SetLatestPlayerId(CorvaneEngine::PlayerId());
        Arrange({"vip 0"}); // the restarted backend doesn't know the test's setting that switches the VIP bonus off
    }

    Buy(), Pay();
    backend.Kill();
    Play("wait for primaryButton within 200s"); // the popup about the broken connection
    backend.Start();
    StartAgain();
    ForgetErrors();
    ExpectSacks(paid + 1);
}

TEST_F(PurchaseRoadTest, ALostReplyPaysOnceWhereverAFetchStandsInItsBatch) {
    enum class Fetch { None, Before, After };
    int paid = 0;
    for (const auto& [fault, fetch] :
         {std::pair("lose", Fetch::None), {"cut", Fetch::None}, {"damage", Fetch::Before}, {"damage", Fetch::After}}) {
        SCOPED_TRACE(paid);
        Buy(), ++paid;
        Play("wait for payButton");
        backend.Command(Format("fail {0} buyProduct", fault));
        backend.ForgetRequests();
        if (fetch == Fetch::Before) Stats()->RequestFetchStateIfInLobby();
        ScriptPlayer::FindShown("payButton")->Get<Button>()->OnClick()();
        if (fetch == Fetch::After) Stats()->RequestFetchStateIfInLobby();

        ASSERT_TRUE(StepUntil([] { return !Store().HasTransaction(); }));
        EXPECT_EQ(backend.CountRequests("buyProduct"), 2);
        EXPECT_EQ(backend.Batches().First().Count(), fetch == Fetch::None ? 1 : 2);
        EXPECT_EQ(successes, paid);
        ForgetErrors();
        ExpectSacks(paid);
    }
}

TEST_F(PurchaseRoadTest, CoinsThatOnlyAFetchTellsOfReachAMachinesPlayerInTheLobby) {
    Play("enter SavannaHunt \n wait idle");
    Buy(), PayAndLoseTheReply();
    Buy(), Pay(), StepSeconds(1);
    EXPECT_EQ(Coins(), before + SackCoins);
    Play("leave \n wait 2s");
    ExpectSacks(2);
}

TEST_F(PurchaseRoadTest, AUsedForgedOrForeignReceiptGrantsNothing) {
    const StandInReceipt good{ApplicationIdentifier, "coins_3", "t1", CorvaneEngine::PlayerId()};
    const auto with = [&](std::string StandInReceipt::*field, const char* value) {
        StandInReceipt changed = good;
        changed.*field = value;
        return changed.Signed();
    };
    const std::string signature = good.Signed().substr(good.Signed().find('.')), dearer = with(&StandInReceipt::ProductId, "coins_6");
    const struct {
        const char *what, *productId;
        std::string receipt;
        const char* transactionId;
        int code;
    } refused[] = {{"nonsense", "CoinsSack", "paid, honestly", "t1", 406},
                   {"changed after signing", "CoinsFortune", dearer.substr(0, dearer.find('.')) + signature, "t1", 406},
                   {"of another product", "CoinsFortune", good.Signed(), "t1", 403},
                   {"of another player", "CoinsSack", with(&StandInReceipt::BuyerId, "somebody"), "t1", 403},
                   {"of another game", "CoinsSack", with(&StandInReceipt::ApplicationId, "com.other"), "t1", 403},
                   {"under another transaction", "CoinsSack", good.Signed(), "t2", 403},
                   {"claimed as free", "CoinsSack", "2026-01-01T00:00:00.0000000Z", "Free-1", 406},
                   {"for no product", "Nothing", good.Signed(), "t1", 402}};
    for (const auto& row : refused) EXPECT_EQ(Redeem(row.productId, row.receipt, row.transactionId), row.code) << row.what;
    ExpectSacks(0);

    EXPECT_EQ(Redeem("CoinsSack", good.Signed(), "t1"), 0);
    Redeem("CoinsSack", good.Signed(), "t1");
    Arrange({});
    backend.Kill(), backend.Start();
    EXPECT_EQ(Redeem("CoinsSack", good.Signed(), "t1"), 413);
    ExpectSacks(1);
}

TEST_F(PurchaseRoadTest, APaidPurchaseComesEvenIfAnotherVersionHasWrittenItsTerms) {
    const StandInReceipt order{ApplicationIdentifier, "coins_3", "t1", CorvaneEngine::PlayerId(), 0, R"({"SaleMultiplier":"none"})"};
    EXPECT_EQ(Redeem("CoinsSack", order.Signed(), "t1"), 0);
    Arrange({});
    ExpectSacks(1);
}

TEST_F(PurchaseRoadTest, WhatEndsAtTheAppStoreEndsQuietly) {
    for (const auto& [button, reason] : {std::pair("cancelButton", "[UserCancelled]"), {"failButton", "[PaymentDeclined]"}}) {
        Buy(), Press(button);
        ExpectError(reason, 1);
        EXPECT_EQ(ended, End::Declined);
        ExpectSacks(0);
    }
    Buy("CoinsKingdom");
    ExpectError("Failed to create a transaction", 1);
    EXPECT_EQ(ended, End::Refused);
    EXPECT_EQ(backend.CountRequests("buyProduct"), 0);
    ExpectSacks(0);
}

TEST_F(PurchaseRoadTest, ARefusedAwardOffersSupportAndIsRetriedWithItsEmail) {
    backend.Command("fail 408 buyProduct");
    Buy("CoinsSack", "kit@corvane.example"), Pay();
    Press("secondaryButton");
    EXPECT_THAT(Device::OpenedAddresses().Last(), testing::MatchesRegex(".*purchases\\?T=PF&PID=.+&TID=.{36}&PT=100"));
    Press("window/closeButton");
    EXPECT_EQ(PopupTitle(), Localized("StoreConfirmCancelPurchaseTitle"));
    Press("secondaryButton");
    EXPECT_EQ(PopupTitle(), Localized("StorePurchaseFailedTitle"));
    Press("primaryButton");
    ForgetErrors();
    StepSeconds(1);
    EXPECT_EQ(backend.CountRequests("buyProductWithEmail"), 2);
    ExpectSacks(1);

    Buy(), Pay(), StepSeconds(1);
    EXPECT_EQ(backend.CountRequests("buyProductWithEmail"), 2) << "a purchase without an address forgets the last";
    ExpectSacks(2);
}

TEST_F(PurchaseRoadTest, APurchaseThatIsGivenUpComesAgainUntilItIsGivenUpThere) {
    const auto giveUp = [] { Press("window/closeButton"), Press("primaryButton"); };
    backend.Command("fail 408 buyProduct");
    Buy(), Pay(), giveUp();
    EXPECT_EQ(ended, End::GivenUp);
    EXPECT_TRUE(IsUsable());
    StartAgain();
    ExpectSacks(1);

    backend.Command("fail 408 buyProduct 2");
    Buy(), Pay(), giveUp();
    Restart();
    giveUp();
    Press("MainStoreView/closeButton");
    ForgetErrors();
    ExpectSacks(1);
}

TEST_F(PurchaseRoadTest, SeveralUnfinishedPurchasesAllArriveAtTheNextStartButTheOneGivenUp) {
    for (const char* product : {"CoinsFortune", "CoinsSack", "CoinsSack", "CoinsSack", "CoinsSack"}) Buy(product), Press("pendingButton");
    ExpectError("PaymentPending", 5);
    backend.Command("fail 408 buyProduct");
    Restart();
    Press("window/closeButton"), Press("primaryButton"), Press("MainStoreView/closeButton");
    ExpectError("Forced failure");
    for (int sack = 0; sack < 4; ++sack) Confirm();
    ExpectSacks(4);
}

TEST_F(PurchaseRoadTest, AnOlderPurchaseThatIsApprovedWhileHeBuysWaitsItsTurn) {
    const StandInReceipt older{ApplicationIdentifier, "coins_3", "older", CorvaneEngine::PlayerId()};
    Buy("CoinsHoard");
    static_cast<IAppStoreListener&>(Store()).ProcessPurchase(
        Create<AppStoreProduct>(AppStoreProduct{older.ProductId, older.TransactionId, older.Signed()}));
    Pay(), StepSeconds(1);
    EXPECT_EQ(successes, 1);
    before = Coins();
    Home()->ContinueQueueOrShowContent();
    Confirm();
    EXPECT_EQ(Coins(), before + SackCoins);
    EXPECT_TRUE(IsInSync() && !Store().HasPendingProduct());
}

TEST_F(PurchaseRoadTest, EachUnfinishedPurchaseIsFinishedInTheWindowThatSellsIt) {
    const auto multiplier = GameEngine::GetConfigController<StoreProductsConfigController>()->GetSortedDailyRewardsProducts().First();
    for (const std::string& product : List<std::string>{"piggyBank1", "CoinsSack", multiplier->Id, "CoinsSack"})
        Buy(product), Press("pendingButton");
    ExpectError("PaymentPending", 4);
    Stats()->OnOneTimePopupDisplayed("MultipliersIntro");
    StepSeconds(1);
    Restart();
    Play("wait for PiggyBankView \n wait gone PiggyBankView within 40s");
    Press("PiggyBankUpgradePopup/continueButton");
    Confirm();
    Play("wait for DailyRewardsView/closeButton \n wait 2s");
    EXPECT_FALSE(Store().IsStoreOpen());
    EXPECT_EQ(ServerStats().TotalPayments, 100 + 299 + 999 + std::lround(multiplier->Price * 100));
    Store().UpdateStoreShowTimeAfterDailyRewards();
    Press("DailyRewardsView/closeButton");
    Confirm();
    EXPECT_EQ(Coins(), before + 3'000'000 + 2 * SackCoins);
    EXPECT_FALSE(IsAnyPurchaseUnfinished());
    EXPECT_TRUE(IsUsable());
}

TEST_F(PurchaseRoadTest, SomeKindsPayOnlyTheirItemsAndNoKindIsFreeUnasked) {
    AddRows(R"({"StoreProducts": [
        {"Id": "Link", "ProductId": "link", "IsActive": true, "Price": 4, "Amount": 900, "RewardSystem": "ChainSales", "RewardItems": "Coins~70&Gems~2"},
        {"Id": "Gift", "ProductId": "gift", "IsActive": true, "Price": 0.000001, "Amount": 900}]})");
    Restart();
    EXPECT_EQ(Store().PriceText(*Product("Link")), "$4");
    EXPECT_EQ(Store().PriceText(*Product("Gift")), "FREE");
    EXPECT_EQ(Store().PriceText(*Product("CoinsKingdom")), "$199.99");
    Buy("Link"), Pay(), StepSeconds(1);
    EXPECT_EQ(Coins(), before + 70);
    EXPECT_EQ(Stats()->PremiumCurrency(), 2);

    Buy("Gift");
    StepSeconds(0.4);
    EXPECT_EQ(backend.CountRequests("Free-"), 0);
    StepSeconds(0.5);
    EXPECT_EQ(backend.CountRequests("Free-"), 1);
    EXPECT_EQ(PopupTitle(), Localized("StorePurchaseFailedTitle"));
    ForgetErrors();
    EXPECT_EQ(Coins(), before + 70);
    EXPECT_TRUE(IsInSync());
}

TEST_F(PurchaseRoadTest, WithoutAnAppStoreTheGameStartsAndAPurchaseSaysWhyItFails) {
    Files::Write(StandInAppStore::PathOf(CorvaneEngine::PlayerId()), "{ damaged");
    Restart();
    ExpectError("IAP Manager initialize error: [PurchasingUnavailable]", 1);
    ExpectError("Failed to initialize IAP manager", 1);
    OpenStore();
    Choose("CoinsSack");
    StepSeconds(0.5);
    ExpectError("OnPurchaseFailed: [PurchasingUnavailable]", 1);
    EXPECT_EQ(PopupTitle(), Localized("StoreUnreachableTitle"));
    Press("primaryButton");
    Press("MainStoreView/closeButton");
    ExpectSacks(0);
}

TEST_F(PurchaseRoadTest, OutsideProductionTheAppStoreKnowsAProductUnderTheGamesName) {
    AppBuildSettings::Get().ActiveEnvironment = "QA1";
    EXPECT_EQ(Store().GetStoreProductIdFromVO(*Product("CoinsSack")), "com.velquor.corvane.coins_3");
    EXPECT_EQ(Cast<StoreProductVO>(Store().GetVOFromProduct({.StoreSpecificId = "x.y.coins_3"})), Product("CoinsSack"));
    EXPECT_EQ(Redeem("CoinsSack",
                     StandInReceipt{ApplicationIdentifier, "com.velquor.corvane.coins_3", "t", CorvaneEngine::PlayerId()}.Signed(), "t"),
              0);
    AppBuildSettings::Get().ActiveEnvironment = "PROD";
    EXPECT_FALSE(Store().GetVOFromProduct({.StoreSpecificId = "x.y.coins_3"}));
}

}
}
