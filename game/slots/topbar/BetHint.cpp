#include "engine/animation/Animator.h"
#include "game/notifications/BaseTooltip.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

// What a higher bet would bring. It lies on the meter of the win, which is as wide as tournament and bingo leave it.
class BetHint : public BaseTooltip {
    void OnUpdate() override {
        BaseTooltip::OnUpdate();
        const auto host = OwnerSceneObject().GetInParent<SlotsTopBarHostcomponent>();
        if (!host || !host->MachineView()->BottomBarView()) return;
        const SceneObject& meter = host->MachineView()->BottomBarView()->WinBoxAnimator()->OwnerSceneObject();
        OwnerSceneObject().SetSize(meter.LocalRect().Size());
        OwnerSceneObject().SetWorldPosition(meter.LocalToWorld(meter.LocalRect().Center()));
    }

    FIELDS(BetHint, BaseTooltip)
};

COMPONENT(BetHint)

}
