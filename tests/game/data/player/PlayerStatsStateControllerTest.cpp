#include "engine/core/Json.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/localization/ILocalizationManager.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/gateway/BatchRecords.h"
#include "framework/services/gateway/IGateway.h"
#include "game/casino/services/SlotsState.h"
#include "game/data/localization/LocalizationManager.h"
#include "game/data/player/PlayerServices.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/features/battles/BattlesState.h"
#include "game/features/clans/ClansState.h"
#include "game/features/giftbox/GiftBoxContract.h"
#include "game/features/quests/QuestsState.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/features/tournaments/TournamentsState.h"
#include "tests/support/GameTest.h"

namespace Com::Velquor::Corvane {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

template <class State> State& StateOf() { return *GameEngine::GetStateController<State>(); }

struct PlayerStatsStateControllerTest : GameTest {
    // Notes each event as "<the end of its name, after the dot> <count>".
    void Hear(std::initializer_list<const char*> eventTypes) {
        for (const std::string type : eventTypes)
            GameEngine::AddEventListener(type,
                                         {this, [this, type](const Ptr<IGameEvent>& event) {
                                              const auto counted = Cast<ICountEvent>(event);
                                              heard.Add(Format("{0} {1}", type.substr(type.find('.') + 1), counted ? counted->Count() : 0));
                                          }});
    }

    static FetchPlayerServiceResponse Payload(std::string_view json) {
        FetchPlayerServiceResponse payload = *FromJson<FetchPlayerServiceResponse>(json);
        if (!payload.PlayerTO) payload.PlayerTO = Create<PlayerStatsTO>(*Stats()->PlayerStatsTO());
        return payload;
    }

    List<std::string> heard;
};

TEST_F(PlayerStatsStateControllerTest, ABetPaysItsLevelsBeforeItIsTaken) {
    AddRows(R"({"PlayerLevels": [
        {"Id": "2", "PlayerLevel": 2, "NextLevelId": "3", "XPRequired": 10, "RewardId1": "Coins", "RewardId2": "Gems", "RewardAmount2": 4},
        {"Id": "3", "PlayerLevel": 3, "XPRequired": 15, "RewardId1": "Coins", "RewardAmount1": 500}]})");
    SetCoins(100);
    Hear({PlayerStatsEvent::OnLevelUp, PlayerStatsEvent::OnXPChange, PlayerStatsEvent::OnRegularCurrencyChange,
          PlayerStatsEvent::OnPremiumCurrencyChange});
    GameEngine::GetService<IStorageManager>()->Store(Create<BaseStorageItem>("Coins", -3000));

    EXPECT_THAT(heard, ElementsAre("OnLevelUp 1", "OnPremiumCurrencyChange 4", "OnLevelUp 1", "OnRegularCurrencyChange 500",
                                   "OnXPChange 30", "OnRegularCurrencyChange -3000"));
    EXPECT_EQ(std::tuple(Stats()->PlayerLevel(), Stats()->XP(), Stats()->RegularCurrency()), std::tuple(3, 5, 0));
}

TEST_F(PlayerStatsStateControllerTest, EveryAcceptedItemHasARowAndATitleAndOthersAreRefused) {
    ASSERT_EQ(Stats()->SupportedItems().Count(), 17);
    for (const std::string& id : Stats()->SupportedItems()) {
        EXPECT_TRUE(GameEngine::LocalizationManager()->HasString(GameEngine::GetVO<EconomyItemVO>(id)->Title)) << id;
        EXPECT_TRUE(GameEngine::GetService<IStorageManager>()->Store(Create<BaseStorageItem>(id, 3)));
    }
    EXPECT_EQ(Stats()->CurrentStoredAmount("InvitationalChips"), 3);
    EXPECT_EQ(Stats()->CurrentStoredAmount("VIPPoints"), 0);

    std::int64_t stored = 1;
    EXPECT_FALSE(Stats()->Store(BaseStorageItem("Pebbles", 3), stored));
    EXPECT_EQ(stored, 0);
    ExpectError("Unsupported storage item type [Pebbles]", 1);
}

