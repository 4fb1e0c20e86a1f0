#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The cell of an eagle. Scatters usually land as statues. If one lands as an eagle, it starts a small extra reel with prizes of its own.
struct MooseMaxTroveTransferSymbolInfo {
    std::string SymbolId;
    int Col = 0, Row = 0;
    int ResultIndex = 0; // the eagle's position on the reel strip

    FIELDS(MooseMaxTroveTransferSymbolInfo, void, SymbolId, Col, Row, ResultIndex)
};

struct MooseMaxTroveSlotDataSTO : BaseSlotDataSTO {
    static constexpr int NUM_MAX_ROWS = 6, NUM_INIT_ROWS = 4;

    int OpenRows() const { return std::clamp(NUM_MAX_ROWS - LockedRows.Count(), NUM_INIT_ROWS, NUM_MAX_ROWS); }

    int AccumulatedGoldenMooseCount = 0; // how many moose the small extra reel has brought in this free game, including this spin
    // What the small extra reel wins: a number of moose, or the name of another prize; empty if it doesn't turn.
    std::string MiniWindowWinInfo;
    Ptr<MooseMaxTroveTransferSymbolInfo> EagleScatterTransferSymbolInfo;
    List<int> LockedRows; // the upper rows that don't take part yet, as the player hasn't collected enough moose to unlock them
    // The player can pay for "enhanced spins", which add moose or wilds to the reels. These are the cells for the next one: "<cells of the
    // moose>;<cells of the wilds>".
    std::string EnhancedSpinSymbolLocations;
    int HyperBonusMultiplier = 0;

    FIELDS(MooseMaxTroveSlotDataSTO, BaseSlotDataSTO, AccumulatedGoldenMooseCount, MiniWindowWinInfo, EagleScatterTransferSymbolInfo,
           LockedRows, EnhancedSpinSymbolLocations, HyperBonusMultiplier)
};

}
