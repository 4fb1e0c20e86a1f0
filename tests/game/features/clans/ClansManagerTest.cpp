#include "game/features/clans/ClansManager.h"
#include "framework/core/economy/IStorageManager.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/features/clans/logo/ClanLogo.h"
#include "game/features/clans/server/ClanRules.backend.h"
#include "game/features/inbox/InboxManager.h"
#include "game/features/social/SocialContract.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/store/StoreTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

struct ClansManagerTest : StoreTest {
    void SetUp() override { StartAsPayer(); }

    static ClansManager& Clans() { return ClansManager::Get(); }
    ClanBasicInfoTO Find(const std::string& name) {
        ClanBasicInfoTO found;
        Clans().SearchClans(name, {&Clans(), [&](Ptr<ClansEvent> event) { found = *event->PageClanTos.First(); }});
        Step(5);
        return found;
    }
    void Join(const std::string& name) { Clans().RequestJoinClan(Find(name).ClanId), Step(10); }
    static List<std::int64_t> ClanMessages() {
        return GameEngine::GetService<InboxManager>()->MessagesOf(InboxMessageCategoryEnum::Clan).Select([](const auto& one) {
            return one->RewardAmount;
        });
    }
};

TEST_F(ClansManagerTest, AnApplicantIsRefusedByTheBusyAndHearsOfHisAcceptanceAtOnce) {
    SetLevel(3);
    Join("Velvet Rope");
    EXPECT_FALSE(Clans().CanApplyToClan(Find("Velvet Rope")));
    for (const char* name : {"Lucky Llamas", "Jackpot Jackals", "Wild Cards", "Spin Sisters", "Cherry Pickers"}) Join(name);
    EXPECT_TRUE(Clans().CanApplyToClan(Find("Clover Club")));
    EXPECT_FALSE(Clans().CanApplyToClan(Find("Wild Cards")) || ClansManager::IsUserOnJoinCooldown());
    Join("Clover Club");
    EXPECT_TRUE(ClansManager::IsUserOnJoinCooldown());
    backend.Command("clan reject");
    EXPECT_TRUE(Clans().CanApplyToClan(Find("Lucky Llamas"))) << "he may ask again";

    backend.Command("clan live");
    ASSERT_TRUE(StepUntil(ClansManager::IsInClan, 10));
    EXPECT_EQ(Clans().ClanName(), "Jackpot Jackals");
    EXPECT_EQ(ClanMessages().Count(), 1);
    EXPECT_EQ(GameEngine::GetService<IStorageManager>()->GetStoredAmount("ClanXP"), Find("Jackpot Jackals").XP);
}

TEST_F(ClansManagerTest, AnAcceptanceThatIsQuickerThanTheReplyIsHeard) {
    SetLevel(3);
    const std::string clanId = Find("Wild Cards").ClanId;
    backend.Command("fail cut requestJoinClan");
    Clans().RequestJoinClan(clanId), Step(10);
    backend.Command("clan accept");
    EXPECT_TRUE(StepUntil(ClansManager::IsInClan, 10));
    ForgetErrors();
}

TEST_F(ClansManagerTest, AFounderPaysOnceAndARefusalNeverCostsHimHisClan) {
    SetSetting("IsClanMultiAdminEnabled", false);
    Arrange({"vip 1"});
    const std::int64_t before = Coins();
    backend.Command("fail cut requestCreateNewClan");
    Clans().RequestCreateNewClan("Fox Hole", ClanLogo::CreateRandomLogo().LogoString(), true);
    ASSERT_TRUE(StepUntil(ClansManager::IsClanAdmin, 20));
    ForgetErrors();
    EXPECT_LT(Coins(), before);
    EXPECT_TRUE(IsInSync());

    backend.Command("clan apply");
    Clans().RequestLeaveCurrentClan();
    Clans().RequestKickPlayerFromClan("nobody");
    Step(10);
    EXPECT_EQ(ClansManager::MembersCount(), 2);
}

TEST_F(ClansManagerTest, EachAnswerCountsOnceThoughItsReplyIsLostOrItIsTheSameAsTheLast) {
    SetLevel(3);
    Arrange({"vip 1"});
    backend.AddPlayer("bob", 1);
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    const auto expectReport = [&](const char* pattern) {
        Step(10);
        EXPECT_THAT(analytics->Take(), testing::ContainsRegex(pattern));
    };
    const auto letBobApply = [&] {
        Server::Call call(backend.Core());
        Server::Apply(call, *Server::FindClan(call, Clans().ClanId()), "bob");
        Step(5);
        backend.Command("fail cut JoinRequest");
    };
    const auto expectLateReport = [&](const char* pattern) { StepSeconds(2), expectReport(pattern), ForgetErrors(); };

    Clans().RequestCreateNewClan("Fox Hole", ClanLogo::CreateRandomLogo().LogoString(), false);
    expectReport("clan_creation [^\n]*100000[^\n]*Fox Hole");
    StepSeconds(1);
    for (int i = 0; i < 2; ++i) letBobApply(), Clans().RejectJoinRequest("bob"), expectLateReport("clan_join_reject [^\n]*bob");
    Arrange({});
    EXPECT_EQ(ClansManager::PendingMembersCount(), 0);

    letBobApply(), Clans().AcceptJoinRequest("bob"), expectLateReport("clan_join_accept [^\n]*bob");
    Clans().RequestPromotePlayerInClan("bob"), expectReport("clan_promote_player [^\n]*bob");
    Clans().RequestDemotePlayerInClan("bob"), expectReport("clan_demote_player [^\n]*bob");
    Clans().RequestKickPlayerFromClan("bob"), expectReport("clan_kick_player [^\n]*bob");
    Clans().RequestUpdateClanAutoAccept(true), expectReport("clan_set_auto_accept ");
    Clans().RequestLeaveCurrentClan(), expectReport("clan_leave [^\n]*Fox Hole");
    Join("Wild Cards"), expectReport("clan_application [^\n]*Wild Cards");
}

