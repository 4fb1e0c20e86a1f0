#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/keeps/UndeadEmpress/UndeadEmpressSettings.h"
#include "game/machines/keeps/UndeadEmpress/UndeadEmpressSlotDataSTO.h"
#include "game/machines/keeps/WalkingKeeps.h"

namespace Com::Velquor::Corvane::UndeadEmpress {

PLAIN_ROW(UndeadEmpressWalkingWildVO, WalkingWildVO)
CONFIG_TABLE(UndeadEmpressWalkingWilds, UndeadEmpressWalkingWildVO)

PLAIN_ROW(UndeadEmpressBonusGamePayVO, BonusGamePayVO)
CONFIG_TABLE(UndeadEmpressBonusGamePays, UndeadEmpressBonusGamePayVO)

struct Wilds {
    using Record = UndeadEmpressSlotDataSTO;
    using Row = UndeadEmpressWalkingWildVO;
    static constexpr const char *plainWild = "UE_WR_X", *wildOfLevel = "UE_Wild{0}X";
};

// In the free game she shows what she is.
struct Skulls : Wilds {
    static constexpr const char* wildOfLevel = "UE_Undead{0}X";
};

MACHINE(UndeadEmpress, WalkingKeepsLogic<Wilds>, StuckKeepsLogic<Skulls>)

// Souls fill a meter toward four bonus games, while the empress haunts the reels.
class UndeadEmpressMachineView : public WalkingKeepsMachineView {
protected:
    Pays BonusGamePays() const override { return PaysOf<UndeadEmpressBonusGamePayVO>(); }
    void OnWildsStuck(const SymbolViews& stuck) override { OnWildsShown(stuck); }

    FIELDS(UndeadEmpressMachineView, WalkingKeepsMachineView)
};

COMPONENT(UndeadEmpressMachineView)

}
