#include "framework/ui/rendering/RenderingComponents.h"

#include "engine/animation/Particles.h"
#include "engine/animation/Skeleton.h"
#include "engine/platform/Screen.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "engine/ui/graphics/Painter.h"
#include "framework/ui/rendering/ParticleUtilityComponent.h"
#include "tests/support/FrameworkTest.h"

namespace Com::Velquor::Pelmont {
namespace {

using RenderingComponentsTest = FrameworkTest;

TEST_F(RenderingComponentsTest, FollowersOfAGroupWantItFullyOpaque) {
    const auto card = Instantiate(
        R"({ "CanvasGroup": {}, "CanvasGroupSceneObject": {}, "CanvasGroupParticleEmission": {}, "CanvasGroupSkeleton4Alpha": {},
        "children": { "targetSceneObject": {}, "particles": { "Particles": {} }, "skeletonGraphic": { "Skeleton": {} } } })");
    for (const float alpha : {0.999f, 1.f}) {
        card->Get<CanvasGroup>()->SetAlpha(alpha);
        Step(2);
        EXPECT_EQ(card->Find("targetSceneObject")->IsActive(), alpha == 1);
        EXPECT_EQ(card->GetInChildren<Particles>()->IsEmissionOn(), alpha == 1);
        EXPECT_EQ(card->GetInChildren<Skeleton>()->Alpha(), alpha);
    }
}

TEST_F(RenderingComponentsTest, AnEffectFollowsItsTargetAndLeavesWithItsLastParticle) {
    const auto coin = Instantiate(R"({ "at": [100, 0] })");
    const auto trail = Instantiate(
        R"({ "component": "ParticleUtilityComponent", "children": { "particleSystems0": { "Particles": { "rate": 30, "life": 1 } } } })");
    trail->Get<ParticleUtilityComponent>()->Attach(coin);
    coin->SetWorldPosition({3, 2});
    StepSeconds(3);
    EXPECT_EQ(trail->WorldPosition(), coin->WorldPosition());

    coin->Destroy();
    StepSeconds(0.9);
    EXPECT_TRUE(trail);
    StepSeconds(0.4);
    EXPECT_FALSE(trail);
}

TEST_F(RenderingComponentsTest, ASortedGraphicRisesAboveLaterSiblings) {
    Instantiate(R"({ "Canvas": {}, "children": {
        "spark": { "size": 100, "Image": { "raycastTarget": true }, "RendererSortingComponent": { "targetRenderer": ".", "layerName": "UI", "sortOrder": 5 } },
        "frame": { "size": 100, "Image": { "raycastTarget": true } },
        "unnamed": { "Image": {}, "RendererSortingComponent": { "targetRenderer": "." } } } })");
    EXPECT_EQ(Painter::TopGraphicAt(Screen::Size() / 2)->OwnerSceneObject().Name(), "spark");
    ExpectError("Invalid [RendererSortingComponent] on game object [unnamed]", 1);
}

TEST_F(RenderingComponentsTest, AnOffScreenRendererChecksItsCameraAndClearsItAtTheEnd) {
    const auto stage = Instantiate(R"({ "Camera": { "target": "moose" }, "children": {
        "right": { "OffScreenRenderingComponent": { "targetCamera": "..", "sourceRenderTexture": "moose" } },
        "wrong": { "OffScreenRenderingComponent": { "targetCamera": "..", "sourceRenderTexture": "owl" } } } })");
    ExpectError("Invalid [OffScreenRenderingComponent] on game object [wrong]", 1);
    stage->Find("right")->Destroy();
    Step();
    EXPECT_FALSE(stage->Get<Camera>()->TargetTexture());
}

}
}
