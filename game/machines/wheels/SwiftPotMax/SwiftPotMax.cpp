#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/wheels/SnapBlaze/SnapBlazeSettings.h"
#include "game/machines/wheels/SwiftPotMax/SwiftPotMaxSettings.h"
#include "game/machines/wheels/potWheel/PotWheelLogic.h"
#include "game/machines/wheels/potWheel/PotWheelMachineView.h"

namespace Com::Velquor::Corvane::SwiftPotMax {

PLAIN_ROW(SwiftPotMaxWedgesInfoVO, PotWheelWedgesInfoVO)

using SwiftPotMaxSlotDataSTO = PotWheelSlotDataSTO;
MACHINE(SwiftPotMax, PotWheelBaseGameLogic<SwiftPotMaxWedgesInfoVO>, PotWheelFreeGameLogic<SwiftPotMaxWedgesInfoVO>)
CONFIG_TABLE(SwiftPotMaxWedgesInfo, SwiftPotMaxWedgesInfoVO)

// A plain `PotWheelMachineView`. This machine has no sounds of its own for the wheel, so it plays those of the machine SnapBlaze.
class SwiftPotMaxMachineView : public PotWheelMachineView {
protected:
    Traits CreateTraits() const override {
        const auto& settings = SnapBlaze::GameSettings();
        return {WedgesOf<SwiftPotMaxWedgesInfoVO>(),
                {settings.SnapBlazeWheelLoopSoundId(), settings.SnapBlazeWheelWinSoundId()},
                settings.SnapBlazeSpecialSymbolLandSoundId(),
                "IsMaxWheel"};
    }

    FIELDS(SwiftPotMaxMachineView, PotWheelMachineView)
};

COMPONENT(SwiftPotMaxMachineView)

}
