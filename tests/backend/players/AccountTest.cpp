/*
 * Grants, counts and charges items of a test player through one account, whatever place their
 * count is kept in. The fixture adds an item of its own, "Tulip", whose keeper stores the count in
 * the player's `Vase`. Levelling up pays its rewards the same way, so the second test feeds it a
 * changed level table.
 */
#include "backend/players/Account.h"
#include "engine/assets/CookedContent.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestBackend.h"

namespace Com::Velquor::Server {
namespace {

struct Vase {
    std::int64_t flowers = 0;
    FIELDS(Vase, void, flowers)
};

class AccountTest : public EngineTest {
protected:
    static Ptr<Pelmont::StorageItemSTO> Reward(const char* itemId, std::int64_t amount) {
        return Create<Pelmont::StorageItemSTO>(Pelmont::StorageItemSTO{itemId, amount});
    }

    TestBackend backend{CookedContent::Folder()};
    Call call{backend.Core(), &backend.AddPlayer("p", 7)};
    Account account{call};
    // Nothing hands the keeper to `account`: it is found for as long as it exists, so it must live
    // as long as the test.
    const ItemKeeper florist{
        {.keeps = [](Call&, const std::string& itemId) { return itemId == "Tulip"; },
         .count = [](Call& call, const std::string&) { return call.Player().Get<Vase>()->flowers; },
         .add = [](Call& call, const std::string&, std::int64_t amount) { call.Player().Get<Vase>()->flowers += amount; }}};
};

TEST_F(AccountTest, EveryKindOfItemIsGrantedCountedAndCharged) {
    for (const char* itemId : {"Coins", "Gems", "InvitationalChips", "VIPPoints", "GoldKey", "Tulip"}) {
        SCOPED_TRACE(itemId);
        const std::int64_t before = account.Holds(itemId);
        account.Grant({Reward(itemId, 5), Reward(itemId, 2)});
        account.Charge(itemId, 3);
        // 5 + 2 - 3 leaves 4 more than before, so one more than that is refused. Neither refusal
        // may change the count.
        EXPECT_THROW(account.Charge(itemId, before + 5), Refusal);
        EXPECT_THROW(account.Charge(itemId, -1), Refusal);
        EXPECT_EQ(account.Holds(itemId), before + 4);
    }
    EXPECT_EQ(account.VipStatus()->CurrentVIPPoint, 4);
    EXPECT_EQ(call.Player().Get<Vase>()->flowers, 4);
    EXPECT_EQ(backend.Command("give GoldKey -9"), "0");
    // An unknown id throws here, while a level's unknown reward is only reported, as the next test
    // shows.
    EXPECT_ANY_THROW(account.Grant("Coin", 1));
}

TEST_F(AccountTest, ALevelPaysItemsOfAnyKindAndReportsAnUnknownOne) {
    JsonValue level = backend.Table("PlayerLevels").Items()[1];
    level.Merge(JsonValue::Object({{"RewardId1", "Weed"}, {"RewardAmount1", 1}, {"RewardId2", "Tulip"}, {"RewardAmount2", 3}}));
    call.Config().Use(WithRows(call.Config().Text(), JsonValue::Object({{"PlayerLevels", JsonValue::Array({level})}})));

    // Exactly the required experience is enough for the level. The unknown first reward must not
    // keep the second from being paid.
    account.Grant("XP", account.FindLevel(2)->XPRequired);
    EXPECT_EQ(account.Stats().Level, 2);
    EXPECT_EQ(account.Holds("Tulip"), 3);
    ExpectError("There is no item \"Weed\"", 1);
}

}
}
