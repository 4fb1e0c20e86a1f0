#include "game/casino/registry/Machine.h"
#include "game/machines/classic/ScorchPepperMax/ScorchPepperMaxSettings.h"

namespace Com::Velquor::Corvane::ScorchPepperMax {

// Its view is ClassicMachineView as it stands.
using ScorchPepperMaxSlotDataSTO = BaseSlotDataSTO;
MACHINE(ScorchPepperMax)

}
