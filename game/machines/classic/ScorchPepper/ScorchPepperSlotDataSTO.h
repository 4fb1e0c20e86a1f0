#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A classic spin adds nothing to the common reply.
struct ScorchPepperSlotDataSTO : BaseSlotDataSTO {
    FIELDS(ScorchPepperSlotDataSTO, BaseSlotDataSTO)
};

}
