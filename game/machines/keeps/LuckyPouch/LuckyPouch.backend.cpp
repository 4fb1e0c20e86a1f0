/*
 * Describes the kangaroo wilds and hands them, with the machine's record type, to the shared rules
 * for walking wilds, which supply the hooks.
 */
#include "game/machines/keeps/LuckyPouch/LuckyPouchSlotDataSTO.h"
#include "game/machines/keeps/WalkingKeeps.backend.h"

namespace Com::Velquor::Server::LuckyPouch {

// The client's `Wilds` repeats the names "LP_WR_X" and "LP_Wild{0}X", so change both together.
// With 3 for `{0}`, the latter becomes "LP_Wild3X".
static constexpr PlayOrKeep::Walkers kangaroos{
    .bars = {.wild = "LP_WR_X", .hidden = "LP_Hidden", .chance = 0.24, .counted = "CollectionSymbolId"},
    .extraSpin = "LP_Extra",
    .shownAs = "LP_Wild{0}X",
    .shownInFreeGame = "LP_Wild{0}X"};

static const MachineHooks hooks("LuckyPouch", PlayOrKeep::WalkingHooksOf<Corvane::Backend::LuckyPouchSlotDataSTO, kangaroos>());

}
