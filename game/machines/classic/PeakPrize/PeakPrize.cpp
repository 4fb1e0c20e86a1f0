#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/PeakPrize/PeakPrizeSettings.h"
#include "game/machines/kit/WildInfoVO.h"
#include "game/slots/blocks/Lights.h"

namespace Com::Velquor::Corvane::PeakPrize {

using PeakPrizeSlotDataSTO = BaseSlotDataSTO;
MACHINE(PeakPrize)
PLAIN_ROW(PeakPrizeWildInfoVO, WildInfoVO)
CONFIG_TABLE(PeakPrizeWildsInfo, PeakPrizeWildInfoVO)

// A machine under northern lights, which flash after a win until the next spin.
class PeakPrizeMachineView : public LitMachineView {
protected:
    void SetMachineState(MachineStates state) override {
        Base::SetMachineState(state);
        WinVFX(state == MachineStates::Win);
    }

private:
    void WinVFX(bool show) {
        for (const auto* group : {&machineHighlighters, &reelHighlighters})
            for (const auto& animator : *group) animator->SetBool("IsFlashing", show);
    }

    List<Ref<Animator>> machineHighlighters, reelHighlighters;

    FIELDS(PeakPrizeMachineView, LitMachineView, machineHighlighters, reelHighlighters)
};

COMPONENT(PeakPrizeMachineView)

}
