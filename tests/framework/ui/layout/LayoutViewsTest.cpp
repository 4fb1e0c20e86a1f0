#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "framework/ui/layout/UICurvedTransformLayout.h"
#include "tests/support/UITest.h"

namespace Com::Velquor::Pelmont {
namespace {

using LayoutViewsTest = UITest;

TEST_F(LayoutViewsTest, AParentScalerFitsOrCovers) {
    const std::pair<const char*, float> cases[] = {
        {R"("scaleMode": "Fit")", 3}, {R"("scaleMode": "Envelope")", 6}, {R"("scaleMode": "Envelope", "matchMode": "Width")", 3}};
    for (const auto& [modes, scale] : cases) {
        const auto top =
            Instantiate(R"({ "size": 300, "children": { "a": { "size": [100, 50], "UIParentScaler": {)" + std::string(modes) + "}}}}");
        Step();
        EXPECT_EQ(top->Child(0)->Scale().x, scale) << modes;
    }
}

TEST_F(LayoutViewsTest, AnAspectScalerCoversAPortraitScreen) {
    Screen::SetOrientation(Orientation::Portrait);
    EXPECT_NEAR(Instantiate(R"({ "size": [1080, 1920], "UIAspectRatioScaler": {} })")->Scale().x, 1.778f, 0.001f);
}

TEST_F(LayoutViewsTest, SizeAndVisibilityAreMirroredAlsoByAHiddenObject) {
    const auto top = Instantiate(R"({ "children": { "shadow": { "size": [30, 40], "active": false },
        "mirror": { "UIMatchVisibility": { "targets": ["../shadow"] }, "UIMatchTransform": { "targetRect": "../shadow" } } } })");
    Step();
    EXPECT_TRUE(top->Find("shadow")->IsActive());
    EXPECT_EQ(top->Find("mirror")->Size(), (Vec2{30, 40}));
    top->Find("mirror")->SetActive(false);
    Step();
    EXPECT_FALSE(top->Find("shadow")->IsActive());
}

TEST_F(LayoutViewsTest, APanelKeepsEachSelectedInputAboveTheKeyboardAndReturns) {
    Screen::SetSize({960, 540});
    const auto panel = Instantiate(R"({ "at": [0, 40], "size": [1920, 1080], "UIKeyboardShifter": {}, "children": {
        "input": { "base": "inputField", "repeat": 3, "anchor": "bottom", "pivot": [0.5, 0], "at": [0, 300], "step": [0, 300] } } })");
    Device::SetKeyboardHeight(400);
    const std::pair<int, float> bottoms[] = {{1, 400}, {0, 400}, {2, 470}}; // the last input is above the keyboard anyway
    for (const auto& [input, bottom] : bottoms) {
        panel->Child(input)->Get<InputField>()->Activate();
        for (const bool isVisible : {true, false, true}) { // the player hides the keyboard, and taps the input again
            Device::SetKeyboardVisible(isVisible);
            Step(2);
        }
        EXPECT_NEAR(Screen::FromWorld(panel->Child(input)->WorldCorners()[0]).y, bottom, 1) << input;
    }
    panel->Child(2)->Get<InputField>()->Deactivate();
    Step(2);
    EXPECT_EQ(panel->AnchoredPosition(), (Vec2{0, 40}));
}

TEST_F(LayoutViewsTest, AButtonBesideTheInputStaysUnderTheFingerThatClosesTheKeyboard) {
    const auto panel = Instantiate(R"({ "size": [1920, 1080], "UIKeyboardShifter": {}, "children": {
        "input": { "base": "inputField", "at": [-300, -400] }, "send": { "base": "button", "at": [300, -400] } } })");
    int sent = 0;
    panel->Find("send")->Get<Button>()->SetOnClick({this, [&] { ++sent; }});
    Device::SetKeyboardHeight(500);
    panel->Find("input")->Get<InputField>()->Activate();
    StepSeconds(2);
    ASSERT_GT(panel->AnchoredPosition().y, 300);

    const Vec2 place = Screen::FromWorld(panel->Find("send")->WorldPosition());
    Input::PressPointer(place, true);
    Step(4);
    EXPECT_FALSE(Device::IsKeyboardVisible());
    Input::ReleasePointer(place);
    Step(2);
    EXPECT_EQ(sent, 1);
    EXPECT_EQ(panel->AnchoredPosition().y, 0);
}

TEST_F(LayoutViewsTest, ACurvedRowIsCentredFollowsItsCurveAndStopsOnTheChosenChild) {
    const auto row = Instantiate(R"({ "size": [600, 80], "UICurvedTransformLayout": { "curve": [[0, 0], [1, 1]] },
        "UICurvedTransformScroller": { "scrollSpeed": 900 }, "children": { "a": { "size": 100 }, "b": { "size": 200 }, "c": { "size": 100 } } })");
    const auto scroller = row->Get<UICurvedTransformScroller>();
    int stops = 0;
    scroller->StopScrollingAtIndex(1, {this, [&] { ++stops; }});
    Step();
    EXPECT_EQ(row->Find("a")->AnchoredPosition().x, -160);
    EXPECT_NEAR(row->Find("c")->AnchoredPosition().y, 16, 0.01f);
    EXPECT_NEAR(row->Find("c")->Rotation(), 32.8f, 0.1f);

    scroller->StartScrolling();
    // The row turns like a carousel. As c has already passed the centre, it must go round once more before it stops there.
    scroller->StopScrollingAtIndex(2, {this, [&] { ++stops; }});
    StepSeconds(5);
    EXPECT_EQ(stops, 1);
    EXPECT_EQ(row->Find("c")->AnchoredPosition().x, 0);

    // On a slow phone a frame moves the row by more than a child's width. Even then the row must stop in time.
    for (const double frame : {0.13, 0.17, 0.21, 0.25}) {
        int frames = 0, stopsBefore = stops;
        scroller->StartScrolling();
        scroller->StopScrollingAtIndex(0, {this, [&] { ++stops; }});
        for (; stops == stopsBefore && frames < 100; ++frames) FrameLoop::Step(frame);
        EXPECT_LT(frames * frame, 1.2) << "it passes the centre every half a second";
    }
}

}
}
