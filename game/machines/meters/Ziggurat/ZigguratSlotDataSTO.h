#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// Each reel has a meter for gems, and a full meter turns the reel wild. `Counters` has the gems on each meter, and `Collected` says which
// reels are wild.
struct ZigguratGemsState {
    int BetMultiplier = 0;
    List<bool> Collected;
    List<int> Counters;

    FIELDS(ZigguratGemsState, void, BetMultiplier, Collected, Counters)
};

struct ZigguratSlotDataSTO : BaseSlotDataSTO {
    List<Ptr<ZigguratGemsState>> GemsStateMap; // the base game's meters, one entry for each bet
    ZigguratGemsState FreeGameGemsState;       // the free game's meters, which start empty

    FIELDS(ZigguratSlotDataSTO, BaseSlotDataSTO, GemsStateMap, FreeGameGemsState)
};

}
