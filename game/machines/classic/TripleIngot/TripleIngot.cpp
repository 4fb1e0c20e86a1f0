#include "game/casino/registry/Machine.h"
#include "game/machines/classic/ClassicMachineView.h"
#include "game/machines/classic/TripleIngot/TripleIngotSettings.h"

namespace Com::Velquor::Corvane::TripleIngot {

using TripleIngotSlotDataSTO = BaseSlotDataSTO;
MACHINE(TripleIngot)

PLAIN_VIEW(TripleIngotMachineView, ClassicMachineView)

}
