#pragma once
#include "engine/core/Color.h"
#include "framework/core/events/GameEvents.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Canvas;
class Image;
}

namespace Com::Velquor::Corvane {

// Dispatched while the curtains with this `tag` cover the whole screen, so that their owner can change the scene behind them.
class CurtainsEvent : public BaseGameEvent {
public:
    static constexpr const char* OnShowCurtainContent = "CurtainsEvent.OnShowCurtainContent";
    static constexpr const char* OnHideCurtainContent = "CurtainsEvent.OnHideCurtainContent";

    CurtainsEvent(std::string_view eventType, std::string_view tag) : BaseGameEvent(eventType), tag(tag) {}

    const std::string& Tag() const { return tag; }

private:
    std::string tag;
};

// Stage curtains, which hide a change of the scene: they close, the scene behind them changes, and they open. The first call of `Populate`
// starts this, and `Dismiss` does it for the last time and then destroys the curtains.
class CurtainsView : public BaseViewComponent {
public:
    static constexpr Color defaultColor{1, 0, 0, 1};

    void Populate(bool isHiddenWhenOpen, bool startsClosed, std::string_view tag, int sortingOrder = 0);
    void Populate(Color color, bool isHiddenWhenOpen, bool startsClosed, std::string_view tag, int sortingOrder = 0);
    void Dismiss();
    bool IsMoving() const;

private:
    void ShowCurtainContentAnimationEvent();
    void HideCurtainContentAnimationEvent();
    void DismissCurtainCompleteAnimationEvent() { Destroy(); }

    std::string tag;
    bool isDrawn = false, isDismissed = false;

    Ref<Animator> animator;
    List<Ref<Image>> colorizedImages;
    Ref<Canvas> canvas;
    std::string parameterHiddenWhenOpen = "HiddenWhenOpen", parameterStartClosed = "StartClosed", parameterDismiss = "Dismiss";

    OPTIONAL(canvas)
    CALLS(CurtainsView, ShowCurtainContentAnimationEvent, HideCurtainContentAnimationEvent, DismissCurtainCompleteAnimationEvent)
    FIELDS(CurtainsView, BaseViewComponent, animator, colorizedImages, canvas, parameterHiddenWhenOpen, parameterStartClosed,
           parameterDismiss)
};

}
