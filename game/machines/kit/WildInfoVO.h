#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// By how much a wild, or a pair of wilds, multiplies a win. The client loads these rows, but doesn't use them.
struct WildInfoVO : BaseValueObject {
    std::string WildId, WildId2, PayTableEntry, AnyWildPayVO;
    std::int64_t Multiplier = 0;

    FIELDS(WildInfoVO, BaseValueObject, WildId, WildId2, PayTableEntry, AnyWildPayVO, Multiplier)
};

}
