#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct NeonStripMaxSlotDataSTO : WithBoughtTimes<BaseRespinSlotDataSTO> {
    static constexpr int LockableRows = 4; // the upper four of the eight rows are locked until enough chips have landed

    bool IsRespinTriggered = false;
    std::int64_t PlatinumJPWinAmount = 0;
    bool IsPlatinumJPRewarded = false;
    List<int> LockedRows;
    int NumOfChips = 0; // how many chip symbols have landed in this free game

    FIELDS(NeonStripMaxSlotDataSTO, WithBoughtTimes<BaseRespinSlotDataSTO>, IsRespinTriggered, PlatinumJPWinAmount, IsPlatinumJPRewarded,
           LockedRows, NumOfChips)
};

}
