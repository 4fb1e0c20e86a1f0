#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/keeps/GoldSymbols.h"
#include "game/machines/keeps/SandOpal/SandOpalSettings.h"
#include "game/machines/keeps/SandOpal/SandOpalSlotDataSTO.h"

namespace Com::Velquor::Corvane::SandOpal {

MACHINE(SandOpal, WithGoldSymbols<PlayOrKeepLogic>, WithGoldSymbols<SideBetFreeLogic<>>)

PLAIN_ROW(SandOpalBonusGamePayVO, BonusGamePayVO)
CONFIG_TABLE(SandOpalBonusGamePays, SandOpalBonusGamePayVO)

// Treasure chests that land are collected on a meter. At each of its four tiers, the player can play a bonus game.
class SandOpalMachineView : public GoldMachineView {
protected:
    Pays BonusGamePays() const override { return PaysOf<SandOpalBonusGamePayVO>(); }

    FIELDS(SandOpalMachineView, GoldMachineView)
};

COMPONENT(SandOpalMachineView)

}