TEST_F(PlayerStatsStateControllerTest, TheSeededLadderLeadsToLevel200OnBothSides) {
    Stats()->UpdateXP(2'000'000'000);
    backend.Command("give XP 2000000000");
    EXPECT_EQ(Stats()->PlayerLevel(), 200);
    EXPECT_TRUE(IsInSync());
    EXPECT_ANY_THROW(backend.Command("level 201"));
}

TEST_F(PlayerStatsStateControllerTest, AFullRecordIsTakenWithOrWithoutHisOwn) {
    auto payload = Payload(R"({"PlayerTO": {"RegularCurrency": 5, "DailyLoginCount": 4}, "LastSpinSTO": {"NumberOfFreeSpins": 2},
        "CompetitiveInfo": {"GameId": ""}, "RedeemedBattleFee": 7, "IsBattleSuspended": true, "GiftBoxValue": 8, "WonTournaments": "w"})");
    payload.PlayerTO->PlayerId = Stats()->PlayerId();
    const auto blank = Payload("{}");
    Hear({BasePlayerStateEvent::OnDailyLoginCountUpdate, BasePlayerStateEvent::OnStateUpdate, GiftBoxEvents::GiftBoxChanged});
    for (const bool isWhole : {true, false}) {
        Stats()->OnDataReceived(*FromJson<FetchPlayerServiceResponse>(ToJson(blank)));
        heard.Clear();
        if (isWhole) Stats()->OnDataReceived(payload);
        else Stats()->ApplyServerRecords(payload);
        EXPECT_EQ(Stats()->RegularCurrency(), isWhole ? 5 : 1'000'000);
        if (isWhole) EXPECT_THAT(heard, ElementsAre("OnDailyLoginCountUpdate 4", "GiftBoxChanged 0", "OnStateUpdate 0"));
        else EXPECT_THAT(heard, ElementsAre("GiftBoxChanged 0"));
        EXPECT_TRUE(SlotsState::Get().HasUnfinishedGame());
        EXPECT_TRUE(StateOf<BattlesState>().IsBattleSuspended);
        EXPECT_EQ(StateOf<TournamentsState>().Records().WonTournaments, "w");
        EXPECT_FALSE(StateOf<BattlesState>().PendingCompetitiveGameInfo());
        EXPECT_EQ(StateOf<BattlesState>().RedeemedBattleFees, 7) << "each tells it until he has seen it";
        EXPECT_EQ(CorvaneEngine::ActiveSocketsServer(), backend.Core().SocketUrl());
    }
}

TEST_F(PlayerStatsStateControllerTest, WhoSignsInMeanwhileIsToldNothingBeforeTheRestart) {
    const auto another = Create<Backend::PlayerStatsTO>(*Stats()->PlayerStatsTO());
    another->PlayerId = "another";
    backend.ForgetRequests();
    backend.Command("delay 1000");
    Stats()->RequestFetchStateIfInLobby();
    StepSeconds(0.5);
    Stats()->ChangePlayer(another);
    Stats()->OnCoinsDiffer();
    StepSeconds(5);
    EXPECT_EQ(backend.CountRequests("fetchPlayer"), 1);
    EXPECT_EQ(Stats()->PlayerId(), "another");
}

TEST_F(PlayerStatsStateControllerTest, ClanAndVipStatusAreAnnouncedOnlyWhenTheyChange) {
    Hear({BasePlayerStateEvent::OnClanToUpdate, BasePlayerStateEvent::OnVipStatsToUpdate});
    for (const char* clan : {R"({"ClanId": "c"})", R"({"ClanId": "c"})", R"({"ClanId": ""})"})
        StateOf<ClansState>().UpdateClanTo(FromJson<ClanTO>(clan));
    EXPECT_EQ(StateOf<ClansState>().ClanId(), "c");

    Stats()->RequestFetchStateIfInLobby();
    backend.Command("vip 2");
    Step(10);
    Stats()->RequestFetchStateIfInLobby();
    Step(10);
    Stats()->SetVIPStatusTO(nullptr); // as after a reply without a VIP status
    EXPECT_EQ(Stats()->VipLevel(), 2);
    EXPECT_EQ(Stats()->VIPStatusTO()->PointsDelta, 1000);
    EXPECT_THAT(heard, UnorderedElementsAre("OnClanToUpdate 0", "OnClanToUpdate 0", "OnVipStatsToUpdate 0"));
}

