#include "engine/ui/graphics/Afterimage.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Painter.h"
#include "tests/support/PictureTest.h"

namespace Com::Velquor {
namespace {

struct AfterimageTest : PictureTest {};

TEST_F(AfterimageTest, AnObjectThatHasBeenSeenFadesOutAfterItHasGone) {
    for (const bool hasBeenSeen : {true, false}) {
        const auto popup = Instantiate(R"({ "size": 400, "Image": { "color": "#FF0000" }, "Afterimage": {} })");
        if (hasBeenSeen) Step(3);
        Look();
        popup->Get<Afterimage>()->Leave();
        popup->Destroy();
        Step();
        Look();
        EXPECT_NEAR(ColorAt({0, 0}).r, hasBeenSeen ? 0.8f : 0, 0.05f);
        StepSeconds(0.5);
        Look();
        EXPECT_EQ(SeenAt({0, 0}), '.');
        EXPECT_FALSE(Scene::Root().Find("afterimage"));
    }
}

TEST_F(AfterimageTest, NothingFadesForLongerOnASlowDevice) {
    Instantiate(R"({ "size": 400, "Image": {} })");
    Look();
    Afterimage::LeaveWholeScreen();
    FrameLoop::Step(0.3);
    EXPECT_TRUE(Scene::Root().Find("afterimage")) << "it took so long to make what comes next";
    for (int frame = 0; frame < 3; ++frame) FrameLoop::Step(0.125);
    EXPECT_FALSE(Scene::Root().Find("afterimage"));
}

TEST_F(AfterimageTest, WhatFadesIsWhatThePlayerHasSeenLast) {
    Painter::SetOnDemand(false);
    const auto popup = Instantiate(R"({ "size": 400, "Image": { "color": "#FF0000" }, "Afterimage": {} })");
    Step(3);
    popup->Get<Image>()->SetColor({0, 1, 0});
    popup->Get<Afterimage>()->Leave();
    popup->Destroy();
    Step();
    Look();
    EXPECT_GT(ColorAt({0, 0}).r, 0.5f);
    EXPECT_EQ(ColorAt({0, 0}).g, 0);
}

TEST_F(AfterimageTest, NothingStaysOfAScreenThatNobodyHasLookedAtForASecond) {
    Instantiate(R"({ "size": 400, "Image": {} })");
    for (const bool isWatched : {true, false}) {
        if (isWatched) Look();
        else StepSeconds(1);
        Afterimage::LeaveWholeScreen();
        EXPECT_EQ(bool(Scene::Root().Find("afterimage")), isWatched);
    }
}

TEST_F(AfterimageTest, AWindowStaysInSightWhileTheNextIsAwaitedButNeverForLong) {
    for (const bool hasNext : {false, true}) {
        const auto popup = Instantiate(R"({ "size": 400, "Image": { "color": "#FF0000" }, "Afterimage": {} })");
        Step(3);
        Look();
        popup->Get<Afterimage>()->Leave();
        popup->Destroy();
        const Ptr<Object> next = Afterimage::AwaitNext();
        if (hasNext) Instantiate(R"({ "size": 400, "Image": { "color": "#0000FF" }, "Afterimage": {} })");
        StepSeconds(0.25);
        Look();
        EXPECT_NEAR(ColorAt({0, 0}).r, hasNext ? 0 : 1, 0.05f);
        StepSeconds(0.5);
        Look();
        EXPECT_NEAR(ColorAt({0, 0}).r, 0, 0.05f);
    }
}

TEST_F(AfterimageTest, TheScreenDoesNotLightUpBetweenTwoWindowsThatDarkenIt) {
    Instantiate(R"({ "size": 400, "Image": { "color": "#FFFFFF" } })");
    const auto open = [this] {
        return Instantiate(R"({ "Animator": { "start": "fade", "clips": { "fade": { "dim.alpha": [[0, 0], [0.2, 1]] } } }, "Afterimage": {},
                                "children": { "dim": { "size": 400, "Image": { "color": "#000000C0" }, "Shade": {} } } })");
    };
    const auto first = open();
    StepSeconds(0.5);
    Look();
    const float dark = ColorAt({0, 0}).r;
    first->Get<Afterimage>()->Leave();
    first->Destroy();
    open();
    for (int frame = 0; frame < 10; ++frame) {
        Step();
        Look();
        EXPECT_NEAR(ColorAt({0, 0}).r, dark, 0.05f) << frame;
    }
}

}
}
