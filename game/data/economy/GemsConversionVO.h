#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"
#include "rules/economy/Balances.h"

namespace Com::Velquor::Corvane {

// What a gem costs in loyalty fragments, for players who have earned a certain number of gems so far.
struct GemsConversionVO : BaseValueObject, Rules::GemBand {
    FIELDS(GemsConversionVO, BaseValueObject, MinGem, MaxGem, LoyaltyFragmentsRequired)
};

}
