#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// How far a free game's collection has come.
struct VeldTrekSlotDataSTO : BaseSlotDataSTO {
    static constexpr int TransformableSymbols = 4;

    int NumberOfAccSymbols = 0;           // in this spin
    int CollectedAcc = 0;                 // after this spin
    List<std::string> TransformedSymbols; // before this spin, in their order
    // How many marks of the meter this spin has reached. Each transforms a symbol, as long as there are any left.
    int NumberOfSymbolShouldTransform = 0;

    FIELDS(VeldTrekSlotDataSTO, BaseSlotDataSTO, NumberOfAccSymbols, CollectedAcc, TransformedSymbols, NumberOfSymbolShouldTransform)
};

}
