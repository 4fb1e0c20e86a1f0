#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The state of a voyage, which is a few paid spins in a row, for one bet and side bet.
struct ReefCaptainWildsStateEntry {
    std::int64_t BetMultiplier = 0;
    int AdditionalBetIndex = 0;
    int BGSpin = 0;       // how many spins of the series were played
    std::string BGStucks; // the cells where wheel symbols have landed, "0@1,3@2"

    FIELDS(ReefCaptainWildsStateEntry, void, BetMultiplier, AdditionalBetIndex, BGSpin, BGStucks)
};

struct ReefCaptainWildsStateMap {
    List<Ptr<ReefCaptainWildsStateEntry>> RCState;

    FIELDS(ReefCaptainWildsStateMap, void, RCState)
};

struct ReefCaptainSlotDataSTO : BaseSlotDataSTO {
    ReefCaptainWildsStateMap StateMap;
    std::string FGStuckAccSymbols; // the cells of the wilds that stick in the free game

    FIELDS(ReefCaptainSlotDataSTO, BaseSlotDataSTO, StateMap, FGStuckAccSymbols)
};

}
