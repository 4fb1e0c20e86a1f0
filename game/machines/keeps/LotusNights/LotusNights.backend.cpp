/*
 * The machine registers two sets of hooks under one name: the shared ones for its record, and its
 * own, which show the level wilds and store the moon count that the client's meter draws.
 */
#include "backend/slots/Prizes.h"
#include "game/machines/keeps/LotusNights/LotusNightsSlotDataSTO.h"
#include "game/machines/keeps/PlayOrKeep.backend.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"

namespace Com::Velquor::Server::LotusNights {

namespace {

using Corvane::Backend::LotusNightsSlotDataSTO;

// The returned count replaces the old one in the record instead of being added to it.
void CollectMoons(Spin& spin) {
    spin.Record<LotusNightsSlotDataSTO>().FreeGameExtraSpinSymbolCount =
        Prizes::CollectForSpins(spin, "LN_Moon", spin.Number("Moons"), spin.Number("MoonSpins"));
}

const MachineHooks meter("LotusNights", PlayOrKeep::HooksOf<LotusNightsSlotDataSTO>());
const MachineHooks hooks("LotusNights", {.show = ShowLevelWilds, .settle = CollectMoons});

}

}
