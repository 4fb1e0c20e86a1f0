#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Tells the player that his connection is slow if the reply to a spin takes long. Its animator decides after how many seconds.
class SpinWaitSign : public BaseViewComponent {
protected:
    void OnComponentReady() override { Listen(true); }
    void OnComponentDestroyed() override { Listen(false); }

private:
    void Listen(bool isOn);
    void OnSpinRequested();
    void OnWaitOver();

    FIELDS(SpinWaitSign, BaseViewComponent)
};

}
