#pragma once
#include "game/machines/holdspins/BambooGrove/BambooGroveMachineView.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSettings.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::BambooGrove {

// Shows the results of a spin. Lock-win spins hold lanterns on the reels. After the last of these spins, the lanterns are paid first.
class BambooGroveResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void OnSpinStopped() override {
        if (BambooGroveMachine()->Record()->IsEndOfLockWin()) BambooGroveMachine()->StartCollectionSequence();
        else Base::OnSpinStopped();
    }
    void OnLockWinOutroSequenceComplete() { Base::OnSpinStopped(); }

protected:
    void ExecutePreHighlightAll() override {
        if (const int spins = BambooGroveMachine()->Record()->NumberOfLockWinSpins; spins > 0)
            BambooGroveMachine()->UpdateLockWinCounter(spins);
        Base::ExecutePreHighlightAll();
    }

    SymbolViews FeatureSymbols() const override {
        if (!BambooGroveMachine()->Record()->IsLockWinTriggered()) return Base::FeatureSymbols();
        return ResultSymbols(CurrentReels()).Where([](const auto& symbol) {
            return symbol->SymbolId() == GameSettings().BambooGroveLanternSymbolId();
        });
    }

private:
    Ref<BambooGroveMachineView> BambooGroveMachine() const { return Cast<BambooGroveMachineView>(parentMachineView); }

    FIELDS(BambooGroveResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
