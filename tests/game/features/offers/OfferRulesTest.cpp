/*
 * Checks the rules behind the offers without opening a popup: which offer is due, when its
 * countdown ends, which product a dynamic price picks and how a raffle grows. Tests write offers
 * into the store state or add table rows, set the clock, and then ask OfferSchedule,
 * DynamicProductSelector or RaffleManager directly. The fixture's cooldown of 60 minutes, its
 * level 6 and its priced products are the ground on which the expected values rest.
 */
#include "framework/core/time/ServerTime.h"
#include "game/features/offers/DynamicProductSelector.h"
#include "game/features/offers/OfferSchedule.h"
#include "game/features/offers/raffle/RaffleManager.h"
#include "game/features/store/StoreState.h"
#include "tests/game/features/store/StoreTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct OfferRulesTest : StoreTest {
    // Seconds since the epoch, the unit of the rows' StartTime and EndTime.
    static std::int64_t Now() { return DateTime::UtcNow().UnixMilliseconds() / 1000; }
    // Replaces all offers of the state. An offer without an asset gets that of the Welcome popup,
    // so a case need name only the fields it is about.
    static void Have(const List<StoreOfferTO>& offers) {
        GameEngine::GetStateController<StoreState>()->Records().StoreOffers = offers.Select([](StoreOfferTO offer) {
            if (offer.AssetId.empty()) offer.AssetId = "WelcomeOffer";
            return Create<StoreOfferTO>(offer);
        });
    }
    // Lets this many minutes pass, and shows the offer that is due then. Returns its id, or "none".
    static std::string NextAfter(double minutes) {
        WallClock::Advance(TimeSpan::FromMinutes(minutes));
        const Ptr<StoreOfferTO> offer = OfferSchedule::ShouldDisplaySpecialOffersV2();
        // Recording the display is what starts the cooldown and the offer's interval; a step that
        // returns "none" records nothing.
        if (offer) OfferSchedule::OnSpecialOfferDisplayed(*offer);
        return offer ? offer->OfferId : "none";
    }
    static std::string IdOf(const Ptr<StoreProductVO>& product) { return product ? product->Id : "none"; }

    void SetUp() override {
        SetSetting("StoreOfferPopupGlobalCooldownMinutes", 60);
        AddRows(R"({"StoreProducts": [{"Id": "a", "Price": 0.99}, {"Id": "b", "Price": 4.99}, {"Id": "c", "Price": 9.99},
                                      {"Id": "three", "Price": 3}, {"Id": "twenty", "Price": 20}, {"Id": "dime", "Price": 0.1}]})");
        Start();
        SetLevel(6);
    }
};

// The minutes add up to 0, 59, 60, 120, 180, 299 and 301. The cooldown blocks minute 59, then the
// unseen offers follow by priority, with JustForYou, which has none set, at the end. At 180 and
// 299 all have been seen and no interval is over; at 301 the 300 minutes of Hoard are.
TEST_F(OfferRulesTest, UnseenOffersComeByPriorityAndTheOthersAfterTheirIntervals) {
    Have({{.OfferId = "JustForYou", .DisplayInterVal = 1000},
          {.OfferId = "Raffle", .DisplayInterVal = 1000, .Priority = 2},
          {.OfferId = "Hoard", .DisplayInterVal = 300, .Priority = 1}});
    const std::pair<int, const char*> steps[] = {{0, "Hoard"}, {59, "none"},  {1, "Raffle"}, {60, "JustForYou"},
                                                 {60, "none"}, {119, "none"}, {2, "Hoard"}};
    for (const auto& [minutes, offer] : steps) EXPECT_EQ(NextAfter(minutes), offer) << minutes;
}

// Level 5 is one below the fixture's. With AlwaysShow the lower priority number wins each time:
// Welcome returns after 60 minutes in spite of its interval of 1000, and before Raffle, which has
// not been seen yet.
TEST_F(OfferRulesTest, ANewPlayerSeesOnlyWhatIsAlwaysShown) {
    SetLevel(5);
    Have({{.OfferId = "Hoard", .Priority = 1}});
    EXPECT_EQ(NextAfter(0), "none");
    Have({{.OfferId = "Hoard", .Priority = 1},
          {.OfferId = "Raffle", .Priority = 3, .AlwaysShow = true},
          {.OfferId = "Welcome", .DisplayInterVal = 1000, .Priority = 2, .AlwaysShow = true}});
    EXPECT_EQ(NextAfter(0), "Welcome");
    EXPECT_EQ(NextAfter(60), "Welcome");
}

