#pragma once
#include "engine/animation/Tween.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor::Corvane {

// Shows the free multiplier, rounded down, and a checkmark for each step that it has made to the next whole number. Each spin of the wheel
// adds a step.
class DailyRewardsFreeMultiplierView : public BaseViewComponent {
public:
    void Populate();

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && checkmarkAnimators.Count() > LastCheckmark; }
    void OnComponentReady() override;

private:
    static constexpr int LastCheckmark = 3;

    void OnButtonClick();
    void UpdateText();
    void UpdateState();
    void UpdateCheckmarks();
    void ToggleCheckmark(int index, bool isVisible) { checkmarkAnimators[index]->SetBool("IsVisible", isVisible); }
    void UpdateTextAnimationEvent() { UpdateText(); }
    void UpdateCheckmarksAnimationEvent() { UpdateCheckmarks(); }

    Sequence checkmarkSequence;
    double lastMultiplierLevel = 0;
    int lastCheckmarkIndex = -1;

    Ref<Button> button;
    Ref<Label> multiplierText;
    Ref<Animator> animator;
    List<Ref<Animator>> checkmarkAnimators;
    Ref<BaseTooltip> tooltip;

    CALLS(DailyRewardsFreeMultiplierView, UpdateTextAnimationEvent, UpdateCheckmarksAnimationEvent)
    FIELDS(DailyRewardsFreeMultiplierView, BaseViewComponent, button, multiplierText, animator, checkmarkAnimators, tooltip)
};

}
