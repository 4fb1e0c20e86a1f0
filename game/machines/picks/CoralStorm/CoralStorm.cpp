#include "game/casino/registry/Machine.h"
#include "game/machines/picks/CoralStorm/CoralStormSettings.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::CoralStorm {

using CoralStormSlotDataSTO = BaseSlotDataSTO;
MACHINE(CoralStorm, BaseFreeGameLogicController)

// Sells the free game. It has no sound for opening, as its music starts then.
class CoralStormHyperBonusPopupView : public BaseHyperBonusPopupView {
public:
    std::string PopupEnterSoundId() const override { return {}; }

    FIELDS(CoralStormHyperBonusPopupView, BaseHyperBonusPopupView)
};

COMPONENT(CoralStormHyperBonusPopupView)

}
