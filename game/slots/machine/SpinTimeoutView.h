#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

// The small clock of a battle. It appears when the player hasn't spun for a while, and when it runs out, the machine spins by itself.
class SpinTimeoutView : public BaseViewComponent {
public:
    // Starts to wait for the player's next spin. The clock appears only after a while. Does nothing if the wait has already started.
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
