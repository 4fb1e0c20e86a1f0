#pragma once
#include "game/casino/config/SlotsEnum.h"
#include "game/slots/blocks/WindowRecords.h"

namespace Com::Velquor::Corvane::Backend {

// A line that has won a jackpot.
struct ProgressivesPayResultInfo {
    int BetIndex = 0; // the window (set of reels) in which the line is; 0 is the main one
    List<std::string> WinningSymbolsIds;
    std::string LineVOId, ProgressivesVOId;
    JackpotTypeEnum ProgressivesType = JackpotTypeEnum::None;
    std::int64_t WinAmount = 0;

    FIELDS(ProgressivesPayResultInfo, void, BetIndex, WinningSymbolsIds, LineVOId, ProgressivesVOId, ProgressivesType, WinAmount)
};

// The reply to a spin, in which the main window turns together with the windows that the player has bought.
struct GlintTowerSlotDataSTO : WindowsSlotDataSTO {
    List<ProgressivesPayResultInfo> ProgressivesPayResultInfoList;

    FIELDS(GlintTowerSlotDataSTO, WindowsSlotDataSTO, ProgressivesPayResultInfoList)
};

// Nothing sets or reads `IsBet2xEnable` and `IsBet3xEnable`.
struct GlintTowerMaxSlotDataSTO : GlintTowerSlotDataSTO {
    bool IsBet2xEnable = false, IsBet3xEnable = false;

    FIELDS(GlintTowerMaxSlotDataSTO, GlintTowerSlotDataSTO, IsBet2xEnable, IsBet3xEnable)
};

using GlintTowerFourSlotDataSTO = GlintTowerSlotDataSTO;

}
