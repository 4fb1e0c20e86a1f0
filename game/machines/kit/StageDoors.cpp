#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

// Doors that close on a machine. The winners behind them don't fly to the message in front: only their picture opens it.
class StageDoors : public Component {
public:
    void HideWinners() {
        const auto machine = OwnerSceneObject().GetInParent<BaseSlotsMachineView>();
        if (const auto veil = machine ? StageVeil::Of(*machine) : nullptr) veil->HideGathered();
    }

private:
    CALLS(StageDoors, HideWinners)
    FIELDS(StageDoors, Component)
};

COMPONENT(StageDoors)

}
