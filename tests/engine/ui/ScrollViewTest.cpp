/*
 * Drags, flings and turns the wheel over scrolling lists and pagers, then compares positions and
 * page numbers once things have come to rest. A list here has 2000 of content in a view of 400, so
 * its position runs from 0 at the top to 1600 at the bottom, while the normalized position runs
 * from 1 down to 0. A pager reports the change of page and its end separately, and the waits in
 * the scripts decide which of the two has come already.
 */
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Pager.h"
#include "tests/support/EngineTest.h"
#include "tests/support/Play.h"

namespace Com::Velquor {
namespace {

// Inside this fixture and its tests the name List means the function below and hides the container
// of that name.
struct ScrollViewTest : EngineTest {
    // A list that is 400 high, with 2000 of content.
    static Ref<ScrollView> List(Ref<SceneObject> parent = {}) {
        return Instantiate(R"({ "name": "list", "size": 400, "Image": {}, "ScrollView": { "horizontal": false }, "children": {
            "content": { "anchor": "top", "pivot": [0.5, 1], "size": [400, 2000] } } })",
                           parent)
            ->Get<ScrollView>();
    }
    static Ref<Pager> Pages() {
        return Instantiate(R"({ "name": "pager", "size": [800, 400], "Image": {}, "Pager": {}, "RectMask": {}, "children": {
            "content": { "children": { "page": { "repeat": 3 } } },
            "nextButton": { "anchor": "topRight", "at": -30, "size": 50, "Image": {}, "Button": {} } } })")
            ->Get<Pager>();
    }
};

TEST_F(ScrollViewTest, ContentFollowsTheFingerAndGlidesOnAfterAFling) {
    const auto list = List();
    float reported = -1;
    list->OnValueChanged().Add({this, [&](Vec2 position) { reported = position.y; }});
    Play("drag list 100 400 \n wait 1s");
    EXPECT_NEAR(list->ContentPosition().y, 400, 1);
    EXPECT_EQ(list->ContentPosition().x, 0);
    // Of the 1600 there are to scroll, 400 are done, so the position is 1 - 400 / 1600 = 0.75.
    EXPECT_NEAR(reported, 0.75f, 0.001);

    int clicks = 0;
    // The button covers the whole content, so a tap on the list would be a click wherever the
    // content has scrolled to.
    Instantiate(R"({ "stretch": 0, "Image": {}, "Button": {} })", list->Content())->Get<Button>()->OnClick().Add({this, [&] { ++clicks; }});
    Play("fling list 0 200 \n wait 10 frames");
    const float gliding = list->ContentPosition().y;
    // The finger itself brings the content only from 400 to 600; the rest is gliding.
    EXPECT_GT(gliding, 800);
    Play("tap list \n wait 1s \n tap list");
    EXPECT_EQ(list->ContentPosition().y, gliding);
    EXPECT_EQ(clicks, 1) << "the first touch only stops it";

    Play("fling list 0 500 \n wait 3s");
    EXPECT_EQ(list->VerticalNormalizedPosition(), 0);
}

TEST_F(ScrollViewTest, TheEndsStretchAndSpringBack) {
    const auto list = List();
    Play("drag list 0 -300");
    // The finger pulls by 300, but past the end the content follows only in part, and it returns
    // once let go.
    EXPECT_THAT(list->ContentPosition().y, testing::AllOf(testing::Lt(-30), testing::Gt(-200)));
    StepSeconds(1);
    EXPECT_EQ(list->ContentPosition().y, 0);

    // Brought to 0, which is the bottom, at 1600.
    list->SetVerticalNormalizedPosition(-5);
    EXPECT_EQ(list->ContentPosition().y, 1600);
    // Content of 100 in a view of 400 leaves nothing to scroll, and the normalized position must
    // still be a sound number, 1.
    list->Content()->SetSize({400, 100});
    StepSeconds(1);
    EXPECT_EQ(list->ContentPosition().y, 0) << "content that has shrunk rests at the top";
    EXPECT_EQ(list->VerticalNormalizedPosition(), 1);
}

TEST_F(ScrollViewTest, TheWheelScrollsWithinTheEnds) {
    const auto list = List();
    // The wheel goes to what lies under the pointer, so it has to be over the list first.
    Input::MovePointer(ScriptPlayer::PlaceOf("list"));
    // A notch moves the list by 160. The second turn starts at 320 and would go far beyond the
    // top, where it has to stop.
    for (const auto& [notches, position] : {std::pair{-2.0f, 320.0f}, {9.0f, 0.0f}}) {
        Input::TurnWheel({0, notches});
        StepSeconds(1);
        EXPECT_NEAR(list->ContentPosition().y, position, 0.01);
    }
}

