#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The cell of an eagle. Scatters usually land as statues. If one lands as an eagle, it starts a small extra reel with prizes of its own.
struct MooseMaxTroveTransferSymbolInfo {
    std::string SymbolId;
    int Col = 0, Row = 0;
    int ResultIndex = 0; // its position on the strip

    FIELDS(MooseMaxTroveTransferSymbolInfo, void, SymbolId, Col, Row, ResultIndex)
};

struct MooseMaxTroveSlotDataSTO : BaseSlotDataSTO {
    static constexpr int NUM_MAX_ROWS = 6, NUM_INIT_ROWS = 4;

    int OpenRows() const { return std::clamp(NUM_MAX_ROWS - LockedRows.Count(), NUM_INIT_ROWS, NUM_MAX_ROWS); }

    int AccumulatedGoldenMooseCount = 0; // how many moose the small window has brought in this free game, including this spin
    std::string MiniWindowWinInfo;       // a number of moose, or the name of another prize; empty if the small window doesn't turn
    Ptr<MooseMaxTroveTransferSymbolInfo> EagleScatterTransferSymbolInfo;
    List<int> LockedRows; // the upper rows that don't take part yet, as the player hasn't collected enough moose to unlock them
    // The cells to which the next enhanced spin adds symbols: "<cells of the moose>;<cells of the wilds>".
    std::string EnhancedSpinSymbolLocations;
    int HyperBonusMultiplier = 0;

    FIELDS(MooseMaxTroveSlotDataSTO, BaseSlotDataSTO, AccumulatedGoldenMooseCount, MiniWindowWinInfo, EagleScatterTransferSymbolInfo,
           LockedRows, EnhancedSpinSymbolLocations, HyperBonusMultiplier)
};

}
