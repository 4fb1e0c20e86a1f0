#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct SunnySpreeSlotDataSTO : BaseSlotDataSTO {
    List<std::string> CollectedSymbols; // with this spin's; the spin that wins the free game already has one
    // Wins that aren't paid, as the same line has a better one. Their symbols are collected all the same.
    List<Ptr<SlotPayResultInfo>> FilteredOutResults;

    FIELDS(SunnySpreeSlotDataSTO, BaseSlotDataSTO, CollectedSymbols, FilteredOutResults)
};

}
