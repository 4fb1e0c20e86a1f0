#pragma once
#include "game/machines/kit/collect/TransferRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct NeonStripSlotDataSTO : TransferSlotDataSTO {
    int NumberOfChips = 0; // the chips collected in this free game, including this spin's

    FIELDS(NeonStripSlotDataSTO, TransferSlotDataSTO, NumberOfChips)
};

}
