#include "framework/ui/animation/MarqueeLightView.h"
#include "engine/animation/Animator.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

COMPONENT(MarqueeLightView)

void MarqueeLightView::OnComponentReady() {
    if (autoStart) StartMarquee();
}

void MarqueeLightView::StartMarquee(const List<Ref<Animator>>& extraAnimators) {
    activeAnimators = animators;
    activeAnimators.AddRange(extraAnimators);
    if (!coroutine) coroutine = GameEngine::ExecuteCoroutine(CycleLights());
}

Routine MarqueeLightView::CycleLights() {
    while (true) {
        if (index >= activeAnimators.Count()) index = 0;
        const Ref<Animator> light = activeAnimators.At(index++);
        if (!light) co_return;
        light->SetTriggerIfActive(trigger);
        co_await Seconds{delay};
    }
}

}
