#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct SunnySpreeSlotDataSTO : BaseSlotDataSTO {
    List<std::string> CollectedSymbols; // all that were collected so far; one when the free game is won
    // Wins that aren't paid, as the same line has a better one. Their symbols are collected all the same.
    List<Ptr<SlotPayResultInfo>> FilteredOutResults;

    FIELDS(SunnySpreeSlotDataSTO, BaseSlotDataSTO, CollectedSymbols, FilteredOutResults)
};

}
