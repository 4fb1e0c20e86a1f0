#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "engine/scene/Template.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/features/loyalty/LoyaltySettings.h"
#include "game/features/loyalty/booking/LoyaltyRewardsBookingView.h"
#include "game/features/loyalty/window/LoyaltyRewardsView.h"
#include "game/lobby/whatsnew/WhatsNewPopups.h"
#include "game/settings/SettingsConfigController.h"
#include "tests/game/features/RewardsTest.h"

#include <filesystem>
#include <fstream>

namespace Com::Velquor::Corvane {
namespace {

// A VIP 4 with 5,000 gems at noon on Thursday, 15 January 2026, who has seen the introduction and the terms.
struct LoyaltyTest : RewardsTest {
    static constexpr std::int64_t Gems = 5000;

    static Ref<LoyaltyRewardsManager> Manager() { return LoyaltyRewardsManager::Get(); }
    static std::string Day(int ofJanuary) { return Format("day{0}", ofJanuary + 3); }

    static void Open() { Press("LoyaltyTile"), AwaitResorts(); }
    static void AwaitResorts() { Play("wait for LRTILE_VarnholtPine/infoButton within 10s \n wait 300ms"); }
    static void GoBack() { Tap("LoyaltyRewardsView/closeButton"), AwaitResorts(); }
    static void Choose(std::string_view tile) { Play(Format("tap LRTILE_{0}/mainButton \n wait 1s", tile)); }
    static void Pick(const List<int>& days) {
        for (const int day : days) Tap(Day(day) + "/button");
        StepSeconds(0.5);
    }
    static void Type(std::string_view field, std::string_view text) {
        Play(Format("tap {0}Input \n key SelectAll \n key Delete", field));
        Device::SetClipboard(std::string(text));
        Play("key Paste");
    }
    static void Enter(std::string_view field, std::string_view text) {
        Type(field, text);
        Play("tap LoyaltyRewardsView/ribbon \n wait 500ms");
    }
    static void FillInGuest() {
        Play("tap firstNameInput \n type Zoë/Ann & Co \n key Tab \n type <u>Quimby \n key Tab \n type zq@example.test \n key Tab");
        Play("type +1 (555) 867-4213 \n key Tab \n type can \n key Enter \n type 12 Harbour Lane \n key Enter \n type Northport \n key "
             "Enter");
        Play("type Ontario \n key Enter \n type K1A-0B1 \n key Enter");
    }
    // Goes from the first page to the booking button.
    static void PrepareBooking(std::string_view tile, const List<int>& days, bool bringsGuest = false) {
        Choose(tile);
        Pick(days);
        if (bringsGuest) Tap("guestsPlusButton");
        Play("tap nextButton \n wait 500ms");
        if (Manager()->guest.phone.empty()) FillInGuest();
        Play("tap nextButton \n wait 500ms \n tap termsToggle");
    }
    static void Book(std::string_view tile, const List<int>& days, bool bringsGuest = false) {
        PrepareBooking(tile, days, bringsGuest);
        Play("tap purchaseButton \n wait gone purchaseButton \n wait gone loadingContainer \n wait 500ms");
    }

