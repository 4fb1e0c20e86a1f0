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

struct DropCatcher : Component, IDropHandler {
    void OnDrop(const PointerEvent& event) override { dropped(event); }
    Listeners<const PointerEvent&> dropped;
};

struct PointerTest : EngineTest {
    void SetUp() override {
        Screen::SetSize({960, 540});
        here = ScriptPlayer::PlaceOf("button");
        const auto relay = button->Add<PointerRelay>();
        relay->Down.Add(Note("down"));
        relay->Up.Add(Note("up"));
        button->Get<Button>()->OnClick().Add({this, [this] { heard += "click "; }});
        StepSeconds(0.5); // he has seen it all
    }
    Delegate<void(const PointerEvent&)> Note(std::string word) {
        return {this, [this, word] { heard += word + " "; }};
    }
    // Ten times a second.
    static void TapOn(int taps) {
        for (; taps > 0; --taps) ScriptPlayer().TapAgain(), Step();
    }
    std::string Heard() { return std::exchange(heard, ""); }

    static void TapAfter(double seconds, Vec2 place) {
        StepSeconds(seconds - 0.1);
        Input::PressPointer(place), Step(), Input::ReleasePointer(place), Step(2);
    }

    struct Hand {
        const char* who;
        Vec2 before; // where he has tapped as the button comes
        List<double> pauses;
        bool isHeard; // with the last tap, and none before it
    };
    void ExpectOfButtonThatComes(const List<Hand>& hands) {
        ExpectOfButton(hands, [this](bool isThere) { button->SetActive(isThere); });
    }
    void ExpectOfButton(const List<Hand>& hands, const std::function<void(bool)>& show) {
        for (const auto& [who, before, pauses, isHeard] : hands) {
            SCOPED_TRACE(who);
            show(false), StepSeconds(2), TapAfter(0.1, before);
            show(true);
            for (const double pause : pauses) {
                EXPECT_EQ(Heard(), "");
                TapAfter(pause, here);
            }
            EXPECT_EQ(Heard(), isHeard ? "down up click " : "");
        }
    }

    std::string heard;
    Ref<SceneObject> screen = Instantiate(R"({ "size": [1920, 1080], "Image": {}, "children": {
        "button": { "at": [-300, 0], "size": 200, "Button": {}, "children": { "face": { "Image": {}, "stretch": 0 } } },
        "target": { "at": [300, 0], "size": 200, "Image": { "raycastTarget": true } },
        "cover": { "Image": { "raycastTarget": true }, "stretch": 0, "active": false } } })");
    Ref<SceneObject> button = screen->Find("button");
    Vec2 here; // where the button is
};

TEST_F(PointerTest, AClickIsAPressAndAReleaseOnTheSameUsableButton) {
    Tap("button");
    EXPECT_EQ(Heard(), "down up click ");
    Play("drag button 50 0");
    EXPECT_EQ(Heard(), "down up click ") << "a shaky finger";
    Play("drag button 600 0");
    EXPECT_EQ(Heard(), "down up ");

    button->Get<Button>()->SetInteractable(false);
    Tap("button");
    EXPECT_EQ(Heard(), "down up ");
    EXPECT_LT(button->Get<CanvasGroup>()->Alpha(), 1);

    button->Get<Button>()->SetInteractable(true);
    screen->Add<CanvasGroup>()->SetInteractable(false);
    Tap("button");
    EXPECT_EQ(Heard(), "down up ");
}

TEST_F(PointerTest, WhoTapsOnMeansWhatWasThere) {
    const Ref<SceneObject> next = button->Clone(screen);
    next->SetAsFirstSibling();
    next->Get<Button>()->OnClick().Add({this, [this] { heard += "next "; }});
    Tap(*button), TapOn(2);
    EXPECT_EQ(Heard(), "down up click down up click down up click ") << "as at a button that hurries something";

    button->Get<Button>()->OnClick().Add({this, [&] { button->SetActive(false), next->SetActive(true); }});
    for (const bool isNew : {false, true}) {
        SCOPED_TRACE(isNew ? "his tap shows another button there" : "his tap uncovers another button there");
        next->SetActive(!isNew), button->SetActive(true), StepSeconds(1);
        Tap(*button), TapOn(5);
        EXPECT_EQ(Heard(), "down up click ");
        TapOn(4);
        EXPECT_EQ(Heard().substr(0, 5), "next ") << "which would look dead otherwise";
    }
    button->SetActive(true), next->SetLocalPosition({300, 0}), next->SetAsLastSibling(), StepSeconds(1);
    Tap(*button), Tap(*next);
    EXPECT_EQ(Heard(), "down up click next ") << "another place is free at once";
}

