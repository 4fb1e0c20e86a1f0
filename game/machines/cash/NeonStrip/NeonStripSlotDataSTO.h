#pragma once
#include "game/machines/kit/collect/TransferRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct NeonStripSlotDataSTO : TransferSlotDataSTO {
    int NumberOfChips = 0; // of this free game, after this spin

    FIELDS(NeonStripSlotDataSTO, TransferSlotDataSTO, NumberOfChips)
};

}
