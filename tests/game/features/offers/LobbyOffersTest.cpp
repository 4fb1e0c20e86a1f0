/*
 * Plays the lobby's offer popups as a player would: offers are made live by backend commands,
 * opened, bought, refused, dismissed or left to expire, and the outcome is read from coins, live
 * offer ids, prices and analytics. The fixture gives two ways to a popup: Display asks the store
 * service for it by id, while Meet restarts the game and lets the lobby bring it up. Both return
 * only when the close button is there, so a test can press buttons straight away. Where raids or
 * holidays matter, OfferNeighbours replaces those services. Many tests end with IsUsable, which
 * they use to show that no popup has come back.
 */
#include "framework/services/assets/IAssetsManager.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/offers/OfferSchedule.h"
#include "game/features/raids/RaidsContract.h"
#include "game/features/social/SocialContract.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/store/StoreTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

// One object stands in for four services, and a test impersonates only the interfaces it needs.
// The raid event is active throughout, while the holiday follows isHoliday, so a test can switch
// it between two displays.
struct OfferNeighbours : Object, IRaids, ISocialIncentive, IHoliday, IHolidayOffers {
    bool IsEventActive() const override { return true; }
    void OnDailyLoginBonusShown() override {}
    void OnBigWin() override {}
    void OnLobbyContentShown() override {}
    void OnCoinOfferClosed() override { ++closedOffers; }
    // The pointer leads into this object, so it is valid only as long as the object lives.
    const Event* ActiveEvent() const override { return isHoliday ? &holiday : nullptr; }
    void RefreshAll() override {}
    // Completes before returning, so a caller never has to wait for loot boxes here.
    void RequestOwnedLootBoxesAndKeys(Delegate<void()> onComplete) override { onComplete(); }
    Ptr<IStorageItem> TakeFloatingText() override { return nullptr; }
    // There is one slot whatever key is asked for: a product stored under one key is returned for
    // every other, and a second store replaces the first.
    std::string CachedStoreProductId(std::string_view) override { return cached; }
    void CacheStoreProduct(std::string_view, std::string_view productId) override { cached = productId; }
    void Destroy() override {}

    Event holiday;
    std::string cached;
    int closedOffers = 0;
    bool isHoliday = false;
};

struct LobbyOffersTest : StoreTest {
    // Ids are joined by spaces in the order of LiveOffers, and the result is empty when nothing is
    // live. Comparing the whole text therefore also proves that no other offer is live.
    static std::string Live() {
        return Text::Join(OfferSchedule::LiveOffers().Select([](const auto& offer) { return offer->OfferId; }), " ");
    }
    static void Display(const std::string& offerId) {
        GameEngine::GetService<IStoreOffers>()->DisplayOfferPopup(offerId);
        Play("wait for windowContainer/closeButton \n wait 1s");
    }
    static void Dismiss() { Press("windowContainer/closeButton"); }
    static void PayAndLeaveTheStore() {
        Pay();
        Confirm();
        StepSeconds(3);
        // The store is closed only if it is on screen, so the helper serves purchases that end in
        // the store and those that don't.
        if (IsShown("MainStoreView")) Press("MainStoreView/closeButton");
    }
    // Restarts the game, so that the lobby shows this offer by itself.
    void Meet(std::string_view offerId) {
        backend.Command(Format("offers {0}", offerId));
        Restart();
        Play("wait for windowContainer/closeButton \n wait 1s");
    }

    void SetUp() override { StartAsPayer(); }
};

