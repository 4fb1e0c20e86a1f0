#pragma once
#include "game/slots/blocks/Windows.h"

namespace Com::Velquor::Corvane {

class BaseRespinMachineView;

// The results of a respin machine. The last respin has none of the steps: its collection presents it.
class BaseRespinResultRenderer : public WindowsResultsRenderer {
public:
    Ref<BaseRespinMachineView> RespinMachine() const;
    std::int64_t PreviousSpinAccumulatedWinnings() const override;
    void OnSpinStopped() override;

protected:
    void ExecuteFreeGameSequence() override;
    void ExecuteResultRenderEnd() override;
    List<Ref<BaseReelSymbolComponent>> FeatureSymbols() const override;

private:
    bool IsEndOfRespins() const;
    void StartRespinEnd();

    bool racksJackpots = false; // before the collection, when the last respin has won one

    FIELDS(BaseRespinResultRenderer, WindowsResultsRenderer, racksJackpots)
};

}
