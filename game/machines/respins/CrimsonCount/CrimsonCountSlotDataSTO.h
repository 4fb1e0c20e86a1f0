#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A bat or a castle that sticks to its cell.
struct CrimsonCountTransferSymbol {
    std::string SymbolId;
    int Col = 0, Row = 0;

    FIELDS(CrimsonCountTransferSymbol, void, SymbolId, Col, Row)
};

// For one bet: the moon's phase in the next spin, and the symbols that stick then.
struct CrimsonCountStateEntry {
    std::int64_t BetMultiplier = 0;
    int MoonState = 0;
    List<Ptr<CrimsonCountTransferSymbol>> TransferSymbolsList;

    FIELDS(CrimsonCountStateEntry, void, BetMultiplier, MoonState, TransferSymbolsList)
};

struct CrimsonCountStateMap {
    List<Ptr<CrimsonCountStateEntry>> CCOState;

    FIELDS(CrimsonCountStateMap, void, CCOState)
};

struct CrimsonCountSlotDataSTO : WithBoughtTimes<BaseRespinSlotDataSTO> {
    CrimsonCountStateMap StateMap;
    bool IsRespinTriggered = false;
    std::int64_t PlatinumJPWinAmount = 0;
    int NumOfTriggeringRespinSymbols = 0;
    CrimsonCountStateEntry FreeGameMoonState;
    // The symbols that stuck during this spin. They count in its result, even if they no longer stick afterwards.
    List<Ptr<CrimsonCountTransferSymbol>> StuckSymbols;

    FIELDS(CrimsonCountSlotDataSTO, WithBoughtTimes<BaseRespinSlotDataSTO>, StateMap, IsRespinTriggered, PlatinumJPWinAmount,
           NumOfTriggeringRespinSymbols, FreeGameMoonState, StuckSymbols)
};

}
