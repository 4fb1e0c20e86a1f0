#include "engine/animation/Animator.h"
#include "game/cheats/CheatServices.h"
#include "game/slots/machine/WaitingCoins.h"
#include "tests/game/features/holiday/HolidayTest.h"
#include "tests/support/OtherDevice.h"

namespace Com::Velquor::Corvane {
namespace {

struct HolidayCalendarTest : HolidayTest {
    // A character for each of these days: c for claimed, p for pending, m for missed, and a point for all others.
    static std::string States(int first, int last) {
        std::string states;
        for (int day = first; day <= last; ++day) {
            const auto shows = [&](const char* state) { return IsShown(Format("day{0}/visibleWhen{1}0", day, state)); };
            states += shows("Claimed") ? 'c' : shows("Pending") ? 'p' : shows("Missed") ? 'm' : '.';
        }
        return states;
    }
    static void Claim() { Press("claimButton"), Play("wait gone calendarItemRows0"); }
    // The coins that the low-coins popup promises from the calendar.
    static std::optional<std::int64_t> NamedCoins() {
        return WaitingCoins::All()
            .Find([](const auto* one) { return one->hooks.name == std::string("HolidayCalendarButton"); })
            ->hooks.find();
    }
    void RestartAt(DateTime now) { Kill(), StartAt(now); }
};

TEST_F(HolidayCalendarTest, ADayIsCollectedOnceAndTurnsAtMidnightInThePacific) {
    StartAt(DateTime(2026, 1, 16, 5));
    const std::int64_t before = Coins();
    Play("wait for claimButton \n expect holidayPastDays/label DAYS<br>1–14");
    EXPECT_EQ(States(14, 16), ".p.");
    backend.Command("fail lose collectCalendarReward");
    Claim();
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsAllInSync());
    EXPECT_EQ(Coins(), before + 7'500);

    RestartAt(DateTime(2026, 1, 16, 7, 59));
    EXPECT_TRUE(IsUsable());
    OpenPopup();
    Play("expect dateText 15 \n tap openCalendarButton \n wait for continueButton");
    EXPECT_EQ(States(14, 16), ".c.");
    Press("continueButton");
    Play("wait for sureThing/choose");
    Holidays().CollectCalendarReward();
    StepSeconds(2);
    ForgetErrors();
    EXPECT_EQ(ServerStats().RegularCurrency, before + 7'500) << "a second claim is refused";

    RestartAt(DateTime(2026, 1, 16, 8, 1));
    Play("wait for day16 \n tap day16 \n wait gone calendarItemRows0");
    EXPECT_EQ(Inventory().HolidayEventCurrency(), 10);
    EXPECT_TRUE(IsAllInSync());
}

TEST_F(HolidayCalendarTest, WhoLooksIntoTheStoreOverItFindsItAgainUntilHeClosesItForTheDay) {
    StartAt(DateTime(2026, 1, 16, 12));
    Play("wait for claimButton \n tap storeButton \n wait for MainStoreView/closeButton \n wait gone claimButton \n wait 500ms");
    Press("MainStoreView/closeButton");
    Play("wait for claimButton \n wait 500ms");
    Press("closeButton");
    Play("enter ScorchPepper \n wait idle \n leave \n wait 2s");
    EXPECT_TRUE(IsUsable());
    RestartAt(DateTime(2026, 1, 17, 12));
    Play("wait for claimButton");
}

TEST_F(HolidayCalendarTest, NobodyWaitsForItWhileItIsDownloadedWithNewContent) {
    StartAt(DateTime(2026, 1, 16, 12));
    OutdateApp();
    backend.Command("delay 500");
    Start();
    StepSeconds(1);
    EXPECT_TRUE(IsUsable());
    Play("enter ScorchPepper \n wait idle \n leave \n wait for claimButton");
    ForgetErrors();
}

TEST_F(HolidayCalendarTest, ItsCoinsAndPointsFollowThePlayersBetSlowlyButAreAsLargeAsShown) {
    StartAt(DateTime(2026, 1, 16, 5));
    backend.Command("usualbet 1000000");
    RestartAt(DateTime(2026, 1, 16, 5));
    const std::int64_t before = Coins();
    Play("wait for claimButton \n expect day15/amount 75K");
    backend.Command("usualbet 250000");
    Claim();
    EXPECT_EQ(Coins(), before + 10 * 7'500);
    backend.Command("usualbet 1000000");
    RestartAt(DateTime(2026, 1, 16, 8, 1));
    Claim();
    EXPECT_EQ(Inventory().HolidayEventCurrency(), 10 * 10);
    EXPECT_TRUE(IsAllInSync());
}

TEST_F(HolidayCalendarTest, AClaimAfterMidnightTakesTheNewDayAndLeavesNothingWaiting) {
    StartAt(DateTime(2026, 1, 16, 7, 59));
    Play("wait for claimButton \n wait 70s");
    EXPECT_EQ(States(15, 17), "mp.") << "nothing moves before his eyes";
    Claim();
    EXPECT_EQ(Holidays().AllCollectedRewards(), List<std::string>{"01-16-2026"});
    EXPECT_FALSE(HolidayEventsManager::HasPendingCalendarReward());
}

TEST_F(HolidayCalendarTest, WhoPlaysPastMidnightAndRunsOutOfCoinsIsToldOfTheNextDays) {
    StartAt(DateTime(2026, 1, 17, 7, 58));
    Claim();
    Play("enter ScorchPepper \n wait idle");
    EXPECT_EQ(NamedCoins(), std::nullopt);
    WallClock::Set(DateTime(2026, 1, 17, 8, 1));
    EXPECT_EQ(NamedCoins(), 15'000);
}

TEST_F(HolidayCalendarTest, WhoStaysInTheLobbyPastMidnightFindsTheNextDaysGift) {
    StartAt(DateTime(2026, 1, 16, 7, 58));
    Claim();
    backend.ForgetRequests();
    StepSeconds(150);
    EXPECT_EQ(backend.CountRequests("fetchPlayer/"), 1);
    OpenPopup();
    Press("openCalendarButton");
    Claim();
    EXPECT_EQ(Holidays().AllCollectedRewards().Count(), 2);
}

TEST_F(HolidayCalendarTest, WhoLeavesAMachineOnADeadLineAndWakesHisPhoneAfterMidnightFindsTheNextDaysGift) {
    StartAt(DateTime(2026, 1, 16, 7, 58));
    Claim();
    Play("enter ScorchPepper \n wait idle");
    backend.Command("fail cut fetchPlayerState");
    Play("tap homeButton \n wait 100ms");
    PutAwayFor(TimeSpan::FromMinutes(5));
    StepSeconds(30);
    ForgetErrors();
    EXPECT_TRUE(HolidayEventsManager::HasPendingCalendarReward());
}

TEST_F(HolidayCalendarTest, TheSeventhDayBringsItsBonusAndAScratchCardOpensBeforeTheLobby) {
    StartAt(DateTime(2031, 1, 21, 12));
    Press("closeButton");
    SetHolidayCalendarClaimCount.Send(7);
    ClearHolidayCalendarClaimForDay.Send("01-02-2031");
    StepSeconds(1);
    Restart();
    Home()->OpenWindow("HolidayCalendar");
    const std::int64_t before = Coins();
    Play("wait for claimButton \n expect mark7/text +150K");
    EXPECT_EQ(States(1, 8), "cmcccccm");
    const auto marked = [](const char* state) {
        return List<int>{5, 6, 7}.Select(
            [&](int n) { return ScriptPlayer::FindShown(Format("mark{0}", n))->Get<Animator>()->GetBool(state); });
    };
    EXPECT_EQ(marked("IsVisible"), (List<bool>{true, true, false}));
    EXPECT_EQ(marked("IsHighlighted"), (List<bool>{false, true, false}));
    EXPECT_EQ(NamedCoins(), 150'000);

    Play("tap claimButton \n wait 300ms");
    EXPECT_EQ(marked("IsVisible"), (List<bool>{true, true, true}));
    Play("wait for ScratcherView/nextButton \n expect descriptionText " + Localized("ScratcherWinSourceDailyRewards"));
    EXPECT_EQ(Coins(), before + 150'000);
    EXPECT_TRUE(IsInSync());
}

TEST_F(HolidayCalendarTest, ADayThatHisOtherDeviceHasCollectedIsNoMissedOne) {
    StartAt(DateTime(2026, 1, 16, 20));
    Play("wait for claimButton");
    OtherDevice(backend).Play("holidayEventService/collectCalendarReward", "");
    Stats()->RequestFetchStateIfInLobby();
    Play("wait for continueButton \n wait 1s");
    EXPECT_EQ(States(15, 17), ".c.");
}

TEST_F(HolidayCalendarTest, ALatecomerFindsTheLastDaysAsCardsAndOnlyTheBonusInReach) {
    StartAt(DateTime(2026, 12, 28, 12));
    Play("wait for claimButton \n expect holidayPastCards/label DAYS<br>1–27 \n expect mark3/text +2");
    EXPECT_EQ(States(27, 31), ".p...");
    EXPECT_TRUE(IsShown("mark4") && !IsShown("mark5"));
}

TEST_F(HolidayCalendarTest, ItStaysUntilItsBoxesHaveFlownToTheRailWhichCountsThoseWithAKey) {
    StartAt(DateTime(2026, 12, 30, 12));
    Press("closeButton");
    EXPECT_TRUE(IsUsable());
    Play("expect holidayEventButton/badge/label 1"); // the calendar's present, which he has not claimed
    OpenPopup();
    Play("expect calendarBadge");
    Press("HolidayWinterLightsPopup/closeButton");
    backend.Command("give BronzeKey 2");
    Holidays().RefreshAll();
    Home()->OpenWindow("HolidayCalendar");
    Press("claimButton");
    ASSERT_TRUE(StepUntil([] { return IsShown("RewardItemFlight"); }, 1));
    StepSeconds(0.5);
    EXPECT_TRUE(IsShown("claimButton"));
    Play("wait gone claimButton \n expect holidayEventButton/badge/label 2");
}

TEST_F(HolidayCalendarTest, ThePresentIsGoneFromTheRailWhenItsCoinsAreCollected) {
    StartAt(DateTime(2026, 1, 16, 5));
    Press("closeButton");
    EXPECT_TRUE(IsUsable());
    Play("expect holidayEventButton/badge/label 1");
    OpenPopup();
    Press("openCalendarButton");
    Claim();
    Press("HolidayFrostFairPopup/closeButton");
    EXPECT_FALSE(IsShown("holidayEventButton/badge"));
}

TEST_F(HolidayCalendarTest, ItOnlyShowsWhatWasMissedOnceTheYearsLastEventHasEnded) {
    StartAt(DateTime(2027, 1, 1, 7, 59, 30));
    Play("wait for HolidayWinterLightsCalendar/claimButton");
    EXPECT_EQ(States(30, 31), ".p");
    StepSeconds(31);
    EXPECT_EQ(States(30, 31), ".m");
    Play("expect HolidayWinterLightsCalendar/countdown/label Ended");
    EXPECT_FALSE(IsShown("claimButton"));
    Press("continueButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_EQ(HolidayEventsManager::ActiveHolidayEvent()->Id, "FrostFair");
}

}
}
