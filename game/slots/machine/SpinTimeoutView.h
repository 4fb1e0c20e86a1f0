#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

// The small clock of a battle: it appears when the player has not spun for a while, and has the machine spin when it runs out.
class SpinTimeoutView : public BaseViewComponent {
public:
    // Starts the wait, hidden, unless it is under way.
    void Display();
    void Close();

private:
    Routine CountDown();

    Running countdown;

    Ref<Image> fillImage;
    Ref<SceneObject> clockHand;
    Ref<Label> secondsText;

    FIELDS(SpinTimeoutView, BaseViewComponent, fillImage, clockHand, secondsText)
};

}
