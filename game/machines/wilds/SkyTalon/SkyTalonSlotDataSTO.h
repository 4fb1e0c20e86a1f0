#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane {

// In a free game's respin, one reel shows only wilds. Its strip has three placeholders, and this row says which wild replaces each. Only
// the backend uses this table.
struct SkyTalonFGWildReelWeightVO : BaseValueObject {
    int Index = 0, Weight = 0;
    std::string Reel1, Reel2, Reel3;

    FIELDS(SkyTalonFGWildReelWeightVO, BaseValueObject, Index, Reel1, Reel2, Reel3, Weight)
};

}

namespace Com::Velquor::Corvane::Backend {

// A symbol that is held for the respin.
struct SkyTalonTransferSymbolInfo {
    std::string Id;
    int Col = 0, Row = 0, ResultIndex = 0;

    FIELDS(SkyTalonTransferSymbolInfo, void, Id, Col, Row, ResultIndex)
};

struct SkyTalonSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    bool IsResumeFreeGame() const override { return BaseSlotDataSTO::IsResumeFreeGame() || ResumeSpecialGame; }
    SpinRun Run() const override { return {RespinReelIndex >= 0 && !IsRespin, IsRespin}; }

    int RespinReelIndex = -1; // which reel is wild in this respin, or in the respin that this spin has won; otherwise -1
    bool IsRespin = false;
    List<Ptr<SkyTalonTransferSymbolInfo>> StuckSymbolsInfo;
    std::string BGWildSymbolId;
    List<std::string> FGWildSymbols; // the wilds for the three placeholders on the wild reel of a free game's respin

    FIELDS(SkyTalonSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, RespinReelIndex, IsRespin, StuckSymbolsInfo, BGWildSymbolId,
           FGWildSymbols)
};

}
