#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// What a spin has won, and the respins that follow it.
struct MintPressSlotDataSTO : BaseSlotDataSTO {
    SpinRun Run() const override { return {RemainingRespins, IsRespin}; }

    std::int64_t PayTableEntryReward = 0;
    std::string PayTableEntryMatchSymbol;
    List<bool> WinningSymbolMap; // for each reel, whether its symbol wins
    List<bool> RespinSymbolMap;  // false for a reel that the next respin holds
    bool IsRespin = false;
    int RemainingRespins = 0, CurrentRespinCount = 0;

    FIELDS(MintPressSlotDataSTO, BaseSlotDataSTO, PayTableEntryReward, PayTableEntryMatchSymbol, WinningSymbolMap, RespinSymbolMap,
           IsRespin, RemainingRespins, CurrentRespinCount)
};

}
