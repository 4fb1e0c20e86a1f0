#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Tells a player whose reels turn on and on that the connection is to blame. Its animator says after how long.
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
