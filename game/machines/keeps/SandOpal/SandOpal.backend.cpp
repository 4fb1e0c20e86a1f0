/*
 * Registers two sets of server hooks under the name SandOpal: one for collecting on its record,
 * one for showing gold symbols.
 */
#include "game/machines/keeps/GoldSymbols.backend.h"
#include "game/machines/keeps/PlayOrKeep.backend.h"
#include "game/machines/keeps/SandOpal/SandOpalSlotDataSTO.h"

namespace Com::Velquor::Server::SandOpal {

static const MachineHooks meter("SandOpal", PlayOrKeep::HooksOf<Corvane::Backend::SandOpalSlotDataSTO>());
static const MachineHooks hooks("SandOpal", {.show = ShowGoldSymbols});

}
