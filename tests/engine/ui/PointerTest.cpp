/*
 * Sends presses, moves and releases to a screen with a button, a target and a cover, and compares
 * the words that listeners write into one log. Reading the log empties it, so each check sees only
 * what came since the last one. The relay writes down and up, the button itself writes click, and
 * much here is about when the first two come without the third. Time matters as well: a button
 * counts taps only once it could have been seen, so the tests let time pass after showing one.
 */
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/PointerRelay.h"
#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "tests/support/EngineTest.h"
#include "tests/support/Play.h"

namespace Com::Velquor {
namespace {

// Hands a drop on to listeners, so that a test can decide what the target does with it.
struct DropCatcher : Component, IDropHandler {
    void OnDrop(const PointerEvent& event) override { dropped(event); }
    Listeners<const PointerEvent&> dropped;
};

struct PointerTest : EngineTest {
    void SetUp() override {
        // The size comes before PlaceOf, because places are in pixels of the screen. The canvas is
        // 1920 wide, so a unit is half a pixel.
        Screen::SetSize({960, 540});
        here = ScriptPlayer::PlaceOf("button");
        const auto relay = button->Add<PointerRelay>();
        relay->Down.Add(Note("down"));
        relay->Up.Add(Note("up"));
        button->Get<Button>()->OnClick().Add({this, [this] { heard += "click "; }});
        StepSeconds(0.5); // taps count only when a player could have seen the button
    }
    Delegate<void(const PointerEvent&)> Note(std::string word) {
        return {this, [this, word] { heard += word + " "; }};
    }
    std::string Heard() { return std::exchange(heard, ""); }

    static void TapAfter(double seconds, Vec2 place) {
        StepSeconds(seconds);
        Input::PressPointer(place), Step(), Input::ReleasePointer(place), Step();
    }

    std::string heard;
    Ref<SceneObject> screen = Instantiate(R"({ "size": [1920, 1080], "Image": {}, "children": {
        "button": { "at": [-300, 0], "size": 200, "Button": {}, "children": { "face": { "Image": {}, "stretch": 0 } } },
        "target": { "at": [300, 0], "size": 200, "Image": { "raycastTarget": true } },
        "cover": { "Image": { "raycastTarget": true }, "stretch": 0, "active": false } } })");
    // Members are initialised in the order of their declaration, so this has to stay below the
    // screen it searches.
    Ref<SceneObject> button = screen->Find("button");
    Vec2 here; // where the button is
};

TEST_F(PointerTest, AClickIsAPressAndAReleaseOnTheSameUsableButton) {
    Tap("button");
    EXPECT_EQ(Heard(), "down up click ");
    Play("drag button 50 0");
    EXPECT_EQ(Heard(), "down up click ") << "a shaky finger";
    // The target lies 600 to the right, so the release comes over something else: the button hears
    // it, but it is no click.
    Play("drag button 600 0");
    EXPECT_EQ(Heard(), "down up ");

    button->Get<Button>()->SetInteractable(false);
    Tap("button");
    // The relay goes on hearing presses while the button is switched off; only the click is held
    // back.
    EXPECT_EQ(Heard(), "down up ");
    EXPECT_LT(button->Get<CanvasGroup>()->Alpha(), 1);

    button->Get<Button>()->SetInteractable(true);
    // The button itself is usable again, but a group above it is not, and that is enough to stop
    // the click.
    screen->Add<CanvasGroup>()->SetInteractable(false);
    Tap("button");
    EXPECT_EQ(Heard(), "down up ");
}

TEST_F(PointerTest, AButtonAnswersOnceItCouldBeSeenAndWhatCostsSomethingToNobodyWhoTapsOn) {
    const Vec2 there = ScriptPlayer::PlaceOf("target");
    const struct {
        const char* who;
        bool costs;
        Vec2 before; // where he taps just before the button appears
        List<double> pauses;
        bool isHeard; // whether the last tap presses the button; the earlier taps must not
    } hands[] = {{"taps twice", false, here, {0.15}, false},
                 {"taps on", false, here, {0.15, 0.2}, true},
                 {"taps twice, and it costs something", true, here, {0.5}, false},
                 {"taps on, and it costs something", true, here, {0.2, 0.2, 0.2}, true},
                 {"has moved his finger to what costs something", true, there, {0.35}, true}};
    const Ref<SceneObject> cover = screen->Find("cover");
    for (const auto& [who, costs, before, pauses, isHeard] : hands) {
        // The component is never taken off again, so the rows where a tap costs something have to
        // come after the others.
        if (costs) button->GetOrAdd<WeightyTap>();
        for (const bool isNew : {true, false}) {
            SCOPED_TRACE(Format("{0}, and the button {1}", who, isNew ? "is new" : "has lain below something"));
            // The tap before goes to the cover in both variants. Then the button either appears or
            // is uncovered, and the pauses count from there; in between, the log must stay empty
            // until the last tap.
            button->SetActive(!isNew), cover->SetActive(true), TapAfter(2, before);
            button->SetActive(true), cover->SetActive(false);
            for (const double pause : pauses) {
                EXPECT_EQ(Heard(), "");
                TapAfter(pause, here);
            }
            EXPECT_EQ(Heard(), isHeard ? "down up click " : "");
        }
    }

    // Quick taps on a button that has already answered are not held back, even though it carries a
    // WeightyTap by now.
    TapAfter(0, here), TapAfter(0, here);
    EXPECT_EQ(Heard(), "down up click down up click ") << "the same button, as one that raises a bet";
}

