#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A symbol that stays in its cell for some spins: a bat or a castle.
struct CrimsonCountTransferSymbol {
    std::string SymbolId;
    int Col = 0, Row = 0;

    FIELDS(CrimsonCountTransferSymbol, void, SymbolId, Col, Row)
};

// What the next spin at this bet begins with: the phase of the moon, which changes with every spin, and the bats and castles that stay on
// the reels until the spin with the full moon. If they win a feature, all begins anew.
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
    // The bats and castles that earlier spins have left in their cells. They count in this spin, even if it is the last for which they
    // stay.
    List<Ptr<CrimsonCountTransferSymbol>> StuckSymbols;

    FIELDS(CrimsonCountSlotDataSTO, WithBoughtTimes<BaseRespinSlotDataSTO>, StateMap, IsRespinTriggered, PlatinumJPWinAmount,
           NumOfTriggeringRespinSymbols, FreeGameMoonState, StuckSymbols)
};

}
