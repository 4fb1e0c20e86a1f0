#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct SunnySpreeSlotDataSTO : BaseSlotDataSTO {
    List<std::string> CollectedSymbols; // with this spin's; the spin that wins the free game brings the first one
    // wins that aren't paid, as a better one is on the same line; their symbols are collected
    List<Ptr<SlotPayResultInfo>> FilteredOutResults;

    FIELDS(SunnySpreeSlotDataSTO, BaseSlotDataSTO, CollectedSymbols, FilteredOutResults)
};

}
