#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// How far a free game's collection has come.
struct VeldTrekSlotDataSTO : BaseSlotDataSTO {
    static constexpr int TransformableSymbols = 4;

    int NumberOfAccSymbols = 0;           // in this spin
    int CollectedAcc = 0;                 // after this spin
    List<std::string> TransformedSymbols; // before this spin, in their order
    // Earned by this spin. The view counts it down as it shows them.
    int NumberOfSymbolShouldTransform = 0;

    FIELDS(VeldTrekSlotDataSTO, BaseSlotDataSTO, NumberOfAccSymbols, CollectedAcc, TransformedSymbols, NumberOfSymbolShouldTransform)
};

}