TEST_F(PointerTest, ANeighbourOfWhatIsStillThereAnswersAtOnce) {
    const Ref<SceneObject> next = button->Clone(screen);
    button->SetSize({40, 40}), next->SetSize({40, 40}), next->SetLocalPosition(button->LocalPosition() + Vec2{50, 0}),
        next->SetName("next");
    next->Get<Button>()->OnClick().Add({this, [this] { heard += "next "; }});
    StepSeconds(1);
    Tap(*button);
    const Vec2 place = ScriptPlayer::PlaceOf("next");
    Input::PressPointer(place), Step(), Input::ReleasePointer(place), Step();
    EXPECT_EQ(Heard(), "down up click next ");
}

TEST_F(PointerTest, AButtonWithANewMeaningAnswersAsAnotherWould) {
    button->Get<Button>()->OnClick().Add({this, [this] { Taps::Renew(*screen); }});
    Tap(*button), TapOn(5);
    EXPECT_EQ(Heard(), "down up click ");
    TapOn(4);
    EXPECT_EQ(Heard(), "down up click ");

    button->Add<WeightyTap>();
    StepSeconds(1), Tap(*button), TapOn(20);
    EXPECT_EQ(Heard(), "down up click ") << "a second bet needs a pause";
}

TEST_F(PointerTest, WhatComesByItselfTakesNoTapThatWasUnderway) {
    const auto tap = [place = ScriptPlayer::PlaceOf("target")] { Input::PressPointer(place), Input::ReleasePointer(place), Step(2); };
    const Ref<SceneObject> window = Instantiate(R"({ "size": [1920, 1080], "Image": { "raycastTarget": true }, "Button": {} })");
    window->Get<Button>()->OnClick().Add({this, [this] { heard += "window "; }});
    Step(3), tap();
    EXPECT_EQ(Heard(), "");
    StepSeconds(0.4), tap();
    EXPECT_EQ(Heard(), "") << "he may still mean what it covers";
    StepSeconds(0.4), tap();
    EXPECT_EQ(Heard(), "window ");
}

TEST_F(PointerTest, AWeightyButtonWaitsForAFingerThatHasComeToRest) {
    const Vec2 there = ScriptPlayer::PlaceOf("target");
    button->Add<WeightyTap>();
    ExpectOfButtonThatComes({{"taps on in a rhythm", here, List<double>::Filled(10, 0.8), false},
                             {"drums", here, List<double>::Filled(30, 0.2), false},
                             {"has looked at it", here, {1.1}, true},
                             {"taps on as a hand does", here, {0.35, 0.45, 0.3, 0.5, 0.9, 0.4}, false},
                             {"was a hair too early, and looks again", here, {0.9, 1.1}, true},
                             {"comes from elsewhere", there, {0.8}, true},
                             {"comes from elsewhere too early, and taps again", there, {0.4, 0.4}, true}});
}

TEST_F(PointerTest, APrizeCanBeReadByWhoTapsOnAndHoldsUpNobodyElse) {
    const Vec2 there = ScriptPlayer::PlaceOf("target");
    button->Add<PatientTap>();
    ExpectOfButtonThatComes({{"taps on", here, {0.5, 0.5, 0.5}, false},
                             {"taps on, and has had the time", here, {0.6, 0.6, 0.6}, true},
                             {"drums", here, List<double>::Filled(15, 0.1), false},
                             {"has looked at it", here, {0.9}, true},
                             {"was too early, and looks", here, {0.4, 0.9}, true},
                             {"knows it, and comes from elsewhere", there, {0.4}, true}});
    button->Get<PatientTap>()->SetEnabled(false);
    ExpectOfButtonThatComes({{"hurries something", here, {0.4}, true}});
}

TEST_F(PointerTest, ASlowDeviceLetsNobodyWaitForLonger) {
    const Ref<SceneObject> former = button->Clone(screen);
    const auto secondsDeaf = [&](double frame, bool tapsOn) {
        button->SetActive(false), former->SetActive(true), StepSeconds(2);
        if (tapsOn) Input::PressPointer(here), FrameLoop::Step(frame), Input::ReleasePointer(here), FrameLoop::Step(frame);
        former->SetActive(false), button->SetActive(true);
        double seconds = 0;
        for (; !Taps::Count(here) && seconds < 5; seconds += frame) FrameLoop::Step(frame);
        return seconds;
    };
    for (const double frame : {Clock::FrameSeconds, 0.1, 0.2})
        for (const bool tapsOn : {false, true}) {
            SCOPED_TRACE(Format("frames of {0:F2} s, {1}", frame, tapsOn ? "and he taps on" : "and he comes from elsewhere"));
            const double needed = tapsOn ? Taps::SecondsToNotice : Taps::SecondsToSee, deaf = secondsDeaf(frame, tapsOn);
            EXPECT_GT(deaf, needed - 0.01);
            EXPECT_LT(deaf, needed + 3 * frame);
        }

    button->SetActive(false), StepSeconds(2), button->SetActive(true);
    FrameLoop::Step(0.3), Step(3);
    EXPECT_FALSE(Taps::Count(here)) << "it took so long to come, and was not to be seen until then";
}

