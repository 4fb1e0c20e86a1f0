#include "game/features/dailybonus/BonusManager.h"
#include "game/features/dailybonus/wheel/BonusWheel.h"
#include "tests/game/features/RewardsTest.h"

namespace Com::Velquor::Corvane {
namespace {

struct DailyBonusTest : RewardsTest {
    static Ref<BonusManager> Bonus() { return GameEngine::GetService<BonusManager>(); }
    static void Open() { Press("DailyBonusButton"), Play("wait for calendarView/closeButton \n wait 500ms"); }
    void OpenOnDay(int day) { Tell({Format("bonusday {0}", day)}), Open(); }
    // The first tap on continueButton ends the counting of the coins.
    static void CollectDay(int day) { Tap(Format("day{0}", day)), Press("continueButton"), Tap("continueButton"); }
};

TEST_F(DailyBonusTest, ADayWithThreeSpinsStopsOnEachAwardedWedgeAndPaysThemAll) {
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    OpenOnDay(24);
    Play("expect loginCountText 23 \n expect day23/checkMarkImg \n expect day24/infoText COLLECT \n expect day26/spinText 3 SPINS");
    EXPECT_FALSE(IsOn("day23") || IsOn("day25"));
    std::int64_t revealed = Coins() + BonusManager::GetBonusCalendarVo(24)->RewardAmount;
    CollectDay(24), StepSeconds(2);

    const List<std::string> ids = Bonus()->AwardedWheelVOsIds();
    ASSERT_EQ(ids.Count(), 3);
    for (const std::string& id : ids) {
        EXPECT_EQ(ShownCoins(), revealed) << "the counter gives no spin away";
        EXPECT_FALSE(IsOn("storeButton"));
        Play("wait for spinButton \n wait 700ms \n expect spinButton/label SPIN \n tap spinButton \n wait 1s \n wait for spinButton \n "
             "wait 200ms");
        const auto wheel = ScriptPlayer::FindShown("wheelView/wheel")->Get<BonusWheel>();
        const BonusWheelVO& wedge = *wheel->Rows()[wheel->UnderPointer()];
        EXPECT_EQ(wedge.Id, id);
        EXPECT_EQ(TextOf("winResultContainer/rewardText"), FormatCount(wedge.RewardAmount));
        revealed += wedge.RewardAmount;
    }
    Play("wait 500ms \n expect spinButton/label CONTINUE \n tap spinButton \n wait 1s \n expect day24/checkMarkImg");
    EXPECT_EQ(Coins(), revealed);
    EXPECT_TRUE(IsOn("storeButton"));
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("daily_bonus_id='Day24'"));

