#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/keeps/ApeIdol/ApeIdolSettings.h"
#include "game/machines/keeps/ApeIdol/ApeIdolSlotDataSTO.h"
#include "game/machines/keeps/GoldSymbols.h"

namespace Com::Velquor::Corvane::ApeIdol {

MACHINE(ApeIdol, WithGoldSymbols<PlayOrKeepLogic>, WithGoldSymbols<SideBetFreeLogic<>>)

PLAIN_ROW(ApeIdolBonusGamePayVO, BonusGamePayVO)
CONFIG_TABLE(ApeIdolBonusGamePays, ApeIdolBonusGamePayVO)

// Koi that land are collected on a meter. At each of its four tiers, the player can play a bonus game.
class ApeIdolMachineView : public GoldMachineView {
protected:
    Pays BonusGamePays() const override { return PaysOf<ApeIdolBonusGamePayVO>(); }

    FIELDS(ApeIdolMachineView, GoldMachineView)
};

COMPONENT(ApeIdolMachineView)

}
