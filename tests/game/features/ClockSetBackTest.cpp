#include "backend/persistence/PlayerStore.h"
#include "engine/net/Url.h"
#include "framework/services/gateway/BatchRecords.h"
#include "framework/services/purchases/PurchaseRecords.h"
#include "game/features/store/StoreRecords.h"
#include "tests/support/GameTest.h"
#include <regex>

namespace Com::Velquor::Corvane {
namespace {

// The backend of a device whose clock was a year ahead.
struct ClockSetBackTest : UnstartedGameTest {
    ClockSetBackTest() { backend.AddPlayer("p", 7); }

    JsonValue Ask(const std::string& entry) {
        const HttpRequest request{.method = "POST",
                                  .url = "/gateway/batchExecutor/executeBatch?secret=7&playerId=" + playerId,
                                  .body = "batch=" + Url::Escape(entry),
                                  .headers = {{RequestIdHeader, ToText(++requests)}}};
        const auto batch = FromJson<BaseBatchResponse>(backend.Core().OnRequest(request).body);
        EXPECT_TRUE(batch->IsSuccessful()) << batch->BatchResponses.At(0);
        return JsonValue::Parse(batch->BatchResponses.At(0));
    }

    // His documents that name a time of 2027, in which no test begins, but for those that keep nothing from him.
    std::string DocumentsAhead() const {
        const std::regex ahead(R"~((?!"BonusExpiry)"\w+":"2027-|:180\d{7}(\d{3})?\b)~"),
            harmless("(AnsweredBatch.*|LastBatch|PlayLog|Mailbox|StoreCustomer|VipPoints|Travels|SeasonPass:Former)");
        std::string names;
        for (const auto& [name, text] : backend.Core().Store().Find(playerId)->Texts())
            if (!std::regex_match(name, harmless) && std::regex_search(text, ahead)) names += name + " ";
        return names;
    }

    std::string playerId = "p";
    int requests = 0;
};

TEST_F(ClockSetBackTest, NothingWaitsUntilItHasCaughtUp) {
    const auto command = [&](const List<std::string>& lines) {
        for (const std::string& line : lines) backend.Command(line);
    };
    const auto play = [&] {
        for (const char* entry :
             {"playerService/fetchPlayer", "playerService/collectDailyBonus/p/1", "dailyRewardService/collectDailyRewards/p/1/SmallChest",
              "giftBoxService/claimGiftBox/p/1", "slotsService/requestNewGameV2/p/1/SavannaHunt/null/10/Lobby",
              "slotsService/spinV2/p/1/SavannaHunt/10/null/0/null/0/Lobby"})
            Ask(entry);
    };
    command({"level 60", "pass on", "puzzle on", "quest on", "chain on", "clock +400d", "give RaidEnergy -5"});
    play();
    command({"pass level 3", "puzzle points 300", "set QuestLog.IsSettled true"});
    EXPECT_THAT(DocumentsAhead(), testing::HasSubstr("BingoRound ChainPosition DailyRewardsAccount"));

    command({"clock -400d", "give RaidEnergy -1"});
    Ask("playerService/fetchPlayer");
    Ask("slotsService/requestNewGameV2/p/1/SavannaHunt/null/10/Lobby");
    EXPECT_EQ(DocumentsAhead(), "");
    command({"clock +1d"});
    play();
}

TEST_F(ClockSetBackTest, NorDoesWhoCameFirstWhileItWasAhead) {
    backend.Command("clock +400d");
    backend.AddPlayer(playerId = "newcomer", 7);
    Ask("playerService/fetchPlayer");
    backend.Command("clock -400d");
    const JsonValue rewards = Ask("playerService/fetchPlayer")["DailyRewards"];
    EXPECT_EQ(DocumentsAhead(), "");
    EXPECT_GT(rewards.Count(), 0);
    for (const JsonValue& reward : rewards.Items())
        EXPECT_LE(reward["RewardTime"].AsInt64(), backend.Core().Clock().Now()) << reward["RewardId"].AsText();
}

TEST_F(ClockSetBackTest, ARaffleThatItHasSeenTheEndOfIsDrawnAnewForWhoBuysATicket) {
    const auto buyTicket = [&](const std::string& id) {
        const StandInReceipt receipt{ApplicationIdentifier, "offer_raffle", id, playerId};
        Ask(Format("StoreService/buyProduct/p/1/1/Android/offerRaffle/{0}/{1}", Url::Escape(receipt.Signed()), id));
    };
    const auto isDrawn = [&] {
        for (const auto& [name, text] : backend.Core().Store().Shared().Texts())
            if (name.starts_with("RaffleDrum:")) return JsonValue::Parse(text)["IsDrawn"].AsBool();
        throw std::runtime_error("There is no raffle");
    };
    buyTicket("first");
    backend.Command("clock +8d");
    Ask("playerService/fetchPlayer");
    EXPECT_TRUE(isDrawn());
    backend.Command("clock -8d");
    buyTicket("second");
    EXPECT_FALSE(isDrawn());
}

}
}