    Play("tap calendarView/closeButton \n wait 1s \n expect DailyBonusButton/time 20h");
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(DailyBonusTest, WhatTheWheelWasAboutToShowIsCountedUpAtTheNextStart) {
    OpenOnDay(24);
    CollectDay(24), StepSeconds(3);
    const std::int64_t seen = ShownCoins(), unseen = CountedUpAtNextStartOf(*this);
    EXPECT_EQ(unseen, Coins() - seen);
    EXPECT_GT(unseen, 0);
}

TEST_F(DailyBonusTest, WhoLeavesTheGameAtHisCountedCoinsIsNotToldOfThemAgain) {
    OpenOnDay(22);
    Tap("day22"), Play("wait for continueButton \n wait 2s");
    Restart();
    EXPECT_TRUE(IsUsable());

    OpenOnDay(3);
    CollectDay(3);
    Play("wait for spinButton \n wait 700ms \n tap spinButton/reach \n wait 1s \n wait for spinButton \n wait 200ms");
    Restart();
    EXPECT_TRUE(IsUsable());
}

TEST_F(DailyBonusTest, TheLastDayShowersItsJackpotAndBeginsTheCalendarAnew) {
    OpenOnDay(28);
    const std::int64_t before = Coins();
    const auto day = BonusManager::GetBonusCalendarVo(28);
    CollectDay(28);
    Play(Format("wait 5s \n expect winningsText {0}", FormatCount(day->JackpotAmount)));
    Play("wait for calendarView/closeButton \n wait 500ms \n expect loginCountText 0 \n expect bonusTitleText DAYS COLLECTED");
    EXPECT_THAT(TextOf("hintText"), testing::HasSubstr("new calendar"));
    EXPECT_EQ(ShownCoins(), before + day->JackpotAmount + day->RewardAmount);
    EXPECT_TRUE(IsInSync());
}

// He gets the amount that he has read, even if his usual bet has grown since then.
TEST_F(DailyBonusTest, ItsCoinsFollowWhatHeUsuallyBets) {
    const std::int64_t least = BonusManager::GetBonusCalendarVo(3)->RewardAmount;
    backend.Command("usualbet 100000");
    OpenOnDay(3);
    const std::int64_t before = Coins(), coins = BonusManager::GetBonusCalendarVo(3)->RewardAmount;
    EXPECT_EQ(coins, 3 * least);
    backend.Command("usualbet 1000000");
    CollectDay(3);
    Play("wait for spinButton \n wait 700ms \n tap spinButton \n wait 1s \n wait for spinButton \n wait 200ms");
    const auto wheel = ScriptPlayer::FindShown("wheelView/wheel")->Get<BonusWheel>();
    EXPECT_EQ(Coins(), before + coins + wheel->Rows()[wheel->UnderPointer()]->RewardAmount);
    EXPECT_TRUE(IsInSync());
}

TEST_F(DailyBonusTest, AMissingShowerOrWedgeStillEndsOnTheCalendarWithAllCoins) {
    SetSetting("DefaultJackpotCoinShowerAssetId", "NoSuchShower");
    OpenOnDay(7);
    CollectDay(7);
    Play("wait for calendarView/closeButton \n wait 500ms \n tap calendarView/closeButton");
    ExpectError("Failed to load coin shower asset.");
    ForgetErrors();

    AddRows(R"({"BonusWheel": [{"Id": "Ninth", "Index": 8, "RewardAmount": 7}]})");
    OpenOnDay(3);
    CollectDay(3);
    Play("wait 1s \n expect spinButton/label CONTINUE \n tap spinButton \n wait 1s \n expect day3/checkMarkImg");
    ExpectError("Number of BonusWheelVOs does not match the number of defined slices.");
    EXPECT_EQ(ShownCoins(), ServerStats().RegularCurrency);
}

TEST_F(DailyBonusTest, ABonusBecomesReadyWarnsAndExpiresUnderTheOpenCalendar) {
    Open();
    CollectDay(1);
    List<std::string> heard;
    for (const char* event :
         {DailyBonusEvents::OnBonusReadyToCollect, DailyBonusEvents::OnBonusAboutToExpire, DailyBonusEvents::OnBonusExpired})
        GameEngine::AddEventListener(event, {this, [&heard, event] { heard.Add(std::string(event).substr(23)); }});

    Tell({"clock +1199m"});
    EXPECT_FALSE(IsOn("day2"));
    Tell({"clock +1m"});
    EXPECT_TRUE(IsOn("day2"));
    // He has looked at the calendar a minute before the bonus was ready. This gives him 42 hours from then to collect it, and one minute of
    // these is left.
    Tell({"clock +2518m"});
    EXPECT_EQ(heard, (List<std::string>{"ReadyToCollect", "AboutToExpire"}));

    backend.Command("clock +1m");
    SetDeviceAhead(TimeSpan::FromMinutes(1));
    StepSeconds(2);
    EXPECT_EQ(heard, (List<std::string>{"ReadyToCollect", "AboutToExpire", "Expired", "ReadyToCollect"}));
    EXPECT_EQ(backend.CountRequests("refreshDailyBonus"), 1);
    EXPECT_TRUE(IsOn("day1"));
    Kill();
}

TEST_F(DailyBonusTest, AFailedCollectTakesItsCoinsOffTheCounter) {
    Open();
    const std::int64_t before = Coins();
    backend.Command("fail 1 collectDailyBonus");
    Play("tap day1 \n wait 3s");
    EXPECT_FALSE(IsShown("continueButton"));
    EXPECT_EQ(ShownCoins(), before);
    ExpectRefusal("BonusManager.OnServiceFailed");
    EXPECT_TRUE(Bonus()->IsReadyToCollect());
}

TEST_F(DailyBonusTest, AReplyWithoutTimesEndsInTheErrorPopup) {
    Open();
    SpoilNext("PlayerTO", nullptr);
    Play("tap day1 \n wait 1s \n wait for primaryButton within 5s");
    ExpectError("The reply has no times", 1);
    Restart();
    EXPECT_EQ(Coins(), 1'000'000 + BonusManager::GetBonusCalendarVo(1)->RewardAmount);

    backend.Command("clock +3d");
    SpoilNext("PlayerTO", nullptr);
    SetDeviceAhead(TimeSpan::FromDays(3));
    Play("wait 1s \n wait for primaryButton within 5s");
    ExpectError("The reply has no times", 1);
}

TEST_F(DailyBonusTest, ALostReplyASecondRequestAndAClosedWindowPayOnce) {
    OpenOnDay(12);
    backend.Command("fail lose collectDailyBonus");
    Tap("day12");
    Bonus()->CollectDailyBonus();
    Home()->ContinueQueueOrShowContent();
    ASSERT_TRUE(StepUntil([] { return Stats()->GetNextBonusCount() == 13; }));
    ExpectError("Request timeout", 1);
    ExpectError("Retrying execution", 1);
    StepSeconds(1);
    EXPECT_EQ(ShownCoins(), ServerStats().RegularCurrency);
    EXPECT_TRUE(IsUsable());
}

TEST_F(DailyBonusTest, ADeviceSetAheadCollectsNothing) {
    Bonus()->CollectDailyBonus();
    StepSeconds(1);
    const std::int64_t coins = Coins();
    SetDeviceAhead(TimeSpan::FromHours(21));
    Bonus()->CollectDailyBonus();
    ExpectRefusal("not ready");
    EXPECT_EQ(Coins(), coins);
}

}
}
