#pragma once
#include "game/slots/respins/RespinMachine.h"

namespace Com::Velquor::Corvane {

// The view of a machine whose respin grid shows blanks in its free cells. As the reels have no blanks, symbols from the machine's setting
// "ReplacementSymbolsIds" take their place when the reels return. In analytics, respins have a game id of their own.
class BlankCellsMachineView : public BaseRespinMachineView {
public:
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

protected:
    std::string GetCurrentPostRespinSymbolId(const BaseRespinIndependentReelView& cell) override;

    FIELDS(BlankCellsMachineView, BaseRespinMachineView)
};

}
