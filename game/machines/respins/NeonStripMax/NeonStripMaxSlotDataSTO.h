#pragma once
#include "game/machines/kit/BoughtTimes.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct NeonStripMaxSlotDataSTO : WithBoughtTimes<BaseRespinSlotDataSTO> {
    static constexpr int LockableRows = 4; // the upper ones of eight

    // All rows are shut again, also for a free game that has waited for the respins' end.
    void EndRespinFeature() override {
        BaseRespinSlotDataSTO::EndRespinFeature();
        LockedRows = {0, 1, 2, 3};
    }

    bool IsRespinTriggered = false;
    std::int64_t PlatinumJPWinAmount = 0;
    bool IsPlatinumJPRewarded = false;
    List<int> LockedRows;
    int NumOfChips = 0; // so far in this free game

    FIELDS(NeonStripMaxSlotDataSTO, WithBoughtTimes<BaseRespinSlotDataSTO>, IsRespinTriggered, PlatinumJPWinAmount, IsPlatinumJPRewarded,
           LockedRows, NumOfChips)
};

}
