#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// For one bet: how many spins in a row have won nothing.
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
    // As long as wilds stick, another respin follows. How many there will be isn't known, so this says that one is left.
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
