#include "game/machines/keeps/ApeIdol/ApeIdolSlotDataSTO.h"
#include "game/machines/keeps/GoldSymbols.backend.h"
#include "game/machines/keeps/PlayOrKeep.backend.h"

namespace Com::Velquor::Server::ApeIdol {

static const MachineHooks meter("ApeIdol", PlayOrKeep::HooksOf<Corvane::Backend::ApeIdolSlotDataSTO>());
static const MachineHooks hooks("ApeIdol", {.show = ShowGoldSymbols});

}
