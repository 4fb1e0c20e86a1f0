#pragma once
#include "game/casino/config/SlotPayRecords.h"
#include "game/casino/logic/BaseSlotSymbol.h"
#include "game/casino/logic/ISlotsLogicController.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// One win of a spin, with all that is needed to show it, such as its symbols and its pay line. What the server has not named is null or
// empty.
struct SlotPayResult {
    SlotPayResult() = default;
    // Reads one win from the backend's record. Positions that can't be read are logged and left out; the win is paid all the same.
    SlotPayResult(const SlotPayResultInfo& info, const BaseSlotsLogicController& controller);
    virtual ~SlotPayResult() = default;

    // The ids of `WinningSymbols`, each followed by a space.
    std::string WinningSymbolsIDsString() const;

    std::int64_t FinalPay = 0;
    std::string ScatterSymbolId, ScatterPositions, WaysPositions;
    List<Ptr<BaseSlotSymbol>> WinningSymbols;
    Ptr<SlotsPayTableEntryVO> PayEntryVO;
    Ptr<IStorageItem> FinalReward;
    double AdditionalMultiplier = 0;
    Ptr<SlotLineVO> LineVO;
    int MatchCount = 0;
    // The rows of the winning symbols, by reel. Only for wins of scatters or ways.
    Dictionary<int, List<int>> ScatterPositionsDic;
    Ptr<SlotSymbolVO> WinningScatterSymbolVo, WinningTagSymbolVo;
};

using SlotPayResults = List<Ptr<SlotPayResult>>;

}
