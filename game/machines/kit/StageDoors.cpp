#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

// Doors that close over the reels before a message. Usually the winning symbols would now fly to the message. `HideWinners` prevents this,
// and the message only shows a picture of the first one.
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
