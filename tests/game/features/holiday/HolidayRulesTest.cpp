#include "game/features/holiday/seasonmap/SeasonMapRecords.h"
#include "game/features/holiday/windows/ExchangePopups.h"
#include "game/features/store/StoreRecords.h"
#include "game/lobby/tiles/menu/MenuTiles.h"
#include "tests/game/features/holiday/HolidayTest.h"
#include "tests/game/features/store/StoreTest.h"

namespace Com::Velquor::Corvane {
namespace {

using HolidayRulesTest = HolidayTest;

Ptr<CatalogItemsVO> CatalogItem(int maxCoins, int boost = 0) {
    const auto item = Create<CatalogItemsVO>();
    item->CoinDropWeight = Format("{0}~1", maxCoins), item->CoinBoostPercent = boost;
    return item;
}

TEST(HolidayTotalTest, TheHighestBoostRaisesAllAndAHalfGoesToTheEvenNeighbour) {
    EXPECT_EQ(RedeemMaxHolidayEventPopup::TotalReward({{CatalogItem(1000, 5), 3}, {CatalogItem(4000, 15), 2}}), 12'650);
    EXPECT_EQ(RedeemMaxHolidayEventPopup::TotalReward({{CatalogItem(3, 50)}}), 4);
    EXPECT_EQ(RedeemMaxHolidayEventPopup::TotalReward({{CatalogItem(5, 50)}}), 8);
}

TEST_F(HolidayRulesTest, WhatPointsAndKeepsakesCanBuy) {
    AddRows(R"({"CatalogItems": [{"Id": "Bouquet", "GroupId": "Sweethearts", "Cost1Item": "Rose", "Cost1Amount": 5, "Cost1MaxQuantity": 99,
                                  "CoinDropWeight": "5000~1"}]})");
    StartIn(2, {"Rose 95"});
    const auto purchases = Inventory().CreateMaxPurchaseDictionary(*HolidayEventsManager::ActiveHolidayEvent());
    ASSERT_EQ(purchases.Count(), 1);
    EXPECT_EQ(purchases[0].item->Id, "Bouquet");

    CatalogItemsVO item = *purchases[0].item;
    for (const auto& [step, most, count] : {std::tuple(0, 99, 19), {1, 99, 19}, {9, 99, 19}, {10, 99, 10}, {20, 99, 0}, {1, 12, 12}}) {
        item.Cost1RoundDownTo = step, item.Cost1MaxQuantity = most;
        EXPECT_EQ(Inventory().NumberCanPurchase(item), count) << step;
    }
    for (const auto& [points, cost] : {std::pair(0, 1), {9, 9}, {24, 20}, {9999, 9000}}) {
        Inventory().SetHolidayEventCurrency(points);
        EXPECT_EQ(Holidays().GetBundleForCurrencyForEvent(*GameEngine::GetVO<HolidayEventsVO>("FrostFair"))->Cost, cost);
    }
    EXPECT_EQ(Holidays().PossibleEconomyItemsPerBetLevel(10, false), (List<std::string>{"Rose", "Chocolate", "Letter"}));
    EXPECT_TRUE(Holidays().PossibleEconomyItemsPerBetLevel(1, true).IsEmpty());
}

TEST_F(HolidayRulesTest, EveryMonthHasAHolidayWhoseWindowsOpen) {
    StartIn(1);
    for (int month = 1; month <= 12; ++month) {
        WallClock::Set(DateTime(2027, month, 28, 12));
        SCOPED_TRACE(month);
        EXPECT_TRUE(HolidayEventsManager::CalendarDays()[27]->IsActive());
        OpenPopup();
        Press("openCalendarButton");
        Play("wait for day28");
        Press("closeButton");
        Play("wait for openCalendarButton");
        Press("closeButton");
    }
    EXPECT_TRUE(IsUsable());
}

