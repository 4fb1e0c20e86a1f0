#include "framework/core/config/ConfigTable.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/machines/kit/walking/WalkingWildsMachine.h"
#include "game/machines/wilds/IslandMyth/IslandMythLogic.h"
#include "game/machines/wilds/IslandMyth/IslandMythSettings.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::IslandMyth {

CONFIG_TABLE(IslandMythWalkingWilds, IslandMythWalkingWildVO)
MACHINE(IslandMyth, WalkingWildsLogic<IslandMythWilds>, StuckWildsLogic<IslandMythWilds>)

// Bars of burning masks walk down the reels, one row a spin; in the free game the masks stay where they land.
class IslandMythMachineView : public WithWalkingWilds<BaseSlotsMachineView> {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        symbolSelectorView->Populate(this);
    }

private:
    Ref<SideBetSelector> symbolSelectorView;

    FIELDS(IslandMythMachineView, WithWalkingWilds<BaseSlotsMachineView>, symbolSelectorView)
};

PLAIN_VIEW(IslandMythResultsRenderer, WithExtraSpinSymbols<BaseSlotSymbolsResultRenderer>)

COMPONENT(IslandMythMachineView)

}
