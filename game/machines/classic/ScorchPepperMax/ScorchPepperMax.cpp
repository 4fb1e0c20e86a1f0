#include "game/casino/registry/Machine.h"
#include "game/machines/classic/ScorchPepperMax/ScorchPepperMaxSettings.h"

namespace Com::Velquor::Corvane::ScorchPepperMax {

// The machine has no view class of its own: its screen uses ClassicMachineView.
using ScorchPepperMaxSlotDataSTO = BaseSlotDataSTO;
MACHINE(ScorchPepperMax)

}