TEST_F(PointerTest, WhoTapsOnStillMeansTheWindowThatHeTapped) {
    const auto window = [] {
        return Instantiate(R"({ "size": [1920, 1080], "Afterimage": {}, "children": {
            "cross": { "at": [-300, 0], "size": 200, "Image": {}, "Button": {}, "LightTap": {} } } })");
    };
    const Ref<SceneObject> first = window();
    ExpectOfButton({{"taps on", here, {0.4, 0.4, 0.4}, false},
                    {"drums", here, List<double>::Filled(12, 0.1), false},
                    {"has seen that it is gone", here, {0.9}, true},
                    {"taps on and on", here, List<double>::Filled(12, 0.6), false}},
                   [&](bool isGone) { first->SetActive(!isGone); });
    EXPECT_LT(button->Get<CanvasGroup>()->Alpha(), 1) << "or it would seem to be broken";
    button->Add<PatientTap>()->SetEnabled(false);
    ExpectOfButton({{"hurries on what the window has interrupted", here, {0.6, 0.6, 0.6}, true}},
                   [&](bool isGone) { first->SetActive(!isGone); });

    Ref<SceneObject> second;
    ExpectOfButton({{"taps on", here, {0.4, 0.4}, false},
                    {"has seen the next window", here, {0.9}, true},
                    {"closes one after the other, as every day", here, {0.6, 0.6}, true}},
                   [&](bool isNext) {
                       first->SetActive(!isNext);
                       if (!isNext) return second ? second->Destroy() : void();
                       second = window();
                       second->Find("cross")->Get<Button>()->OnClick().Add({this, [this] { heard += "down up click "; }});
                   });
}

TEST_F(PointerTest, WhereAButtonHasGoneWhoTapsOnWantsNoneOfAnotherKind) {
    const Ref<SceneObject> former = button->Clone(screen);
    const List<Hand> hands{{"taps on", here, {0.4, 0.4, 0.4}, false},
                           {"taps on, and has had the time", here, {0.6, 0.6, 0.6}, true},
                           {"has looked at it", here, {0.9}, true}};
    for (const bool isNew : {false, true}) {
        SCOPED_TRACE(isNew ? "it has made way for another" : "it has uncovered another");
        const auto show = [&](bool isThere) { former->SetActive(!isThere), button->SetActive(isThere || !isNew); };
        former->SetName("former");
        ExpectOfButton(hands, show);
        former->SetName(button->Name());
        ExpectOfButton({{"goes through a list", here, {0.4, 0.4}, true}}, show);
    }

    former->SetName("former"), former->SetActive(true), StepSeconds(2), TapAfter(0.1, here);
    former->SetActive(false), button->SetActive(false), button->SetLocalPosition({300, 0}), button->SetAsLastSibling();
    const Vec2 there = ScriptPlayer::PlaceOf("target");
    StepSeconds(3), TapAfter(0.4, there), button->SetActive(true), TapAfter(0.5, there);
    EXPECT_EQ(Heard(), "down up click ") << "he has waited for it elsewhere";
}

TEST_F(PointerTest, WhatAwaitsAPauseLooksSwitchedOffUntilItHears) {
    const auto isLit = [this] { return !button->Get<CanvasGroup>() || button->Get<CanvasGroup>()->Alpha() == 1; };
    button->Add<WeightyTap>();
    button->SetActive(false), Input::PressPointer(here), Step(), Input::ReleasePointer(here), Step();
    button->SetActive(true), StepSeconds(0.8);
    EXPECT_TRUE(isLit());
    TapOn(1);
    EXPECT_FALSE(isLit());
    EXPECT_EQ(Heard(), "");
    int frames = 0;
    while (!isLit() && frames < 100) Step(), ++frames;
    EXPECT_LE(frames, 30);
    TapOn(1);
    EXPECT_EQ(Heard(), "down up click ");
}

