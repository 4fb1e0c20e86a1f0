#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/SavannaHunt/SavannaHuntSettings.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::SavannaHunt {

using SavannaHuntSlotDataSTO = BaseSlotDataSTO;
MACHINE(SavannaHunt, BaseFreeGameLogicController)

// Five plain reels with a free game, which can also be bought.
class SavannaHuntMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override { return additionalFreeSpinsSequenceView && Base::IsValidComponent(); }

    FIELDS(SavannaHuntMachineView, BaseSlotsMachineView)
};

COMPONENT(SavannaHuntMachineView)

}
