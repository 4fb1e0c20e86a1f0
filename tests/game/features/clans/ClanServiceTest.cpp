#include "backend/players/Bots.h"
#include "engine/net/Url.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/clans/server/ClanRules.backend.h"
#include "game/features/inbox/Inbox.backend.h"
#include "tests/support/GameTest.h"

#include <numeric>

namespace Com::Velquor::Corvane {
namespace {

// The backend without a game. The tests call it for four players, also with requests that the game would never send. Ann owns the clan, and
// Bob is a member.
struct ClanServiceTest : UnstartedGameTest {
    using Codes = ServicesErrorCodes;
    static constexpr const char* Logo = "bannerRound&#FFFFFF&symbolFox&#FF8A1F&#2A1A4A&patternRays&#3CC8F5";

    void SetUp() override {
        for (const char* id : {"ann", "bob", "cy", "dee"}) {
            backend.AddPlayer(id, 1);
            for (const char* command : {"level 5", "vip 1", "give Coins 5000000"}) Command(id, command);
        }
        clanId = Ask("ann", "requestCreateNewClan", {"Fox Hole", Logo, "false"})["ClanActionResult"]["ClanTO"]["ClanId"].AsText();
        Act("bob", "requestJoinClan", {clanId});
        Act("ann", "acceptJoinRequest", {clanId, "bob"});
    }

    void Command(const std::string& playerId, std::string_view line) { backend.Core().Command(line, playerId); }
    Server::Call As(const std::string& playerId) { return Server::CallOf(backend.Core(), playerId).value(); }
    JsonValue Call(const std::string& playerId, const std::string& method, const std::vector<std::string>& fields = {}) {
        std::string entry = Format("/gateway/{0}/{1}/1", method, playerId);
        for (const std::string& field : fields) entry += "/" + Url::Escape(field);
        return JsonValue::Parse(backend.Core().OnRequest({"POST", Format("{0}?playerId={1}&secret=1", entry, playerId)}).body);
    }
    JsonValue Ask(const std::string& playerId, const std::string& method, const std::vector<std::string>& fields = {}) {
        return Call(playerId, "ClanService/" + method, fields);
    }
    int Act(const std::string& playerId, const std::string& method, const std::vector<std::string>& fields = {}) {
        return Ask(playerId, method, fields)["ClanActionResult"]["ActionCode"].AsInt();
    }
    Ptr<ClanTO> ClanOf(const std::string& playerId) {
        return FromJsonValue<ClanInfoServiceResponse>(Ask(playerId, "requestClanInfo"))->ClanTO;
    }
    List<Ptr<ClanBasicInfoTO>> Page(int number) {
        return FromJsonValue<ClanPageServiceResponse>(Ask("cy", "requestClansPage", {ToText(number)}))->ClansInfoArr;
    }
    std::int64_t PrizeOf(const std::string& rank) { return As("bob").Config().Row<ClanLevelVO>("ClanLevels", rank).RewardAmount1; }
    // The coins of the player's inbox messages of this kind.
    List<std::int64_t> Posted(const std::string& playerId, std::string_view kind) {
        Server::Call call = As(playerId);
        return Server::InboxOf(call)->Messages.Where([&](const auto& one) { return one->TemplateId == kind; }).Select([](const auto& one) {
            return one->Rewards.First()->AmountToStore;
        });
    }

