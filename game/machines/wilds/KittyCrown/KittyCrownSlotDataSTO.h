#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// How many spins in a row have won nothing at this bet. After a certain number, the next spin brings respins.
struct KittyCrownStateEntry {
    std::int64_t BetMultiplier = 0;
    int NoWinSpins = 0;

    FIELDS(KittyCrownStateEntry, void, BetMultiplier, NoWinSpins)
};

struct KittyCrownState {
    std::string WildStickyLocations; // the cells of the wilds that stick for the next spin
    List<Ptr<KittyCrownStateEntry>> KCState;

    FIELDS(KittyCrownState, void, WildStickyLocations, KCState)
};

struct KittyCrownSlotDataSTO : BaseSlotDataSTO {
    // Says that one respin is left for as long as wilds stick, as the real number isn't known.
    SpinRun Run() const override {
        const bool goesOn = !KCState.WildStickyLocations.empty();
        return {goesOn, IsLastRespin || (goesOn && !IsRespinTriggered)};
    }

    KittyCrownState KCState;
    bool IsRespinTriggered = false, IsLastRespin = false;
    int HyperBonusMultiplier = 0;
    std::string LastSpinStickyLocs; // if this spin has ended a series of respins: the cells in which its wilds have stuck

    FIELDS(KittyCrownSlotDataSTO, BaseSlotDataSTO, KCState, IsRespinTriggered, IsLastRespin, HyperBonusMultiplier, LastSpinStickyLocs)
};

}
