#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// A symbol that can win the free game. The row has the symbol's id.
struct LagoonSandsTriggerSymbolsInfoVO : BaseValueObject {
    int Index = 0; // its slot on the progress bar
    std::string ChalkboardSprite;
    std::string CocktailMeterColor; // a skin of the meter

    FIELDS(LagoonSandsTriggerSymbolsInfoVO, BaseValueObject, Index, ChalkboardSprite, CocktailMeterColor)
};

}

namespace Com::Velquor::Corvane::Backend {

// For one bet, which trigger symbols have already won a free game, and which one can win the next.
struct LagoonSandsStateInfo {
    List<std::string> Marked() const {
        return ProgressState.Where([](const std::string& id) { return !id.empty(); });
    }

    std::int64_t BetMultiplier = 0;
    List<std::string> ProgressState; // the symbols whose free games have been played; an empty id is a free slot
    std::string CurrentTriggerSymbol;

    FIELDS(LagoonSandsStateInfo, void, BetMultiplier, ProgressState, CurrentTriggerSymbol)
};

struct LagoonSandsStateInfoMap {
    List<Ptr<LagoonSandsStateInfo>> ProgressInfoList;

    FIELDS(LagoonSandsStateInfoMap, void, ProgressInfoList)
};

struct LagoonSandsSlotDataSTO : BaseSlotDataSTO {
    LagoonSandsStateInfoMap StateInfoMap;
    std::string TransformedWildMap; // each landed wild and the cells above it, "1@2,1@1,1@0,"

    FIELDS(LagoonSandsSlotDataSTO, BaseSlotDataSTO, StateInfoMap, TransformedWildMap)
};

}
