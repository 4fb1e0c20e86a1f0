#include "game/casino/registry/Machine.h"
#include "game/machines/classic/TripleIngotMax/TripleIngotMaxSettings.h"
#include "game/slots/blocks/Windows.h"

namespace Com::Velquor::Corvane::TripleIngotMax {

using TripleIngotMaxSlotDataSTO = WindowsSlotDataSTO;
MACHINE(TripleIngotMax, WithWindows<BaseGameLogicController>)

// Two windows of reels, side by side.
class TripleIngotMaxMachineView : public WindowsMachineView {
public:
    bool IsValidComponent() override { return additionalReelParents.Count() == 1 && Base::IsValidComponent(); }

    FIELDS(TripleIngotMaxMachineView, WindowsMachineView)
};

COMPONENT(TripleIngotMaxMachineView)

}
