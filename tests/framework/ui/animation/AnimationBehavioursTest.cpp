#include "engine/animation/Animator.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "framework/ui/animation/AnimationEventSender.h"
#include "framework/ui/animation/MarqueeLightView.h"
#include "framework/ui/animation/OnPointerTrigger.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

std::string heard;

class BehaviourTestEar : public Component, public IAnimatedSequence {
public:
    void Hear(std::string text) { heard += text; }
    void Knock() { heard += "knock "; }
    void AnimationComplete(bool isPreviousAnimation) override { heard += isPreviousAnimation ? "gone " : "here "; }

    CALLS(BehaviourTestEar, Hear, Knock)
    FIELDS(BehaviourTestEar, Component)
};

COMPONENT(BehaviourTestEar)

struct AnimationBehavioursTest : FrameworkTest {
    AnimationBehavioursTest() { heard.clear(); }
};

TEST_F(AnimationBehavioursTest, AnAutomatedTriggerRepeatsAndWaitsAnewAfterHiding) {
    const auto object = Instantiate(R"x({"component": "AnimationAutomatedTrigger", "initialDelay": 2, "minTime": 1, "maxTime": 1,
        "animatorParameter": "Wink", "BehaviourTestEar": {}, "Animator": {"on": {"Wink": "Hear(w) > 0.5 > AnimationComplete()"}}})x");
    StepSeconds(1.9);
    EXPECT_EQ(heard, "");
    StepSeconds(2.5);
    EXPECT_EQ(heard, "ww");
    object->SetActive(false);
    object->SetActive(true);
    StepSeconds(1.9);
    EXPECT_EQ(heard, "ww");
    StepSeconds(0.2);
    EXPECT_EQ(heard, "www");

    Instantiate(
        R"({"component": "AnimationAutomatedTrigger", "minTime": 2, "animatorParameter": "Wink", "Animator": {"on": {"Wink": ""}}})");
    ExpectError("AnimationAutomatedTrigger");
}

TEST_F(AnimationBehavioursTest, AnIdleClipIsRestartedAfterEachPause) {
    Instantiate(R"x({"RandomIntervalAnimationListener": {"minTime": 1}, "BehaviourTestEar": {},
                     "Animator": {"on": {"Restart": "Hear(r) > AnimationComplete()"}}})x");
    StepSeconds(3.5);
    EXPECT_EQ(heard, "rrr");
}

TEST_F(AnimationBehavioursTest, AMarqueePassesOverHiddenLightsAndEndsAtAMissingOne) {
    const auto object = Instantiate(R"x({"component": "MarqueeLightView", "children": {
        "animators": {"repeat": 3, "BehaviourTestEar": {}, "Animator": {"on": {"Glow": "Hear(${index})"}}},
        "extra": {"BehaviourTestEar": {}, "Animator": {"on": {"Glow": "Hear(x)"}}}}})x");
    object->Find("animators1")->SetActive(false);
    Step(10);
    EXPECT_EQ(heard, "020");
    object->Get<MarqueeLightView>()->StartMarquee({object->Find("extra")->Get<Animator>(), nullptr});
    StepSeconds(3);
    EXPECT_EQ(heard, "0202x");
}

TEST_F(AnimationBehavioursTest, ClipsReachReceiversAndTheirSequence) {
    const auto object = Instantiate(R"x({"BehaviourTestEar": {}, "children": {"popup": {
        "PopupAnimationEventListener": {}, "DeactivateAnimationEventListener": {}, "AnimationEventSender": {"eventReceivers": [".."]},
        "Animator": {"start": "AppearAnimationComplete() > SendAnimationEvent(Knock) > DisappearAnimationComplete() > DeactivateAnimationEvent()"}}}})x");
    const auto popup = object->Find("popup");
    popup->Get<AnimationEventSender>()->AddReceiver(nullptr);
    popup->Get<AnimationEventSender>()->AddReceiver(object);
    Step();
    EXPECT_EQ(heard, "here knock knock gone ");
    EXPECT_FALSE(popup->IsActive());
}

TEST_F(AnimationBehavioursTest, AHoldIsReportedOnceAndOnlyWhileItLasts) {
    Screen::SetSize({960, 540});
    const auto button = Instantiate(R"({ "size": 200, "Image": { "raycastTarget": true } })");
    int holds = 0;
    button->Add<OnClickHoldTrigger>()->AddOnHoldListener(500, {this, [&] { ++holds; }});
    const Vec2 place = Screen::FromWorld(button->WorldPosition());
    const auto hold = [&](double seconds) {
        Input::ReleasePointer(place), StepSeconds(1);
        Input::PressPointer(place), StepSeconds(seconds);
    };
    hold(0.4), hold(0.4);
    EXPECT_EQ(holds, 0);
    StepSeconds(2);
    EXPECT_EQ(holds, 1);
    hold(0.4), Input::MovePointer(place * 0.5f), StepSeconds(1);
    EXPECT_EQ(holds, 1) << "the finger has slid off";
    hold(0.4), button->SetActive(false), StepSeconds(1);
    EXPECT_EQ(holds, 1);
}

}
}