    std::string clanId;
};

TEST_F(ClanServiceTest, NobodyGetsWhatHeHasNoRightTo) {
    SetSetting("JoinClanMinPlayerLevel", 3);
    Act("cy", "requestJoinClan", {clanId});
    const std::string before = ToJson(*ClanOf("ann"));
    const struct {
        const char *who, *method;
        std::vector<std::string> fields;
        int code;
    } cases[] = {{"bob", "kickPlayerFromClan", {clanId, "ann"}, Codes::CLANS_PLAYER_HAS_NO_ADMIN_RIGHT},
                 {"bob", "acceptJoinRequest", {clanId, "cy"}, Codes::CLANS_PLAYER_HAS_NO_ADMIN_RIGHT},
                 {"bob", "rejectJoinRequest", {clanId, "cy"}, Codes::CLANS_PLAYER_HAS_NO_ADMIN_RIGHT},
                 {"bob", "promotePlayerToAdmin", {"bob"}, Codes::CLANS_PLAYER_HAS_NO_ADMIN_RIGHT},
                 {"bob", "setAutoAccept", {clanId, "true"}, Codes::CLANS_PLAYER_HAS_NO_ADMIN_RIGHT},
                 {"bob", "requestCreateNewClan", {"Second", Logo, "true"}, Codes::CLANS_PLAYER_ALREADY_IN_A_CLAN},
                 {"cy", "acceptJoinRequest", {clanId, "cy"}, Codes::CLANS_PLAYER_HAS_NO_ADMIN_RIGHT},
                 {"cy", "demoteAdminToMember", {"ann"}, Codes::CLANS_CLAN_NOT_FOUND},
                 {"cy", "requestLeaveCurrentClan", {}, Codes::CLANS_PLAYER_IS_NOT_IN_MEMBERS},
                 {"cy", "requestJoinClan", {"nowhere"}, Codes::CLANS_CLAN_NOT_FOUND},
                 {"ann", "acceptJoinRequest", {clanId, "dee"}, Codes::CLANS_PLAYER_IS_NOT_IN_PENDING_MEMBERS},
                 {"ann", "acceptJoinRequest", {clanId, "bob"}, Codes::CLANS_PLAYER_ALREADY_IN_A_CLAN},
                 {"ann", "kickPlayerFromClan", {clanId, "dee"}, Codes::CLANS_PLAYER_IS_NOT_IN_MEMBERS},
                 {"ann", "kickPlayerFromClan", {clanId, "ann"}, Codes::CLANS_PLAYER_CANNOT_KICK_ADMIN},
                 {"ann", "promotePlayerToAdmin", {"cy"}, Codes::CLANS_PLAYER_IS_NOT_IN_MEMBERS},
                 {"ann", "demoteAdminToMember", {"ann"}, Codes::CLANS_PLAYER_HAS_NO_ADMIN_RIGHT},
                 {"ann", "requestUpdateClanDescription", {clanId, std::string(121, 'a')}, Codes::CLANS_FAILED_TO_UPDATE_CLAN_DESC},
                 {"dee", "requestCreateNewClan", {"fox hole ", Logo, "true"}, Codes::CLANS_DUPLICATE_NAME},
                 {"dee", "requestCreateNewClan", {"<u>Bold", Logo, "true"}, Codes::CLANS_INVALID_CLAN_NAME},
                 {"dee", "requestCreateNewClan", {"Damn_Lucky", Logo, "true"}, Codes::CLANS_PROFANITY_DETECTED},
                 {"dee", "requestCreateNewClan", {"Corvane Staff", Logo, "true"}, Codes::CLANS_FILTERED_WORD_DETECTED}};
    for (const auto& [who, method, fields, code] : cases) EXPECT_EQ(Act(who, method, fields), code) << who << " " << method;
    EXPECT_EQ(Ask("dee", "requestCreateNewClan", {"Fine", "a&b", "true"})["ResultCode"].AsInt(), Codes::GENERAL_ERROR) << "no such logo";

    EXPECT_EQ(ToJson(*ClanOf("ann")), before);
    EXPECT_EQ(ClanOf("ann")->PendingMembers.Count(), 1);
    EXPECT_TRUE(ClanOf("bob")->PendingMembers.IsEmpty()) << "only an admin sees who has asked";
    EXPECT_TRUE(Ask("cy", "requestJoinClan", {clanId})["ClanActionResult"]["ClanTO"]["Members"].Items().IsEmpty());
    Command("dee", "level 2"), Command("dee", "vip 0");
    EXPECT_EQ(Act("dee", "requestJoinClan", {clanId}), Codes::CLANS_PLAYER_LEVEL_TOO_LOW);
    EXPECT_EQ(Act("dee", "requestCreateNewClan", {"Fine", Logo, "true"}), Codes::CLANS_PLAYER_LEVEL_TOO_LOW);
}

TEST_F(ClanServiceTest, TheLastAdminHandsOverAndTheLastMemberDissolves) {
    SetSetting("IsClanMultiAdminEnabled", false);
    EXPECT_EQ(Act("ann", "requestLeaveCurrentClan"), Codes::CLANS_PLAYER_ADMIN_CANNOT_LEAVE);
    SetSetting("IsClanMultiAdminEnabled", true);
    Act("cy", "requestJoinClan", {clanId});
    EXPECT_EQ(Act("ann", "requestLeaveCurrentClan"), 0);
    EXPECT_THAT(ClanOf("bob")->Admins, testing::ElementsAre("bob"));
    EXPECT_EQ(Act("ann", "requestCreateNewClan", {"Again", Logo, "true"}), Codes::CLANS_CREATION_TIMEOUT);

    Server::Call asBob = As("bob");
    Server::BreakBank(asBob, *Server::ClanOf(asBob), "bob");
    Act("bob", "requestLeaveCurrentClan");
    EXPECT_EQ(Posted("bob", "ClanPiggyBankBreakBonus").Count(), 1) << "he has paid for the frenzy's chest";
    EXPECT_TRUE(Ask("cy", "requestClanInfo")["ClanMemeberTO"]["PendingClans"].Items().IsEmpty());
    EXPECT_EQ(Act("cy", "requestCreateNewClan", {"Fox Hole", Logo, "true"}), 0) << "its name is free again";
}

TEST_F(ClanServiceTest, FriendsFindRoomBesideTheBotsAndComeInWhenTheClanOpens) {
    const auto letBotsApply = [&] {
        for (;;) Command("ann", "clan apply");
    };
    EXPECT_ANY_THROW(letBotsApply());
    EXPECT_EQ(Act("cy", "requestJoinClan", {clanId}), 0);
    Act("ann", "setAutoAccept", {clanId, "true"});
    EXPECT_TRUE(ClanOf("cy"));
    EXPECT_ANY_THROW(letBotsApply());
    EXPECT_EQ(Act("dee", "requestJoinClan", {clanId}), 0);
}

TEST_F(ClanServiceTest, AFounderLeavesHisClanToAFriendHoweverKeenItsBotsAre) {
    Act("ann", "setAutoAccept", {clanId, "true"});
    Command("ann", "clan apply");
    for (const char* command : {"clan live", "clock +1d"}) backend.Command(command);
    Act("cy", "requestJoinClan", {clanId});
    Act("ann", "requestLeaveCurrentClan");
    EXPECT_THAT(ClanOf("bob")->Admins, testing::ElementsAre("cy")) << "Bob has been away for a day";
}

TEST_F(ClanServiceTest, WhoAsksAClanWhoseLeaderIsAwayForWeeksIsAnsweredByAFriend) {
    Act("cy", "requestJoinClan", {clanId});
    const auto startGame = [&](const char* days) {
        backend.Command(Format("clock +{0}d", days));
        Call("bob", "playerService/fetchPlayer");
        return Act("bob", "acceptJoinRequest", {clanId, "cy"});
    };
    EXPECT_EQ(startGame("6"), Codes::CLANS_PLAYER_HAS_NO_ADMIN_RIGHT);
    EXPECT_EQ(startGame("2"), 0);
    EXPECT_THAT(ClanOf("ann")->Admins, testing::ElementsAre("ann", "bob")) << "it is still her clan";
}

TEST_F(ClanServiceTest, WhoBreaksABankAndLeavesGetsTheFrenzysChest) {
    Server::Call asBob = As("bob");
    Server::BreakBank(asBob, *Server::ClanOf(asBob), "bob");
    Act("bob", "requestLeaveCurrentClan");
    EXPECT_TRUE(Posted("bob", "ClanPiggyBankBreakBonus").IsEmpty());
    for (const int time : {1, 2}) {
        SCOPED_TRACE(time);
        backend.Command("clock +2d");
        Call("bob", "playerService/fetchPlayer");
        EXPECT_EQ(Posted("bob", "ClanPiggyBankBreakBonus").Count(), 1) << "though nobody has looked at the clan since";
    }
}

TEST_F(ClanServiceTest, WhatHisClanEarnsInAMonthIsAFewMessagesForWhoIsAway) {
    Server::Call asAnn = As("ann");
    std::int64_t shared = 0;
    for (int day = 0; day < 30; ++day) shared += Server::SharePurchase(asAnn, *Server::ClanOf(asAnn), "ann", 1'000'000, 0);
    List<std::int64_t> coins = Posted("bob", "ClanLeftovers");
    EXPECT_EQ(coins.Count(), 1);
    coins.AddRange(Posted("bob", "ClanSharePurchase"));
    EXPECT_LE(coins.Count(), 10);
    EXPECT_EQ(std::accumulate(coins.begin(), coins.end(), std::int64_t()), shared);
}

TEST_F(ClanServiceTest, WhoIsKickedAfterAClanTournamentKeepsItsPrize) {
    for (const char* command : {"clancup starts 0", "clancup rank 1", "clancup ends 0"}) Command("bob", command);
    Act("ann", "kickPlayerFromClan", {clanId, "bob"});
    EXPECT_THAT(Posted("bob", "ClanTournamentWinnerReward"), testing::ElementsAre(800'000));
}

TEST_F(ClanServiceTest, WhoIsKickedInAClanTournamentGetsThePartForWhichHeWasThere) {
    for (const char* command : {"clancup starts 0", "clancup rank 1", "clancup ends 42300"}) Command("bob", command);
    Act("ann", "kickPlayerFromClan", {clanId, "bob"});
    for (const char* command : {"clancup ends 0", "clock +1s"}) {
        Command("bob", command);
        Call("bob", "playerService/fetchPlayer");
        EXPECT_THAT(Posted("bob", "ClanTournamentWinnerReward"), testing::ElementsAre(600'000));
    }
}

TEST_F(ClanServiceTest, FriendsWhoMoveFromTheirOwnClanToAnotherKeepTheirPartsOfItsTournamentPrize) {
    for (const char* command : {"clancup starts 0", "clancup rank 1", "clancup ends 42300"}) Command("bob", command);
    for (const char* friendId : {"bob", "ann"}) Act(friendId, "requestLeaveCurrentClan");
    Command("bob", "clancup ends 0");
    Call("bob", "playerService/fetchPlayer");
    EXPECT_THAT(Posted("bob", "ClanTournamentWinnerReward"), testing::ElementsAre(600'000)) << "though the clan is gone";
}

TEST_F(ClanServiceTest, TheBotsClansFillThreePagesAndLimitRequests) {
    List<Ptr<ClanBasicInfoTO>> clans;
    for (const auto& [page, count] : {std::pair(0, 0), {1, 20}, {2, 20}, {3, 9}, {4, 0}}) {
        EXPECT_EQ(Page(page).Count(), count) << page;
        clans.AddRange(Page(page));
    }
    for (int level = 1; level <= 5; ++level) EXPECT_TRUE(clans.Any([&](const auto& clan) { return clan->Level == level; })) << level;
    const auto idOf = [&](std::string_view name) { return clans.Find([&](const auto& clan) { return clan->ClanName == name; })->ClanId; };
    EXPECT_EQ(Act("cy", "requestJoinClan", {idOf("Royal Ravens")}), Codes::CLANS_CLAN_REACHED_MAX_SIZE);
    EXPECT_EQ(Act("cy", "requestJoinClan", {idOf("Velvet Rope")}), Codes::CLANS_JOIN_REQUEST_CLAN_AT_LIMIT);
    for (const char* name : {"Fox Hole", "Fox Hole", "Lucky Llamas", "Jackpot Jackals", "Wild Cards", "Spin Sisters"})
        EXPECT_EQ(Act("cy", "requestJoinClan", {idOf(name)}), 0) << name;
    EXPECT_EQ(Act("cy", "requestJoinClan", {idOf("Cherry Pickers")}), Codes::CLANS_JOIN_REQUEST_TIMEOUT);

    EXPECT_EQ(Act("cy", "requestJoinClan", {idOf("Night Owls")}), 0) << "it accepts anybody, so it needs no request";
    EXPECT_EQ(ClanOf("cy")->ClanName, "Night Owls");
    EXPECT_TRUE(ClanOf("ann")->PendingMembers.IsEmpty()) << "his other requests are withdrawn";
}

TEST_F(ClanServiceTest, WhoGoesFromClanToClanGetsNoMoreThanWhoStays) {
    constexpr std::int64_t QuestMs = 2 * 24 * 3'600'000;
    auto& clock = backend.Core().Clock();
    clock.Set((clock.Now() / QuestMs + 1) * QuestMs);
    for (const char* command : {"quest on", "clan live"}) backend.Command(command);
    const auto visitAll = [&] {
        for (const int page : {1, 2, 3})
            for (const Ptr<ClanBasicInfoTO>& clan : Page(page).Where([](const auto& one) { return one->AutoAccept; })) {
                ASSERT_EQ(Act("cy", "requestJoinClan", {clan->ClanId}), 0);
                const JsonValue friends = Call("cy", "giftService/getFriendsInfo", {""});
                List<std::string> mates;
                for (const JsonValue& mate : friends["clanFriendInfoList"].Items()) mates.Add(mate["PlayerId"].AsText());
                Call("cy", "giftService/sendGifts", {Text::Join(mates, "&"), "coins", "0"});
                ClanOf("cy"); // a member takes part in the clan's quest once he has fetched the clan
                Act("cy", "requestLeaveCurrentClan");
            }
    };
    const auto returnedCoins = [&] {
        const List<std::int64_t> gifts = Posted("cy", "FriendGift");
        return std::accumulate(gifts.begin(), gifts.end(), std::int64_t());
    };
    visitAll();
    EXPECT_EQ(returnedCoins(), 10 * 25'000);
    backend.Command("clock +46h");
    visitAll();
    EXPECT_EQ(returnedCoins(), 20 * 25'000);
    EXPECT_EQ(Posted("cy", "ClanQuestItemCoinCollection").Count(), 2) << "one for each task";
}

TEST_F(ClanServiceTest, EachRankIsPaidOnceAndKeptOnlyByTheNextCyclesPoints) {
    Command("bob", "give ClanXP 3499");
    EXPECT_EQ(ClanOf("ann")->Level, 2);
    Command("ann", "clan xp 4501");
    EXPECT_THAT(Posted("bob", "ClanLevelUp"), testing::ElementsAre(PrizeOf("Gold"), PrizeOf("Silver"), PrizeOf("Bronze")));
    EXPECT_EQ(ClanOf("ann")->GetMemberById("bob")->Contribution, 3499);

    backend.Command("clock +30d");
    EXPECT_EQ(ClanOf("ann")->Level, 4);
    EXPECT_EQ(ClanOf("ann")->XP + ClanOf("ann")->GetMemberById("bob")->Contribution, 0);
    Command("ann", "clan xp 1000");
    EXPECT_EQ(ClanOf("ann")->ClanLevelVOByPoints->ClanLevel, 2);
    backend.Command("clock +30d");
    EXPECT_EQ(ClanOf("ann")->Level, 2);
    EXPECT_EQ(Posted("bob", "ClanLevelUp").Count(), 3);
}

}
}
