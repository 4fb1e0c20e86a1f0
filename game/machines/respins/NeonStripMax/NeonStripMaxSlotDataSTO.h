#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct NeonStripMaxSlotDataSTO : BaseRespinSlotDataSTO {
    static constexpr int LockableRows = 4; // the upper ones of eight

    bool IsRespinTriggered = false;
    std::int64_t PlatinumJPWinAmount = 0;
    bool IsPlatinumJPRewarded = false;
    List<int> LockedRows;
    int NumOfChips = 0; // so far in this free game
    int HyperBonusMultiplier = 0;

    FIELDS(NeonStripMaxSlotDataSTO, BaseRespinSlotDataSTO, IsRespinTriggered, PlatinumJPWinAmount, IsPlatinumJPRewarded, LockedRows,
           NumOfChips, HyperBonusMultiplier)
};

}
