#include "game/data/player/PlayerServices.h"
#include "game/features/inbox/InboxManager.h"
#include "game/features/vip/VIPManager.h"
#include "game/features/vip/VIPProfileView.h"
#include "tests/game/features/store/StoreTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct VIPTest : StoreTest {
    static Ptr<VIPStatusTO> Status() { return GameEngine::GetService<VIPManager>()->CurrentVIPStatusTO(); }
    static std::string StatusText() { return ScriptPlayer::FindShown("statusText")->Get<Label>()->Text(); }
    static void OpenProfile() { Press("vipButton"), Play("wait for benefitsTabButton \n wait 500ms"); }

    // Lets his VIP period end after this many seconds. Client and backend both know it.
    void EndPeriodIn(int seconds) { Arrange({Format("set VipPoints.PeriodEnd {0}", backend.Core().Clock().Now() + seconds * 1000)}); }

    void SetUp() override { Start(); }
};

TEST_F(VIPTest, TheProfileShowsTheStatusTheBenefitsAndThePeriod) {
    Arrange({"vip 2", "give VIPPoints 200"});
    OpenProfile();
    Play(R"(expect currentLevelText 2
            expect currentPointsText 1,200
            expect maintainProgressBar/label 1,000 / 1,000
            expect nextProgressBar/label 1,200 / 4,000
            tap benefitsTabButton
            expect columns1/heldMarker
            expect columns4/coinBonusText 100%
            expect columns2/gemDiscountText 10%
            tap detailsTabButton
            expect detailsContentText
            tap statusTabButton)");
    EXPECT_THAT(StatusText(), testing::HasSubstr("Tier 2 is yours for the next 30 days"));

    Arrange({"vip 5"});
    EXPECT_FALSE(IsShown("nextProgressBar"));
    Arrange({"vip 0"});
    EXPECT_FALSE(IsShown("maintainProgressBar"));
    Press("VIPProfileView_v2/closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(VIPTest, AStatusThatRunsOutInTheLobbyIsRefreshedAndHoldsOnePeriodMore) {
    Arrange({"vip 2"});
    EndPeriodIn(6);
    OpenProfile();
    backend.Command("delay 2000");
    ASSERT_TRUE(StepUntil([] { return Status()->CurrentVIPPoint == 0; }, 10));
    Step();
    EXPECT_EQ(StatusText(), Localized("VIPStatusExpired"));
    StepSeconds(16);
    EXPECT_THAT(StatusText(), testing::HasSubstr("No VIP points in this period yet"));
    EXPECT_EQ(Stats()->VipLevel(), 2);

    backend.Command("heal");
    EndPeriodIn(2);
    StepSeconds(16);
    Play("expect currentLevelText 0");
    Press("VIPProfileView_v2/closeButton");
    Arrange({}), Arrange({});
    Press("inboxButton");
    Play("wait 500ms \n expect message0/titleText Your VIP tier has changed");
}

TEST_F(VIPTest, WhoComesBackAfterMonthsIsToldThatTheTierOfHisLastVisitIsGone) {
    backend.Command("vip 2");
    StepSeconds(1);
    Play("enter ScorchPepper \n wait idle");
    Kill();
    backend.Command("clock +70d");
    Start();
    EXPECT_EQ(Stats()->VipLevel(), 0);
    EXPECT_TRUE(
        GameEngine::GetService<InboxManager>()->AllMessages().Any([](const auto& one) { return one->TemplateId == "VipTierLost"; }));
}

TEST_F(VIPTest, AStatusThatRunsOutAtAMachineAsksForNothing) {
    Arrange({"vip 2"});
    EndPeriodIn(20);
    Play("enter ScorchPepper \n wait idle");
    backend.ForgetRequests();
    ASSERT_TRUE(StepUntil([] { return Status()->CurrentVIPPoint == 0; }, 20));
    StepSeconds(1);
    EXPECT_EQ(backend.CountRequests("fetchPlayer"), 0);
}

TEST_F(VIPTest, APeriodEndsForTheBackendWhenHisGameHearsOfIt) {
    Arrange({"vip 2"});
    EndPeriodIn(10);
    Play("enter ScorchPepper \n wait idle \n wait 10s");
    const auto points = [&] { return JsonValue::Parse(backend.Command("dump"))["VipPoints"]["Points"].AsInt(); };
    LoadPlayerProfileService.Send(Stats()->PlayerId());
    backend.Command("give VIPPoints 30");
    StepSeconds(1);
    EXPECT_EQ(points(), 1000) << "somebody has only looked at his profile";

    Play("leave \n wait lobby \n wait 2s");
    EXPECT_EQ(Status()->CurrentVIPPoint, 30) << "they came in the new period";
    EXPECT_EQ(Stats()->VipLevel(), 2);
}

TEST_F(VIPTest, PointsOfTwoPeriodsReachNoTierTogether) {
    Arrange({"give VIPPoints 900"});
    EndPeriodIn(10);
    Play("enter ScorchPepper \n wait idle \n wait 10s");
    backend.Command("give VIPPoints 200");
    LoadPlayerProfileService.Send(Stats()->PlayerId());
    StepSeconds(1);
    Play("leave \n wait lobby \n wait 2s");
    EXPECT_EQ(Stats()->VipLevel(), 1);
    EXPECT_FALSE(
        GameEngine::GetService<InboxManager>()->AllMessages().Any([](const auto& one) { return one->TemplateId == "VipTierLost"; }));
}

TEST(VIPStatusTextTest, FollowsTierAndPoints) {
    const struct {
        int level, points;
        std::string key;
    } cases[] = {{0, 0, "VIPStatusPoints0Level0"},
                 {0, 1, "VIPStatusLevel0"},
                 {2, 1000, "VIPStatusMaintain"},
                 {2, 999, "VIPStatusNoMaintain"},
                 {2, 0, "VIPStatusPoints0"}};
    for (const auto& [level, points, key] : cases) {
        VIPTierVO tier;
        tier.Level = level, tier.PointRequired = level * 500;
        EXPECT_EQ(VIPProfileView::StatusKey(tier, points), key);
    }
}

// At a machine, the game fetches his data, and with them his new VIP tier, only when he is about to pay for his piggy bank.
TEST_F(VIPTest, WhoseTierFallsWhileHePlaysIsShownWhatTheStorePaysThen) {
    Arrange({"paid 100", "sale none", "vip 5"});
    EndPeriodIn(2);
    StepSeconds(16);
    EndPeriodIn(20);
    Play("enter ScorchPepper \n wait idle \n wait 20s \n tap piggyBankButton \n wait for PiggyBankView/collectButton \n wait 1s");
    Press("PiggyBankView/collectButton"), Press("cancelButton"), Press("PiggyBankView/closeButton");
    ExpectError("UserCancelled", 1);
    OpenStore();
    Play("expect StoreTile_CoinsHandful/amountText 2,000,000");
    Choose("CoinsHandful"), Pay();
    Play("wait for confirmButton \n expect purchasedAmountText 2,000,000");
}

}
}
