#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The statue symbol that shows as an eagle in this result. There is one at most.
struct MooseMaxTroveTransferSymbolInfo {
    std::string SymbolId;
    int Col = 0, Row = 0;
    int ResultIndex = 0; // its position on the strip

    FIELDS(MooseMaxTroveTransferSymbolInfo, void, SymbolId, Col, Row, ResultIndex)
};

struct MooseMaxTroveSlotDataSTO : BaseSlotDataSTO {
    static constexpr int NUM_MAX_ROWS = 6, NUM_INIT_ROWS = 4;

    int OpenRows() const { return std::clamp(NUM_MAX_ROWS - LockedRows.Count(), NUM_INIT_ROWS, NUM_MAX_ROWS); }

    int AccumulatedGoldenMooseCount = 0; // including those that the mini window has brought in this spin
    std::string MiniWindowWinInfo;       // a number of moose, or the name of another prize; empty if the mini window doesn't turn
    Ptr<MooseMaxTroveTransferSymbolInfo> EagleScatterTransferSymbolInfo;
    List<int> LockedRows;                    // after this spin
    std::string EnhancedSpinSymbolLocations; // for the next spin: "<cells of the moose>;<cells of the wilds>"
    int HyperBonusMultiplier = 0;

    FIELDS(MooseMaxTroveSlotDataSTO, BaseSlotDataSTO, AccumulatedGoldenMooseCount, MiniWindowWinInfo, EagleScatterTransferSymbolInfo,
           LockedRows, EnhancedSpinSymbolLocations, HyperBonusMultiplier)
};

}
