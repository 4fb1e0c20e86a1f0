#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// A fruit that can win the free game, called a trigger symbol. The row has the same id as the symbol.
struct LagoonSandsTriggerSymbolsInfoVO : BaseValueObject {
    int Index = 0; // its place on the bar that shows which fruits have already won a free game
    std::string ChalkboardSprite;
    std::string CocktailMeterColor; // the skin of the cocktail glass that fills during the free game that this fruit has won

    FIELDS(LagoonSandsTriggerSymbolsInfoVO, BaseValueObject, Index, ChalkboardSprite, CocktailMeterColor)
};

}

namespace Com::Velquor::Corvane::Backend {

// At one bet: the fruits that have already won a free game, and the one that can win the next (the trigger symbol).
struct LagoonSandsStateInfo {
    List<std::string> Marked() const {
        return ProgressState.Where([](const std::string& id) { return !id.empty(); });
    }

    std::int64_t BetMultiplier = 0;
    // The ids of the symbols that have already won a free game, in the order of the progress bar. For a symbol that hasn't, the id is
    // empty.
    List<std::string> ProgressState;
    std::string CurrentTriggerSymbol;

    FIELDS(LagoonSandsStateInfo, void, BetMultiplier, ProgressState, CurrentTriggerSymbol)
};

struct LagoonSandsStateInfoMap {
    List<Ptr<LagoonSandsStateInfo>> ProgressInfoList;

    FIELDS(LagoonSandsStateInfoMap, void, ProgressInfoList)
};

struct LagoonSandsSlotDataSTO : BaseSlotDataSTO {
    LagoonSandsStateInfoMap StateInfoMap;
    std::string TransformedWildMap; // the cells of wilds that have landed, and all cells above, which they turn wild: "1@2,1@1,1@0,"

    FIELDS(LagoonSandsSlotDataSTO, BaseSlotDataSTO, StateInfoMap, TransformedWildMap)
};

}
