#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A balloon beside a control. It opens on its button or by code, and closes on the next tap anywhere. The second tap of a double tap leaves
// it open.
class BaseTooltip : public BaseViewComponent {
public:
    // Fills the balloon, and leaves it closed.
    virtual void Populate(std::string_view tooltipText, Delegate<void()> whenGone = {}, bool closesOnTap = true);
    // An empty text keeps the one it has.
    virtual void ToggleTooltip(bool toggleOn, std::string_view tooltipText = {});
    void DisableButton();

protected:
    void OnUpdate() override;
    void OnDisable() override;

    Ref<Animator> animator;
    bool allowRetrigger = false;
    Ref<Button> button;
    Ref<Label> text;

private:
    void OnButtonClick() { ToggleTooltip(true); }
    void DisappearAnimationComplete();

    Delegate<void()> onDisappear;
    bool isDisappearing = false, tapDismiss = false;

    OPTIONAL(button, text)
    CALLS(BaseTooltip, DisappearAnimationComplete)
    FIELDS(BaseTooltip, BaseViewComponent, animator, allowRetrigger, button, text, tapDismiss)
};

}
