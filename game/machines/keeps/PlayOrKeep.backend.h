#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/keeps/PlayOrKeepRecords.h"

// The family's meter and its bonus games. A machine of the family registers
//     const MachineHooks hooks("LotusNights", PlayOrKeep::HooksOf<LotusNightsSlotDataSTO>());
// and, beside that, hooks for whatever else it does.
namespace Com::Velquor::Server::PlayOrKeep {

using Corvane::Backend::CollectWords;

void Prepare(Spin& spin, const CollectWords& words);
void Settle(Spin& spin, const CollectWords& words);
void Describe(Spin& spin, const CollectWords& words);
// Of a tier's bonus game. It is known from `prepare` on.
bool IsBonusSpin(const Spin& spin);
// The name of the tier that the meter has reached.
std::string Collected(const Machine& machine, const BetStates& states);

template <class Record> MachineHooks::Set HooksOf() {
    return {.prepare = [](Spin& spin) { Prepare(spin, Record().Words()); },
            .settle = [](Spin& spin) { Settle(spin, Record().Words()); },
            .describe = [](Spin& spin) { Describe(spin, Record().Words()); },
            .collected = Collected};
}

}
