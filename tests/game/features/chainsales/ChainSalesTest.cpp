#include "engine/ui/controls/Button.h"
#include "framework/core/economy/StorageItemUtils.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/features/chainsales/ChainSalesManager.h"
#include "game/features/inbox/InboxManager.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/features/store/StoreTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

struct ChainSalesTest : StoreTest {
    static List<Ptr<InboxMessageTO>> Messages(std::string_view templateId) {
        return GameEngine::GetService<InboxManager>()->AllMessages().Where(
            [=](const auto& message) { return message->TemplateId == templateId; });
    }
    static std::int64_t CoinsOf(std::string_view levelId) {
        return StorageItemUtils::SumOfRewards(GameEngine::GetVO<ChainSalesLevelVO>(levelId)->GetCachedRewards(), "Coins");
    }
    static std::string LevelId() { return ChainSales().ActiveChainSalesInfoTO()->LevelId; }
    static void Buy() { Press("slot0/buyButton"); }
    // Runs the command while the payment dialog is open.
    void BuyWhile(const char* command) {
        Buy();
        Play("wait for StandInPurchaseDialog/payButton");
        backend.Command(command);
        Pay();
    }
    // The offers of the chain that the window shows, by their numbers, with a dash for each link between two of them: "2-3-4".
    static std::string Row() {
        std::string row;
        for (int slot = 0; slot < 3; ++slot) {
            const auto place = ScriptPlayer::FindShown(Format("slot{0}/tileContainer", slot));
            for (int i = 0; i < place->ChildCount(); ++i) row += place->Child(i)->Name().back();
            if (const auto link = ScriptPlayer::FindShown(Format("connector{0}", slot)); link && link->Scale().x > 0.5f) row += '-';
        }
        return row;
    }
    static bool Says(std::string_view words) {
        Play("wait for gotItButton");
        return Text::Contains(ScriptPlayer::FindShown("bodyText")->Get<Label>()->Text(), words);
    }

    void BuyElsewhereUntil(std::string_view due) {
        backend.Command(Format("set ChainPosition.Info.LevelId {0}", due));
        backend.Command("give Coins 2000000");
    }
    void Open(const std::string& sale, const std::string& levelId = {}) {
        backend.Command("chain " + sale);
        if (!levelId.empty()) backend.Command("set ChainPosition.Info.LevelId " + levelId);
        Arrange({});
        ChainSales().OnChainSalesDisplayed();
        Press("chainSalesButton");
        Play("wait for ChainSalesView/closeButton \n wait 500ms");
    }

    void SetUp() override { Start(); }
};

