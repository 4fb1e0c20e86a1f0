#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The record of a spin. In the free game, a meter collects symbols, called accumulators, and turns one kind of animal after another into
// the best symbol.
struct VeldTrekSlotDataSTO : BaseSlotDataSTO {
    static constexpr int TransformableSymbols = 4;

    int NumberOfAccSymbols = 0;           // how many accumulators (symbols for the meter) have landed in this spin
    int CollectedAcc = 0;                 // how many accumulators this free game has collected, including those of this spin
    List<std::string> TransformedSymbols; // the animals that had become the best symbol before this spin
    // How many more kinds of animals become the best symbol after this spin. The free game's meter has marks, and each mark that it reaches
    // in this spin adds one kind. Can be more than there are animals left.
    int NumberOfSymbolShouldTransform = 0;

    FIELDS(VeldTrekSlotDataSTO, BaseSlotDataSTO, NumberOfAccSymbols, CollectedAcc, TransformedSymbols, NumberOfSymbolShouldTransform)
};

}