TEST_F(PointerTest, ACrossBelowAnotherAnswersOnceItCouldBeSeen) {
    const Ref<SceneObject> next = button->Clone(screen);
    next->SetAsFirstSibling();
    next->Add<LightTap>();
    next->Get<Button>()->OnClick().Add({this, [this] { heard += "next "; }});
    button->Get<Button>()->OnClick().Add({this, [&] { button->SetActive(false); }});
    StepSeconds(1), Tap(*button), TapOn(2);
    EXPECT_EQ(Heard(), "down up click ");
    StepSeconds(0.1), TapOn(1);
    EXPECT_EQ(Heard(), "next ");
}

TEST_F(PointerTest, APressThatBeganOnAGreyButtonClicksNothing) {
    const Vec2 place = ScriptPlayer::PlaceOf("button");
    button->Get<Button>()->SetInteractable(false);
    Input::PressPointer(place), Step();
    button->Get<Button>()->SetInteractable(true);
    Input::ReleasePointer(place), Step();
    EXPECT_EQ(Heard(), "down up ");
}

TEST_F(PointerTest, APressWhoseReleaseNeverComesClicksNothing) {
    Input::PressPointer(ScriptPlayer::PlaceOf("button")), Step(3);
    Input::LosePointer(), Step(3);
    EXPECT_EQ(Heard(), "down up ");
    Input::PressPointer(ScriptPlayer::PlaceOf("button")), Step(3);
    Tap("button"), Step();
    EXPECT_EQ(Heard(), "down up down up click ") << "it was lost without a word";
}

TEST_F(PointerTest, AFingerPressesTheButtonBesideIt) {
    const Vec2 center = ScriptPlayer::PlaceOf("button");
    const auto tapBeside = [&](float distance, bool isFinger) { // from the button's right edge, in canvas units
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
    const Vec2 edge = ScriptPlayer::PlaceOf("button") + Vec2{96, 0} * Screen::Scale();
    const auto rollBy = [&](Vec2 way, bool isFinger, bool isCoveredMeanwhile = false) { // in canvas units
        StepSeconds(2);
        Input::PressPointer(edge, isFinger), Step();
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
    button->SetAnchoredPosition({-960, 0}); // half of it, in a window that is wider
    StepSeconds(2);
    for (const auto& [x, heardThen] : {std::pair{-20.f, ""}, {0.f, "down up click "}}) {
        Input::PressPointer({x, 270}), Step(), Input::ReleasePointer({x, 270}), Step();
        EXPECT_EQ(Heard(), heardThen) << x;
        StepSeconds(2);
    }
}

TEST_F(PointerTest, AButtonSinksAndReturnsToTheScaleItHasByThen) {
    button->SetScale(2);
    const Vec2 place = ScriptPlayer::PlaceOf("button");
    Input::PressPointer(place);
    Step(3);
    EXPECT_FLOAT_EQ(button->Scale().x, 1.9f);

    button->SetScale(3);
    Input::ReleasePointer(place);
    StepSeconds(0.3);
    EXPECT_EQ(button->Scale().x, 3);

    Input::PressPointer(place);
    Step(2);
    button->SetActive(false);
    EXPECT_EQ(button->Scale().x, 3);
    EXPECT_FALSE(button->Get<Button>()->IsPressed());
}

TEST_F(PointerTest, ADragOfAnAncestorTakesThePressOver) {
    const auto drags = screen->Add<DragRelay>();
    drags->Began.Add(Note("begin"));
    drags->Ended.Add(Note("end"));
    Play("drag button 40 0");
    EXPECT_EQ(Heard(), "down up click ") << "a tap that slips";
    Play("drag button 100 0");
    EXPECT_EQ(Heard(), "down up begin end ");
}

TEST_F(PointerTest, ADropComesBeforeTheEndAndMayCancelIt) {
    const auto drags = button->Add<DragRelay>();
    button->SetAsLastSibling();
    drags->Moved.Add({this, [&](const PointerEvent& event) { button->SetLocalPosition(event.LocalPosition(*screen)); }});
    drags->Ended.Add(Note("end"));
    auto& dropped = screen->Find("target")->Add<DropCatcher>()->dropped;
    dropped.Add({this, [&](const PointerEvent& event) { heard += "drop:" + event.dragged->Name() + " "; }});
    Play("drag button 600 0");
    EXPECT_EQ(Heard(), "down up drop:button end ");

    dropped.Add({this, [&] { drags->SetEnabled(false); }});
    Play("drag button 100 0");
    EXPECT_EQ(Heard(), "down up drop:button ");
}

TEST_F(PointerTest, AListenerMayThrowOrDestroyTheScreen) {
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
