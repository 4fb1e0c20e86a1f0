/*
 * Checks the life of scene objects and their place in the world. Recorders write each hook they
 * receive into one shared string, and Told hands it over and empties it, so a test compares only
 * what happened since its last call. Objects come from template text, and steps let starts,
 * destruction and reloads take effect. The last two tests compute positions by hand, at 100 units
 * to one in the world.
 */
#include "engine/scene/Template.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor {
namespace {

// Shared by the recorders of a test. The fixture clears it first, since it outlives the single
// test.
std::string story;

class HookRecorder : public Component {
public:
    Routine Wait() {
        co_await Seconds{0.1};
        Tell("waited");
    }
    Delegate<void()> onUpdate;

private:
    void Tell(const char* what) { story += OwnerSceneObject().Name() + ":" + what + " "; }
    void OnWake() override { Tell("wake"); }
    void OnEnable() override { Tell("on"); }
    void OnStart() override { Tell("start"); }
    void OnUpdate() override { onUpdate(); }
    void OnDisable() override { Tell("off"); }
    void OnDestroy() override { Tell("destroy"); }
    void Shout(int times) { Tell(std::string(times, '!').c_str()); }

    // Makes Shout reachable by name, so SendMessage can call it with its argument given as text,
    // "2" becoming the number 2.
    CALLS(HookRecorder, Shout)
    FIELDS(HookRecorder, Component)
};
COMPONENT(HookRecorder)

struct SceneTest : EngineTest {
    SceneTest() { story.clear(); }
    static std::string Told() { return std::exchange(story, {}); }
    static Ref<SceneObject> Family() {
        return Instantiate(R"({ "name": "p", "HookRecorder": {}, "children": {
            "a": { "HookRecorder": {} }, "hidden": { "HookRecorder": {}, "active": false } } })");
    }
};

void ExpectNear(Vec2 actual, Vec2 expected) { EXPECT_LT((actual - expected).Length(), 1e-3f) << actual.x << ", " << actual.y; }

TEST_F(SceneTest, HooksComeInOrderAndNeverForAnObjectThatWasNeverActive) {
    const auto parent = Family();
    // Children wake before their parent. The inactive child has no hook called, neither here nor
    // when it is destroyed below.
    EXPECT_EQ(Told(), "a:wake a:on p:wake p:on ");
    Step(2);
    EXPECT_EQ(Told(), "a:start p:start ");
    parent->SetActive(false);
    parent->SetActive(true);
    Step();
    // Both objects started before, so coming back brings no second start.
    EXPECT_EQ(Told(), "a:off p:off a:on p:on ");

    // The object leaves its parent at once but lives on to the end of the frame, so it can still
    // receive the message. Its off and destroy hooks run in the step, parent first, and the
    // reference is empty afterwards.
    parent->Destroy();
    EXPECT_EQ(Scene::Root().ChildCount(), 0);
    EXPECT_TRUE(parent->SendMessage("Shout", "2"));
    Step();
    EXPECT_EQ(Told(), "p:!! p:off p:destroy a:off a:destroy ");
    EXPECT_FALSE(parent);
}

TEST_F(SceneTest, AComponentsRoutineEndsWithDeactivationWhileADelayedCallSurvivesIt) {
    const auto recorder = Family()->Get<HookRecorder>();
    Step();
    recorder->Start(recorder->Wait());
    CallAfter(0.1, {recorder.Get(), [] { story += "late"; }});
    recorder->OwnerSceneObject().SetActive(false);
    // Throws away the hooks told so far. After this only the delayed call is heard, and the
    // missing "waited" shows that the routine ended.
    Told();
    StepSeconds(1);
    EXPECT_EQ(Told(), "late");
}

TEST_F(SceneTest, AReloadFromInsideACallbackReplacesEverythingAtFrameEnd) {
    AddTemplate("Game", R"({ "HookRecorder": {} })");
    Scene::Load("Game");
    Step(2);
    const auto recorder = Scene::Root().GetInChildren<HookRecorder>();
    recorder->onUpdate = {this, [] { Scene::Reload(); }};
    // The test itself owns this call and stays alive, yet the call must not come, because the
    // reload drops what was still scheduled.
    CallAfter(1, {this, [] { story += "survived"; }});
    Told();
    StepSeconds(2);
    // The new object has no onUpdate set, so the reload happens once and does not repeat with each
    // frame.
    EXPECT_EQ(Told(), "Game:off Game:destroy Game:wake Game:on Game:start ");
    EXPECT_FALSE(recorder);
    EXPECT_EQ(Scene::Root().ChildCount(), 1);
}

TEST_F(SceneTest, SearchesFindInactiveObjectsOnlyWhenAsked) {
    const auto parent = Family();
    EXPECT_EQ(parent->GetAllInChildren<HookRecorder>().Count(), 2);
    EXPECT_EQ(parent->GetAllInChildren<Component>(Search::IncludeInactive).Count(), 3);
    parent->Find("a")->Get<HookRecorder>()->RemoveFromObject();
    Step();
    EXPECT_EQ(parent->Find("a")->GetInParent<HookRecorder>(), parent->Get<HookRecorder>());
}

TEST_F(SceneTest, AnchoredRectanglesFollowTheirParent) {
    const auto top = Instantiate(R"({ "stretch": 0, "children": {
        "bar": { "anchor": [0, 1, 1, 1], "pivot": [0.5, 1], "size": [-40, 80], "children": {
            "knob": { "anchor": "right", "at": [-10, 0], "size": 20 } } } } })");
    // The bar spans the 1920 of the root less 40. The knob sits 10 inside its right end, 940 - 10
    // = 930, and at the bar's middle, 540 - 40 = 500.
    ExpectNear(top->Find("bar")->Size(), {1880, 80});
    ExpectNear(top->Find("knob")->WorldPosition(), {9.3f, 5});
    Scene::Root().SetSize({1080, 1920});
    // On the upright root the bar is 1040 wide, so the knob's centre is at (510, 920). Half its
    // size of 20 puts the corner at (520, 930).
    ExpectNear(top->Find("knob")->WorldCorners()[2], {5.2f, 9.3f});
}

TEST_F(SceneTest, AnObjectChangesItsParentWithoutMovingInTheWorld) {
    const auto top = Instantiate(R"({ "children": {
        "left": { "at": [-200, 0], "scale": 2, "rotation": 90, "children": { "coin": { "at": [50, 0], "size": 10 } } },
        "right": { "at": [300, 100], "scale": 0.5, "rotation": -30 } } })");
    const auto coin = top->Find("coin");
    // The parent doubles the 50 to 100 and turns it from right to up, so the coin is at (-200,
    // 100).
    ExpectNear(coin->WorldPosition(), {-2, 1});
    const auto corners = coin->WorldCorners();

    // With false the coin keeps its place in the world, so its local values must make up for the
    // other scale and rotation. Without it, below, the coin lands on its new parent's origin.
    coin->SetParentAndResetTransform(top->Find("right"), false);
    for (int i = 0; i < 4; ++i) ExpectNear(coin->WorldCorners()[i], corners[i]);
    coin->SetParentAndResetTransform(top->Find("left"));
    ExpectNear(coin->WorldPosition(), {-2, 0});
    // An object cannot go below its own descendant, as that would close a circle.
    EXPECT_THROW(top->SetParent(coin), std::runtime_error);
}

}
}