TEST_F(ChainSalesTest, AChainIsAnnouncedAndBoughtToItsEnd) {
    backend.Command("chain TreasureTrail");
    Restart();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    EXPECT_EQ(PopupTitle(), "TREASURE TRAIL");
    Press("letsGoButton");

    StepSeconds(1);
    for (const std::string row : {"1-2-3", "2-3-4", "3-4-5", "4-5", "5"}) {
        const std::string level = Format("Trail{0}", row[0]);
        ASSERT_EQ(Row(), row);
        const std::int64_t before = ShownCoins();
        Buy();
        if (level != "Trail1") Pay();
        ASSERT_TRUE(StepUntil(AreCoinsFlying, 3));
        EXPECT_EQ(ShownCoins(), before) << "the counter waits for the coins";
        StepSeconds(5);
        EXPECT_EQ(ShownCoins(), before + CoinsOf(level));
    }
    EXPECT_THAT(analytics->Take(), testing::HasSubstr(Format("chain_sale_claim sale_id='Trail3' sale_price=2.99f current_level=3 "
                                                             "reward_type='Coins' reward_amount={0}L",
                                                             CoinsOf("Trail3"))));
    EXPECT_TRUE(Says("every deal"));
    EXPECT_EQ(Stats()->VIPStatusTO()->CurrentVIPPoint, 1900);
    EXPECT_TRUE(IsInSync());

    Press("gotItButton");
    for (int card = 0; card < 2; ++card) Press("ScratcherView/nextButton"), Press("revealButton"), Press("ScratcherView/nextButton");
    StepSeconds(5);
    EXPECT_TRUE(IsUsable());
    EXPECT_FALSE(IsShown("chainSalesButton"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(ChainSalesTest, ATileWaitsUntilTheRowHasMovedAndAfterACancelCanBeBoughtAgain) {
    Open("TreasureTrail");
    Buy();
    ASSERT_TRUE(StepUntil([] { return LevelId() == "Trail2"; }, 3));
    const Ref<Button> next = ScriptPlayer::FindShown("slot1/buyButton")->Get<Button>();
    for (int frame = 0; frame < 26; ++frame) next->Click(), Step();
    EXPECT_FALSE(Store().HasTransaction());

    Buy(), Press("cancelButton");
    Buy(), Pay();
    ExpectError("UserCancelled", 1);
    StepSeconds(5);
    EXPECT_EQ(Row(), "3-4-5");
    EXPECT_EQ(ShownCoins(), ServerStats().RegularCurrency);
}

TEST_F(ChainSalesTest, TheLobbyTellsOfAFreeDealUntilHeHasTakenIt) {
    const auto closeTo = [](bool isFreeDealDue) {
        Play("tap ChainSalesView/closeButton \n wait for chainSalesButton");
        EXPECT_EQ(IsShown("chainSalesButton/badge"), isFreeDealDue);
    };
    Open("TreasureTrail");
    closeTo(true);
    Press("chainSalesButton"), Play("wait for slot0/buyButton \n wait 500ms");
    Buy(), StepSeconds(5);
    closeTo(false);
}

TEST_F(ChainSalesTest, ATapAsAFreeDealMakesWayDoesNotAskForTheNextOnesPrice) {
    Open("GoldenLinks", "Links2");
    Buy();
    ASSERT_TRUE(StepUntil([] { return Row() == "3-4-5"; }, 5));
    ScriptPlayer().TapAgain();
    EXPECT_FALSE(StepUntil([] { return IsShown("StandInPurchaseDialog"); }, 2)) << "it has only just come";
}

TEST_F(ChainSalesTest, ASaleThatRunsOutEndsItsWindowButNotAPurchase) {
    Open("TreasureTrail 10");
    StepSeconds(10);
    EXPECT_TRUE(Says("has ended"));
    Press("gotItButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_FALSE(IsShown("chainSalesButton"));

    Open("TreasureTrail 10", "Trail3");
    const std::int64_t before = Coins();
    Buy();
    Play("wait 10s \n expect countdownTimerText/label Last chance!");
    Pay();
    EXPECT_TRUE(Says("has ended"));
    StepSeconds(5);
    EXPECT_EQ(ShownCoins(), before + CoinsOf("Trail3"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(ChainSalesTest, AFreeLevelThatHisPurchaseHasUnlockedOutlastsTheSale) {
    for (const auto& [sale, coins] : {std::pair("TreasureTrail", std::int64_t()), {"GoldenLinks", CoinsOf("Links2")}}) {
        SCOPED_TRACE(sale);
        Open(Format("{0} 60", sale));
        if (coins > 0) Buy(), Pay(), StepSeconds(5);
        backend.Command("clock +1h");
        Restart(), Restart();
        const auto left = Messages("ChainSaleLeftovers");
        EXPECT_EQ(left.IsEmpty() ? 0 : left.First()->RewardAmount, coins);
    }
}

TEST_F(ChainSalesTest, NobodyPaysForALevelThatHeHasBoughtOnHisOtherDevice) {
    Open("TreasureTrail", "Trail2");
    for (const auto& [due, row] : {std::pair("Trail3", "3-4-5"), {"Trail5", "5"}}) {
        BuyElsewhereUntil(due);
        Buy();
        StepSeconds(3);
        EXPECT_FALSE(Store().HasTransaction());
        EXPECT_EQ(Row(), row);
        EXPECT_TRUE(IsOn("slot0/buyButton"));
        EXPECT_EQ(ShownCoins(), ServerStats().RegularCurrency);
    }
    BuyElsewhereUntil("\"\"");
    Buy();
    EXPECT_TRUE(Says("every deal"));
}

TEST_F(ChainSalesTest, ALevelThatHeBuysOnBothDevicesAtOnceIsDeliveredAndTheRowGoesOnWhereTheChainIs) {
    Open("TreasureTrail", "Trail2");
    const std::int64_t before = Coins();
    BuyWhile("set ChainPosition.Info.LevelId Trail4");
    StepSeconds(5);
    EXPECT_EQ(LevelId(), "Trail4") << "only the current level moves him on";
    EXPECT_EQ(Row(), "4-5");
    EXPECT_TRUE(IsOn("slot0/buyButton"));
    EXPECT_EQ(ShownCoins(), before + CoinsOf("Trail2"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(ChainSalesTest, TheCoinsOfALevelFlyOnceTheGameHasCaughtUpWithHisOtherDevice) {
    Open("TreasureTrail", "Trail2");
    BuyWhile("give Coins 5000000");
    Play("wait for primaryButton \n wait 3s");
    ForgetErrors();
    Press("primaryButton");
    AwaitStart();
    EXPECT_GE(Coins() - ShownCoins(), CoinsOf("Trail2")) << "they are on their way to the counter";
    StepSeconds(3);

    Open("TreasureTrail", "Trail2");
    Buy(), Pay(), StepSeconds(3);
    Restart();
    EXPECT_TRUE(IsUsable()) << "he has seen them";
}

TEST_F(ChainSalesTest, AFreeLevelThatHisOtherDeviceHasTakenMakesWayForTheNext) {
    Open("TreasureTrail");
    backend.Command("set ChainPosition.Info.LevelId Trail2");
    const std::int64_t before = Coins();
    Buy();
    StepSeconds(5);
    ForgetErrors();
    EXPECT_EQ(Row(), "2-3-4");
    EXPECT_TRUE(IsOn("slot0/buyButton"));
    EXPECT_EQ(ServerStats().RegularCurrency, before);
    EXPECT_TRUE(IsInSync());
}

TEST_F(ChainSalesTest, ALevelThatWasPaidBeforeAKillArrivesOnceAndIsNotSoldAgain) {
    Open("TreasureTrail", "Trail2");
    const std::int64_t before = Coins();
    Buy(), Press("pendingButton");
    backend.Command("paid 100"); // he has paid before, so the usual popup confirms this purchase
    Restart();
    ExpectError("PaymentPending", 1);
    ASSERT_TRUE(StepUntil([] { return LevelId() == "Trail3"; }, 20));
    Play(Format("expect purchasedAmountText {0}", FormatCount(CoinsOf("Trail2"))));
    EXPECT_EQ(Coins(), before + CoinsOf("Trail2"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(ChainSalesTest, ALevelThatTheBackendHadGrantedAlreadyIsNotSoldAgain) {
    Open("TreasureTrail", "Trail2");
    const std::int64_t before = Coins();
    Buy(), PayAndLoseTheReply();
    StepSeconds(5);
    EXPECT_EQ(Row(), "3-4-5");
    EXPECT_TRUE(IsOn("slot0/buyButton"));
    EXPECT_EQ(ShownCoins(), before + CoinsOf("Trail2"));
    EXPECT_TRUE(IsInSync());
}

TEST_F(ChainSalesTest, ALevelIsNotSoldAgainBeforeTheNewPositionHasCome) {
    Open("TreasureTrail");
    backend.Command("delay 1000");
    Buy();
    ASSERT_TRUE(StepUntil([] { return ChainSales().IsPositionAwaited(); }));
    Play("tap ChainSalesView/closeButton \n wait for chainSalesButton \n tap chainSalesButton \n wait for slot0/buyButton");
    EXPECT_EQ(Row(), "2-3-4");
    StepSeconds(3);
    EXPECT_TRUE(IsOn("slot0/buyButton"));
}

TEST_F(ChainSalesTest, WhenTheNewPositionDoesNotComeTheBoughtTileStaysClosed) {
    Open("TreasureTrail", "Trail2");
    const std::int64_t before = Coins();
    BuyWhile("fail 1 getChainSalesInfo");
    Play("wait for primaryButton \n wait 4s");
    EXPECT_EQ(Row(), "2-3-4");
    EXPECT_FALSE(IsOn("slot0/buyButton"));
    EXPECT_EQ(ShownCoins(), before + CoinsOf("Trail2"));

    Press("primaryButton");
    Play("wait 1s \n wait lobby");
    ForgetErrors();
    EXPECT_EQ(LevelId(), "Trail3");
    EXPECT_TRUE(IsInSync());
}

TEST_F(ChainSalesTest, SalesFollowTheClockFromLevelThree) {
    Arrange({"chain on"});
    EXPECT_FALSE(ChainSales().EndTime());
    SetLevel(3);
    Arrange({});
    ASSERT_TRUE(ChainSales().EndTime());
    const std::string first = ChainSales().ActiveChainSalesVO()->Id;
    Arrange({"clock +3d"});
    EXPECT_TRUE(ChainSales().EndTime());
    EXPECT_NE(ChainSales().ActiveChainSalesVO()->Id, first);
    EXPECT_EQ(ChainSales().ActiveChainSalesLevelVOS().Count(), 5);
}

TEST_F(ChainSalesTest, TheAnnouncementKeepsItsDistance) {
    EXPECT_FALSE(ChainSales().CanSeeChainSalesAgain());
    Arrange({"chain GoldenLinks"});
    EXPECT_TRUE(ChainSales().CanSeeChainSalesAgain());
    const auto ago = [](int minutes) { return DateTime::Now().AddMinutes(-minutes).ToString(); };
    for (const auto& [shown, isDue] :
         {std::pair(ago(0), false), {ago(60 * 60 - 1), false}, {ago(60 * 60 + 1), true}, {"last week", true}}) {
        GameEngine::LocalPlayerDataManager()->SetString(ChainSalesManager::LastDisplayDateKey, shown);
        EXPECT_EQ(ChainSales().CanSeeChainSalesAgain(), isDue) << shown;
    }
}

TEST(ChainSalesLevelTest, RewardsOfOneItemAreSummedAndSenselessOnesLeftOut) {
    ChainSalesLevelVO level;
    level.Rewards = "Coins~100&Coins~50&&Rose&XP~many&Gems~5";
    const auto text = [](const Ptr<StorageItemSTO>& item) { return Format("{0} {1}", item->AmountToStore, item->StorageItemId); };
    EXPECT_EQ(Text::Join(level.GetCachedRewards().Select(text), ", "), "150 Coins, 5 Gems");
}

}
}
