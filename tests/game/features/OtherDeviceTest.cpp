#include "backend/slots/SlotSession.h"
#include "engine/core/text/Text.h"
#include "tests/support/GameTest.h"
#include "tests/support/LoneBatch.h"

namespace Com::Velquor::Corvane {
namespace {

// Calls the backend without a game, as two devices of the same player.
struct OtherDeviceTest : UnstartedGameTest {
    OtherDeviceTest() { backend.AddPlayer("p", 7); }

    int Ask(const std::string& method, const std::string& fields, const std::string& device = "tablet") {
        const LoneBatch batch{Format("{0}/p/1/{1}", method, fields), ToText(++requests), device};
        return JsonValue::Parse(batch.Send(backend).BatchResponses[0])["ResultCode"].AsInt();
    }

    int requests = 0;
};

TEST_F(OtherDeviceTest, APrizeThatIsTakenAlreadySaysSo) {
    const struct {
        const char *prepare, *method, *fields;
    } cases[] = {{"bonusday 7", "playerService/collectDailyBonus", ""},
                 {"rewards ready", "dailyRewardService/collectDailyRewards", "SmallChest"},
                 {"holiday on", "holidayEventService/collectCalendarReward", ""},
                 {"cards GrandTour 1", "cardCollectionService/claimCollectionBookReward", "Reef/GrandTour"},
                 {"give CardChest1 1", "cardCollectionService/openChest", "CardChest1/GrandTour"}};
    for (const auto& [prepare, method, fields] : cases) {
        backend.Command(prepare);
        EXPECT_EQ(Ask(method, fields), 0) << method;
        EXPECT_EQ(Ask(method, fields), 2005) << method;
    }
}

TEST_F(OtherDeviceTest, AClaimThatArrivesAfterItsSeasonFindsNothing) {
    for (const char* command : {"cards GrandTour 1", "clock +56d"}) backend.Command(command);
    EXPECT_EQ(Ask("cardCollectionService/claimCollectionBookReward", "Reef/GrandTour"), 0);
    EXPECT_EQ(Ask("cardCollectionService/claimCollectionSeasonReward", "GrandTour"), 0);
}

TEST_F(OtherDeviceTest, AGameThatWaitsOnOneIsGivenUpOnTheOtherOnlyByWhoWasAskedAboutIt) {
    EXPECT_EQ(Ask("slotsService/requestNewGameV2", "SavannaHunt/null/10/Lobby"), 0);
    for (const char* command : {"next freeGames", "stack 2 9 3 7 4"}) backend.Command(command);
    EXPECT_EQ(Ask("slotsService/spinV2", "SavannaHunt/10/null/0/null/1/Lobby"), 0);
    EXPECT_EQ(Ask("BlackjackService/requestNewGame", "false"), 0);
    EXPECT_EQ(Ask("BlackjackService/requestStartRound", "blackjack/2000/0/0/false/1"), 0);

    const std::pair<const char*, const char*> requests[] = {{"slotsService/cancelResumeGameSession", ""},
                                                            {"slotsService/requestNewGameV2", "PepperFiesta/null/10/Lobby"},
                                                            {"BlackjackService/requestNewGame", "false"}};
    for (const auto& [method, fields] : requests) EXPECT_EQ(Ask(method, fields, "phone"), 2005) << method;
    Ask("playerService/fetchPlayer", "", "phone");
    EXPECT_EQ(Ask("slotsService/spinV2", "SavannaHuntFree/10/null/0/null/2/Lobby"), 0);
    EXPECT_EQ(Ask("BlackjackService/requestPlayerAction", "blackjack/1/false/2"), 0);
    for (const auto& [method, fields] : requests) EXPECT_EQ(Ask(method, fields, "phone"), 2005) << method << ", as it has been played on";
    // Now both devices ask him whether he resumes these games.
    for (const char* device : {"phone", "tablet"}) Ask("playerService/fetchPlayer", "", device);
    for (const auto& [method, fields] : requests) EXPECT_EQ(Ask(method, fields, "phone"), 0) << method;
}

// His tablet asks him whether he gives up the feature that he has bought on his phone. Meanwhile he ends this feature on the phone, by
// taking the prize that its wheel offers, and buys a new one. His answer on the tablet must not end the new feature.
TEST_F(OtherDeviceTest, AnOldQuestionEndsNoFeatureThatHeHasBoughtSince) {
    const char *giveUp = "slotsService/cancelResumeGameSession", *take = "slotsService/zanyCoinFeatureRewardSelect";
    const auto round = [&] { return backend.Core().Store().Find("p")->Peek<Server::SlotSession>().round; };
    const auto buy = [&] { return Ask("slotsService/purchaseFreeGameV2", "ZanyCoin/10/0/0/null/Lobby", "phone"); };
    backend.Command("give Coins 1000000000");
    Ask("slotsService/requestNewGameV2", "ZanyCoin/null/10/Lobby", "phone");
    while (!round() || round()->offers.IsEmpty()) {
        Ask("playerService/fetchPlayer", "", "phone"), Ask(giveUp, "", "phone");
        ASSERT_EQ(buy(), 0);
    }
    Ask("playerService/fetchPlayer", "");
    EXPECT_EQ(Ask(take, "ZanyCoin/0", "phone"), 0);
    while (!round()) ASSERT_EQ(buy(), 0);
    EXPECT_EQ(Ask(giveUp, ""), 2005);
}

TEST_F(OtherDeviceTest, AHandThatBothHaveResumedIsPlayedOnlyOnce) {
    Ask("BlackjackService/requestNewGame", "false");
    backend.Command("stack 10 9 8 7");
    Ask("BlackjackService/requestStartRound", "blackjack/2000/0/0/false/1");
    for (const char* device : {"phone", "tablet"}) Ask("playerService/fetchPlayer", "", device);
    for (const auto& [device, answer] : {std::pair{"phone", 0}, {"tablet", 2005}})
        EXPECT_EQ(Ask("BlackjackService/requestPlayerAction", "blackjack/2/false/0", device), answer);
}

}
}
