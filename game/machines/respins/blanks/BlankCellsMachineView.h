#pragma once
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane {

// Respins on a grid whose free cells show blanks, which the reels don't have: others of the machine's "ReplacementSymbolsIds" take their
// place at the end. Each respin is a record for analytics.
class BlankCellsMachineView : public BaseRespinMachineView {
public:
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

protected:
    std::string GetCurrentPostRespinSymbolId(const BaseRespinIndependentReelView& cell) override;

    FIELDS(BlankCellsMachineView, BaseRespinMachineView)
};

}
