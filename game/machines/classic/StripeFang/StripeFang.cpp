#include "game/casino/registry/Machine.h"
#include "game/machines/classic/StripeFang/StripeFangSettings.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::StripeFang {

using StripeFangSlotDataSTO = BaseSlotDataSTO;
MACHINE(StripeFang, BaseFreeGameLogicController)

// Five reels in the jungle, with a free game that can also be bought.
PLAIN_VIEW(StripeFangMachineView, BaseSlotsMachineView)

}
