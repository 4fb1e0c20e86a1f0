/*
 * Registers the server's hooks for UndeadEmpress, built from its record and a table of its
 * symbols.
 */
#include "game/machines/keeps/UndeadEmpress/UndeadEmpressSlotDataSTO.h"
#include "game/machines/keeps/WalkingKeeps.backend.h"

namespace Com::Velquor::Server::UndeadEmpress {

// The ids of the wilds must match those in `Wilds` and `Skulls` on the client. `counted` is
// different: it names a setting, without the machine's title.
static constexpr PlayOrKeep::Walkers empresses{
    .bars = {.wild = "UE_WR_X", .hidden = "UE_Hidden", .chance = 0.11, .counted = "CollectionSymbolId"},
    .extraSpin = "UE_Extra",
    .shownAs = "UE_Wild{0}X",
    .shownInFreeGame = "UE_Undead{0}X"};

static const MachineHooks hooks("UndeadEmpress", PlayOrKeep::WalkingHooksOf<Corvane::Backend::UndeadEmpressSlotDataSTO, empresses>());

}
