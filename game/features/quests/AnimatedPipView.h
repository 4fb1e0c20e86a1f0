#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Template;
}

namespace Com::Velquor::Corvane {

// Shows a chain of tasks as a row of small lights ("pips"), one for each task. Those of finished tasks light up one after another.
class AnimatedPipView : public BaseViewComponent {
public:
    static constexpr float AnimatorSegmentDelay = 0.5f;

    void Populate(int numberOfSegments, int numberOfCompletedSegments, float animationDelay = AnimatorSegmentDelay);

protected:
    // Lights up the pips of finished tasks again whenever the row appears, as they go out when it is hidden.
    void OnEnable() override;

private:
    Routine LightUp();

    List<Ref<Animator>> segments;
    Running animation;
    int completedSegments = 0;
    float delay = 0;

    Ptr<Template> segmentTemplate;
    Ref<SceneObject> segmentContainer;

    FIELDS(AnimatedPipView, BaseViewComponent, segmentTemplate, segmentContainer)
};

}
