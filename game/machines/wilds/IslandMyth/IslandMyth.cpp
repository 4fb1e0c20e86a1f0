#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/sidebet/SideBetSelector.h"
#include "game/machines/kit/walking/WalkingWildsMachine.h"
#include "game/machines/wilds/IslandMyth/IslandMythSettings.h"
#include "game/machines/wilds/IslandMyth/IslandMythSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::IslandMyth {

PLAIN_ROW(IslandMythWalkingWildVO, WalkingWildVO)
CONFIG_TABLE(IslandMythWalkingWilds, IslandMythWalkingWildVO)

struct Wilds {
    using Record = IslandMythSlotDataSTO;
    using Row = IslandMythWalkingWildVO;
    static constexpr const char *plainWild = "IM_WR_X", *wildOfLevel = "IM_Wild{0}X";
};

MACHINE(IslandMyth, WalkingWildsLogic<Wilds>, StuckWildsLogic<Wilds>)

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
