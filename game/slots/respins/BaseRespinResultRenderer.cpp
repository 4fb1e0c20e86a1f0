#include "game/slots/respins/BaseRespinResultRenderer.h"

#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseRespinResultRenderer)

Ref<BaseRespinMachineView> BaseRespinResultRenderer::RespinMachine() const { return Cast<BaseRespinMachineView>(parentMachineView); }

void BaseRespinResultRenderer::OnSpinStopped() {
    const auto machine = RespinMachine();
    if (!machine || !machine->IsEndOfRespinFeature()) return Base::OnSpinStopped();
    machine->StartRespinEndSequence();
    machine->ToggleSpinButtonInteraction(false);
}

void BaseRespinResultRenderer::ExecuteLowCoinsCheck() {
    if (RespinMachine() && RespinMachine()->IsInRespinFeature()) Advance();
    else Base::ExecuteLowCoinsCheck();
}

}
