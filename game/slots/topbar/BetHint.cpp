#include "engine/animation/Animator.h"
#include "game/notifications/BaseTooltip.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

// Tells the player the advantages of a higher bet, until the reels turn. It lies exactly over the win meter, and follows when that moves or
// changes its size.
class BetHint : public BaseTooltip {
public:
    // Doesn't open the hint while the machine plays an animation before its next step (IsHeld), as the player can't change the bet then.
    void ToggleTooltip(bool toggleOn, std::string_view tooltipText) override {
        const auto machine = Machine();
        if (!toggleOn || !machine || !machine->IsHeld()) BaseTooltip::ToggleTooltip(toggleOn, tooltipText);
    }

private:
    Ref<BaseSlotsMachineView> Machine() const {
        const auto host = OwnerSceneObject().GetInParent<SlotsTopBarHostcomponent>();
        return host ? host->MachineView() : nullptr;
    }

    void OnUpdate() override {
        BaseTooltip::OnUpdate();
        const auto machine = Machine();
        if (!machine || !machine->BottomBarView()) return;
        if (machine->IsSpinning()) ToggleTooltip(false, {});
        const SceneObject& meter = machine->BottomBarView()->WinBoxAnimator()->OwnerSceneObject();
        OwnerSceneObject().SetSize(meter.LocalRect().Size());
        OwnerSceneObject().SetWorldPosition(meter.LocalToWorld(meter.LocalRect().Center()));
    }

    FIELDS(BetHint, BaseTooltip)
};

COMPONENT(BetHint)

}