TEST_F(ClansManagerTest, ARiseIsCelebratedOnlyWithinItsCycleAndItsClan) {
    Arrange({"clan found", "clan xp 3500"});
    EXPECT_FALSE(Clans().ShouldCelebrateLevelUp()) << "first seen at that level";
    Arrange({"clan xp 4500"});
    EXPECT_TRUE(Clans().ShouldCelebrateLevelUp());
    Arrange({"clan found Others"});
    EXPECT_FALSE(Clans().ShouldCelebrateLevelUp());

    Arrange({"clan xp 1000", "clan cycle 3"});
    Play("wait 17s");
    EXPECT_EQ(ClansManager::CurrentClanTO()->XP, 0);
    EXPECT_GT(ClansManager::RankRemainingTimeMs(), 0) << "the new cycle was fetched";
    EXPECT_FALSE(Clans().ShouldCelebrateLevelUp());
}

TEST_F(ClansManagerTest, SpinsFillTheBankAndLiveBotsJoinAndEarnPoints) {
    Arrange({"clan found"});
    const std::int64_t seed = Clans().PiggyBankAmount();
    Play("enter ScorchPepper \n wait idle \n tap spinButton \n wait 1s \n wait idle \n leave");
    Clans().RequestUpdateClanAutoAccept(true);
    Arrange({});
    EXPECT_GT(Clans().PiggyBankAmount(), seed);

    for (const char* command : {"clan live", "clock +2m"}) backend.Command(command), Step();
    Arrange({"clock +2d"});
    EXPECT_GE(ClansManager::MembersCount(), 2);
    EXPECT_GT(ClansManager::CurrentClanTO()->XP, 0);
}

TEST_F(ClansManagerTest, MatesShareTwoPurchasesADayHoweverLongHeIsThere) {
    Arrange({"clan join", "clan live"});
    for (int minute = 0; minute < 24 * 60; minute += 6) backend.Command("clock +6m"), Step(2);
    Arrange({});
    const auto shares = GameEngine::GetService<InboxManager>()->MessagesOf(InboxMessageCategoryEnum::Clan).Where([](const auto& one) {
        return one->TemplateId == "ClanSharePurchase";
    });
    EXPECT_EQ(shares.Count(), 2);
}

TEST(ClanRecordsTest, OnlyAnAdminKeepsTheRequests) {
    for (const auto& [admins, requests] : {std::pair(R"(["me"])", 1), {R"(["other"])", 0}, {"null", 1}}) {
        const auto clan = FromJson<ClanTO>(Format(R"({{"Admins": {0}, "Members": [null, {{}}, {{"PlayerId": "me"}}],
            "PendingMembers": [{{"PlayerId": "new"}}, {{}}]}})",
                                                  admins));
        clan->Sanitize("me");
        EXPECT_EQ(clan->MembersCount(), 1);
        EXPECT_EQ(clan->PendingMembers.Count(), requests) << admins;
    }
}

TEST_F(ClansManagerTest, HisClanShowsHisNewNameAndPictureAtOnceAndToOthers) {
    Arrange({"clan found Foxes"});
    const auto own = [] { return ClansManager::CurrentClanTO()->GetMemberById(CorvaneEngine::PlayerId()); };
    Stats()->PlayerStatsTO()->ProfileImage = "avatarOwl";
    GameEngine::Dispatch<PlayerStatsEvent>(PlayerStatsEvent::OnRequestForcePlayerStatsRefresh);
    EXPECT_EQ(own()->ProfileImage, "avatarOwl");
    Stats()->PlayerStatsTO()->CallSign = "Robin";
    GameEngine::DispatchEvent(SocialEvents::OnWelcomeBackPopup);
    EXPECT_EQ(own()->Callsign, "Robin");
    Arrange({"set PlayerStatsTO.ProfileImage avatarFox"});
    EXPECT_EQ(own()->ProfileImage, "avatarFox");
}

TEST_F(ClansManagerTest, ALogoSurvivesItsTextAndABrokenOneIsEmpty) {
    EXPECT_EQ(ClanLogo::Deserialize(" bannerKite & #112233&symbolFox&#FF0000&#00FF00&patternRays&#0000FF ")
                  .Apply(Color{1, 0.5f, 0, 0}, ClanLogo::ColorSlot::Outline)
                  .Apply(GameEngine::GetVO<ClanLogoVO>("patternPlain"))
                  .LogoString(),
              "bannerKite&#112233&symbolFox&#FF0000&#FF8000&patternPlain&#0000FF");
    EXPECT_FALSE(ClanLogo::Deserialize("bannerKite&#112233").BannerVo);
}

}
}
