/*
 * Checks the life of view components, their validation, and how they follow the display's
 * definition, its orientation and its safe area. The views write their hooks into one shared
 * string, which a test reads and empties through Hooks, so each check covers just what happened
 * since the last one. Scenes are built from text, and frames are stepped to let starting and
 * destruction take place.
 */
#include "framework/ui/view/BaseViewComponent.h"

#include "engine/platform/Screen.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

// Outlives a single test, so SetUp has to clear what the views of the test before may have
// written.
std::string hooks;

class HookedView : public BaseViewComponent {
    void OnComponentReady() override { Note("ready"); }
    void OnComponentStarted() override { Note("started"); }
    void OnVisibilityChanged(bool isVisible) override { Note(isVisible ? "shown" : "hidden"); }
    void OnComponentDestroyed() override { Note("destroyed"); }
    void Note(const char* hook) { AppendFormat(hooks, "{0}.{1} ", OwnerSceneObject().Name(), hook); }

    FIELDS(HookedView, BaseViewComponent)
};
COMPONENT(HookedView)

class NeedyView : public HookedView {
    // Left empty in the test below, which is what makes the view invalid.
    Ref<SceneObject> icon;
    int price = 7;

    FIELDS(NeedyView, HookedView, icon, price)
};
COMPONENT(NeedyView)

struct BaseViewComponentTest : FrameworkTest {
    void SetUp() override { hooks.clear(); }
    static std::string Hooks() { return std::exchange(hooks, ""); }
    static Ref<HookedView> Family() {
        return Instantiate(R"({ "name": "top", "component": "HookedView", "children": {
            "awake": { "component": "HookedView" }, "asleep": { "component": "HookedView", "active": false } } })")
            ->Get<HookedView>();
    }
};

TEST_F(BaseViewComponentTest, EveryViewIsDestroyedOnceAlsoIfItNeverWoke) {
    const auto view = Family();
    // Children are ready before their parent. The inactive one has not woken and gets no hook at
    // all.
    EXPECT_EQ(Hooks(), "awake.ready top.ready ");
    Step();
    EXPECT_EQ(Hooks(), "awake.started top.started ");

    view->Hide(true);
    view->Destroy();
    // The child that never woke is told at once, within Destroy. The others hear it when the
    // engine destroys them in the following frames, in an order that is left open.
    EXPECT_EQ(Hooks(), "top.hidden asleep.destroyed ");
    Step(2);
    EXPECT_THAT(Hooks(), testing::AnyOf("awake.destroyed top.destroyed ", "top.destroyed awake.destroyed "));

    // Destroys the object rather than the view, so the sleeping child has to be told by another
    // path.
    Family()->OwnerSceneObject().Destroy();
    Step();
    EXPECT_THAT(Hooks(), testing::HasSubstr("asleep.destroyed")) << "also when the engine destroys it";
}

TEST_F(BaseViewComponentTest, AnInvalidViewIsReportedAndStartsWithoutBecomingReady) {
    int reports = 0;
    GameEngine::AddEventListener(BaseViewComponent::OnBaseViewValidationErrorEvent, {this, [&] { ++reports; }});
    const auto object = Instantiate(R"({ "name": "offer", "component": "NeedyView" })");
    Step();
    object->Destroy();
    Step();
    // There is no "ready", yet the view still starts and is destroyed like others.
    EXPECT_EQ(Hooks(), "offer.started offer.destroyed ");
    EXPECT_EQ(reports, 1);
    // The log lists the fields with their values, so the missing icon shows as an empty one.
    EXPECT_TRUE(WasLogged("icon = \nprice = 7\n"));
    ExpectError("Invalid component [NeedyView] on game object [offer].  Please validate", 1);
}

TEST_F(BaseViewComponentTest, PartsFollowTheDefinitionAndTheScalerTheOrientation) {
    const auto object = Instantiate(R"({ "component": "HookedView", "CanvasScaler": {}, "canvasScalerBehavior": "AutoScale",
                                         "children": { "SdTransforms0": {}, "HdTransforms0": {} } })");
    const auto shown = [&] { return std::pair(object->Child(0)->IsActive(), object->Child(1)->IsActive()); };
    EXPECT_EQ(shown(), std::pair(false, true));
    // The flag has to change before the event, since the parts are chosen by its value when the
    // event arrives.
    GameEngine::SetIsSdPerformance(true);
    GameEngine::DispatchEvent(GameEngineEvent::OnDisplayDefinitionChangeEvent);
    EXPECT_EQ(shown(), std::pair(true, false));

    GameEngine::ChangeOrientation(GameEngine::GameOrientation::Vertical);
    Step(2);
    EXPECT_EQ(object->Get<CanvasScaler>()->ReferenceResolution(), (Vec2{1080, 1920}));
}

TEST_F(BaseViewComponentTest, TheSafeAreaShrinksOnlyBeyondTwoToOne) {
    const auto panel = Instantiate(R"({ "stretch": 0, "UISafeArea": { "orientation": "Portrait" } })");
    // Sets the size first and reads the anchors after it. The result holds the lower and upper
    // edge, not a point.
    const auto anchorsAt = [&](Vec2 size) { return Screen::SetSize(size), Vec2{panel->AnchorMin().y, panel->AnchorMax().y}; };
    EXPECT_EQ(anchorsAt({1080, 2400}), (Vec2{0.02f, 0.96f}));
    // 2160 to 1080 is exactly two to one and keeps the full height, while 2400 to 1080 is about
    // 2.22 and is shrunk.
    EXPECT_EQ(anchorsAt({1080, 2160}), (Vec2{0, 1}));
    SetSetting("SafeAreaPortraitMin", 0.1f);
    // The setting moves the lower edge alone; the upper one keeps its 0.96.
    EXPECT_EQ(anchorsAt({1080, 2400}), (Vec2{0.1f, 0.96f}));
}

}
}
