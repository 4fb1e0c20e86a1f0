#include "engine/platform/Device.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/features/rateus/RateUsManagers.h"
#include "tests/game/features/RewardsTest.h"
#include "tests/support/MachineFixture.h"

namespace Com::Velquor::Corvane {
namespace {

struct RateUsTest : RewardsTest {
    using enum RateUsReasonsEnum;

    RateUsTest() { SetSetting("RateUsPopupMinPlayerAge", 1); }

    static Ref<IRateUs> RateUs() { return GameEngine::GetService<IRateUs>(); }
    static Ptr<ILocalPlayerDataManager> Storage() { return GameEngine::LocalPlayerDataManager(); }
    static List<RateUsReasonsEnum> Due() {
        return ValuesOf<RateUsReasonsEnum>().Where([](RateUsReasonsEnum reason) { return RateUs()->ShouldDisplayPopup(reason); });
    }
    static void Pass(int hours) { WallClock::Advance(TimeSpan::FromHours(hours)); }
    static void ReturnToLobby() { Play("enter ScorchPepper \n leave \n wait lobby"); }
};

TEST_F(RateUsTest, PromptsKeepTheirDistanceUntilThePlayerHasRated) {
    using testing::ElementsAre;
    SetSetting("RateUsMinimumLevel", 2), SetSetting("RateUsDayInterval", 3), SetSetting("RateUsUniversalHourInterval", 10);
    EXPECT_THAT(Due(), ElementsAre());
    Pass(48);
    EXPECT_THAT(Due(), ElementsAre(BigWin, RoomBooking, BuffetBooking));
    EXPECT_FALSE(RateUs()->DisplayPopup(BigWin)) << "its asset is not loaded";
    SetSetting("RateUsMinimumLevel", 1);

    ReturnToLobby();
    const auto analytics = Impersonate<RawEvents, IAnalyticsManager>();
    Press("maybeLaterButton");
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("rate_us_popup_click_later popup_variant='lobby'"));
    EXPECT_TRUE(IsUsable());
    EXPECT_THAT(Due(), ElementsAre(RoomBooking, BuffetBooking));
    Pass(71);
    EXPECT_THAT(Due(), ElementsAre(BigWin, RoomBooking, BuffetBooking));
    Pass(1);
    EXPECT_THAT(Due(), ElementsAre(Lobby, BigWin, RoomBooking, BuffetBooking));

    for (const std::string& date : {std::string("soon"), ServerTime::Now().AddHours(1).ToString()}) {
        Storage()->SetString(IRateUs::RATE_US_CHECKOUT_DATE, date);
        EXPECT_FALSE(RateUs()->ShouldDisplayPopup(Checkout)) << date;
    }
    Pass(2);
    ReturnToLobby();
    Press("rateUsButton");
    EXPECT_THAT(analytics->Take(), testing::HasSubstr("rate_us_popup_click_rate popup_variant='checkout'"));
    EXPECT_THAT(Device::OpenedAddresses(), ElementsAre("https://corvane.example/rate"));
    EXPECT_TRUE(IsUsable());
    Pass(1000);
    EXPECT_THAT(Due(), ElementsAre());

    // After a stay at the resort the popup is due again, but not for a player who has already tapped rateUsButton.
    Storage()->SetString(IRateUs::RATE_US_CHECKOUT_DATE, ServerTime::Now().AddHours(-1).ToString());
    ReturnToLobby();
    EXPECT_TRUE(IsUsable());
}

TEST_F(RateUsTest, TheSystemsPromptIsRationedByTheYear) {
    SetSetting("RateUsPopupMinPlayerAge", 0);
    const auto native = Impersonate<NativePromptRateUsManager, IRateUs>();
    Storage()->SetString(native->NATIVE_FIRST_SEEN_KEY, ServerTime::Now().AddDays(-364).ToString());
    Storage()->SetInt(native->BIG_WIN_SEEN_COUNT_KEY, 1);
    Storage()->SetInt(native->BOOKING_SEEN_COUNT_KEY, 1);
    EXPECT_FALSE(native->DisplayPopup(BigWin));
    EXPECT_THAT(Due(), testing::ElementsAre(RoomBooking, BuffetBooking));
    Pass(24);
    EXPECT_FALSE(native->DisplayPopup(BigWin));
    EXPECT_THAT(Due(), testing::ElementsAre(BigWin, RoomBooking, BuffetBooking));
}

struct RateUsAtMachineTest : MachineFixture {};

TEST_F(RateUsAtMachineTest, ABigWinHoldsTheMachineForTheAnswerOnce) {
    SetSetting("RateUsPopupMinPlayerAge", 0), SetSetting("RateUsBigWinMultiplierRequired", 10);
    Enter("ScorchPepper");
    Ask("bigWin");
    Spin();
    Play("wait for rateUsButton \n wait 1s");
    EXPECT_FALSE(ScriptCondition::Holds("idle"));
    Play("tap RateUsBigWinPopup/closeButton \n wait idle within 5s");
    Ask("bigWin");
    Spin();
    Play("wait idle");
    EXPECT_FALSE(ScriptPlayer::FindShown("rateUsButton"));
    EXPECT_TRUE(IsInSync());
}

}
}
