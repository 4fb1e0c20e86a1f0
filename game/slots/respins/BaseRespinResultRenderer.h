#pragma once
#include "game/slots/blocks/Windows.h"

namespace Com::Velquor::Corvane {

class BaseRespinMachineView;

// Shows the results of a respin machine. After the last respin it runs no result steps, but starts the collection of the held symbols.
class BaseRespinResultRenderer : public WindowsResultsRenderer {
public:
    Ref<BaseRespinMachineView> RespinMachine() const;
    // The last respin is told with all that the respins have won.
    std::int64_t CurrentTotalWinnings() const override;
    void OnSpinStopped() override;

protected:
    void ExecuteFreeGameSequence() override;
    void ExecuteResultRenderEnd() override;
    List<Ref<BaseReelSymbolComponent>> FeatureSymbols() const override;
    Ptr<BaseCoinShowerController> CreateCoinShowerController() override;

private:
    bool IsEndOfRespins() const;

    // Whether the total of the respins is celebrated at once if the last respin has won a jackpot. If so, no message shows the total again.
    bool racksJackpots = true;

    FIELDS(BaseRespinResultRenderer, WindowsResultsRenderer, racksJackpots)
};

}