TEST_F(LobbyOffersTest, EveryKindOfOfferIsBoughtByTapping) {
    // Without a cooldown each restart can show the next offer at once; otherwise the first popup
    // would hold back the other six.
    SetSetting("StoreOfferPopupGlobalCooldownMinutes", 0);
    struct Case {
        // The field shows is a path below windowContainer followed by the text expected there, and
        // button is the path that is tapped to buy.
        const char *offer, *shows, *button;
        std::int64_t coins;
        // Tells whether the offer is still live after it has been bought, as the raffle and
        // JustForYou are.
        bool stays;
    };
    // TakeYourPick and DayAndNight read one card and buy the other, so their coins belong to the
    // tapped card and not to the text checked beside it.
    const Case cases[] = {{"Welcome", "originalAmountText 2,000,000", "buyButton", 10'000'000, false},
                          {"HappyHour", "vipText 500", "buyButton", 15'000'000, false},
                          {"Raffle", "priceText $4.99", "buyButton", 10'000'000, true},
                          {"TakeYourPick", "card0/amountText 7.5M", "card1/buyButton", 35'000'000, false},
                          {"DayAndNight", "card1/percentageText 180%", "card0/buyButton", 14'000'000, false},
                          {"JustForYou", "amountText 45,000,000", "buyButton", 45'000'000, true},
                          {"Hoard", "second/titleText 50 GEMS", "buyButton", 45'000'000, false}};
    for (const Case& one : cases) {
        SCOPED_TRACE(one.offer);
        Meet(one.offer);
        // Read after the restart, because the cases run on one player and the coins of earlier
        // purchases add up.
        const std::int64_t before = Coins();
        Play(Format("expect windowContainer/{0} \n tap windowContainer/{1}", one.shows, one.button));
        Pay();
        Play("wait for StorePurchasePopupView/confirmButton");
        EXPECT_EQ(Coins(), before + one.coins);
        EXPECT_EQ(Live(), one.stays ? one.offer : "");
        EXPECT_TRUE(IsInSync());
    }
    // Only the last purchase is confirmed; the earlier confirmations are left open and vanish with
    // the next restart. The scratcher follows from Hoard, so Hoard has to stay the last case.
    Confirm();
    Play("wait for ScratcherView/nextButton \n expect descriptionText " + Localized("ScratcherWinSourceStore"));
}

TEST_F(LobbyOffersTest, WhoComesAtTheSameHourEveryDayMeetsEachSaleAndNowAndThenTheHappyHour) {
    Arrange({"sale usual", "offers on"});
    Dictionary<std::string, int> days;
    for (int day = 0; day < 7; ++day) {
        Arrange({"clock +1d"});
        // Sale ids and the key "an offer" share one dictionary. The HappyHour counted here is a
        // sale, the one on the next line an offer.
        ++days.Ensure(StoreManager::StoreSale().First()->SaleId);
        // Adds 1 or 0 for the day, and creates the key even if the offer never comes. In seven
        // days it must come three times.
        days.Ensure("an offer") += Text::Contains(Live(), "HappyHour");
    }
    EXPECT_THAT(days.Keys(), testing::UnorderedElementsAre("HappyHour", "GoldRush", "Flash", "an offer"));
    EXPECT_EQ(days.Get("an offer"), 3);
}

TEST_F(LobbyOffersTest, ADynamicOfferIsBoughtAndTheCooldownKeepsTheNextAway) {
    Meet("JustForYou");
    // The recorder is put in once the popup is already up, so the click on the buy button is the
    // first event it holds.
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Tap("windowContainer/buyButton");
    EXPECT_THAT(analytics->Take(), testing::StartsWith("offer_buy_click offer_id='JustForYou' product_id='offerYou1'"));
    PayAndLeaveTheStore();
    EXPECT_TRUE(IsUsable());

    // This restart falls within the cooldown, so the lobby must stay without a popup. Half an hour
    // later the next one may come.
    Restart();
    EXPECT_TRUE(IsUsable());
    WallClock::Advance(TimeSpan::FromMinutes(30));
    Meet("JustForYou");
    EXPECT_EQ(TextOf("windowContainer/priceText"), "$4.99") << "the group's second row has its turn";
}

// Rows of a dynamic offer take turns, so a second display would normally change the price. During
// the holiday the product cached at the first display wins and the price stays $1.99; once the
// holiday is over the turn moves on to $4.99. The steps depend on this order, because the cache is
// filled by the first.
TEST_F(LobbyOffersTest, AHolidayKeepsTheDynamicProductThatItFirstGot) {
    const auto neighbours = Impersonate<OfferNeighbours, IHoliday, IHolidayOffers>();
    Arrange({"offers JustForYou"});
    for (const auto& [isHoliday, price] : {std::pair(true, "$1.99"), {true, "$1.99"}, {false, "$4.99"}}) {
        neighbours->isHoliday = isHoliday;
        Display("JustForYou");
        EXPECT_EQ(TextOf("windowContainer/priceText"), price);
        Dismiss();
    }
}

