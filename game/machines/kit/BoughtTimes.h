#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The record of a machine whose feature can be bought, with all its wins multiplied ("WINS ×3").
template <class Record> struct WithBoughtTimes : Record {
    std::int64_t WinsTimes() const override { return HyperBonusMultiplier; }

    std::int64_t HyperBonusMultiplier = 0; // multiplies the wins; 0 unless the feature was bought

    FIELDS(WithBoughtTimes, Record, HyperBonusMultiplier)
};

}
