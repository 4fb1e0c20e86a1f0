#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct SunnySpreeSlotDataSTO : BaseSlotDataSTO {
    List<std::string> CollectedSymbols; // all symbols that were collected so far; the first is a present at the start of the free game
    // Wins that aren't paid, as the same line has a better one. Their symbols are collected all the same.
    List<Ptr<SlotPayResultInfo>> FilteredOutResults;

    FIELDS(SunnySpreeSlotDataSTO, BaseSlotDataSTO, CollectedSymbols, FilteredOutResults)
};

}