TEST_F(PointerTest, AButtonWithANewMeaningAnswersAsAnotherWould) {
    // With each click the screen is declared new, so the button has to earn its next tap again
    // although it never went away.
    button->Get<Button>()->OnClick().Add({this, [this] { Taps::Renew(*screen); }});
    for (const bool costs : {false, true}) {
        if (costs) button->Add<WeightyTap>();
        // The tap after 0.15 s is too early in both rounds, so one click is heard for two taps.
        // Another 0.2 s are enough for a plain button but not for a weighty one.
        TapAfter(1, here), TapAfter(0.15, here);
        EXPECT_EQ(Heard(), "down up click ");
        TapAfter(0.2, here);
        EXPECT_EQ(Heard(), costs ? "" : "down up click ");
    }
}

TEST_F(PointerTest, ASlowDeviceLetsNobodyWaitForLonger) {
    // Cloned before the button becomes weighty, so the former one stays a plain button at the same
    // place.
    const Ref<SceneObject> former = button->Clone(screen);
    button->Add<WeightyTap>();
    const auto secondsDeaf = [&](double frame, bool tapsOn) {
        button->SetActive(false), former->SetActive(true), StepSeconds(2);
        if (tapsOn) Input::PressPointer(here), FrameLoop::Step(frame), Input::ReleasePointer(here), FrameLoop::Step(frame);
        former->SetActive(false), button->SetActive(true);
        double seconds = 0;
        // Counts the time until a tap at this place would be accepted. The limit of 5 s makes a
        // button that never answers fail the check instead of hanging the test.
        for (; !Taps::Count(here) && seconds < 5; seconds += frame) FrameLoop::Step(frame);
        return seconds;
    };
    for (const double frame : {Clock::FrameSeconds, 0.1, 0.2})
        for (const bool tapsOn : {false, true}) {
            SCOPED_TRACE(Format("frames of {0:F2} s, {1}", frame, tapsOn ? "and he taps on" : "and he comes from elsewhere"));
            const double needed = tapsOn ? Taps::SecondsToNotice : Taps::SecondsToSee, deaf = secondsDeaf(frame, tapsOn);
            // The wait is never shorter than needed, apart from rounding, and at most three frames
            // longer. With frames of 0.2 s that allows 0.6 s more.
            EXPECT_GT(deaf, needed - 0.01);
            EXPECT_LT(deaf, needed + 3 * frame);
        }

    button->SetActive(false), StepSeconds(2), button->SetActive(true);
    // The long frame passes before the button could be seen, so its 0.3 s must not count towards
    // the wait.
    FrameLoop::Step(0.3), Step(3);
    EXPECT_FALSE(Taps::Count(here)) << "it took so long to come, and was not to be seen until then";
}

TEST_F(PointerTest, APressThatBeganOnAGreyButtonClicksNothing) {
    const Vec2 place = ScriptPlayer::PlaceOf("button");
    button->Get<Button>()->SetInteractable(false);
    // A click needs a button that is usable at the press; becoming usable before the release is
    // too late.
    Input::PressPointer(place), Step();
    button->Get<Button>()->SetInteractable(true);
    Input::ReleasePointer(place), Step();
    EXPECT_EQ(Heard(), "down up ");
}

TEST_F(PointerTest, APressWhoseReleaseNeverComesClicksNothing) {
    Input::PressPointer(ScriptPlayer::PlaceOf("button")), Step(3);
    // A lost pointer still brings an up, so whatever reacted to the down can let go, but no click.
    Input::LosePointer(), Step(3);
    EXPECT_EQ(Heard(), "down up ");
    Input::PressPointer(ScriptPlayer::PlaceOf("button")), Step(3);
    // The press before was never released. The new one has to close it with an up before its own
    // down.
    Tap("button"), Step();
    EXPECT_EQ(Heard(), "down up down up click ") << "it was lost without a word";
}

TEST_F(PointerTest, AFingerPressesTheButtonBesideIt) {
    const Vec2 center = ScriptPlayer::PlaceOf("button");
    const auto tapBeside = [&](float distance, bool isFinger) { // from the button's right edge, in canvas units
        // The button is 200 wide, so its edge is 100 from the middle; the scale turns units into
        // pixels. Press and release come without a step between them and must both be heard.
        const Vec2 place = center + Vec2{100 + distance, 0} * Screen::Scale();
        Input::PressPointer(place, isFinger);
        Input::ReleasePointer(place);
        Step(2);
        return Heard();
    };
    EXPECT_EQ(tapBeside(16, true), "down up click ");
    EXPECT_EQ(tapBeside(40, true), "");
    EXPECT_EQ(tapBeside(16, false), "") << "a mouse says exactly what it means";
    screen->Find("cover")->SetActive(true);
    EXPECT_EQ(tapBeside(16, true), "") << "the button lies below something else";
}

