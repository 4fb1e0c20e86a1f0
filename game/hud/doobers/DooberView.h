#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Template;
}

namespace Com::Velquor::Corvane {

// A flying coin that turns about a random axis.
class DooberView : public BaseViewComponent {
public:
    void Collect() { Destroy(); }

protected:
    void OnComponentReady() override;

private:
    void OnUpdate() override;

    Vec3 rotation; // how fast the coin turns about each axis, in degrees per second

    int rotationSpeed = 720;

    FIELDS(DooberView, BaseViewComponent, rotationSpeed)
};

// The spot on a counter where flying coins land.
class DooberTargetView : public BaseViewComponent {
public:
    void Collect();

private:
    double lastSparks = -1;

    Ref<Animator> collectionAnimator;
    Ptr<Template> collectionParticleTemplate;

    FIELDS(DooberTargetView, BaseViewComponent, collectionAnimator, collectionParticleTemplate)
};

}
