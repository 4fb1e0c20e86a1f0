#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane {

// The wilds behind the three reveal symbols, which the backend draws by weight. The client only holds these rows.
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

    int RespinReelIndex = -1; // from the announcement to the respin itself
    bool IsRespin = false;
    List<Ptr<SkyTalonTransferSymbolInfo>> StuckSymbolsInfo;
    std::string BGWildSymbolId;
    List<std::string> FGWildSymbols; // what the three reveal symbols turn out to be

    FIELDS(SkyTalonSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, RespinReelIndex, IsRespin, StuckSymbolsInfo, BGWildSymbolId,
           FGWildSymbols)
};

}
