#include "framework/ui/rendering/ParticleUtilityComponent.h"

#include "engine/animation/Particles.h"
#include "engine/scene/SceneObject.h"

namespace Com::Velquor::Pelmont {

COMPONENT(ParticleUtilityComponent)

void ParticleUtilityComponent::Attach(Ref<SceneObject> newTarget) {
    target = newTarget;
    OwnerSceneObject().SetWorldPosition(target->WorldPosition());
}

void ParticleUtilityComponent::OnUpdate() {
    if (target && target->IsActiveInHierarchy()) return OwnerSceneObject().SetWorldPosition(target->WorldPosition());
    int liveCount = 0;
    for (const Ref<Particles>& particles : particleSystems) {
        liveCount += particles->ParticleCount();
        if (hasEmitted) particles->Stop();
    }
    if (liveCount > 0) hasEmitted = true;
    else if (hasEmitted) OwnerSceneObject().Destroy();
}

}
