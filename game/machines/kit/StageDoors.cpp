#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

// Doors that close over the reels before a message. `HideWinners` keeps the winning symbols, now behind the doors, from flying to the
// message, which then opens with a picture of the first one.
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
