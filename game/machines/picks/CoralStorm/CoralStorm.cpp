#include "game/casino/registry/Machine.h"
#include "game/machines/picks/CoralStorm/CoralStormSettings.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::CoralStorm {

using CoralStormSlotDataSTO = BaseSlotDataSTO;
MACHINE(CoralStorm, BaseFreeGameLogicController)

// The popup that sells the free game. It opens without a sound, as its music starts at once.
class CoralStormHyperBonusPopupView : public BaseHyperBonusPopupView {
public:
    std::string PopupEnterSoundId() const override { return {}; }

    FIELDS(CoralStormHyperBonusPopupView, BaseHyperBonusPopupView)
};

COMPONENT(CoralStormHyperBonusPopupView)

}
