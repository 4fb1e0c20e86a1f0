#include "game/slots/respins/BaseRespinResultRenderer.h"

#include "game/slots/celebration/BaseCoinShowerController.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/respins/RespinMachine.h"

#include <map>

namespace Com::Velquor::Corvane {

COMPONENT(BaseRespinResultRenderer)

namespace {

// The coin shower for a jackpot that the respins have won. It also names the jackpots on the held symbols, as these aren't added up one by
// one after such a win.
class FullGridShowerController : public BaseCoinShowerController {
public:
    using BaseCoinShowerController::BaseCoinShowerController;

protected:
    WonJackpots JackpotsOfThisSpin() const override {
        WonJackpots won = BaseCoinShowerController::JackpotsOfThisSpin();
        const auto machine = Cast<BaseRespinMachineView>(homeView->SlotMachineView());
        const auto jackpot = machine->IsEndOfRespinFeature() && machine->HasJackpotWins() ? machine->WonProgressivesDataVo() : nullptr;
        if (!jackpot) return won;
        std::map<std::int64_t, std::string, std::greater<>> prizes;
        for (const auto& cell : machine->IndependentReelsList()) {
            const auto info = cell->IsRespinSymbol() ? cell->GetCurrentSymbolInfo() : nullptr;
            if (info && info->JackpotEnum() != JackpotTypeEnum::None)
                prizes.emplace(machine->CurrentRespinSTO()->ValueOf(*info), cell->DisplayedSymbol()->NameOfPrize(info->JackpotType));
        }
        if (prizes.empty()) return won;
        std::string names = GameEngine::GetLocalizedString(jackpot->Title);
        for (const auto& [value, name] : prizes) names += " + " + name;
        won.name = Format(GameEngine::GetLocalizedString("WithNamedJackpot"), names);
        return won;
    }
};

}

Ref<BaseRespinMachineView> BaseRespinResultRenderer::RespinMachine() const { return Cast<BaseRespinMachineView>(parentMachineView); }

bool BaseRespinResultRenderer::IsEndOfRespins() const { return RespinMachine()->IsEndOfRespinFeature(); }

std::int64_t BaseRespinResultRenderer::CurrentTotalWinnings() const {
    return IsEndOfRespins() ? RespinMachine()->WonInRespins() : Base::CurrentTotalWinnings();
}

void BaseRespinResultRenderer::OnSpinStopped() {
    if (!IsEndOfRespins()) return Base::OnSpinStopped();
    if (!racksJackpots || !parentMachineView->HasJackpotWins()) return RespinMachine()->StartRespinEndSequence();
    OverwriteCurrentStep(ResultStepEnum::MatchesWin);
    TellWin({this, &BaseRespinResultRenderer::EndWinStep});
}

Ptr<BaseCoinShowerController> BaseRespinResultRenderer::CreateCoinShowerController() {
    return Create<FullGridShowerController>(parentMachineView->OwnerHomeView(), Ref<BaseSlotSymbolsResultRenderer>(this));
}

// If the last respin has won a free game, doesn't start it yet: it starts only when the ordinary reels are back in place of the respins'
// grid.
void BaseRespinResultRenderer::ExecuteFreeGameSequence() {
    if (IsEndOfRespins()) Advance();
    else Base::ExecuteFreeGameSequence();
}

SymbolViews BaseRespinResultRenderer::FeatureSymbols() const {
    const auto machine = RespinMachine();
    // The grid of the respins celebrates no free spins, as that would light up its dark cells.
    if (machine->IsFreeGameTriggered() || machine->IsExtraSpinsAwarded())
        return machine->IsRespin() ? SymbolViews() : Base::FeatureSymbols();
    const auto logic = Cast<IRespinLogicController>(machine->ActiveController());
    if (!logic) return Base::FeatureSymbols();
    // The logic only knows the cells of the main window. In another window, the symbol's view says whether it is a respin symbol.
    const ReelViews reels = machine->Reels();
    return ResultSymbols(CurrentReels()).Where([&](const auto& symbol) {
        const Ref<BaseReelView> reel = symbol->OwnerReelView();
        if (reels.Contains(reel)) return logic->IsRespinSymbol(reel->ReelNumber(), symbol->ResultIndex());
        const auto prize = Cast<BaseRespinReelSymbolView>(symbol);
        return prize && prize->IsRespinSymbol();
    });
}

void BaseRespinResultRenderer::ExecuteResultRenderEnd() {
    if (!IsEndOfRespins()) return Base::ExecuteResultRenderEnd();
    OverwriteCurrentStep(ResultStepEnum::Idle);
    RespinMachine()->StartRespinEndSequence();
}

}
