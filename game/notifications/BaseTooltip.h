#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A balloon beside a control. It opens when its button is tapped, or by ToggleTooltip, and closes at the next tap anywhere, also on the
// button. But it ignores a tap that comes before the player can have seen it, such as the second of a double tap.
class BaseTooltip : public BaseViewComponent {
public:
    // Sets the text, and leaves the balloon closed.
    virtual void Populate(std::string_view tooltipText, Delegate<void()> whenGone = {}, bool closesOnTap = true);
    // Opens or closes the balloon. If the text is empty, the balloon keeps its former one.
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
    // Whether a tap now closes the balloon: if it is open, and the player has seen it.
    bool ClosesOnTap() const;
    void OnButtonClick();
    void DisappearAnimationComplete();

    Delegate<void()> onDisappear;
    bool isDisappearing = false, tapDismiss = false;

    OPTIONAL(button, text)
    CALLS(BaseTooltip, DisappearAnimationComplete)
    FIELDS(BaseTooltip, BaseViewComponent, animator, allowRetrigger, button, text, tapDismiss)
};

}
