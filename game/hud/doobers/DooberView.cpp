#include "game/hud/doobers/DooberView.h"

#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/core/values/Random.h"
#include "engine/scene/Template.h"

#include <cmath>
#include <numbers>

namespace Com::Velquor::Corvane {

COMPONENT(DooberView)
COMPONENT(DooberTargetView)

void DooberView::OnComponentReady() {
    const float z = Random::Shared().Range(-1.0f, 1.0f), angle = Random::Shared().Range(0.0f, 2 * std::numbers::pi_v<float>);
    const float speed = float(rotationSpeed), across = std::sqrt(1 - z * z) * speed;
    rotation = {across * std::cos(angle), across * std::sin(angle), z * speed};
    OwnerSceneObject().SetLocalEulerAngles(rotation);
}

void DooberView::OnUpdate() {
    const float seconds = float(Clock::DeltaTime());
    const Vec3 angles = OwnerSceneObject().LocalEulerAngles();
    OwnerSceneObject().SetLocalEulerAngles(
        {angles.x + rotation.x * seconds, angles.y + rotation.y * seconds, angles.z + rotation.z * seconds});
}

void DooberTargetView::Collect() {
    collectionAnimator->SetTriggerIfActive("Pop");
    // If several coins land together, only one makes sparks.
    if (Clock::Time() - lastSparks < 0.12) return;
    lastSparks = Clock::Time();
    collectionParticleTemplate->Instantiate(&OwnerSceneObject());
}

}
