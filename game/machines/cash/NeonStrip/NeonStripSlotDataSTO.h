#pragma once
#include "game/machines/kit/collect/TransferRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct NeonStripSlotDataSTO : TransferSlotDataSTO {
    int NumberOfChips = 0; // how many chip symbols this free game has collected, including this spin's

    FIELDS(NeonStripSlotDataSTO, TransferSlotDataSTO, NumberOfChips)
};

}
