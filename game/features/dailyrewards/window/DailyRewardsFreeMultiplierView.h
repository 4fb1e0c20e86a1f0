#pragma once
#include "engine/animation/Tween.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor::Corvane {

// The free multiplier, which grows with each spin of the wheel: its value, rounded down, and a checkmark for each step to the next.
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