TEST_F(OfferRulesTest, AnOfferThatIsOverBrokenOrOutOfSeasonIsNoCandidate) {
    // An offer is still chosen 10 seconds after its end but no longer after 16, so the period of
    // grace ends between the two.
    const std::pair<StoreOfferTO, bool> cases[] = {{{.OfferId = "Hoard", .EndTime = Now() - 10}, true},
                                                   {{.OfferId = "Hoard", .EndTime = Now() - 16}, false},
                                                   {{.OfferId = "Unknown"}, false},
                                                   {{.OfferId = "Hoard", .Product3Id = "unknown"}, false},
                                                   {{.OfferId = "RaidEnergy"}, false}};
    for (const auto& [offer, isChosen] : cases) {
        Have({offer});
        // Asks without recording a display, so no case puts the next one under the cooldown.
        EXPECT_EQ(bool(OfferSchedule::ShouldDisplaySpecialOffersV2()), isChosen) << ToJson(offer);
    }
}

// Each step adds a source that outranks the one before. A bare row has no end; a NewPlayer row
// ends 86400 seconds, one day, after the account was created; a Dynamic row ends on Sunday, 6
// January, and ignores the age that is still set.
TEST_F(OfferRulesTest, ACountdownRunsToTheRowsEndThePlayersAgeOrTheNextWeek) {
    const DateTime created = DateTime::Parse(ServerStats().Created).ToUniversalTime(), wednesday(2030, 1, 2, 10);
    const auto seconds = [](DateTime date) { return date.UnixMilliseconds() / 1000; };
    // Clears the drift so that server time equals the clock set on the next line.
    ServerTime::ClearServerDrift();
    WallClock::Set(wednesday);
    StoreOfferVO row;
    EXPECT_TRUE(OfferSchedule::EndOf(row).IsNone());
    row.OfferType = "NewPlayer", row.PlayerAgeMax = 86400;
    EXPECT_EQ(OfferSchedule::EndOf(row), created.AddDays(1));
    row.OfferType = "Dynamic";
    EXPECT_EQ(OfferSchedule::EndOf(row), DateTime(2030, 1, 6));
    // Only "friday" counts: "past" began a second ago, and "plain" is no event offer although it
    // would start sooner. Friday at 10:00 comes before Sunday, so the countdown is cut short.
    AddRows(Format(R"({{"StoreOffers": [{{"Id": "past", "IsEventOffer": true, "StartTime": {0}}}, {{"Id": "plain", "StartTime": {1}}},
                                       {{"Id": "friday", "IsEventOffer": true, "StartTime": {2}}}]}})",
                   seconds(wednesday) - 1, seconds(wednesday) + 1, seconds(wednesday.AddDays(2))));
    EXPECT_EQ(OfferSchedule::EndOf(row), wednesday.AddDays(2));
    // The row's own end wins even though it lies later than the event.
    row.EndTime = seconds(wednesday.AddDays(9));
    EXPECT_EQ(OfferSchedule::EndOf(row), wednesday.AddDays(9));
}

