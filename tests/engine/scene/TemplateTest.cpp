/*
 * Checks how template text becomes live objects: inheritance and params first, then the wiring of
 * component fields to objects by name, then copying and the reporting of faults. Two small
 * components serve as targets, and their field names matter because the wiring looks for objects
 * of the same name. A fixture template named dialog is the base for several tests. Faults do not
 * throw but are collected as errors, and an object is made all the same.
 */
#include "engine/scene/Template.h"

#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

struct TestCaption : Component {
    std::string caption;
    int weight = 1;
    FIELDS(TestCaption, Component, caption, weight)
};
// The key lets a template write "caption" directly on an object, which adds the component and
// fills that field, so weight beside it is accepted too.
COMPONENT(TestCaption)
COMPONENT_KEY(TestCaption, caption)

struct TestDialog : Component {
    Ref<TestCaption> title, testCaption;
    List<Ref<SceneObject>> tiles;
    Ref<SceneObject> icon;
    // Fields listed here may stay empty without making the view invalid. The title is not among
    // them, so a view without one is invalid.
    OPTIONAL(icon, testCaption, tiles)
    FIELDS(TestDialog, Component, title, testCaption, tiles, icon)
};
COMPONENT(TestDialog)

struct TemplateTest : EngineTest {
    TemplateTest() {
        // The slot names the object that receives the children of a derived template. A name
        // starting with "./" goes to the root instead.
        AddTemplate("dialog", R"({ "params": { "heading": "Hello" }, "slot": "window", "children": {
            "dim": {},
            "window": { "children": { "title": { "caption": "$heading", "weight": 2 }, "close": {} } } } })");
    }
    static std::string Outline(const SceneObject& object) {
        std::string inner;
        for (const SceneObject* child : object.Children()) inner += (inner.empty() ? "" : " ") + Outline(*child);
        return object.Name() + (inner.empty() ? "" : "(" + inner + ")");
    }
};

TEST_F(TemplateTest, ADerivedTemplateChangesAddsRemovesAndOrders) {
    // A known name changes the child, null removes it, and "before" sets its place. The repeated
    // dot gives dot0 and dot1, whose number counts from 1, while "${0}" names no param and stays
    // as text. Each copy moves on by one step, so dot1 is at 5 + 10 = 15.
    const auto made = Instantiate(R"({ "base": "dialog", "heading": "Low coins", "children": {
        "title": { "at": [0, 40] }, "close": null, "back": { "before": "title" }, "./frame": {},
        "dot": { "repeat": 2, "at": [5, 0], "step": [10, 0], "caption": "${heading} ${number}: ${0}" } } })");
    EXPECT_EQ(Outline(*made), "test(dim window(back title dot0 dot1) frame)");
    EXPECT_EQ(made->Find("title")->Get<TestCaption>()->caption, "Low coins");
    EXPECT_EQ(made->Find("title")->Get<TestCaption>()->weight, 2);
    EXPECT_EQ(made->Find("dot1")->Get<TestCaption>()->caption, "Low coins 2: ${0}");
    EXPECT_EQ(made->Find("dot1")->AnchoredPosition(), (Vec2{15, 0}));

    // The base is made again afterwards to show that deriving from it left it unchanged.
    const auto base = Template::Load("dialog")->Instantiate();
    EXPECT_EQ(Outline(*base), "dialog(dim window(title close))");
    EXPECT_EQ(base->Find("title")->AnchoredPosition(), Vec2());
}

TEST_F(TemplateTest, AParamOfADerivedTemplateLeavesAnObjectOut) {
    AddTemplate(
        "tile",
        R"({ "params": { "isPlain": false }, "children": { "icon": {}, "badge": { "unless": "$isPlain" }, "plate": { "if": "$isPlain" } } })");
    EXPECT_EQ(Outline(*Instantiate(R"({ "base": "tile" })")), "test(icon badge)");
    // Changing an object that the param has left out does not bring it back.
    EXPECT_EQ(Outline(*Instantiate(R"({ "base": "tile", "isPlain": true, "children": { "badge": { "at": [1, 2] } } })")),
              "test(icon plate)");
}

