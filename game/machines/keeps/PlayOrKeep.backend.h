#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/keeps/PlayOrKeepRecords.h"

// On a play-or-keep machine, symbols fill a meter. At each of its tiers, the player can spend them on a bonus game or keep collecting for
// the next tier. Each such machine registers
//     const MachineHooks hooks("LotusNights", PlayOrKeep::HooksOf<LotusNightsSlotDataSTO>());
// and, beside that, hooks for whatever else it does.
namespace Com::Velquor::Server::PlayOrKeep {

using Corvane::Backend::PlayOrKeepSlotDataSTO;

void Prepare(Spin& spin, const PlayOrKeepSlotDataSTO& record);
void Settle(Spin& spin, const PlayOrKeepSlotDataSTO& record);
void Describe(Spin& spin, PlayOrKeepSlotDataSTO& record);
// Whether the spin belongs to a bonus game, for which the player has spent the symbols that he had collected. `Prepare` decides that, so
// call it first.
bool IsBonusSpin(const Spin& spin);
// The name of the tier whose bonus game the player can start now. Empty if he must collect more symbols first.
std::string Collected(const Machine& machine, const BetStates& states);

template <class Record> MachineHooks::Set HooksOf() {
    return {.prepare = [](Spin& spin) { Prepare(spin, spin.Record<Record>()); },
            .settle = [](Spin& spin) { Settle(spin, spin.Record<Record>()); },
            .describe = [](Spin& spin) { Describe(spin, spin.Record<Record>()); },
            .collected = Collected};
}

}
