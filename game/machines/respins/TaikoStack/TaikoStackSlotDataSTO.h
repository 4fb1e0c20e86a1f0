#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The result of a free spin in one of the free game's further windows. That of the first window is in the record's own fields.
struct TaikoStackAdditionalMachinesInfo {
    int NumberOfAdditionalRespinSymbols = 0;
    std::string CurrentAdditionalRespinSymbols;
    List<int> AdditionalSpinResults;
    List<Ptr<BaseRespinSymbolInfo>> AdditionalRespinSymbolsInfo;

    FIELDS(TaikoStackAdditionalMachinesInfo, void, NumberOfAdditionalRespinSymbols, CurrentAdditionalRespinSymbols, AdditionalSpinResults,
           AdditionalRespinSymbolsInfo)
};

struct TaikoStackSlotDataSTO : WithBoughtTimes<BaseRespinSlotDataSTO> {
    // The result in one of the further windows: 0 is the second window, 1 the third. Empty if there is no such window.
    GridResult AdditionalGrid(int window) const {
        const auto info = AdditionalMachineInfo.At(window);
        if (!info) return {};
        return {info->AdditionalSpinResults, info->CurrentAdditionalRespinSymbols, info->AdditionalRespinSymbolsInfo};
    }
    int NumberOfCoins() const {
        int coins = NumberOfRespinSymbols;
        for (const auto& info : AdditionalMachineInfo) coins += info ? info->NumberOfAdditionalRespinSymbols : 0;
        return coins;
    }

    std::string RespinMode; // the chosen mode's rows, columns, windows and spins: "3~5~4~8"; empty until the player has chosen
    bool IsRespinTriggered = false;
    int NumOfFixedRows = 0;
    bool IsMajorJackpotWin = false;
    List<Ptr<TaikoStackAdditionalMachinesInfo>> AdditionalMachineInfo;

    FIELDS(TaikoStackSlotDataSTO, WithBoughtTimes<BaseRespinSlotDataSTO>, RespinMode, IsRespinTriggered, NumOfFixedRows, IsMajorJackpotWin,
           AdditionalMachineInfo)
};

}
