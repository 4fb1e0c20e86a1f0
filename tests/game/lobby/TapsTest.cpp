/*
 * Plays a hasty player whose second tap lands where a button has just been, and checks that it
 * neither buys nor answers anything, while a first tap on a bet still counts. The tests note where
 * something lies on the screen and later look up, or press, that bare place, whatever is there by
 * then. They run once for each of the two screen sizes, which is set before the game starts.
 */
#include "engine/ui/controls/Taps.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/graphics/Camera.h"
#include "tests/game/lobby/LobbyScreenTest.h"

namespace Com::Velquor::Corvane {
namespace {

// A player who taps quickly, on a tablet and on a phone.
struct TapsTest : LobbyScreenTest, testing::WithParamInterface<Vec2> {
    void SetUp() override {
        Screen::SetSize(GetParam());
        Start();
    }
    // Presses a place rather than a named control. A tenth of a second is kept back for the steps
    // of the tap itself: 0.3 waits 0.2 seconds and then presses. Hence seconds must not be below
    // 0.1.
    static void TapAfter(double seconds, Vec2 place) {
        StepSeconds(seconds - 0.1);
        Input::PressPointer(place), Step(2), Input::ReleasePointer(place), Step();
    }
    static bool IsWeighty(Vec2 place) {
        const Ref<SceneObject> control = Pointer::ControlAt(place);
        return control && control->Get<WeightyTap>();
    }
};

INSTANTIATE_TEST_SUITE_P(Sizes, TapsTest, testing::Values(Vec2{1920, 1080}, Vec2{844, 475}));

// If a button disappears by itself, he may tap the same place once more, and must not buy anything.
TEST_P(TapsTest, WhatIsTappedOnTheWayToAGiftLiesOnNoPriceOfItsWindow) {
    // The aim is where his finger would be, the button is what really leads on. They differ where
    // he is likely to tap the prize itself, such as the wheel, while nextButton does the work. The
    // order is that in which the windows appear.
    const struct {
        const char *aim, *button;
    } taps[] = {{"LobbyBottomBarDailyRewards/button", "LobbyBottomBarDailyRewards/button"},
                {"continueButton", "continueButton"},
                {"SmallChest/collectButton", "SmallChest/collectButton"},
                {"DailyWheel/collectButton", "DailyWheel/collectButton"},
                {"stage/wheel", "nextButton"},
                {"reward/rewardText", "nextButton"},
                {"LoginBonus/collectButton", "LoginBonus/collectButton"},
                {"rewardTransform/rewardText", "fullScreenButton"}};
    List<std::pair<std::string, Vec2>> places;
    for (const auto& [aim, button] : taps) {
        ASSERT_TRUE(StepUntil([&] { return IsShown(aim) && IsShown(button) && IsOn(button); }, 30)) << aim;
        StepSeconds(1);
        // Noted before the tap, since what he aims at may be gone after it.
        places.Add({aim, Camera::ScreenCenterOf(*ScriptPlayer::FindShown(aim))});
        Tap(button);
    }
    Play("wait gone Curtains \n wait 2s");
    // Proves that a price does carry a WeightyTap here. Without this, the checks below would also
    // pass if no price were shown at all.
    ASSERT_TRUE(IsWeighty(ScriptPlayer::PlaceOf("multipliers0/card")));
    for (const auto& [aim, place] : places) EXPECT_FALSE(IsWeighty(place)) << aim;
}

TEST_P(TapsTest, TheBetsOfATileHearTheFirstTap) {
    for (const char* bet : {"betButton0", "betButton1"}) {
        Play("wait for SharedTileFrame/selectButton \n wait 1s \n tap SharedTileFrame/selectButton");
        ASSERT_TRUE(StepUntil([&] { return IsShown(bet); }, 2));
        TapAfter(0.5, ScriptPlayer::PlaceOf(bet));
        ASSERT_TRUE(StepUntil([&] { return !IsShown(bet); }, 1)) << bet;
        Play("wait for homeButton \n wait idle \n tap homeButton \n wait lobby");
    }
}

TEST_P(TapsTest, NobodyAnswersTermsByASecondTapAtTheLoadingScreen) {
    backend.Command("terms 1");
    for (const char* button : {"cancelButton", "agreeButton"}) {
        SCOPED_TRACE(button);
        Restart();
        Play("wait for agreeButton \n wait 1s");
        const Vec2 place = ScriptPlayer::PlaceOf(button);
        Kill(), Launch();
        // Up to 40 taps at 0.3 seconds, about 12 seconds of loading. They end once the button
        // shows, so the tap below is the first that could hit it.
        for (int taps = 0; taps < 40 && !IsShown(button); ++taps) TapAfter(0.3, place);
        const Ref<SceneObject> asked = ScriptPlayer::FindShown(button);
        ASSERT_TRUE(asked);
        TapAfter(0.3, place);
        EXPECT_TRUE(asked);
    }
}

}
}
