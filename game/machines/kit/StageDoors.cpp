#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/sequences/StageVeil.h"

namespace Com::Velquor::Corvane {

// Doors that close over the reels before a message. On other machines the symbols that have won the feature fly to the message. Behind the
// doors nobody would see that, so `HideWinners` lets the message show only a picture of the first of them.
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
