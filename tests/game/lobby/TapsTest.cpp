#include "engine/ui/controls/Taps.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/controls/PointerRelay.h"
#include "engine/ui/graphics/Camera.h"
#include "tests/game/lobby/LobbyScreenTest.h"

namespace Com::Velquor::Corvane {
namespace {

// A player who taps in a rhythm and looks only now and then, on a tablet and on a phone.
struct TapsTest : LobbyScreenTest, testing::WithParamInterface<Vec2> {
    void SetUp() override {
        Screen::SetSize(GetParam());
        Start();
    }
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

// He may tap there once more after a second or two, when it has gone by itself.
TEST_P(TapsTest, WhatIsTappedOnTheWayToAGiftLiesOnNoPriceOfItsWindow) {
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
        places.Add({aim, Camera::ScreenCenterOf(*ScriptPlayer::FindShown(aim))});
        Tap(button);
    }
    Play("wait gone Curtains \n wait 2s");
    ASSERT_TRUE(IsWeighty(ScriptPlayer::PlaceOf("multipliers0/card")));
    for (const auto& [aim, place] : places) EXPECT_FALSE(IsWeighty(place)) << aim;
}

TEST_P(TapsTest, ARhythmOpensTheChoiceOfABetAndMakesNone) {
    const auto isChoosing = [] { return IsShown("betButton0"); };
    Play("wait for SharedTileFrame/selectButton \n wait 1s");
    const Vec2 place = ScriptPlayer::PlaceOf("SharedTileFrame/selectButton");
    for (int taps = 0; taps < 12; ++taps) TapAfter(0.8, place);
    ASSERT_TRUE(IsWeighty(place)) << "a bet lies there";
    EXPECT_TRUE(isChoosing());

    Play("tap closeButton \n wait 1s");
    TapAfter(0.1, place);
    ASSERT_TRUE(StepUntil(isChoosing, 2));
    TapAfter(0.8, ScriptPlayer::PlaceOf("betButton1"));
    EXPECT_TRUE(StepUntil([&] { return !isChoosing(); }, 1)) << "where his finger hasn't been before";
}

TEST_P(TapsTest, WhoCollectsHisMessagesInARhythmEntersNoInvitational) {
    for (const char* message : {"InvitationalCode", "CoinCollection", "CoinCollection"}) backend.Command(std::string("inbox ") + message);
    Stats()->RequestFetchStateIfInLobby();
    Play("wait 1s \n tap inboxButton \n wait for message0/actionButton \n wait 1s");
    const Vec2 place = ScriptPlayer::PlaceOf("message0/actionButton");
    for (int taps = 0; taps < 8; ++taps) TapAfter(0.9, place);
    EXPECT_EQ(TextOf("message0/actionButton/label"), "ENTER");
    TapAfter(2, place);
    EXPECT_TRUE(StepUntil([] { return !IsShown("InboxView"); }, 2)) << "he has seen what it is";
}

TEST_P(TapsTest, ATapTooManyOnACrossPressesNothingBeneath) {
    for (const char* opener : {"collectionsButton", "storeButton"}) {
        SCOPED_TRACE(opener);
        Press(opener);
        Play("wait for closeButton \n wait 1s");
        const Vec2 place = ScriptPlayer::PlaceOf("closeButton");
        TapAfter(0.1, place);
        const Ref<SceneObject> beneath = Pointer::ControlAt(place);
        ASSERT_TRUE(beneath);
        int presses = 0;
        beneath->GetOrAdd<PointerRelay>()->Down.Add({this, [&] { ++presses; }});
        for (int taps = 0; taps < 10; ++taps) TapAfter(taps % 2 == 0 ? 0.4 : 0.6, place);
        EXPECT_EQ(presses, 0);
        TapAfter(1, place);
        EXPECT_EQ(presses, 1) << "he has seen that the window is gone";
        beneath->Get<PointerRelay>()->RemoveFromObject();
    }
}

TEST_P(TapsTest, WhoTapsOnThroughTheLoadingScreenAnswersNoTerms) {
    backend.Command("terms 1");
    backend.Command("delay 500");
    for (const char* button : {"cancelButton", "agreeButton"}) {
        SCOPED_TRACE(button);
        Restart();
        Play("wait for agreeButton \n wait 1s");
        const Vec2 place = ScriptPlayer::PlaceOf(button);
        Kill(), Launch();
        for (int taps = 0; taps < 40 && !IsShown(button); ++taps) TapAfter(0.3, place);
        const Ref<SceneObject> asked = ScriptPlayer::FindShown(button);
        ASSERT_TRUE(asked);
        for (int taps = 0; taps < 12; ++taps) TapAfter(0.3, place);
        EXPECT_TRUE(asked);
    }
    StepSeconds(1.5);
    Tap("agreeButton");
    EXPECT_TRUE(StepUntil([] { return IsUsable(); }, 3)) << "he has seen them";
}

TEST_P(TapsTest, WhoHurriesTheLoginBonusOpensNothingBehindIt) {
    SetSetting("AllowDailyLoginBonusAutoCollect", true);
    backend.Command("clock +1d");
    Play("wait for SharedTileFrame/selectButton \n wait 1s");
    const Vec2 place = ScriptPlayer::PlaceOf("SharedTileFrame/selectButton");
    Restart();
    Play("wait for DailyLoginBonusPopup/curtainContent/helpButton");
    const auto isOver = [] { return !IsShown("DailyLoginBonusPopup"); };
    for (int taps = 0; taps < 40 && !isOver(); ++taps) TapAfter(0.4, place);
    ASSERT_TRUE(isOver());
    for (int taps = 0; taps < 10; ++taps) TapAfter(0.4, place);
    EXPECT_TRUE(IsUsable());
    TapAfter(1, place);
    EXPECT_TRUE(StepUntil([] { return !IsUsable(); }, 2)) << "he has seen that it is gone";
}

TEST_P(TapsTest, WhoTapsTheLoadingScreenSeesTheLobbyBeforeHeOpensAnythingThere) {
    Play("wait for SharedTileFrame/selectButton \n wait 1s");
    const Vec2 place = ScriptPlayer::PlaceOf("SharedTileFrame/selectButton");
    Kill(), Launch();
    while (!HasStarted()) TapAfter(0.3, place);
    for (int taps = 0; taps < 3; ++taps) TapAfter(0.3, place);
    EXPECT_TRUE(IsUsable());
    for (int taps = 0; taps < 4; ++taps) TapAfter(0.3, place);
    EXPECT_FALSE(IsUsable());
}

}
}
