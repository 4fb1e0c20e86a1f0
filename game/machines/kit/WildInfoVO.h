#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// By how much a wild, or a pair of wilds, multiplies a win. The tables of these rows are part of the configuration's format, but the game
// doesn't use them, and the content has no rows for them.
struct WildInfoVO : BaseValueObject {
    std::string WildId, WildId2, PayTableEntry, AnyWildPayVO;
    std::int64_t Multiplier = 0;

    FIELDS(WildInfoVO, BaseValueObject, WildId, WildId2, PayTableEntry, AnyWildPayVO, Multiplier)
};

}
