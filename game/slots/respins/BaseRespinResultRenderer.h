#pragma once
#include "game/slots/blocks/Windows.h"

namespace Com::Velquor::Corvane {

class BaseRespinMachineView;

// The results of a respin machine. The last respin has none of the steps: its collection presents it. A jackpot that it wins is racked
// first.
class BaseRespinResultRenderer : public WindowsResultsRenderer {
public:
    Ref<BaseRespinMachineView> RespinMachine() const;
    std::int64_t PreviousSpinAccumulatedWinnings() const override;
    void OnSpinStopped() override;

protected:
    void ExecuteFreeGameSequence() override;
    void ExecuteResultRenderEnd() override;

private:
    bool IsEndOfRespins() const;
    void StartRespinEnd();

    // Off where the respins' message is the first to tell of a jackpot.
    bool racksJackpots = true;

    FIELDS(BaseRespinResultRenderer, WindowsResultsRenderer, racksJackpots)
};

}
