#pragma once
#include "game/machines/kit/collect/TransferRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct NeonStripSlotDataSTO : TransferSlotDataSTO {
    int NumberOfChips = 0; // collected in this free game, with those of this spin

    FIELDS(NeonStripSlotDataSTO, TransferSlotDataSTO, NumberOfChips)
};

}
