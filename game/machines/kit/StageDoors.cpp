#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

// Doors that close over the reels before a message. They hide the winning symbols, which would otherwise fly to the message. `HideWinners`
// makes the message show a picture of the first of them instead.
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
