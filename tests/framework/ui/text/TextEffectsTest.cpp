#include "engine/assets/Resources.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/text/TextFillers.h"
#include "framework/ui/text/TextWarps.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

// Without a font every letter is the same box. At size 100 it is 44 wide and 70 high, and the next letter begins 60 further on.
struct TextEffectsTest : FrameworkTest {
    TextEffectsTest() { Resources::Add("style", "default", R"({ "size": 100 })"); }

    static Ref<Label> Make(const std::string& fields) {
        const Ref<Label> label = Instantiate("{" + fields + "}")->Get<Label>();
        Step();
        return label;
    }
    static const std::array<Vec2, 4>& Letter(Ref<Label> label, int index) { return label->Geometry().characters[index].vertices; }
    static Vec2 Foot(Ref<Label> label, int index) { return (Letter(label, index)[0] + Letter(label, index)[3]) / 2; }
    static float Tilt(Ref<Label> label, int index) {
        const Vec2 along = Letter(label, index)[3] - Letter(label, index)[0];
        return std::atan2(along.y, along.x) / RadiansPerDegree;
    }

    static constexpr float Baseline = -35;
};

TEST_F(TextEffectsTest, TheCurveWarpGrowsWithTheLettersAndFollowsANewText) {
    const auto label = Make(R"("text": "ABCDE", "RichTextWarp": { "curveScale": 2 })");
    EXPECT_NEAR(Foot(label, 2).y - Baseline, 10, 0.01);
    EXPECT_GT(Tilt(label, 0), 1);
    EXPECT_LT(Tilt(label, 4), -1);

    label->SetText("ABCDEFGHIJK");
    Step(3);
    EXPECT_NEAR(Foot(label, 5).y - Baseline, 22, 0.01);
}

TEST_F(TextEffectsTest, TheArcIsLimitedPerLetterAndFurtherLinesLieInside) {
    const auto label = Make(R"("text": "ABCD", "RichTextWarpCircular": { "m_radius": 500, "m_maxDegreesPerLetter": 10 })");
    EXPECT_NEAR(Tilt(label, 0), 15, 0.01);
    EXPECT_NEAR(Tilt(label, 3), -15, 0.01);
    EXPECT_NEAR(Foot(label, 3).x, 500 * std::sin(15 * RadiansPerDegree), 0.1);

    label->SetText("A\nB");
    Step();
    EXPECT_NEAR(Foot(label, 0).y, 500, 0.1);
    EXPECT_NEAR(Foot(label, 2).y, 500 - label->Geometry().lines[0].extents.max.y, 0.1);
}

TEST_F(TextEffectsTest, TheWaveIsLaidAtTheStartAndAtEachShowingButNotOverANewText) {
    const auto label = Make(R"("text": "AB", "size": [120, 100], "TextWarp": {})");
    EXPECT_NEAR(Foot(label, 0).y - Baseline, 20, 0.01);
    label->SetText("CD");
    Step();
    EXPECT_NEAR(Foot(label, 0).y, Baseline, 0.01);

    label->OwnerSceneObject().SetActive(false);
    label->OwnerSceneObject().SetActive(true);
    Step();
    EXPECT_NEAR(Foot(label, 1).y - Baseline, 20, 0.01);
}

TEST_F(TextEffectsTest, TheConeTapersOneEndOrOneEdgeUntilItIsDisabled) {
    const struct {
        const char* fields;
        float startHeight, endHeight, topWidth, bottomWidth;
    } cases[] = {{"", 70, 35, 164, 164},
                 {R"("reverse": true)", 35, 70, 164, 164},
                 {R"("direction": "Vertical")", 70, 70, 82, 164},
                 {R"("direction": "Vertical", "reverse": true)", 70, 70, 164, 82}};
    for (const auto& shape : cases) {
        SCOPED_TRACE(shape.fields);
        const auto label = Make(R"("text": "ABC", "RichTextConeShape": {)" + std::string(shape.fields) + "}");
        const auto &first = Letter(label, 0), &last = Letter(label, 2);
        EXPECT_NEAR(first[1].y - first[0].y, shape.startHeight, 0.01);
        EXPECT_NEAR(last[2].y - last[3].y, shape.endHeight, 0.01);
        EXPECT_NEAR(last[2].y + last[3].y, 0, 0.01);
        EXPECT_NEAR(last[2].x - first[1].x, shape.topWidth, 0.01);
        EXPECT_NEAR(last[3].x - first[0].x, shape.bottomWidth, 0.01);

        label->OwnerSceneObject().Get<RichTextConeShape>()->SetEnabled(false);
        EXPECT_NEAR(Letter(label, 2)[2].y - Letter(label, 2)[3].y, 70, 0.01);
    }
}

TEST_F(TextEffectsTest, ALongTextGetsOneLabelForEachParagraph) {
    const auto page = Instantiate(R"({ "component": "LongTextMesh", "regex": "\\n\\s*\\n", "clearTextOnReady": true,
                                       "children": { "firstTextField": { "text": "sample" }, "leftover": {} } })");
    const auto view = page->Get<LongTextMesh>();
    EXPECT_EQ(page->ChildCount(), 1);

    view->SetText("one\n\ntwo\nlines\n \nthree");
    ASSERT_EQ(page->ChildCount(), 3);
    EXPECT_EQ(page->Child(1)->Get<Label>()->Text(), "two\nlines");
    view->SetText("");
    EXPECT_EQ(view->TextFields().Last()->Text(), "three");
    view->SetText("short");
    EXPECT_EQ(page->ChildCount(), 1);
}

TEST_F(TextEffectsTest, AMirrorShowsItsTargetsTextInTheSameFrame) {
    const auto pair = Instantiate(R"({ "children": { "shadow": { "text": "", "RichTextMatch": { "targetText": "../title" } },
                                                     "title": { "text": "WIN" }, "other": { "text": "no" } } })");
    const auto shadow = pair->Find("shadow")->Get<Label>();
    EXPECT_EQ(shadow->Text(), "WIN");
    pair->Find("title")->Get<Label>()->SetText("BIG WIN");
    pair->Find("other")->Get<Label>()->SetText("never");
    Step();
    EXPECT_EQ(shadow->Text(), "BIG WIN");
    EXPECT_FALSE(shadow->HasPendingChanges());
}

TEST_F(TextEffectsTest, MatchedLabelsTakeTheSmallestSize) {
    const auto row =
        Instantiate(R"({ "component": "TextSizeMatch", "children": { "textList": { "repeat": 2, "text": "AB", "size": [120, 0] } } })");
    const auto first = row->Child(0)->Get<Label>(), second = row->Child(1)->Get<Label>();
    second->SetText("ABCD");
    Step(2);
    EXPECT_NEAR(first->FontSize(), 50, 0.01);
    EXPECT_NEAR(second->MaxFontSize(), 50, 0.01);
}

}
}
