#pragma once
#include "game/machines/cash/buckets/BucketRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct FrostRealmStateMap {
    BucketSlotDataSTO::Bets FRRState;

    FIELDS(FrostRealmStateMap, void, FRRState)
};

struct FrostRealmSlotDataSTO : BucketSlotDataSTO {
    const Bets& BetStates() const override { return StateMap.FRRState; }

    FrostRealmStateMap StateMap;

    FIELDS(FrostRealmSlotDataSTO, BucketSlotDataSTO, StateMap)
};

}