TEST_F(LobbyOffersTest, TheEnergyOfferIsDismissedWhenItsRaidEnds) {
    const auto neighbours = Impersonate<OfferNeighbours, IRaids, ISocialIncentive>();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Arrange({"offers RaidEnergy"});
    // Throws away what was recorded while arranging, since the text below is compared as a whole.
    analytics->Take();
    Display(OfferSchedule::ShouldDisplaySpecialOffersV2()->OfferId);
    Play("expect energyTextField 100");
    GameEngine::DispatchEvent(RaidsEvents::OnRaidsEventEnded);
    // The second end of the same raid finds the popup already dismissed, and must add neither
    // another dismiss event nor another call to OnCoinOfferClosed.
    GameEngine::DispatchEvent(RaidsEvents::OnRaidsEventEnded);
    EXPECT_EQ(analytics->Take(), "offer_displayed offer_id='RaidEnergy'\noffer_dismiss_click offer_id='RaidEnergy'");
    EXPECT_EQ(neighbours->closedOffers, 1);
    EXPECT_TRUE(IsUsable());
}

// The raid event is active from the start, so only the player's own ledger decides. LastPlayed
// makes him someone who has raided, and a stock of 5 counts as short.
TEST_F(LobbyOffersTest, TheLobbyOffersEnergyOnlyToARaiderWhoIsShortOfIt) {
    const auto neighbours = Impersonate<OfferNeighbours, IRaids, ISocialIncentive>();
    SetLevel(10);
    Arrange({"offers on"});
    EXPECT_FALSE(OfferSchedule::ShouldDisplaySpecialOffersV2()) << "he has never raided";
    Arrange({"give RaidEnergy 1", "set RaidLedger.LastPlayed 1"});
    EXPECT_FALSE(OfferSchedule::ShouldDisplaySpecialOffersV2()) << "he has enough";
    Arrange({R"(set RaidLedger.Items {"RaidEnergy":5})"});
    // Stops the test on null, because the next line dereferences the offer.
    ASSERT_TRUE(OfferSchedule::ShouldDisplaySpecialOffersV2());
    EXPECT_EQ(OfferSchedule::ShouldDisplaySpecialOffersV2()->OfferId, "RaidEnergy");
}

TEST_F(LobbyOffersTest, AnOfferWhoseAssetIsNoPopupLeavesTheLobbyUsable) {
    AddRows(R"({"StoreOffers": [{"Id": "odd", "IsActive": true, "AssetId": "OfferCard", "Product1": "offerDay"}]})");
    backend.Command("offers odd");
    Restart();
    EXPECT_TRUE(IsUsable());
    // A popup that could not be shown must not start the cooldown, or it would hold back the next
    // offer for nothing.
    EXPECT_FALSE(OfferSchedule::IsOfferPopupOnGlobalCooldown());
}

TEST_F(LobbyOffersTest, AnOfferThatIsNotOnTheDeviceIsFetchedForAnotherTime) {
    AddRows(R"({"StoreOffers": [{"Id": "far", "IsActive": true, "AssetId": "KittyCrownScreen", "Product1": "offerDay"}]})");
    // If the asset were on the device already, the wait for it below would prove nothing.
    ASSERT_FALSE(GameEngine::AssetsManager()->IsAssetCached("KittyCrownScreen"));
    backend.Command("offers far");
    Restart();
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(StepUntil([] { return GameEngine::AssetsManager()->IsAssetCached("KittyCrownScreen"); }));
    EXPECT_FALSE(OfferSchedule::IsOfferPopupOnGlobalCooldown());
}

