#include "game/casino/registry/Machine.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveResultsRenderer.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSettings.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::BambooGrove {

MACHINE(BambooGrove, BambooGroveBaseGameLogicController, BambooGroveFreeGameLogicController)

// Closes the free game, and also each series of lock-win spins, after which a free game goes on.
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