TEST_F(PlayerStatsStateControllerTest, ABadFieldOfABatchReplyCostsOnlyItself) {
    Hear({TournamentEvents::OnInvitationalStarted, TournamentEvents::OnInvitationalOutOfChips});
    FeatureState::Distribute(
        *FromJson<BaseBatchResponse>(R"({"ActiveQuestTO": {"QuestId": "q"}, "NextQuestId": "FirstSteps", "NextQuestStartTime": "soon",
        "NextClanQuestId": "FirstSteps", "NextClanQuestStartTime": "2026-02-01T10:00:00Z", "BonusCIVTCurrency": 200, "InvitationalBalance": 500})"));
    ExpectError("soon", 1);
    EXPECT_TRUE(StateOf<QuestsState>().ActiveQuestTO());
    EXPECT_EQ(StateOf<QuestsState>().NextClanQuestInfo().startUtcTime, DateTime(2026, 2, 1, 10));
    EXPECT_EQ(Stats()->InvitationalCurrency(), 500);

    FeatureState::Distribute(BaseBatchResponse());
    EXPECT_FALSE(StateOf<QuestsState>().ActiveQuestTO());
    EXPECT_THAT(heard, ElementsAre("Started 200", "NoCoins 0"));
}

TEST_F(PlayerStatsStateControllerTest, PopupsTermsAndProfileAreKeptByTheBackend) {
    EXPECT_TRUE(GameEngine::GetService<LocalizationManager>()->IsRandomCallSign(Stats()->CallSign()));
    Stats()->OnOneTimePopupDisplayed("BigWelcome");
    Stats()->OnOneTimePopupDisplayed("Welcome");
    const auto acceptance = AcceptTerms("3", true);
    const auto saved = SavePlayerProfileService("", "avatarOwl");
    SetLevel(12);
    const auto profile = LoadPlayerProfileService(Stats()->PlayerId());
    ASSERT_TRUE(StepUntil([&] { return profile.IsOver(); }));
    EXPECT_TRUE(acceptance);
    EXPECT_EQ(saved->CallSign, Stats()->CallSign());
    EXPECT_EQ(std::pair(profile->PlayerLevel, profile->ProfileImageUrl()), std::pair(std::int64_t(12), std::string("avatarOwl")));

    Kill();
    WallClock::Advance(TimeSpan::FromHours(49));
    Start();
    EXPECT_EQ(Stats()->PlayerStatsTO()->OneTimePopups, "BigWelcome&");
    EXPECT_EQ(Stats()->TermsConfig()->AcceptedVersion, "3");
    EXPECT_TRUE(Stats()->IsProfileSet());
    EXPECT_EQ(std::pair(Stats()->CreateDate(), Stats()->AgeInDaysWithoutUtcOffset()), std::pair(std::string("2026-01-15"), 2));
}

TEST_F(PlayerStatsStateControllerTest, TheTokensOfAnAccountLinkStayOutOfLoggedAddresses) {
    backend.Command("fail http linkAppleAccount");
    const auto link = LinkAppleAccountService("u", "Lucky Fox", "", "theJwt", "theCode");
    ASSERT_TRUE(StepUntil([&] { return link.IsOver(); }));
    EXPECT_THAT(backend.Batches().Last(), testing::Contains(testing::EndsWith("/u/Lucky%20Fox/null/theJwt/theCode")));
    EXPECT_THAT(Errors(), testing::Contains(testing::HasSubstr("linkAppleAccount")));
    EXPECT_THAT(Errors(), testing::Each(testing::Not(testing::ContainsRegex("theJwt|theCode"))));
    ForgetErrors();
}

}
}
