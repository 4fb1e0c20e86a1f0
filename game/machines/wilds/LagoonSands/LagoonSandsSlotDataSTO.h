#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// A symbol that can trigger the free games; its id is that symbol's.
struct LagoonSandsTriggerSymbolsInfoVO : BaseValueObject {
    int Index = 0; // its slot on the progress bar
    std::string ChalkboardSprite;
    std::string CocktailMeterColor; // a skin of the meter

    FIELDS(LagoonSandsTriggerSymbolsInfoVO, BaseValueObject, Index, ChalkboardSprite, CocktailMeterColor)
};

}

namespace Com::Velquor::Corvane::Backend {

// Where one bet stands on its way through the trigger symbols.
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
