#include "game/features/giftbox/GiftBoxManager.h"
#include "tests/game/features/RewardsTest.h"
#include "tests/support/OtherDevice.h"

namespace Com::Velquor::Corvane {
namespace {

struct GiftBoxTest : RewardsTest {
    static Ref<GiftBoxManager> Box() { return GameEngine::GetService<GiftBoxManager>(); }
    void OpenStoreAfter(const char* command) {
        backend.Command(command);
        Restart();
        Press("giftButton");
        Play("wait for giftBoxButton \n wait 1s");
    }
};

TEST_F(GiftBoxTest, ItFillsByTheClockAndPaysOnce) {
    EXPECT_TRUE(IsShown("storeButton") && !IsShown("giftButton"));
    OpenStoreAfter("clock +8h");
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Play("expect giftBoxButton/label 11,000 \n tap giftBoxButton");
    Box()->RequestOpenGiftBox();
    ASSERT_TRUE(StepUntil(AreCoinsFlying, 3));
    Play("expect MainStoreView/balance/label 1,000,000"); // the balance waits until the coins have landed
    Box()->RequestOpenGiftBox();
    StepSeconds(5);
    EXPECT_EQ(ShownCoins(), 1'011'000);
    Play("expect MainStoreView/balance/label 1,011,000");
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("daily_reward_id='StoreGiftBox' daily_reward_amount=11000L"));
    EXPECT_FALSE(IsShown("giftBoxButton") || IsShown("giftButton") || GameEngine::UIManager()->HasBlockerSpinner());
    EXPECT_TRUE(IsInSync());

    Tell({"clock +7h"});
    EXPECT_FALSE(Box()->IsGiftBoxReady());
    Tell({"clock +1h"});
    EXPECT_TRUE(IsShown("giftButton")) << "also for who stays in the lobby";
}

TEST_F(GiftBoxTest, WhoFollowsItsReminderFindsItFull) {
    Tell({Format("set StoreGiftBox.EmptySince {0}", DateTime::UtcNow().AddMinutes(10 - 8 * 60).UnixMilliseconds())});
    EXPECT_FALSE(IsShown("giftButton"));
    PutAwayFor(TimeSpan::FromMinutes(11));
    StepSeconds(15);
    EXPECT_TRUE(IsShown("giftButton"));
}

TEST_F(GiftBoxTest, WhatHisOtherDeviceHasTakenIsInHisBalance) {
    OpenStoreAfter("giftbox 25000");
    OtherDevice(backend).Play("giftBoxService/claimGiftBox", "");
    Play("tap giftBoxButton \n wait 3s");
    EXPECT_EQ(Coins(), 1'025'000);

    OpenStoreAfter("giftbox 25000");
    OtherDevice(backend).Play("giftBoxService/claimGiftBox", "");
    Tell({});
    EXPECT_FALSE(IsShown("giftBoxButton")) << "a tap would do nothing";
}

TEST_F(GiftBoxTest, AnEmptyOrFailedClaimEndsTheSpinner) {
    OpenStoreAfter("giftbox 25000");
    backend.Command("giftbox 0");
    Play("tap giftBoxButton \n wait 2s");
    EXPECT_FALSE(IsShown("giftBoxButton") || GameEngine::UIManager()->HasBlockerSpinner());

    OpenStoreAfter("giftbox 25000");
    backend.Command("fail 1 claimGiftBox");
    Play("tap giftBoxButton \n wait 2s");
    EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());
    ExpectRefusal("Forced failure");
    EXPECT_EQ(Box()->GiftBoxValue(), 25'000);
    EXPECT_EQ(Coins(), 1'000'000);
}

TEST_F(GiftBoxTest, TheNextStartCountsUpCoinsWhoseAnswerNeverCame) {
    OpenStoreAfter("giftbox 25000");
    backend.Command("fail lose claimGiftBox");
    Play("tap giftBoxButton \n wait 1s");
    EXPECT_EQ(CountedUpAtNextStartOf(*this), 25'000);
}

}
}
