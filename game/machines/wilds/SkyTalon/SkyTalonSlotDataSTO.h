#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane {

// The wilds that the three reveal symbols become. Only the backend uses this table.
struct SkyTalonFGWildReelWeightVO : BaseValueObject {
    int Index = 0, Weight = 0;
    std::string Reel1, Reel2, Reel3;

    FIELDS(SkyTalonFGWildReelWeightVO, BaseValueObject, Index, Reel1, Reel2, Reel3, Weight)
};

}

namespace Com::Velquor::Corvane::Backend {

// A symbol that stays through the respin.
struct SkyTalonTransferSymbolInfo {
    std::string Id;
    int Col = 0, Row = 0, ResultIndex = 0;

    FIELDS(SkyTalonTransferSymbolInfo, void, Id, Col, Row, ResultIndex)
};

struct SkyTalonSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    bool IsResumeFreeGame() const override { return BaseSlotDataSTO::IsResumeFreeGame() || ResumeSpecialGame; }
    bool IsRespinPending() const { return RespinReelIndex >= 0 && !IsRespin; }
    SpinRun Run() const override { return {IsRespinPending(), IsRespin}; }

    int RespinReelIndex = -1; // the wild reel, from the spin that announces a respin to the respin itself; otherwise -1
    bool IsRespin = false;
    List<Ptr<SkyTalonTransferSymbolInfo>> StuckSymbolsInfo;
    std::string BGWildSymbolId;
    List<std::string> FGWildSymbols; // what the three reveal symbols turn out to be

    FIELDS(SkyTalonSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, RespinReelIndex, IsRespin, StuckSymbolsInfo, BGWildSymbolId,
           FGWildSymbols)
};

}