TEST_F(ScrollViewTest, APagerSnapsAndReportsEachChangeOnce) {
    const auto pager = Pages();
    std::string heard;
    pager->OnPageChanged().Add({this, [&](int page) { heard += "to" + std::to_string(page) + " "; }});
    pager->OnChangeEnded().Add({this, [&](int page) { heard += "at" + std::to_string(page) + " "; }});
    // Pages are 800 wide, and a slow drag of 300 is less than half of that, so the page springs
    // back and nothing is reported. The fling is only half as long but turns the page by its
    // speed.
    Play("drag pager -300 0 \n wait 1s");
    EXPECT_EQ(heard, "");
    Play("fling pager -150 0");
    EXPECT_EQ(heard, "to1 ");
    // The last fling goes beyond the third page and must report nothing, not even a change to the
    // same page.
    Play("wait 1s \n tap nextButton \n wait 1s \n fling pager -300 0 \n wait 1s");
    EXPECT_EQ(heard, "to1 at1 to2 at2 ");
    EXPECT_EQ(pager->Content()->Child(2)->WorldPosition().x, 0);
    EXPECT_FALSE(pager->OwnerSceneObject().Find("nextButton")->Get<Button>()->Interactable());

    const auto revision = Scene::Revision();
    Step(3);
    EXPECT_EQ(Scene::Revision(), revision) << "at rest it draws no new frame";
}

TEST_F(ScrollViewTest, AQuickFlickTurnsThePage) {
    const auto pager = Pages();
    StepSeconds(1);
    Input::PressPointer({960, 540}), Step();
    // Move and release fall into the same frame, so the speed has to come from a single movement
    // of 80 pixels.
    Input::MovePointer({880, 540}), Input::ReleasePointer({880, 540}), Step();
    EXPECT_EQ(pager->CurrentPage(), 1);
}

TEST_F(ScrollViewTest, PagesMayComeAndGo) {
    const auto pager = Pages();
    const auto added = pager->Content()->AddChild("added");
    // There are four pages now, so 9 is brought down to 3; with false the page is in place at
    // once, without a step.
    pager->GoToPage(9, false);
    EXPECT_EQ(pager->CurrentPage(), 3);
    EXPECT_EQ(added->WorldPosition().x, 0);

    // The current page goes away with the others. The pager has to fall back to page 0 and find no
    // neighbour to turn to.
    pager->Content()->RemoveAllChildren();
    const auto only = pager->Content()->AddChild("only");
    Play("wait 1s \n fling pager -300 0 \n wait 1s");
    EXPECT_EQ(pager->CurrentPage(), 0);
    EXPECT_EQ(only->WorldPosition().x, 0);
}

TEST_F(ScrollViewTest, ATapInAListMaySlip) {
    int clicks = 0;
    const auto list = List();
    Instantiate(R"({ "stretch": 0, "Image": {}, "Button": {} })", list->Content())->Get<Button>()->OnClick().Add({this, [&] { ++clicks; }});
    // The same distances must hold at each scale, so they are measured in canvas units and not in
    // pixels. Upwards, where the list scrolls, a tap may slip less than sideways.
    for (const float scale : {0.5f, 1.0f, 2.0f}) {
        Screen::SetSize(Screen::ReferenceSize() * scale);
        for (const auto& [drag, isTap] : {std::pair{"0 20", true}, {"0 30", false}, {"40 0", true}, {"60 0", false}}) {
            Play(std::string("wait 1s \n drag list ") + drag);
            // The count is compared with true or false as 1 or 0, so a double click would fail
            // too.
            EXPECT_EQ(std::exchange(clicks, 0), isTap) << drag << " on a screen of " << Screen::Width();
        }
    }
}

TEST_F(ScrollViewTest, AListInsideAPagerLeavesSidewaysDragsToIt) {
    const auto pager = Pages();
    const auto list = List(pager->Content()->Child(0));
    // Both drags begin on the list. The direction decides: mostly upwards moves the list, mostly
    // sideways is left to the pager, and 500 of 800 is enough to turn the page.
    Play("drag list 20 200");
    EXPECT_NEAR(list->ContentPosition().y, 200, 1);
    Play("drag list -500 20");
    EXPECT_EQ(pager->CurrentPage(), 1);
}

}
}
