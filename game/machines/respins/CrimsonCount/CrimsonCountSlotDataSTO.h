#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A bat or a castle that stays over its reel.
struct CrimsonCountTransferSymbol {
    std::string SymbolId;
    int Col = 0, Row = 0;

    FIELDS(CrimsonCountTransferSymbol, void, SymbolId, Col, Row)
};

// For one bet, the phase of the moon in the next spin, and the symbols that stick in it.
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
    // The symbols that stuck in this spin. They belong to its result, even if they no longer stick afterwards.
    List<Ptr<CrimsonCountTransferSymbol>> StuckSymbols;

    FIELDS(CrimsonCountSlotDataSTO, WithBoughtTimes<BaseRespinSlotDataSTO>, StateMap, IsRespinTriggered, PlatinumJPWinAmount,
           NumOfTriggeringRespinSymbols, FreeGameMoonState, StuckSymbols)
};

}
