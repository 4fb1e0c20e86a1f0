#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// How many spins in a row have won nothing at one bet.
struct KittyCrownStateEntry {
    std::int64_t BetMultiplier = 0;
    int NoWinSpins = 0;

    FIELDS(KittyCrownStateEntry, void, BetMultiplier, NoWinSpins)
};

struct KittyCrownState {
    std::string WildStickyLocations; // the wilds that stay for the next spin
    List<Ptr<KittyCrownStateEntry>> KCState;

    FIELDS(KittyCrownState, void, WildStickyLocations, KCState)
};

struct KittyCrownSlotDataSTO : BaseSlotDataSTO {
    // While wilds stick there is always one more respin.
    SpinRun Run() const override {
        const bool goesOn = !KCState.WildStickyLocations.empty();
        return {goesOn, IsLastRespin || (goesOn && !IsRespinTriggered)};
    }

    KittyCrownState KCState;
    bool IsRespinTriggered = false, IsLastRespin = false;
    int HyperBonusMultiplier = 0;
    std::string LastSpinStickyLocs; // the cells of the wilds, if this spin has ended their series

    FIELDS(KittyCrownSlotDataSTO, BaseSlotDataSTO, KCState, IsRespinTriggered, IsLastRespin, HyperBonusMultiplier, LastSpinStickyLocs)
};

}
