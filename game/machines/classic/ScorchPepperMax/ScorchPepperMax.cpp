/*
 * Registers a machine whose spin reply is the common one, with no added fields.
 */
#include "game/casino/registry/Machine.h"
#include "game/machines/classic/ScorchPepperMax/ScorchPepperMaxSettings.h"

namespace Com::Velquor::Corvane::ScorchPepperMax {

using ScorchPepperMaxSlotDataSTO = BaseSlotDataSTO;
MACHINE(ScorchPepperMax)

}
