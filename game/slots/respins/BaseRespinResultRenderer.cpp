#include "game/slots/respins/BaseRespinResultRenderer.h"

#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseRespinResultRenderer)

Ref<BaseRespinMachineView> BaseRespinResultRenderer::RespinMachine() const { return Cast<BaseRespinMachineView>(parentMachineView); }

bool BaseRespinResultRenderer::IsEndOfRespins() const {
    const auto machine = RespinMachine();
    return machine && machine->IsEndOfRespinFeature();
}

std::int64_t BaseRespinResultRenderer::PreviousSpinAccumulatedWinnings() const {
    const auto machine = RespinMachine();
    return machine && machine->IsRespin() ? AccumulatedWinnings() - Logic()->AllWinnings() : Base::PreviousSpinAccumulatedWinnings();
}

void BaseRespinResultRenderer::OnSpinStopped() {
    if (!IsEndOfRespins()) return Base::OnSpinStopped();
    if (!racksJackpots || !parentMachineView->HasJackpotWins()) return StartRespinEnd();
    SetCurrentTotalWinnings(Logic()->AllWinnings());
    OverwriteCurrentStep(ResultStepEnum::MatchesWin);
    RackWinnings();
}

void BaseRespinResultRenderer::StartRespinEnd() {
    RespinMachine()->StartRespinEndSequence();
    RespinMachine()->ToggleSpinButtonInteraction(false);
}

// Free spins that came with the last respin start only once the reels are back.
void BaseRespinResultRenderer::ExecuteFreeGameSequence() {
    if (IsEndOfRespins()) Advance();
    else Base::ExecuteFreeGameSequence();
}

SymbolViews BaseRespinResultRenderer::FeatureSymbols() const {
    const auto machine = RespinMachine();
    if (!machine || machine->IsFreeGameTriggered() || machine->IsExtraSpinsAwarded()) return Base::FeatureSymbols();
    const auto logic = Cast<IRespinLogicController>(machine->ActiveController());
    if (!logic) return Base::FeatureSymbols();
    // A further window counts its cells anew.
    const ReelViews reels = machine->Reels();
    return ResultSymbols(CurrentReels()).Where([&](const auto& symbol) {
        const Ref<IReelView> reel = symbol->OwnerReelView();
        if (reels.Contains(reel)) return logic->IsRespinSymbol(reel->ReelNumber(), symbol->ResultIndex());
        const auto prize = Cast<BaseRespinReelSymbolView>(symbol);
        return prize && prize->IsRespinSymbol();
    });
}

void BaseRespinResultRenderer::ExecuteResultRenderEnd() {
    if (!IsEndOfRespins()) return Base::ExecuteResultRenderEnd();
    OverwriteCurrentStep(ResultStepEnum::Idle);
    StartRespinEnd();
}

}