TEST_F(LobbyOffersTest, NewsLeadToAnOfferThePiggyBankAndThePass) {
    Arrange({"offers Welcome", "pass on"});
    // The offer is copied to JSON while it is live and then switched off, so that the popup can
    // come only from the news and not from the lobby's own choice.
    const JsonValue offer = JsonValueOf(*OfferSchedule::LiveOffers().First());
    backend.Command("offers off");
    // The buttons are pressed in this order to get back to the lobby; the pass needs two.
    const std::pair<const char*, List<const char*>> cases[] = {{"Offer", {"WelcomeOffer/closeButton"}},
                                                               {"PiggyBank", {"PiggyBankView/closeButton"}},
                                                               {"GamePass", {"continueButton", "GamePassView/closeButton"}}};
    for (const auto& [action, buttons] : cases) {
        SCOPED_TRACE(action);
        backend.Command(Format("news {0} {1}", action, JsonValue::Object({{"PrimaryAction", action}, {"OfferTO", offer}}).ToText()));
        Restart();
        Press("cta");
        for (const char* button : buttons) Press(button);
        EXPECT_TRUE(IsUsable());
    }
}

TEST_F(LobbyOffersTest, TheBackendOffersByAgeAndPaymentsAndAgainInTheNextRun) {
    // Splits the ids, so that only a whole id matches and not a part of a longer one.
    const auto has = [](std::string_view offerId) { return Text::Split(Live(), ' ').Contains(std::string(offerId)); };
    Arrange({"offers on"});
    EXPECT_EQ(Live(), "RaidEnergy");
    Arrange({"clock +10m", "paid 0"});
    EXPECT_TRUE(has("Welcome") && has("Raffle") && has("JustForYou")) << Live();
    for (int day = 0; day < 3; ++day) {
        Arrange({"clock +1d"});
        EXPECT_FALSE(has("DayAndNight")) << "it is for those who have paid";
    }
    EXPECT_FALSE(has("Welcome"));

    Arrange({"paid 100", "offers HappyHour"});
    Display("HappyHour");
    Tap("windowContainer/buyButton");
    PayAndLeaveTheStore();
    Arrange({});
    EXPECT_EQ(Live(), "");
    Arrange({"clock +7h"});
    EXPECT_EQ(Live(), "HappyHour");
    // Both orders pay their 15,000,000 coins. The one dated seven hours back belongs to the
    // earlier run and leaves the present one live; the one dated now uses it up. The other way
    // round, the offer would be gone before the late payment was checked.
    for (const auto& [hours, live] : {std::pair(-7, "HappyHour"), {0, ""}}) {
        EXPECT_EQ(RedeemOrder("offerHappyHour", ServerTime::UtcNow().AddHours(hours))->AmountRewarded, 15'000'000);
        Arrange({});
        EXPECT_EQ(Live(), live) << "a late payment is for the run in which he ordered";
    }
}

TEST_F(LobbyOffersTest, TheRaffleIsReachedFromTheInboxCountsTicketsAndPaysOnce) {
    // Opens the info view, reads the count and closes the view again, so the raffle popup is left
    // as it was found.
    const auto tickets = [] {
        Press("raffleView/infoButton");
        Play("wait for RaffleInfoView/closeButton");
        const std::string count = TextOf("totalTicketsAmount");
        Press("RaffleInfoView/closeButton");
        return count;
    };
    Arrange({"offers Raffle"});
    Press("inboxButton");
    Press("message1/actionButton");
    EXPECT_EQ(tickets(), "0");
    const std::string prize = TextOf("raffleTicker");
    StepSeconds(1);
    EXPECT_NE(TextOf("raffleTicker"), prize);
    Press("windowContainer/buyButton");
    Pay();
    Play("wait 2s \n expect youPurchasedText You've received 5 raffle tickets and");
    Confirm();
    StepSeconds(3);
    Display("Raffle");
    EXPECT_EQ(tickets(), "5");
    Dismiss();

    // The label stays at 3 after the second week, so the raffle that has ended adds no further
    // message.
    for (const char* wait : {"clock +7d", "clock +7d"}) {
        Arrange({wait});
        Play("expect inboxNotificationContainer/label 3");
    }
    Display("Raffle");
    EXPECT_EQ(tickets(), "0");

    backend.Command("fail 13 raffleService");
    // Pressed directly and not through the tickets helper, which would wait for an info view that
    // must not open here.
    Press("raffleView/infoButton");
    StepSeconds(2);
    ExpectError("OnGetOwnedRaffleTickets had an error"), ForgetErrors();
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());
    EXPECT_FALSE(IsShown("RaffleInfoView"));
}

