#include "game/casino/registry/Machine.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveResultsRenderer.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSettings.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::BambooGrove {

MACHINE(BambooGrove, BambooGroveBaseGameLogicController, BambooGroveFreeGameLogicController)

// The message that ends the free game or the lock-win spins, which hold lanterns and pay them at the end. If a free spin has won the
// lock-win spins, the free game goes on after the message.
class BambooGroveFreeOutroSequence : public BaseFreeGameOutroSequenceView {
protected:
    std::string NextModeTrigger() const override {
        return IsOfLanterns() && OwnerMachineView()->IsInFreeGame() ? "TriggerFreeGame" : Base::NextModeTrigger();
    }

    void ExecuteOnSequenceCompleteLogic() override {
        if (IsOfLanterns()) Cast<BambooGroveMachineView>(OwnerMachineView())->OnLockWinOutroSequenceDone();
        else Base::ExecuteOnSequenceCompleteLogic();
    }

private:
    bool IsOfLanterns() const { return Cast<BambooGroveMachineView>(OwnerMachineView())->LockWinOutro().Get() == this; }

    FIELDS(BambooGroveFreeOutroSequence, BaseFreeGameOutroSequenceView)
};

COMPONENT(BambooGroveResultsRenderer)
COMPONENT(BambooGroveFreeOutroSequence)

}
