#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A spin of the press: what it has printed, and the respins that follow it.
struct MintPressSlotDataSTO : BaseSlotDataSTO {
    SpinRun Run() const override { return {RemainingRespins, IsRespin}; }

    std::int64_t PayTableEntryReward = 0;
    std::string PayTableEntryMatchSymbol;
    List<bool> WinningSymbolMap; // by reel
    List<bool> RespinSymbolMap;  // false for a reel that the next respin holds
    bool IsRespin = false;
    int RemainingRespins = 0, CurrentRespinCount = 0;

    FIELDS(MintPressSlotDataSTO, BaseSlotDataSTO, PayTableEntryReward, PayTableEntryMatchSymbol, WinningSymbolMap, RespinSymbolMap,
           IsRespin, RemainingRespins, CurrentRespinCount)
};

}
