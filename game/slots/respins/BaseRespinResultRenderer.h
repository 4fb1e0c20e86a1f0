#pragma once
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"

namespace Com::Velquor::Corvane {

class BaseRespinMachineView;

// The results of a respin machine. The last respin has none of the steps: its collection presents it.
class BaseRespinResultRenderer : public BaseSlotSymbolsResultRenderer {
public:
    Ref<BaseRespinMachineView> RespinMachine() const;
    void OnSpinStopped() override;

protected:
    void ExecuteLowCoinsCheck() override;

    FIELDS(BaseRespinResultRenderer, BaseSlotSymbolsResultRenderer)
};

}
