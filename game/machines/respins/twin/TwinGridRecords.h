#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The free games have a second, smaller window, and the respins in them a second, smaller grid.
struct TwinGridSlotDataSTO : WithBoughtTimes<BaseRespinSlotDataSTO> {
    List<WindowResult> ExtraWindows() const override {
        if (IsRespin) return {};
        return {{AdditionalSpinInfo.ResultIndices(), AdditionalSpinInfo.AdditionalSpinPayResults}};
    }
    GridResult TopGrid() const { return {AdditionalRespinResultIndices, CurrentAdditionalRespinSymbols, AdditionalRespinSymbolsInfo}; }

    bool IsRespinTriggered = false; // whether the player must still pick the stops: cells in which a symbol is worth more
    std::string RespinStops, AdditionalRespinStops;
    List<Ptr<BaseRespinSymbolInfo>> AdditionalRespinSymbolsInfo;
    std::string CurrentAdditionalRespinSymbols;
    Backend::AdditionalSpinInfo AdditionalSpinInfo;
    List<int> AdditionalRespinResultIndices;

    FIELDS(TwinGridSlotDataSTO, WithBoughtTimes<BaseRespinSlotDataSTO>, IsRespinTriggered, RespinStops, AdditionalRespinStops,
           AdditionalRespinSymbolsInfo, CurrentAdditionalRespinSymbols, AdditionalSpinInfo, AdditionalRespinResultIndices)
};

}
