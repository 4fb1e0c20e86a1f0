#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct SunnySpreeSlotDataSTO : BaseSlotDataSTO {
    List<std::string> CollectedSymbols;              // after this spin; the one that wins the free game brings the first
    List<Ptr<SlotPayResultInfo>> FilteredOutResults; // wins that a better one on their line has kept from being paid

    FIELDS(SunnySpreeSlotDataSTO, BaseSlotDataSTO, CollectedSymbols, FilteredOutResults)
};

}