TEST_F(PointerTest, AFingerThatRollsOffAButtonStillMeansIt) {
    const Ref<SceneObject> next = button->Clone(screen);
    next->SetLocalPosition({-90, 0});
    next->Get<Button>()->OnClick().Add({this, [this] { heard += "next "; }});
    // This is 4 units inside the right edge, and the next button begins 10 units beyond that edge.
    // A roll of 20 therefore ends 6 units inside the next one, and one of 50 ends 46 units away
    // from the first.
    const Vec2 edge = ScriptPlayer::PlaceOf("button") + Vec2{96, 0} * Screen::Scale();
    const auto rollBy = [&](Vec2 way, bool isFinger, bool isCoveredMeanwhile = false) { // `way` is in canvas units
        StepSeconds(2);
        Input::PressPointer(edge, isFinger), Step();
        // The cover changes only after the press. The last call leaves it on, so a further one
        // would have to take it off before pressing.
        screen->Find("cover")->SetActive(isCoveredMeanwhile);
        Input::MovePointer(edge + way * Screen::Scale()), Step();
        Input::ReleasePointer(edge + way * Screen::Scale()), Step();
        return Heard();
    };
    EXPECT_EQ(rollBy({20, 0}, true), "down up click ") << "onto the next one";
    EXPECT_EQ(rollBy({50, 0}, true), "down up ") << "he has thought better of it";
    EXPECT_EQ(rollBy({20, 0}, false), "down up ") << "a mouse";
    EXPECT_EQ(rollBy({20, 0}, true, true), "down up ") << "something has come over it";
}

TEST_F(PointerTest, AGraphicOnTopSwallowsThePress) {
    const Vec2 place = ScriptPlayer::PlaceOf("button");
    screen->Find("cover")->SetActive(true);
    Input::PressPointer(place);
    Input::ReleasePointer(place);
    Step(2);
    EXPECT_EQ(Heard(), "");
}

TEST_F(PointerTest, WhatWaitsBesideThePictureHearsNothing) {
    button->SetAnchoredPosition({-960, 0}); // half of the button is outside the picture, but inside a wider window
    StepSeconds(2);
    // The button now reaches from -50 to 50 pixels. Both places lie on it, but -20 is left of the
    // picture and 0 is its first column.
    for (const auto& [x, heardThen] : {std::pair{-20.f, ""}, {0.f, "down up click "}}) {
        Input::PressPointer({x, 270}), Step(), Input::ReleasePointer({x, 270}), Step();
        EXPECT_EQ(Heard(), heardThen) << x;
        StepSeconds(2);
    }
}

TEST_F(PointerTest, ADragOfAnAncestorTakesThePressOver) {
    const auto drags = screen->Add<DragRelay>();
    drags->Began.Add(Note("begin"));
    drags->Ended.Add(Note("end"));
    // Up to some distance the press stays a tap, though an ancestor listens for drags. Beyond it
    // the button gets its up before the drag begins, and no click.
    Play("drag button 40 0");
    EXPECT_EQ(Heard(), "down up click ") << "a tap that slips";
    Play("drag button 100 0");
    EXPECT_EQ(Heard(), "down up begin end ");
}

TEST_F(PointerTest, ADropComesBeforeTheEndAndMayCancelIt) {
    const auto drags = button->Add<DragRelay>();
    button->SetAsLastSibling();
    // The button follows the finger and, as last sibling, lies on top of the target, which has to
    // get the drop all the same.
    drags->Moved.Add({this, [&](const PointerEvent& event) { button->SetLocalPosition(event.LocalPosition(*screen)); }});
    drags->Ended.Add(Note("end"));
    // A reference, because a second listener is added to the same component further down.
    auto& dropped = screen->Find("target")->Add<DropCatcher>()->dropped;
    dropped.Add({this, [&](const PointerEvent& event) { heard += "drop:" + event.dragged->Name() + " "; }});
    Play("drag button 600 0");
    EXPECT_EQ(Heard(), "down up drop:button end ");

    // This listener runs before the end is reported, and a relay that is switched off by then
    // hears no end.
    dropped.Add({this, [&] { drags->SetEnabled(false); }});
    Play("drag button 100 0");
    EXPECT_EQ(Heard(), "down up drop:button ");
}

TEST_F(PointerTest, AListenerMayThrowOrDestroyTheScreen) {
    // The error is reported once and stops neither the other listeners nor the rest of the tap.
    // The click then destroys the screen while its own event is still under way, and the frames
    // after it must cope with that.
    button->Get<PointerRelay>()->Down.Add({this, [] { throw std::runtime_error("bad press"); }});
    button->Get<Button>()->OnClick().Add({this, [&] { screen->Destroy(); }});
    Tap("button");
    Step(10);
    EXPECT_EQ(Heard(), "down up click ");
    EXPECT_FALSE(screen);
    ExpectError("bad press", 1);
}

}
}
