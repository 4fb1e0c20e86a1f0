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

// The night at one bet: the moon under which its next spin turns, and what stays for that.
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
    // What stayed over the reels in this spin. It is part of its face, also once the night is over.
    List<Ptr<CrimsonCountTransferSymbol>> StuckSymbols;

    FIELDS(CrimsonCountSlotDataSTO, WithBoughtTimes<BaseRespinSlotDataSTO>, StateMap, IsRespinTriggered, PlatinumJPWinAmount,
           NumOfTriggeringRespinSymbols, FreeGameMoonState, StuckSymbols)
};

}
