/*
 * Lets code that knows only BucketSlotDataSTO read this machine's bet states: BetStates() returns
 * a reference into the record's own StateMap.
 */
#pragma once
#include "game/machines/cash/buckets/BucketRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct JadeWyrmStateMap {
    BucketSlotDataSTO::Bets JWState;

    FIELDS(JadeWyrmStateMap, void, JWState)
};

struct JadeWyrmSlotDataSTO : BucketSlotDataSTO {
    const Bets& BetStates() const override { return StateMap.JWState; }

    JadeWyrmStateMap StateMap;

    FIELDS(JadeWyrmSlotDataSTO, BucketSlotDataSTO, StateMap)
};

}
