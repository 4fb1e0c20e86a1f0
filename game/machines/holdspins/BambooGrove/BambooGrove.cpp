#include "game/casino/registry/Machine.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveResultsRenderer.h"
#include "game/machines/holdspins/BambooGrove/BambooGroveSettings.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::BambooGrove {

MACHINE(BambooGrove, BambooGroveBaseGameLogicController, BambooGroveFreeGameLogicController)

// The message after the free game, and the one after lock-win spins. If these were won in the free game, it goes on afterwards.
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
