#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the reply to a spin or a purchase.
struct PiggyBankSlotsShare {
    std::int64_t PiggyBankAmount = 0;

    FIELDS(PiggyBankSlotsShare, void, PiggyBankAmount)
};

}
