#pragma once
#include "game/casino/config/SlotPayRecords.h"
#include "game/casino/logic/BaseSlotSymbol.h"
#include "game/casino/logic/ISlotsLogicController.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// One win of a spin with its rows and symbols looked up, ready to be shown. What the server did not name is empty.
struct SlotPayResult {
    SlotPayResult() = default;
    // Positions that cannot be read are logged and left out: the win is paid all the same.
    SlotPayResult(const SlotPayResultInfo& info, const ISlotsLogicController& controller);
    virtual ~SlotPayResult() = default;

    // Each id followed by a blank.
    std::string WinningSymbolsIDsString() const;

    std::int64_t FinalPay = 0;
    std::string ScatterSymbolId, ScatterPositions, WaysPositions;
    List<Ptr<BaseSlotSymbol>> WinningSymbols;
    Ptr<SlotsPayTableEntryVO> PayEntryVO;
    Ptr<IStorageItem> FinalReward;
    double AdditionalMultiplier = 0;
    Ptr<SlotLineVO> LineVO;
    int MatchCount = 0;
    // The rows of a scatter or ways win, by reel.
    Dictionary<int, List<int>> ScatterPositionsDic;
    Ptr<SlotSymbolVO> WinningScatterSymbolVo, WinningTagSymbolVo;
};

using SlotPayResults = List<Ptr<SlotPayResult>>;

}