TEST_F(LobbyOffersTest, WhosePaymentIsRefusedFindsTheOfferAgainBehindTheStore) {
    // Expects the popup to be open. After a refusal it is back once the store is closed, which is
    // what lets the next call press its buy button.
    const auto order = [this](const char* button, const char* error) {
        Press("windowContainer/buyButton");
        Press(button);
        ExpectError(error, 1);
        Press("MainStoreView/closeButton");
        StepSeconds(1);
    };
    for (const char* offer : {"HappyHour", "JustForYou"}) {
        Arrange({Format("offers {0}", offer)});
        Display(offer);
        // JustForYou changes its price when its rows move on, so an equal price after two refusals
        // shows that neither used up a turn. A pending payment counts as an order, and the popup
        // stays away.
        const std::string price = TextOf("windowContainer/priceText");
        order("failButton", "PaymentDeclined");
        order("cancelButton", "UserCancelled");
        EXPECT_EQ(TextOf("windowContainer/priceText"), price);
        order("pendingButton", "PaymentPending");
        EXPECT_TRUE(IsUsable()) << "he has ordered it";
    }
}

TEST_F(LobbyOffersTest, WhoComparesAnOfferWithTheStoresPacksComesBackToItUnlessHeBuysThere) {
    Arrange({"offers HappyHour"});
    Display("HappyHour");
    OpenStore();
    EXPECT_FALSE(IsShown("HappyHourOffer"));
    Press("MainStoreView/closeButton");
    Play("wait for HappyHourOffer/closeButton \n wait 1s");
    OpenStore();
    Press("StoreTile_CoinsHandful/buyButton");
    PayAndLeaveTheStore();
    StepSeconds(1);
    EXPECT_TRUE(IsUsable());

    // A popup that the player closes himself stays closed, in contrast to one that opening the
    // store had put aside.
    Display("HappyHour");
    Dismiss();
    StepSeconds(1);
    EXPECT_TRUE(IsUsable());
}

TEST_F(LobbyOffersTest, WhoStopsTryingToGetWhatHeHasPaidForIsNotOfferedItAgain) {
    Arrange({"offers HappyHour"});
    Display("HappyHour");
    Press("windowContainer/buyButton");
    // Set before paying, so that the payment goes through and the request for the product fails.
    backend.Command("fail 408 buyProduct");
    Pay();
    Press("window/closeButton"), Press("primaryButton"), Press("MainStoreView/closeButton");
    ExpectError("Forced failure");
    StepSeconds(1);
    EXPECT_TRUE(IsUsable());
}

TEST_F(LobbyOffersTest, WhosePurchaseIsConfirmedBeforeItsCoinsHaveComeIsNotOfferedItAgain) {
    Arrange({"offers HappyHour"});
    Display("HappyHour");
    Press("windowContainer/buyButton");
    backend.Command("fail silence fetchPlayer");
    PayAndLoseTheReply();
    // The expected balance is the 15,000,000 coins of HappyHour on top of 1,000,000. The
    // confirmation shows it although fetchPlayer does not answer; the lobby's own counter may
    // catch up later.
    Play("wait for confirmButton \n wait 2100ms \n expect StorePurchasePopupView/balance/label 16,000,000");
    Confirm();
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(StepUntil([] { return ShownCoins() == 16'000'000; }, 60));
    ForgetErrors();
}

TEST_F(LobbyOffersTest, APiggyDealThatIsStillOpenAtItsEndPromisesItsPriceNoLonger) {
    Arrange({"offers PiggyDeal"});
    Display("PiggyDeal");
    // Moves the clock to the very second at which the deal ends, with the popup still open. It has
    // to disappear by itself, without a press.
    WallClock::Set(DateTime::UnixEpoch().AddSeconds(OfferSchedule::PiggyBankOffer()->EndTime));
    Play("wait gone PiggyBankOffer within 2s");
    EXPECT_TRUE(IsUsable());
}

}
}