TEST_F(TemplateTest, ReferencesAreWiredByNameButNotInsideAnotherView) {
    // The inner object is a view of its own. Its icon belongs to it, so the outer icon stays
    // empty, and "wire" makes its title look for "heading" instead.
    const auto stored = Template::Parse("test", R"({ "base": "dialog", "component": "TestDialog", "caption": "own", "children": {
        "./inner": { "component": "TestDialog", "wire": { "title": "heading" }, "children": { "heading": { "caption": "" }, "icon": {} } },
        "tiles": { "repeat": 3 } } })");
    // Two views from one stored template show that each is wired to its own objects and not to
    // those of the other.
    const auto first = stored->Instantiate<TestDialog>(), second = stored->Instantiate<TestDialog>();
    const SceneObject& object = second->OwnerSceneObject();
    EXPECT_TRUE(second->IsValidComponent());
    EXPECT_EQ(second->title, object.Find("window/title")->Get<TestCaption>());
    EXPECT_NE(second->title, first->title);
    // With no child of that name, the field takes the caption on the view's own object.
    EXPECT_EQ(second->testCaption->caption, "own");
    EXPECT_EQ(second->tiles.Last(), object.Find("tiles2"));
    EXPECT_FALSE(second->icon);
    EXPECT_EQ(object.Find("inner")->Get<TestDialog>()->title->OwnerSceneObject().Name(), "heading");
}

TEST_F(TemplateTest, ACopyOfALiveObjectKeepsReferencesThatLeadOutOfIt) {
    const auto top = Instantiate(R"({ "children": {
        "outside": {}, "view": { "component": "TestDialog", "icon": "../outside", "children": { "title": { "caption": "a" } } } } })");
    // The change is made on the live object, so the copy must take its present state and not the
    // template's text.
    top->Find("title")->Get<TestCaption>()->caption = "changed";
    const auto copy = top->Find("view")->Clone(top)->Get<TestDialog>();
    // The icon lies outside what is copied, so both views share it, whereas the title must point
    // to the copied one.
    EXPECT_EQ(copy->icon, top->Find("outside"));
    EXPECT_EQ(copy->title->caption, "changed");
    EXPECT_TRUE(copy->title->OwnerSceneObject().IsInside(copy->OwnerSceneObject()));
}

TEST_F(TemplateTest, AViewWithAMissingReferenceIsInvalidAndSaysWhich) {
    const auto view = Instantiate(R"({ "component": "TestDialog", "children": { "icon": {} } })")->Get<TestDialog>();
    EXPECT_FALSE(view->IsValidComponent());
    // The fields come in their declared order, and those that found nothing are left blank after
    // the equals sign.
    EXPECT_EQ(view->DescribeFields(), "title = \ntestCaption = \ntiles = []\nicon = icon (SceneObject)\n");
}

TEST_F(TemplateTest, EachFaultIsOneLineWithItsPlaceAndStillGivesAnObject) {
    // The base stands on the second line, so the message has to name this template and that line,
    // not the one that started the loading.
    AddTemplate("loop", "{\n \"base\": \"loop\" }");
    // Texts with line breaks check the reported line, which is where the faulty entry stands. The
    // huge repeat is refused with an error and not built.
    const std::pair<const char*, const char*> cases[] = {
        {"{\n \"size\": [1, 2", "test.template.jsonc:2: ',' or ']' is expected"},
        {"[]", "test.template.jsonc:1: a template is an object"},
        {"{\n \"base\": \"nothing\" }", "test.template.jsonc:2: There is no template [nothing]"},
        {R"({ "base": "loop" })", "loop.template.jsonc:2: the template [loop] is its own base"},
        {"{\n\n \"colour\": 1 }", "test.template.jsonc:3: [test] has no field, param or component class named [colour]"},
        {R"({ "component": "Nobody" })", "no component class is named [Nobody]"},
        {R"({ "TestCaption": { "weight": "heavy" } })", "a number is expected"},
        {R"({ "caption": "$nothing" })", "there is no param [nothing]"},
        {R"({ "anchor": "up" })", "no anchor is named [up]"},
        {R"({ "children": { "a/b": {} } })", "there is no object [a]"},
        {R"({ "children": { "a": { "repeat": 1e9 } } })", "too many objects"},
        {R"({ "component": "TestDialog", "children": { "title": {} } })", "[test/title] has no TestCaption"},
        {R"({ "component": "TestDialog", "children": { "tiles0": {}, "tiles2": {} } })", "[tiles1] is missing from its list"},
        {R"({ "component": "TestDialog", "children": { "a": { "repeat": 2, "children": { "icon": {} } } } })",
         "have one name on one level"},
    };
    for (const auto& [text, message] : cases) {
        EXPECT_TRUE(Instantiate(text)) << text;
        EXPECT_THAT(Errors(), testing::ElementsAre(testing::HasSubstr(message))) << text;
        // The errors gather across cases, so they are cleared here. Otherwise the next case would
        // find more than its one line.
        ForgetErrors();
    }
}

}
}