TEST_F(OfferRulesTest, APriceLevelIsChosenBesideWhatThePlayerPaid) {
    using enum RecentPurchaseAlgorithm;
    using S = PurchaseSelector;
    // A price of 3 lies 1.99 from b and 2.01 from a, so Same gives b, Above c and Below a. The
    // average of a, a and c is 3.99, which gives b again. Beyond either end the last level is
    // kept, as for twenty and dime. Without an algorithm the cheapest is chosen, without a
    // selector nothing.
    const std::tuple<const char*, RecentPurchaseAlgorithm, S, const char*> cases[] = {
        {"three", Average, S::Same, "b"},     {"three", Average, S::Above, "c"},
        {"three", Average, S::Below, "a"},    {"b", Average, S::Same, "b"},
        {"twenty", Average, S::Above, "c"},   {"dime", Average, S::Below, "a"},
        {"a&c", MostExpensive, S::Same, "c"}, {"a&c", LeastExpensive, S::Same, "a"},
        {"a&a&c", Average, S::Same, "b"},     {"c", None, S::Same, "a"},
        {"c", Average, S::None, "none"}};
    for (const auto& [history, algorithm, selector, chosen] : cases)
        EXPECT_EQ(IdOf(DynamicProductSelector::Select(DynamicProductSelector::ProductsOf(history),
                                                      DynamicProductSelector::ProductsOf("c&a&b"), algorithm, selector)),
                  chosen)
            << Format("{0} {1} {2}", history, algorithm, selector);
}

TEST_F(OfferRulesTest, RowsTakeTurnsAndSoDoTheLevelsOfAFlatHistory) {
    // Row 2 is not active and gets no turn. The first row also shows that the case of its
    // algorithm's name doesn't matter and that an unknown product is passed over.
    AddRows(R"({"DynamicStoreProductSelector": [
        {"Id": "1", "GroupId": "g", "IsActive": true, "ProductIds": "a&b&c&gone", "Algorithm": "mostExpensive", "Selector": "same", "DefaultProductId": "dime"},
        {"Id": "2", "GroupId": "g", "ProductIds": "twenty"},
        {"Id": "3", "GroupId": "g", "IsActive": true, "ProductIds": "a&b&c", "Algorithm": "LeastExpensive", "Selector": "Same", "DefaultProductId": "three"}]})");
    // The letters are the choices for counters 0 to 3. A flat history walks through its own level,
    // the one above and the one below; a varied one alternates between row 1, the dearest, and row
    // 3, the cheapest. With an unknown product in the history each row falls back to its default,
    // and a group without rows gives nothing.
    const std::tuple<const char*, const char*, const char*> cases[] = {{"g", "b&b&b", "b c a b"},
                                                                       {"g", "a&b&c", "c a c a"},
                                                                       {"g", "b&b&gone", "dime three dime three"},
                                                                       {"h", "b&b&b", "none none none none"}};
    for (const auto& [group, history, chosen] : cases) {
        StoreOfferVO offer;
        offer.DynamicPriceSelectorGroup = group;
        const auto select = [&](int counter) {
            return IdOf(DynamicProductSelector::Select(DynamicProductSelector::ProductsOf(history), offer, counter));
        };
        EXPECT_EQ(Text::Join(List{0, 1, 2, 3}.Select(select), " "), chosen) << history;
    }
}

TEST_F(OfferRulesTest, ARaffleNeedsAmountsTimesAndAProductAndGrowsEvenly) {
    // Product1 alone does not enable the raffle; a group that lists offerRaffle does, even beside
    // an unknown product.
    AddRows(R"({"DynamicStoreProductSelector": [{"Id": "1", "GroupId": "g", "ProductIds": "gone&offerRaffle"}]})");
    StoreOfferVO offer;
    offer.Product1 = "a", offer.RaffleSeedAmount = 1000, offer.RafflePrizeAmount = 11'000, offer.StartTime = 1000, offer.EndTime = 2000;
    EXPECT_FALSE(RaffleManager::IsRaffleEnabledForOffer(offer));
    offer.DynamicPriceSelectorGroup = "g";
    EXPECT_TRUE(RaffleManager::IsRaffleEnabledForOffer(offer));

    ServerTime::ClearServerDrift();
    WallClock::Set(DateTime::UnixEpoch().AddSeconds(1250));
    // At 1250 a quarter of the time from 1000 to 2000 has passed, so a quarter of the way from
    // 1000 to 11,000 is added: 1000 + 2500. The prize amount is the final total and not an
    // addition to the seed.
    EXPECT_EQ(RaffleManager::DisplayRaffleAmount(offer), 3500);
    // A start of zero counts as no start at all, and without one there is no raffle.
    offer.StartTime = 0;
    EXPECT_FALSE(RaffleManager::IsRaffleEnabledForOffer(offer));
}

}
}
