/*
 * Builds small trees with layout groups, lets a frame pass and compares where the children end up.
 * The places are written out as one line of text, so a failure shows the whole arrangement at
 * once. Later tests change a tree that has been laid out already and check that the new sizes
 * arrive within one frame, or at once after a Rebuild, and that nothing goes on changing
 * afterwards.
 */
#include "engine/core/text/Format.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

using LayoutTest = EngineTest;

// "left,top widthxheight" of each active child, from the parent's top left corner.
std::string Places(const SceneObject& parent) {
    List<std::string> places;
    // The rectangle is measured from the pivot, so adding its edge to the position gives a corner
    // that doesn't depend on the pivot. Heights are taken from the parent's top because y grows
    // upwards.
    for (const SceneObject* child : parent.Children())
        if (child->IsActive())
            places.Add(Format("{0:0},{1:0} {2:0}x{3:0}", child->LocalPosition().x + child->LocalRect().min.x - parent.LocalRect().min.x,
                              parent.LocalRect().max.y - child->LocalPosition().y - child->LocalRect().max.y, child->Width(),
                              child->Height()));
    return Text::Join(places, " | ");
}

TEST_F(LayoutTest, GroupsPlaceTheirChildren) {
    // In the first case the widths 100, 50 and 50 and two gaps of 10 make 220, which leaves 90 on
    // either side of 400. With expandWidth each child gets (400 - 2 * 20) / 3 = 120. Two grid
    // cells of 190 and a gap of 20 just fill a row, so the third wraps; with a number of rows
    // given, the cells fill column by column.
    const std::pair<const char*, const char*> cases[] = {
        {R"("HorizontalLayout": { "spacing": 10 })", "90,90 100x20 | 200,80 50x40 | 260,70 50x60"},
        {R"("HorizontalLayout": { "align": "BottomRight", "padding": [1, 2, 3, 4] })", "197,178 100x20 | 297,158 50x40 | 347,138 50x60"},
        {R"("HorizontalLayout": { "spacing": 20, "expandWidth": true, "expandHeight": true })",
         "0,0 120x200 | 140,0 120x200 | 280,0 120x200"},
        {R"("VerticalLayout": { "align": "TopLeft", "reverse": true, "padding": 5 })", "5,105 100x20 | 5,65 50x40 | 5,5 50x60"},
        {R"("GridLayout": { "cellSize": [190, 50], "spacing": 20, "align": "TopLeft" })", "0,0 190x50 | 210,0 190x50 | 0,70 190x50"},
        {R"("GridLayout": { "cellSize": 50, "rows": 2 })", "150,50 50x50 | 150,100 50x50 | 200,50 50x50"},
    };
    for (const auto& [group, places] : cases) {
        // The odd pivot of a and the large hidden child must make no difference to the result.
        const auto parent = Instantiate(std::string(R"({ "size": [400, 200], )") + group + R"(, "children": {
            "a": { "size": [100, 20], "pivot": [0, 1] }, "hidden": { "size": 500, "active": false },
            "b": { "size": [50, 40] }, "c": { "size": [50, 60] } } })");
        Step();
        EXPECT_EQ(Places(*parent), places) << group;
    }
}

TEST_F(LayoutTest, ElementsAskForSizesAndShareTheRest) {
    // The fixed child takes 100, and the other 300 are shared 1 to 2. The plate ignores the
    // layout, so it covers the whole row and takes no width from the others.
    const auto row = Instantiate(R"({ "size": [400, 10], "HorizontalLayout": {}, "children": {
        "fixed": { "size": 10, "LayoutElement": { "preferredWidth": 100 } },
        "plate": { "stretch": 0, "LayoutElement": { "ignoreLayout": true } },
        "one": { "size": 10, "LayoutElement": { "flexibleWidth": 1 } }, "two": { "size": 10, "LayoutElement": { "flexibleWidth": 2 } } } })");
    Step();
    EXPECT_EQ(Places(*row), "0,0 100x10 | 0,0 400x10 | 100,0 100x10 | 200,0 200x10");

    // Now 150 are left to share, 50 and 100. Rebuild does this at once, without a step.
    row->Child(0)->Get<LayoutElement>()->SetPreferredWidth(250);
    Layout::Rebuild(*row);
    EXPECT_EQ(Places(*row), "0,0 250x10 | 0,0 400x10 | 250,0 50x10 | 300,0 100x10");
}

TEST_F(LayoutTest, AChangeDeepInsideReachesTheTopInOneFrameAndThenAllRests) {
    const auto list =
        Instantiate(R"({ "size": [100, 0], "VerticalLayout": { "spacing": 10 }, "SizeFitter": { "fitHeight": true }, "children": {
        "section": { "repeat": 2, "VerticalLayout": {}, "SizeFitter": { "fitHeight": true }, "children": { "row": { "repeat": 2, "size": 50 } } }
    } })");
    // The comma operators fix the order: change, a single frame, then the height. A size that
    // needed a second frame to climb from row to list would fail here.
    const auto heightAfter = [&](auto change) { return change(), Step(), list->Height(); };
    EXPECT_EQ(heightAfter([] {}), 210);
    // The sections are now 130 and 100 high, with 10 between them. Without the second row the
    // first is 80, a clone makes the second 150, and once that one is destroyed its gap goes too.
    EXPECT_EQ(heightAfter([&] { list->Find("section0/row0")->SetSize({50, 80}); }), 240);
    EXPECT_EQ(heightAfter([&] { list->Find("section0/row1")->SetActive(false); }), 190);
    EXPECT_EQ(heightAfter([&] { list->Find("section1/row1")->Clone(list->Find("section1")); }), 240);
    EXPECT_EQ(heightAfter([&] { list->Find("section1")->Destroy(); }), 80);

    // One more frame lets the last change settle; after it, a layout that kept setting sizes anew
    // would move the revision.
    Step();
    const auto revision = Scene::Revision();
    Step(3);
    EXPECT_EQ(Scene::Revision(), revision);
}

}
}
