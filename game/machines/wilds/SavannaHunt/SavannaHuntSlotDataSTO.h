#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A spin in the savanna adds nothing to the common reply.
struct SavannaHuntSlotDataSTO : BaseSlotDataSTO {
    FIELDS(SavannaHuntSlotDataSTO, BaseSlotDataSTO)
};

}
