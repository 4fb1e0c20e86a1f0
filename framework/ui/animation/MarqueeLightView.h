#pragma once
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Animator;
}

namespace Com::Velquor::Pelmont {

// Lights a row of animators one by one, round and round. A hidden light still takes its turn; a destroyed one ends the marquee.
class MarqueeLightView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return !autoStart || !animators.IsEmpty(); }

    // Lights the template's animators one by one, and then `extraAnimators`. A marquee that is running already goes on from its present
    // light.
    void StartMarquee(const List<Ref<Animator>>& extraAnimators = {});
    void StopMarquee() { coroutine.Stop(); }

protected:
    void OnComponentReady() override;

private:
    Routine CycleLights();

    int index = 0;
    Running coroutine;
    List<Ref<Animator>> activeAnimators;

    List<Ref<Animator>> animators;
    std::string trigger = "Glow";
    float delay = 0.1f;
    bool autoStart = true;

    OPTIONAL(animators)
    FIELDS(MarqueeLightView, BaseViewComponent, animators, trigger, delay, autoStart)
};

}
