#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor {
class Particles;
}

namespace Com::Velquor::Pelmont {

// A particle effect that follows its target. Once the target is gone or hidden, the effect lets its particles finish, and then removes
// itself.
class ParticleUtilityComponent : public Component {
public:
    void Attach(Ref<SceneObject> newTarget);

protected:
    void OnUpdate() override;

private:
    bool hasEmitted = false;

    List<Ref<Particles>> particleSystems;
    Ref<SceneObject> target;

    OPTIONAL(target)
    FIELDS(ParticleUtilityComponent, Component, particleSystems, target)
};

}