TEST_F(HolidayRulesTest, TheStoreNamesPointsOnlyInTheMonthsThatTradeThem) {
    StartIn(1);
    const auto product = GameEngine::GetVO<StoreProductVO>("offerHappyHour");
    for (int month = 1; month <= 4; ++month) {
        WallClock::Set(DateTime(2026, month, 20, 12));
        EXPECT_EQ(product->HasHolidayRewards(), month == 1 || month == 4) << month;
    }
}

using DatedHolidayTest = StoreTest;

TEST_F(DatedHolidayTest, BetweenEventsTheTileCountsDownToTheNextAndThenSaysThatItHasEnded) {
    const std::int64_t now = DateTime::UtcNow().UnixMilliseconds() / 1000;
    const auto event = [&](const char* id, int startHour) {
        return JsonValue::Object(
            {{"Id", id}, {"StartTime", now + startHour * 3600}, {"EndTime", now + (startHour + 1) * 3600}, {"TileAssetId", id}});
    };
    AddRows(JsonValue::Object({{"HolidayEvents", JsonValue::Array({event("HolidaySpringHuntTile", 5), event("HolidayFrostFairTile", 2)})}})
                .ToText());
    Start();
    const auto tileAfter = [&](int minutes) {
        WallClock::Set(DateTime::UnixEpoch().AddSeconds(now).AddMinutes(minutes));
        const auto tile = MenuTiles::GetTileInfoForMenu(FromJsonValue<MenuTileConfigTO>(JsonValue::Object({{"Id", "Holiday"}})));
        return tile->halfTileAssetId + " " + tile->messages.Find([](const auto& one) { return one.IsActive(); }).MessageLocKey;
    };
    EXPECT_EQ(tileAfter(10), "HolidayFrostFairTile HolidayEventStartsIn");
    EXPECT_EQ(tileAfter(150), "HolidayFrostFairTile ");
    EXPECT_EQ(tileAfter(200), "HolidaySpringHuntTile HolidayEventStartsIn");
    EXPECT_EQ(tileAfter(400), "HolidaySpringHuntTile HolidayEventEnded");
    EXPECT_FALSE(PlayerHomeView::CanOpen("HolidayEvent"));
}

TEST_F(DatedHolidayTest, AnOfferBringsPointsOnlyIfItWasOrderedDuringAHolidayThatTradesThem) {
    const DateTime now = DateTime::UtcNow();
    const auto event = [&](const char* id, int startHour) {
        return JsonValue::Object({{"Id", id},
                                  {"StartTime", now.AddHours(startHour).UnixMilliseconds() / 1000},
                                  {"EndTime", now.AddHours(startHour + 2).UnixMilliseconds() / 1000}});
    };
    AddRows(JsonValue::Object({{"HolidayEvents", JsonValue::Array({event("Parade", -7), event("Fair", -3)})}}).ToText());
    AddRows(R"({"HolidayEventBundles": [{"Id": "FairTrade", "EventId": "Fair", "Cost": 1000, "StaticCoinReward": 1}]})");
    backend.Command("holiday on");
    Start();
    for (const auto& [hour, rewards] :
         {std::pair(-6, "CardChest3"), {-4, "CardChest3"}, {-2, "CardChest3 HolidayEventPoints"}, {0, "CardChest3"}}) {
        const auto bought = RedeemOrder("offerHappyHour", now.AddHours(hour));
        EXPECT_EQ(Text::Join(bought->Rewards.Select([](const auto& reward) { return reward->StorageItemId; }), " "), rewards) << hour;
    }
}

TEST_F(DatedHolidayTest, TheBuildingsOfASeasonMapEarnTheirPoints) {
    AddRows(R"({"SeasonMapItem": [{"Id": "b", "Points": 2}, {"Id": "a", "Points": 5}]})");
    Start();
    EXPECT_EQ((SeasonMapTO{.OwnedItemIds = {"a", "gone", "b"}}.EarnedPoints()), 7);
}

}
}
