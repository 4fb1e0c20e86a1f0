#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct StoneSeekerSlotDataSTO : BaseSlotDataSTO {
    bool HoldsStones() const { return IsRespin || RespinTriggered; }
    bool HasRespinPrize() const { return RespinWins > 0 || ProgressivesWins > 0; }
    bool IsFollowedByRespin() const { return HoldsStones() && !HasRespinPrize(); }
    bool ShouldClearStuckSymbols() const { return HasRespinPrize() || (!RespinTriggered && (!IsRespin || StickyMap.empty())); }
    // Whether the free game goes on after a restart. It also does if its last free spin has won respins that are still to be played.
    bool IsResumeFreeGame() const override { return BaseSlotDataSTO::IsResumeFreeGame() || IsFollowedByRespin(); }

    bool IsRespin = false, RespinTriggered = false;
    // The cells of the stones that the next respin holds: "2@1,3@0,". After the last respin this is empty, unless stones fill the grid.
    // Then it lists them all, so that the player sees them while they pay.
    std::string StickyMap;
    std::int64_t RespinWins = 0; // how much all stones pay; 0 until the last respin
    int StickySymbolCount = 0;
    bool HasNewStickySymbols = false;

    FIELDS(StoneSeekerSlotDataSTO, BaseSlotDataSTO, IsRespin, RespinTriggered, StickyMap, RespinWins, StickySymbolCount,
           HasNewStickySymbols)
};

}
