#pragma once
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane {

// On the respin grid, free cells show blanks, which the reels don't have. When the reels return, symbols from the machine's setting
// "ReplacementSymbolsIds" take their place. Each respin is reported to analytics.
class BlankCellsMachineView : public BaseRespinMachineView {
public:
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

protected:
    std::string GetCurrentPostRespinSymbolId(const BaseRespinIndependentReelView& cell) override;

    FIELDS(BlankCellsMachineView, BaseRespinMachineView)
};

}
