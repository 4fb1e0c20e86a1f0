#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "engine/animation/Tween.h"
#include "engine/render/Sprite.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Image.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

struct SkeletonControllerTest : FrameworkTest {
    void Make(const std::string& fields = "", int figures = 1) {
        AddTemplate("testFigure", R"x({
            "Skeleton": {"animation": "Idle", "clips": {"Idle": {"arm.rotation": [[0, 0], [4, 40]]},
                                                        "Win": {"arm.x": [[0, 10], [1, 40]], "calls": {"0.5": "Roar(loud)"}}}},
            "children": {"arm": {"Image": {}}}})x");
        object = Instantiate(Format(R"({{"component": "Skeleton4AnimationControllerComponent", {0}
                                        "children": {{"figure": {{"base": "testFigure", "repeat": {1}}} }} }})",
                                    fields, figures));
        controller = object->Get<Skeleton4AnimationControllerComponent>();
        skeleton = controller->GetAnimationState();
        arm = object->Find("figure0/arm");
    }
    Delegate<void()> Count() { return {this, &SkeletonControllerTest::OnDone}; }
    void OnDone() { ++completions; }

    Ref<SceneObject> object, arm;
    Ref<Skeleton4AnimationControllerComponent> controller;
    Ref<Skeleton> skeleton;
    int completions = 0;
};

TEST_F(SkeletonControllerTest, APlayShowsAtOnceAndCompletesForEveryLoopOfEverySkeleton) {
    Make("", 2);
    List<std::string> events;
    skeleton->Event.Add({this, [&](const std::string& name, const std::string& text) { events.Add(name + text); }});
    StepSeconds(1);
    EXPECT_NEAR(arm->Rotation(), 10, 1e-3);
    controller->Play("Win", "", Count(), true);
    EXPECT_EQ(arm->AnchoredPosition().x, 10);
    EXPECT_EQ(arm->Rotation(), 0);
    Step(29);
    EXPECT_EQ(completions, 0);
    Step();
    EXPECT_EQ(completions, 2);
    controller->Play(2, "Idle");
    FrameLoop::Step(2.2);
    EXPECT_EQ(completions, 6);
    EXPECT_EQ(events, List<std::string>::Filled(3, "Roarloud"));
    controller->SetToNoAnimation();
    StepSeconds(3);
    EXPECT_EQ(completions, 6);
    EXPECT_EQ(arm->AnchoredPosition().x, 0);
}

TEST_F(SkeletonControllerTest, WithoutANameTheTracksJumpAndPlayOn) {
    Make();
    controller->Play("", "", {}, false, 2.5);
    EXPECT_EQ(arm->Rotation(), 25);
    controller->Play("Win", "", Count());
    StepSeconds(2);
    controller->Play("", "", Count(), false, 0.5);
    controller->ToggleFreeze(true);
    StepSeconds(2);
    EXPECT_EQ(completions, 1);
    controller->ToggleFreeze(false);
    controller->TimeScale(2, true);
    Step(14);
    EXPECT_EQ(completions, 1);
    Step();
    EXPECT_EQ(completions, 2);
}

TEST_F(SkeletonControllerTest, TheEndComesOnceWhenHiddenAndForAnUnknownAnimation) {
    Make();
    controller->Play("Win", "", Count(), true);
    object->SetActive(false);
    Step(29);
    EXPECT_EQ(completions, 0);
    StepSeconds(5);
    EXPECT_EQ(completions, 1);

    object->SetActive(true);
    EXPECT_FALSE(controller->CanPlayAnimation("Dance"));
    controller->Play("Dance", "", Count());
    StepSeconds(0.5);
    EXPECT_EQ(completions, 2);
    ExpectError("no animation \"Dance\"", 1);
}

TEST_F(SkeletonControllerTest, LastingCallbacksAreKeptForEachCaller) {
    Make();
    List<Ref<Object>> callers;
    BaseSkeletonAnimationControllerComponent::CompleteCallback callback;
    callback = {this, [&](Ref<Object> caller) {
                    callers.Add(caller);
                    controller->RemoveOnAnimationCompleteCallback(arm, callback);
                }};
    for (const auto& caller : {object, object, arm}) controller->AppendOnAnimationCompleteCallback(caller, callback);
    controller->Play("Win", "", {}, true);
    StepSeconds(2);
    EXPECT_EQ(callers, (List<Ref<Object>>{object, arm, object}));
}

TEST_F(SkeletonControllerTest, AutoToggleShowsItForAPlayAndForOneThatItsEndStarts) {
    Make(R"("autoToggle": true, "playOnEnable": false, "Animator": {"on": {"Shine": ".rotation=5"}}, "supportingAnimator": ".",)");
    EXPECT_FALSE(arm->IsActiveInHierarchy());
    controller->Play("Win", "Shine", {this, [&] { controller->Play("Win"); }});
    StepSeconds(1.5);
    EXPECT_TRUE(arm->IsActiveInHierarchy());
    EXPECT_EQ(object->Rotation(), 5);
    StepSeconds(0.6);
    EXPECT_FALSE(arm->IsActiveInHierarchy());
}

TEST_F(SkeletonControllerTest, ColourAndAlphaReachTheFigure) {
    Make();
    Tween::Tint(skeleton, {1, 0, 0, 0.5}, 0.1f);
    Step(3);
    EXPECT_EQ(arm->Get<Image>()->GetColor(), (Color{1, 0, 0, 1}));
    const auto group = skeleton->OwnerSceneObject().Get<CanvasGroup>();
    EXPECT_EQ(group->Alpha(), 0.5);
    skeleton->SetEnabled(false);
    EXPECT_EQ(group->Alpha(), 0);
}

TEST_F(SkeletonControllerTest, ASkinReachesTheSkeletonsThatHaveIt) {
    UseCookedContent();
    const auto piece = Instantiate(R"({"component": "SkeletonAnimationControllerComponent", "children": {"plain": {"Skeleton": {}},
        "prize": {"Skeleton": {"skins": {"rare": {"face": "gem"}}}, "children": {"face": {"sprite": "coin"}}}}})");
    for (const char* skin : {"rare", "gold"}) {
        piece->Get<SkeletonAnimationControllerComponent>()->SetSkin(skin);
        EXPECT_EQ(piece->GetInChildren<Image>()->GetSprite()->Name(), "gem");
    }
    ExpectError("skin \"gold\"", 1);
}

}
}
