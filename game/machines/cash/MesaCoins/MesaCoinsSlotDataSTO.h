/*
 * Connects the generic bucket record to this machine's reply: BetStates() hands out the nested
 * MCState by reference, without a copy.
 */
#pragma once
#include "game/machines/cash/buckets/BucketRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct MesaCoinsStateMap {
    BucketSlotDataSTO::Bets MCState;

    FIELDS(MesaCoinsStateMap, void, MCState)
};

struct MesaCoinsSlotDataSTO : BucketSlotDataSTO {
    const Bets& BetStates() const override { return StateMap.MCState; }

    MesaCoinsStateMap StateMap;

    FIELDS(MesaCoinsSlotDataSTO, BucketSlotDataSTO, StateMap)
};

}