    void SetUp() override {
        SetSetting("AllowLoyaltyRewardsTCPopup", false);
        SetSetting("LoyaltyRewardsFUEPopupAssetId", "");
        RewardsTest::SetUp();
        Tell({"vip 4", "resort owe 0 0"});
        Give("Gems", Gems - Stats()->PremiumCurrency());
    }
};

TEST_F(LoyaltyTest, ARoomIsBookedSeenAndCancelled) {
    Open();
    EXPECT_EQ(TextOf("LRTILE_QuillavanePearl/closedText"), "Closed for renovation");
    EXPECT_FALSE(IsShown("LRTILE_QuillavanePearl/price"));
    EXPECT_EQ(TextOf("LRTILE_VarnholtPine/gemsText"), "230") << "270, less 15 percent";
    EXPECT_TRUE(IsShown("LRTILE_VarnholtPine/bookSign"));
    PrepareBooking("VarnholtPine", {23, 24});
    EXPECT_EQ(TextOf("checkOutDateText"), "Sunday, January 25, 2026");
    EXPECT_EQ(TextOf("addressText"), "12 Harbour Lane\nNorthport, Ontario\nK1A-0B1");
    EXPECT_EQ(TextOf("costText"), "706") << "400 and 430, less 15 percent";
    Tap("termsToggle");
    EXPECT_FALSE(IsOn("purchaseButton"));
    Play("tap termsToggle \n tap purchaseButton \n wait 2s");

    EXPECT_EQ(TextOf("nameText"), "Zoë/Ann & Co <u>Quimby");
    EXPECT_EQ(TextOf("checkInDateText"), "Friday, January 23, 2026");
    EXPECT_EQ(Stats()->PremiumCurrency(), Gems - 706);
    EXPECT_EQ(GameEngine::LocalPlayerDataManager()->GetString(IRateUs::RATE_US_CHECKOUT_DATE), DateTime(2026, 1, 26).ToString());

    Restart();
    Open();
    EXPECT_TRUE(IsShown("LRTILE_VarnholtPine/reservedContainer"));
    EXPECT_EQ(TextOf("LRTILE_VarnholtSummit/closedText"), "You've booked another room");
    EXPECT_FALSE(IsShown("LRTILE_VarnholtBuffet/dimmer"));
    Choose("VarnholtPine");
    Press("cancelButton");
    EXPECT_THAT(TextOf("LoyaltyCancelPopup/messageText"), testing::HasSubstr(" 35 "));
    Press("confirmButton");
    AwaitResorts();
    EXPECT_FALSE(IsShown("reservedContainer"));
    EXPECT_FALSE(GameEngine::LocalPlayerDataManager()->HasEntry(IRateUs::RATE_US_CHECKOUT_DATE));
    EXPECT_EQ(Stats()->PremiumCurrency(), Gems - 35);

    Tap("LoyaltyRewardsView/closeButton");
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

TEST_F(LoyaltyTest, ARoomNamesTheTierThatHeLacksBeforeItsGems) {
    Tell({"vip 0"});
    for (const auto& [owed, gems, pine, lagoon] : {std::tuple(1, 200, "200 / 270", "FROM VIP 1"),
                                                   {1, 500, "", "FROM VIP 1"},
                                                   {1, 700, "", ""},
                                                   {0, 200, "FROM VIP 3", "FROM VIP 4"}}) {
        SCOPED_TRACE(gems);
        Tell({Format("resort owe {0} 1", owed)});
        Give("Gems", gems - Stats()->PremiumCurrency());
        Open();
        for (const auto& [room, way] : {std::pair("VarnholtPine", pine), {"QuillavaneLagoon", lagoon}}) {
            const std::string text = Format("LRTILE_{0}/wayBar/label", room);
            EXPECT_EQ(IsShown(text) ? TextOf(text) : "", way);
        }
        Tap("LoyaltyRewardsView/closeButton"), StepSeconds(1);
    }
}

TEST_F(LoyaltyTest, ASecondBookingHasTheNewTokenAndTheLockedNameAndALateOneCannotBeCancelled) {
    Open();
    Book("VarnholtPine", {19});
    Press("cancelButton"), Press("confirmButton"), AwaitResorts();
    Choose("VarnholtPine");
    Pick({17});
    Play("tap nextButton \n wait 500ms \n tap firstNameToolTipButton \n expect firstNameTooltip");
    EXPECT_FALSE(Device::IsKeyboardVisible());
    Play("tap nextButton \n wait 500ms \n tap termsToggle \n tap purchaseButton \n wait 2s");
    EXPECT_FALSE(IsOn("cancelButton")) << "36 hours before the day";
    EXPECT_TRUE(IsInSync());
    Play("tap cancelButton \n wait 1s \n expect popupDescText A room can be canceled until 48 hours before the day of your check-in.");
    Press("primaryButton");
}

TEST_F(LoyaltyTest, ABuffetIsCancelledOrRedeemedFromItsDay) {
    Open();
    Book("QuillavaneBuffet", {20}, true);
    EXPECT_EQ(TextOf("guestText"), "+ 1 guest");
    EXPECT_EQ(TextOf("validFromText"), "1/20/2026");
    EXPECT_EQ(TextOf("expiryDateText"), "2/19/2026");
    EXPECT_EQ(Stats()->PremiumCurrency(), Gems - 160);

    Press("redeemButton"), Press("redeemConfirm"), Press("secondaryButton"), Press("failContactUs"), AwaitResorts();
    EXPECT_EQ(Device::OpenedAddresses().Count(), 1);
    EXPECT_TRUE(IsShown("LRTILE_VarnholtBuffet/reservedContainer")) << "too early, so it is kept";
    Choose("VarnholtBuffet");
    Press("cancelButton"), Press("confirmButton"), AwaitResorts();
    EXPECT_EQ(Stats()->PremiumCurrency(), Gems);

    Tell({"vip 2"});
    Book("VarnholtBuffet", {15});
    EXPECT_FALSE(IsShown("guestText"));
    Press("redeemButton"), Press("redeemConfirm"), Press("successConfirm"), AwaitResorts();
    EXPECT_EQ(TextOf("LRTILE_VarnholtBuffet/closedText"), "Open again next month");
    EXPECT_EQ(Stats()->PremiumCurrency(), Gems - 80);
    EXPECT_TRUE(IsInSync());
}

TEST_F(LoyaltyTest, TheCalendarSaysWhyDaysCannotBeBooked) {
    const struct {
        const char *standing, *tile;
        List<int> days;
        const char* objection;
        int selected;
    } cases[] = {{"vip 4", "VarnholtPine", {19, 20}, "", 2},
                 {"vip 4", "VarnholtPine", {20, 19}, "", 1},
                 {"vip 4", "VarnholtPine", {23, 25}, "A 2-night stay is the longest at VIP 4.", 3},
                 {"vip 4", "VarnholtPine", {23, 25, 26}, "", 1},
                 {"vip 4", "VarnholtPine", {20, 21}, "No stay can end on the morning after that night.", 2},
                 {"vip 5", "VarnholtPine", {17, 19}, "One of these nights is sold out.", 2},
                 {"give Gems -3000", "VarnholtSummit", {23, 24}, "You need more gems. Spins earn them!", 2},
                 {"vip 1", "VarnholtPine", {19}, "Reach VIP 3 to book this room.", 1},
                 {"vip 1", "VarnholtBuffet", {19}, "Reach VIP 2 to book this buffet.", 1},
                 {"resort owe 3 1", "VarnholtPine", {23, 25}, "", 3},
                 {"resort owe 3 1", "VarnholtBuffet", {19, 20}, "", 1}};
    Open();
    for (const auto& one : cases) {
        SCOPED_TRACE(Format("{0} {1} {2}", one.standing, one.tile, one.days.Last()));
        Choose(one.tile);
        Tell({one.standing});
        GoBack(), Choose(one.tile);
        EXPECT_FALSE(IsShown("resortFeeText"));
        Pick(one.days);
        EXPECT_EQ(TextOf("bill/tooltip/message"), one.objection);
        EXPECT_EQ(IsOn("nextButton"), !*one.objection);
        EXPECT_EQ(Manager()->selectedDates.Count(), one.selected);
        EXPECT_EQ(IsShown("resortFeeText"), !std::string_view(one.tile).ends_with("Buffet")) << "on each night alike";
        GoBack();
    }
}

TEST_F(LoyaltyTest, OnlyWhoMayStayLongerIsAskedForHisLastNight) {
    Open();
    for (const auto& [vip, hint] :
         {std::pair("vip 3", "Tap the night you'd like to stay."), {"vip 4", "Tap your first night, then your last."}}) {
        Choose("VarnholtBuffet");
        Tell({vip});
        GoBack(), Choose("VarnholtPine");
        EXPECT_EQ(TextOf("nightsHint"), hint);
        GoBack();
    }
}

TEST_F(LoyaltyTest, MonthsEndWithTheRatesAndSomeDaysAreClosed) {
    Open(), Choose("VarnholtPine");
    EXPECT_FALSE(IsOn("previousMonthButton"));
    Play("tap nextMonthButton \n expect currentMonthText February 2026 \n tap day8/button \n wait 500ms \n expect day8/warningIcon");
    EXPECT_EQ(TextOf("bill/tooltip/message"), "No stay can begin on that day.");
    Play("tap nextMonthButton \n tap nextMonthButton \n expect currentMonthText April 2026 \n expect day0/dimmer");
    EXPECT_FALSE(IsOn("nextMonthButton"));

    GoBack(), Choose("VarnholtBuffet");
    Play("tap nextMonthButton \n expect day12/unavailableBackground \n tap day13/button");
    EXPECT_TRUE(IsOn("nextButton"));
    Play("tap guestsPlusButton \n wait 500ms \n expect guestsText Myself + 1 guest \n expect totalCostNumberText 200");
    EXPECT_EQ(TextOf("bill/tooltip/message"), "That day has too few seats left.");
    EXPECT_FALSE(IsOn("nextButton"));
    Play("tap day15/button \n expect day13/unavailableBackground");
}

TEST_F(LoyaltyTest, AfterAStayNothingIsBookedUntilTheWaitIsOver) {
    Open();
    Book("VarnholtPine", {16});
    backend.Command("clock +2d");
    GoBack();
    EXPECT_EQ(TextOf("announcementText"), Localized("LoyaltyRewardsWait"));
    EXPECT_FALSE(IsShown("bookSign"));
    EXPECT_EQ(TextOf("LRTILE_VarnholtPine/wayBar/label"), "AGAIN IN 71 H");
    Play("tap LRTILE_VarnholtBuffet/wayBar \n wait 1s"), Pick({20}); // a tap on the time to wait opens the calendar as well
    EXPECT_EQ(TextOf("bill/tooltip/message"), "You've just stayed with us. You can book again in 71 h.");
    Tap("guestsPlusButton");
    EXPECT_FALSE(IsOn("nextButton")) << "nor with a guest";
    backend.Command("clock +3d");
    GoBack();
    Book("VarnholtSummit", {26});
    EXPECT_TRUE(IsInSync());
}

TEST_F(LoyaltyTest, TheOlderBookingPageFollowsTheSameRules) {
    Open(), Choose("VarnholtPine");
    const Ref<SceneObject> pages = ScriptPlayer::FindShown("LoyaltyRewardsView/page");
    pages->RemoveAllChildren();
    Template::Load("LoyaltyRewardsBookingView")
        ->Instantiate<BaseLoyaltyRewardsBookingView>(pages)
        ->Populate({Create<DailyRateTO>(DailyRateTO{.Date = "2026-01-20", .ZemBucket = 9000}), nullptr,
                    Create<DailyRateTO>(DailyRateTO{.Date = "2026-01-21", .ZemBucket = 99})},
                   GameEngine::GetVO<LoyaltyRewardsTileVO>("VarnholtPine"));
    StepSeconds(0.5);
    Pick({21});
    Play("expect vipDiscountNumberText 14 \n expect totalCostNumberText 85");
    EXPECT_TRUE(IsOn("nextButton"));
    Pick({20});
    Play("expect tooltipText You need more gems. Spins earn them!");
    EXPECT_FALSE(IsOn("nextButton"));
}

TEST_F(LoyaltyTest, TheFormGoesOnOnlyWhenItIsComplete) {
    Open(), Choose("VarnholtPine"), Pick({19});
    Play("tap nextButton \n wait 500ms \n expect footerText Check the name: it can't be changed after your first booking.");
    Play("tap nextButton \n expect footerText Still missing: First name");
    FillInGuest();
    Play("expect footerText Check the name: it can't be changed after your first booking.");
    const struct {
        const char *field, *bad, *good;
    } cases[] = {{"firstName", "  ", " Zoë "},
                 {"lastName", "", "Q"},
                 {"email", "zq@example", "z@q.test"},
                 {"phone", "555 O1", "+1 (5)-0"},
                 {"address", "", "1 Lane"},
                 {"city", "", "Port"},
                 {"state", "", "ON"},
                 {"zip", "", "1"}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.field);
        Enter(one.field, one.bad);
        EXPECT_FALSE(IsOn("nextButton"));
        Type(one.field, one.good);
        EXPECT_TRUE(IsOn("nextButton")) << "before he leaves the field";
    }
    EXPECT_EQ(Manager()->guest.firstName, "Zoë");
    Enter("state", "");
    Play("expect footerText Still missing: State (USA and Canada)");
    Play("tap countryDropdown \n wait 300ms \n tap item32 \n expect countryDropdown/label Cape Verde");
    EXPECT_TRUE(IsOn("nextButton")) << "a country without states";

    Play("tap bookingButton \n wait 500ms");
    EXPECT_TRUE(Manager()->selectedDates.IsEmpty());
    EXPECT_FALSE(IsOn("personalInfoButton"));
}

TEST_F(LoyaltyTest, ALostAnswerAndADoubleTapBookOnce) {
    Open();
    for (const char* tile : {"VarnholtPine", "VarnholtBuffet"}) {
        SCOPED_TRACE(tile);
        PrepareBooking(tile, {19});
        const std::int64_t left = Stats()->PremiumCurrency() - Manager()->cost.TotalFinalCost;
        backend.Command("fail lose process");
        Tap("purchaseButton");
        EXPECT_FALSE(CanTap("purchaseButton"));
        // He wins coins while he waits for the reply. Its balance must include them.
        StepSeconds(1);
        backend.Command("give Coins 5000");
        const std::int64_t coins = Stats()->AppendRegularCurrency(5000);
        Play("wait for cancelButton within 120s");
        EXPECT_EQ(std::pair(Stats()->PremiumCurrency(), Stats()->RegularCurrency()), std::pair(left, coins));
        EXPECT_TRUE(IsInSync());
        GoBack();
    }
    ForgetErrors();
}

TEST_F(LoyaltyTest, HeCanLeaveWhileTheyLoadAndBookTheFirstNightThoughItHasBecomeMidnight) {
    backend.Command("delay 15000");
    WallClock::Advance(TimeSpan::FromHours(-1)); // puts the device's clock back, which must not keep him in the window
    Press("LoyaltyTile"), Press("LoyaltyRewardsView/closeButton");
    EXPECT_TRUE(IsUsable());
    for (const char* change : {"delay 0", "clock +11h"}) backend.Command(change);
    StepSeconds(16);
    Open();
    PrepareBooking("VarnholtPine", {16});
    backend.Command("clock +2h");
    Play("tap purchaseButton \n wait for cancelButton");
    EXPECT_TRUE(IsInSync());
}

TEST_F(LoyaltyTest, ADoubleTapOnTheCrossLeadsBackAndNotOut) {
    Open();
    for (const int pause : {1, 4, 7}) {
        Choose("VarnholtPine");
        Tap("LoyaltyRewardsView/closeButton"), Step(pause), ScriptPlayer().TapAgain();
        AwaitResorts();
    }
    Tap("LoyaltyRewardsView/closeButton");
    EXPECT_TRUE(IsUsable());
}

TEST_F(LoyaltyTest, AFullBuffetCostsNothingAndALateCalendarIsIgnored) {
    Open();
    PrepareBooking("VarnholtBuffet", {19});
    backend.Command("resort full");
    Tap("purchaseButton");
    Press("primaryButton"), AwaitResorts();
    ExpectError("A service in the batch returned an error");
    EXPECT_EQ(ServerStats().PremiumCurrency, Gems);

    backend.Command("delay 2000");
    Choose("VarnholtPine");
    GoBack();
    EXPECT_TRUE(IsInSync());
}

TEST_F(LoyaltyTest, AnAnswerWithoutItsBookingEndsInTheErrorPopupAndLosesNone) {
    for (const auto& [tile, record] : {std::pair("VarnholtPine", "BookingTO"), {"VarnholtBuffet", "BuffetTO"}}) {
        SCOPED_TRACE(tile);
        Manager()->guest = {"Zoë", "Quimby", "zq@example.test", "555", "Chad", "1 Lane", "Port", "", "1"};
        Open();
        PrepareBooking(tile, {19});
        SpoilNext(record, nullptr);
        Play("tap purchaseButton \n wait 1s \n wait for primaryButton within 5s");
        ExpectError("BookingServiceFail", 1);
        Restart();
        Open();
        EXPECT_TRUE(IsShown(Format("LRTILE_{0}/reservedContainer", tile)));
        EXPECT_TRUE(IsInSync());
        Tap("LoyaltyRewardsView/closeButton");
    }
}

TEST_F(LoyaltyTest, TheGuestsDataReachesNoLogAndNoFile) {
    Open();
    PrepareBooking("VarnholtPine", {19});
    for (const char* fault : {"http", "cut", "damage"}) backend.Command(Format("fail {0} process", fault));
    Play("tap purchaseButton \n wait for cancelButton");
    const auto hasAddress = [](const HttpRequest& request) { return Text::Contains(request.url + request.body, "Harbour"); };
    EXPECT_EQ(backend.Requests().Where(hasAddress).Count(), 4) << "the booking's four tries, and no report about them";
    EXPECT_THAT(backend.Command("dump"), testing::Not(testing::HasSubstr("Harbour"))) << "the resort itself keeps no address";
    Press("cancelButton"), Press("confirmButton"), AwaitResorts();
    PrepareBooking("VarnholtBuffet", {19});
    backend.Command("fail 1 process");
    Play("tap purchaseButton \n wait for primaryButton");
    Device::SetPaused(true);
    StepSeconds(1);
    ASSERT_TRUE(WasLogged("processBookingV2"));
    EXPECT_FALSE(WasLogged("Canada")); // the files aren't checked for this, as a bundle among them names every country

    std::string files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(DataFolder())) {
        std::ifstream file(entry.path(), std::ios::binary);
        if (entry.is_regular_file()) files.append(std::istreambuf_iterator<char>(file), {});
    }
    ASSERT_TRUE(Text::Contains(files, "booking_cancel"));
    for (const char* secret : {"Quimby", "example.test", "867-4213", "Harbour", "Northport", "Ontario", "K1A-0B1"}) {
        EXPECT_FALSE(WasLogged(secret)) << secret;
        EXPECT_FALSE(Text::Contains(files, secret)) << secret;
    }
    ForgetErrors();
}

TEST_F(LoyaltyTest, TheTermsShowOnceAndTheSettingsHideWhatTheySay) {
    SetSetting("AllowLoyaltyRewardsTCPopup", true);
    SetSetting("HideQuillavane", true);
    Tell({"resort update"});
    Press("LoyaltyTile"), Press("secondaryButton"), AwaitResorts();
    EXPECT_THAT(Device::OpenedAddresses(), testing::ElementsAre(GameSettings<LoyaltySettings>().LoyaltyTOSLink()));
    EXPECT_FALSE(IsShown("LRTILE_QuillavaneLagoon") || IsShown("locationsTexts1"));
    Tap("LoyaltyRewardsView/closeButton");

    Open(), Choose("VarnholtPine");
    EXPECT_FALSE(IsShown("bill/nextButton"));
    Tap("updateButton");
    EXPECT_EQ(Device::OpenedAddresses().Last(), CorvaneEngine::UpdateGameLink());

    EXPECT_TRUE(WhatsNewPopups::IsWhatNewActionEnabled(WhatsNewActions::LoyaltyRewards));
    SetSetting("AllowLoyaltyRewards", false);
    EXPECT_FALSE(WhatsNewPopups::IsWhatNewActionEnabled(WhatsNewActions::LoyaltyRewards));
}

struct RatePrompt : Object, IRateUs {
    bool ShouldDisplayPopup(RateUsReasonsEnum) const override { return true; }
    std::string AssetIdForPopup(RateUsReasonsEnum reason) const override {
        return reason == RateUsReasonsEnum::RoomBooking ? "InboxView" : "NoSuchPrompt";
    }
    bool DisplayPopup(RateUsReasonsEnum reason, Delegate<void()>) override { return shown.Add(reason), true; }
    void Destroy() override {}

    List<RateUsReasonsEnum> shown;
};

TEST_F(LoyaltyTest, ABookingAsksForARatingAndAMissingPromptLeavesThePageUsable) {
    const auto prompt = Impersonate<RatePrompt, IRateUs>();
    Open();
    Book("VarnholtPine", {26});
    GoBack();
    Book("VarnholtBuffet", {26});
    Play("wait for redeemButton within 5s");
    EXPECT_THAT(prompt->shown, testing::ElementsAre(RateUsReasonsEnum::RoomBooking));
    ExpectError("NoSuchPrompt");
}

}
}
