#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// How far the player has come on a voyage, at one bet and side bet. A voyage is a few paid spins in a row. In its last spin, all cells
// where wheel symbols have landed are wild.
struct ReefCaptainWildsStateEntry {
    std::int64_t BetMultiplier = 0;
    int AdditionalBetIndex = 0;
    int BGSpin = 0;       // how many spins of the voyage were played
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
