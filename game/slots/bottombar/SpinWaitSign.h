#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Tells the player to blame the connection if the reply to his spin takes long. How long is up to its animator.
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
