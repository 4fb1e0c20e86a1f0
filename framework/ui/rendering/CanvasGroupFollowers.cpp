/*
 * Makes objects, particles and skeletons follow the alpha of a canvas group, which is read anew on
 * each update.
 */
#include "framework/ui/rendering/CanvasGroupFollowers.h"

#include "engine/animation/Particles.h"
#include "engine/animation/Skeleton.h"
#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

COMPONENT(CanvasGroupSceneObject)
COMPONENT(CanvasGroupParticleEmission)
COMPONENT(CanvasGroupSkeletonAlpha)
COMPONENT(CanvasGroupSkeleton4Alpha)

void CanvasGroupSceneObject::OnUpdate() {
    // Only full opacity counts, so the object is off during a fade, even at 0.99.
    if (canvasGroup && targetSceneObject) targetSceneObject->SetActive(canvasGroup->Alpha() == 1);
}

void CanvasGroupParticleEmission::OnComponentStarted() {
    // The parts are checked once here, as `FollowGroup` uses them without a test.
    if (IsValidComponent()) GameEngine::AddOnUpdateListener({this, &CanvasGroupParticleEmission::FollowGroup});
}

void CanvasGroupParticleEmission::FollowGroup(float) { particles->SetEmission(canvasGroup->Alpha() == 1); }

void CanvasGroupSkeletonAlpha::OnUpdate() {
    if (canvasGroup && skeletonGraphic && skeletonGraphic->Alpha() != canvasGroup->Alpha()) skeletonGraphic->SetAlpha(canvasGroup->Alpha());
}

}
