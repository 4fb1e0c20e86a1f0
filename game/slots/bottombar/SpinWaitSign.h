#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Tells the player that his connection is slow if the reply to a spin takes long. Its animator decides after how many seconds.
class SpinWaitSign : public BaseViewComponent {
protected:
    void OnComponentReady() override;

private:
    void OnSpinRequested();
    void OnWaitOver();

    FIELDS(SpinWaitSign, BaseViewComponent)
};

}
