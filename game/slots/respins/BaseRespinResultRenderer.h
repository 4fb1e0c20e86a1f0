#pragma once
#include "game/slots/blocks/Windows.h"

namespace Com::Velquor::Corvane {

class BaseRespinMachineView;

// The results of a respin machine. The last respin has none of the steps: its collection presents it.
class BaseRespinResultRenderer : public WindowsResultsRenderer {
public:
    Ref<BaseRespinMachineView> RespinMachine() const;
    void OnSpinStopped() override;

protected:
    void ExecuteLowCoinsCheck() override;

    FIELDS(BaseRespinResultRenderer, WindowsResultsRenderer)
};

}
