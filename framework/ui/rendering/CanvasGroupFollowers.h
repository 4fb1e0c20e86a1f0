#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class CanvasGroup;
class Particles;
class Skeleton;
}

namespace Com::Velquor::Pelmont {

// Shows an object only while a canvas group is fully opaque.
class CanvasGroupSceneObject : public Component {
protected:
    void OnUpdate() override;

private:
    Ref<CanvasGroup> canvasGroup;
    Ref<SceneObject> targetSceneObject;

    FIELDS(CanvasGroupSceneObject, Component, canvasGroup, targetSceneObject)
};

// Stops the emission of particles while a canvas group is transparent, even if only a little, such as while it fades.
class CanvasGroupParticleEmission : public BaseViewComponent {
protected:
    void OnComponentStarted() override;

private:
    void FollowGroup(float);

    Ref<CanvasGroup> canvasGroup;
    Ref<Particles> particles;

    FIELDS(CanvasGroupParticleEmission, BaseViewComponent, canvasGroup, particles)
};

// Gives a skeleton the opacity of a canvas group. A template may set `setCanvasGroupColor`, but it has no effect.
class CanvasGroupSkeletonAlpha : public BaseViewComponent {
protected:
    void OnUpdate() override;

private:
    Ref<CanvasGroup> canvasGroup;
    Ref<Skeleton> skeletonGraphic;
    bool setCanvasGroupColor = false;

    FIELDS(CanvasGroupSkeletonAlpha, BaseViewComponent, canvasGroup, skeletonGraphic, setCanvasGroupColor)
};

class CanvasGroupSkeleton4Alpha : public CanvasGroupSkeletonAlpha {
    FIELDS(CanvasGroupSkeleton4Alpha, CanvasGroupSkeletonAlpha)
};

}
