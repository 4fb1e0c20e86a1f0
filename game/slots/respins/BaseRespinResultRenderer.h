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
    void ExecuteFreeGameSequence() override;
    void ExecuteResultRenderEnd() override;
    List<Ref<BaseReelSymbolComponent>> FeatureSymbols() const override;
    Ptr<BaseCoinShowerController> CreateCoinShowerController() override;

private:
    bool IsEndOfRespins() const;

    // A jackpot that the last respin has won is celebrated before the respins end, which then tell no total.
    bool racksJackpots = true;

    FIELDS(BaseRespinResultRenderer, WindowsResultsRenderer, racksJackpots)
};

}
